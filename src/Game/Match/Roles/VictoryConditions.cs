/*
 * Works out, from a player's faction, joined faction and role, whom that player wins with and whom
 * they must kill, as ready lines of text, glyph and colour. Of picks one arm of a single switch,
 * and the arm strings together lines from Win and Kill, either directly or through Loner,
 * WithAnybody and AgainstAll, which hold the shapes that several roles share. Sentence turns a
 * group into localized text in the colour of a role. Nothing is kept between calls, and the order
 * of the groups in an arm is the order of the lines.
 */
using static Hollowmere.Game.VictoryConditions.Group;

namespace Hollowmere.Game;

/// <summary>The table of who wins with whom.</summary>
public static class VictoryConditions
{
    /// <summary>In the order of their names in the string table.</summary>
    internal enum Group
    {
        /// <summary>
        /// The number of a group is used twice: as the end of its name's key and as its index in
        /// ColourRoles. Killers is 3, so it reads GUI_VICTORY_CONDITION_NAME_3 and takes the colour
        /// of the serial killer. A group put in the middle would shift all that follow it.
        /// </summary>
        Town, Survivors, Mafia, Killers, Werewolves, Vampires, Witches, Arsonists, Vethra, Plaguebearer, Pestilence, Traitors, Juggernauts,
    }

    /// <summary>
    /// One role for each Group, in the same order, to lend its colour. Traitors, at 11, borrow the
    /// Godfather just as Mafia does at 2.
    /// </summary>
    static readonly int[] ColourRoles =
    [
        RoleIds.Bodyguard, RoleIds.Survivor, RoleIds.Godfather, RoleIds.SerialKiller, RoleIds.Werewolf, RoleIds.Vampire, RoleIds.Witch,
        RoleIds.Arsonist, RoleIds.VethraLeader, RoleIds.Plaguebearer, RoleIds.Pestilence, RoleIds.Godfather, RoleIds.Juggernaut,
    ];

    public sealed record Line(string Text, string Glyph, string Colour);

