using static Hollowmere.Core.GameState;
using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public class TargetRuleTests
{
    static readonly GameRules Rules = GameRulesService.ReadShipped(new Log(new Clock()).For("Rules"));

    /// <summary>"me" is the actor; the rest are named after what the actor knows of them.</summary>
    static readonly string[] Seats = ["me", "stranger", "mate", "mayor", "gone", "corpse", "restful", "cleaned"];

    [Theory]
    [InlineData(Sheriff, Phase.Night, "", "stranger mate mayor gone")]
    [InlineData(Sheriff, Phase.Discussion, "", "")]
    [InlineData(Sheriff, Phase.Night, "RoleBlocked", "")]
    [InlineData(Sheriff, Phase.Night, "Dead", "")]
    [InlineData(Psychic, Phase.Night, "", "")]
    [InlineData(Doctor, Phase.Night, "", "me stranger mate")]
    [InlineData(Doctor, Phase.Night, "spent", "stranger mate")]
    [InlineData(Bodyguard, Phase.Night, "spent", "stranger mate mayor gone")]
    [InlineData(Veteran, Phase.Night, "", "me")]
    [InlineData(Veteran, Phase.Night, "spent", "")]
    [InlineData(Mayor, Phase.Voting, "", "me")]
    [InlineData(Mayor, Phase.LastWords, "", "me")]
    [InlineData(Mayor, Phase.NightTransition, "", "")]
    [InlineData(Jailor, Phase.NightTransition, "spent", "stranger mate mayor")]
    [InlineData(Jailor, Phase.DayTransition, "", "")]
    [InlineData(Jailor, Phase.Night, "", "stranger")]
    [InlineData(Jailor, Phase.Night, "first-night", "")]
    [InlineData(Vigilante, Phase.Night, "", "stranger mate mayor")]
    [InlineData(Vigilante, Phase.Night, "first-night", "")]
    [InlineData(Vigilante, Phase.Night, "VigilanteKilledTown", "")]
    [InlineData(Vigilante, Phase.Night, "Traitor", "stranger mayor")]
    [InlineData(Medium, Phase.Discussion, "", "")]
    [InlineData(Medium, Phase.Discussion, "Dead", "stranger mate mayor")]
    [InlineData(Transporter, Phase.Night, "", "me stranger mate mayor")]
    [InlineData(Retributionist, Phase.Night, "", "corpse")]
    [InlineData(Retributionist, Phase.Night, "chosen", "me stranger mate mayor gone corpse")]
    [InlineData(Trapper, Phase.Night, "", "")]
    [InlineData(Trapper, Phase.Night, "TrapReady", "stranger mate mayor gone")]
    [InlineData(Trapper, Phase.Night, "TrapSet", "me")]
    [InlineData(Mafioso, Phase.Night, "", "stranger mayor gone")]
    [InlineData(Disguiser, Phase.Night, "", "me mate")]
    [InlineData(Disguiser, Phase.Night, "chosen", "stranger mayor gone")]
    [InlineData(Disguiser, Phase.Night, "chosen chosen", "me mate")]
    [InlineData(Vampire, Phase.Night, "", "")]
    [InlineData(Vampire, Phase.Night, "CanConvert", "stranger mayor")]
    [InlineData(Werewolf, Phase.Night, "", "")]
    [InlineData(Werewolf, Phase.Night, "full-moon", "me stranger mate mayor gone")]
    [InlineData(Jester, Phase.Night, "", "")]
    [InlineData(Jester, Phase.Night, "Dead", "stranger")]
    [InlineData(GuardianAngel, Phase.Night, "Dead", "stranger")]
    [InlineData(Amnesiac, Phase.Night, "", "corpse restful")]
    [InlineData(Plaguebearer, Phase.Night, "", "stranger mate mayor")]
    [InlineData(Medusa, Phase.Night, "", "me")]
    [InlineData(Medusa, Phase.Night, "spent Necronomicon", "stranger mayor gone")]
    [InlineData(Necromancer, Phase.Night, "", "corpse")]
    [InlineData(Necromancer, Phase.Night, "Necronomicon", "me corpse")]
    [InlineData(Necromancer, Phase.Night, "chosen", "stranger mate mayor gone corpse")]
    [InlineData(Necromancer, Phase.Night, "ghoul", "stranger mayor gone")]
    public void Who_may_target_whom(int role, Phase phase, string circumstances, string targets)
    {
        var match = Table(role, phase);
        foreach (var circumstance in circumstances.Split(' ', StringSplitOptions.RemoveEmptyEntries)) Apply(circumstance, match, match.Me!);
        Assert.Equal(targets, Names(match.Players.Where(target => match.Me!.CanTarget(match, target))));
    }

    [Fact]
    public void Only_others_who_are_present_and_unprotected_can_be_voted_for()
    {
        var match = Table(Sheriff, Phase.Voting);
        match.Players[2].Tags.Set(PlayerTag.GuardianAngelProtection);
        Assert.Equal("stranger mayor", Names(match.Players.Where(accused => match.Me!.CanVoteFor(match, accused))));
    }

    static string Names(IEnumerable<Player> players) => string.Join(' ', players.Select(player => player.Name));

    static GameState Table(int role, Phase phase)
    {
        var match = new GameState { CurrentPhase = phase, NightNumber = 2 };
        var seats = Seats.Select((name, seat) => match.GetOrCreatePlayerAt(seat))
            .ToDictionary(player => player.Name = Seats[player.Position]);
        var me = match.Me = seats["me"];
        foreach (var (name, id) in
            new[] { ("me", role), ("mate", role), ("mayor", Mayor), ("corpse", Doctor), ("restful", Medium), ("cleaned", Cleaned) })
            seats[name].CurrentRole = Rules.Roles[id];
        foreach (var name in Seats[^3..]) seats[name].IsAlive = false;
        me.CurrentFaction = seats["mate"].CurrentFaction = Factions.Mafia;
        me.GoalTarget = me.FixedTarget = seats["stranger"];
        (me.AbilitiesRemaining, me.NonInnocentVoters) = (1, [seats["stranger"].Position, seats["gone"].Position]);
        seats["mayor"].Tags.Set(PlayerTag.Revealed);
        seats["gone"].Tags.Set(PlayerTag.Infected);
        seats["gone"].IsConnected = false;
        return match;
    }

    static void Apply(string circumstance, GameState match, Player me)
    {
        switch (circumstance)
        {
            case "spent": me.AbilitiesRemaining = 0; break;
            case "first-night": match.NightNumber = 1; break;
            case "full-moon": match.Tags.Set(GameTag.FullMoon); break;
            case "chosen": me.AbilityTargets.Add(match.Players.Single(player => player.Name == "corpse")); break;
            case "ghoul": me.AbilityTargets.Add(me); break;
            default: me.Tags.Set(Enum.Parse<PlayerTag>(circumstance)); break;
        }
    }
}