    public static List<Line> Of(Player me, bool isVethraGame, GameRules rules)
    {
        // The player must already have a role; without one the switch below throws.
        var role = me.CurrentRole!;
        // A Town role with the Traitor tag and the faction Mafia gives (Town, Mafia, _): it misses
        // the first arm, which wants null, and lands in the Mafia's.
        var joined = me.Tags.IsSet(PlayerTag.Traitor) ? me.CurrentFaction : (Factions?)null;
        // The witches are friends of all evil; the Vethra, who take their place, of none.
        var circle = isVethraGame ? Vethra : Witches;
        // A lazy query: its texts are made only in the arms that spread it.
        var ofCircle = isVethraGame ? Kill(circle) : Win(circle);
        Line[] spare = [new(l10n("GUI_VICTORY_CONDITION_SPARE_OTHERS"), "heart", "River")];
        // Only the expansion has juggernauts.
        Group[] juggernauts = isVethraGame ? [Juggernauts] : [];
        // The faction arms stand before the role arms, so a role's own arm is reached only if no
        // faction arm has matched. A role without an arm gets an empty list, which the caller has
        // to expect.
        return (role.Faction, joined, role.Id) switch
        {
            (Factions.Town, null, _) =>
            [
                .. Win(Town, Survivors), .. Kill(Mafia, Killers, Werewolves, Vampires, circle, Arsonists, Plaguebearer, Pestilence),
                .. Kill(juggernauts), .. spare,
            ],
            (Factions.Mafia, _, _) or (_, Factions.Mafia, _) =>
            [
                .. Win(Mafia, Survivors), .. Kill(Town, Killers, Werewolves, Vampires), .. ofCircle,
                .. Kill(Arsonists, Plaguebearer, Pestilence), .. Win(Traitors), .. Kill(juggernauts), .. spare,
            ],
            (Factions.Vethra, _, _) or (_, Factions.Vethra, _) =>
            [
                .. Win(circle, Survivors), .. Kill(Town, Mafia, Killers, Werewolves, Vampires, Arsonists, Plaguebearer, Pestilence),
                .. Win(Traitors), .. Kill(juggernauts), .. spare,
            ],
            (_, _, RoleIds.Amnesiac) => Only("CHOOSE_ROLE"),
            (_, _, RoleIds.Arsonist) => Loner(Arsonists, Killers, Werewolves, Vampires),
            (_, _, RoleIds.SerialKiller) => Loner(Killers, Arsonists, Werewolves, Vampires),
            (_, _, RoleIds.Vampire) => Loner(Vampires, Killers, Werewolves, Arsonists),
            (_, _, RoleIds.Werewolf) => Loner(Werewolves, Killers, Vampires, Arsonists),
            (_, _, RoleIds.Executioner or RoleIds.Jester) => WithAnybody(Town, Survivors, circle, Mafia),
            (_, _, RoleIds.Survivor) => WithAnybody(Survivors, Town, Mafia, circle),
            (_, _, RoleIds.Witch) =>
                [.. Win(circle), .. Kill(Town), .. Win(Mafia, Survivors, Killers, Werewolves, Vampires, Arsonists), .. spare],
            (_, _, RoleIds.Plaguebearer or RoleIds.Pestilence) => AgainstAll(juggernauts),
            (_, _, RoleIds.Juggernaut) => AgainstAll(Plaguebearer, Pestilence),
            (_, _, RoleIds.GuardianAngel) => Only("TARGET_MUST_LIVE"),
            (_, _, RoleIds.Pirate) => Only("GET_TWO_PLUNDERS"),
            _ => [],
        };

        // For the Arsonist without the Vethra: three lines to win with (Arsonists, Survivors,
        // Witches), seven to kill and the sparing one, eleven in all.
        List<Line> Loner(Group own, params Group[] rivals) =>
            [.. Win(own, Survivors), .. ofCircle, .. Kill([Town, Mafia, .. rivals, Plaguebearer, Pestilence, .. juggernauts]), .. spare];

        // The caller only decides who comes first. A group that is in the fixed tail must not be
        // passed, or it would be listed twice.
        List<Line> WithAnybody(params Group[] first) =>
            [.. Win([.. first, Killers, Arsonists, Werewolves, Vampires, Plaguebearer, Pestilence, .. juggernauts]), .. spare];

        // The role's own group must stay out of the last ones, so the Juggernaut passes
        // Plaguebearer and Pestilence, and those two pass the juggernauts, if there are any.
        List<Line> AgainstAll(params Group[] last) =>
            [.. Win(Survivors), .. Kill([Town, Mafia, circle, Killers, Werewolves, Vampires, Arsonists, .. last]), .. spare];

        List<Line> Only(string condition) => [new(l10n($"GUI_VICTORY_CONDITION_{condition}"), "tag-goal", "Brass")];

        IEnumerable<Line> Win(params Group[] groups) =>
            groups.Select(group => new Line(Sentence("WIN_WITH", group), "dialog-tick", "Pine"));

        IEnumerable<Line> Kill(params Group[] groups) => groups.Select(group => new Line(Sentence("MUST_KILL", group), "skull", "Brick"));

        string Sentence(string kind, Group group)
        {
            var (name, colour) = (l10n($"GUI_VICTORY_CONDITION_NAME_{(int)group}"), rules.Roles[ColourRoles[(int)group]].Color);
            // Five groups use a key with an article: Town reads WIN_WITH_THE_X, Survivors
            // WIN_WITH_X. Each key has to exist for both kinds of sentence.
            var article = group is Town or Mafia or Witches or Vethra or Traitors ? "_THE" : "";
            return l10n($"GUI_VICTORY_CONDITION_{kind}{article}_X", ("x", MatchMarkup.Coloured($" {name}", colour)));
        }
    }
}
