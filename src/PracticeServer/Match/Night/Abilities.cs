namespace Hollowmere.PracticeServer;

/// <summary>The rules of the night: one line per role.</summary>
static class Abilities
{
    static readonly Ability None = new(Aims.Nobody);

    static readonly Dictionary<int, Ability> ByRole = new()
    {
        [RoleIds.Bodyguard] = new(Aims.Other, Protect.Guard, AtHome: Protect.Vest, Uses: 1),
        [RoleIds.Doctor] = new(Aims.Patient, Protect.Heal, AtHome: Protect.Heal, Uses: 1),
        [RoleIds.Escort] = new(Aims.Other, Block.Distract),
        [RoleIds.Investigator] = new(Aims.Other, Look.ForClues),
        [RoleIds.Jailor] = new(Aims.Prisoner, Kill.Execute, Uses: 3),
        [RoleIds.Lookout] = new(Aims.Other, Look.WhoCalls),
        [RoleIds.Mayor] = new(Aims.Nobody, Uses: 1),
        [RoleIds.Medium] = new(Aims.Nobody, Uses: 1),
        [RoleIds.Retributionist] = new(Aims.TownCorpse, Change.Raise, Second: Aims.AnyoneOrTheCorpse),
        [RoleIds.Sheriff] = new(Aims.Other, Look.Question),
        [RoleIds.Spy] = new(Aims.Other, Look.Eavesdrop, Always: Look.WhereEvilGoes),
        [RoleIds.Transporter] = new(Aims.Anyone, Change.Swap, Second: Aims.Anyone),
        [RoleIds.VampireHunter] = new(Aims.Other, Kill.Stake),
        [RoleIds.Veteran] = new(Aims.Nobody, AtHome: Protect.Alert, Uses: 3),
        [RoleIds.Vigilante] = new(Aims.Outsider, Kill.Shoot, Uses: 3),
        [RoleIds.Crusader] = new(Aims.Other, Protect.Crusade),
        [RoleIds.Tracker] = new(Aims.Other, Look.Follow),
        [RoleIds.Trapper] = new(Aims.Trappable, Protect.SetTrap, AtHome: Protect.TakeTrapDown, Always: Protect.BuildTrap),
        [RoleIds.Psychic] = new(Aims.Nobody, Always: Look.Vision),

        [RoleIds.Blackmailer] = new(Aims.Outsider, Frame.Silence),
        [RoleIds.Consigliere] = new(Aims.Outsider, Look.TrueRole),
        [RoleIds.Consort] = new(Aims.Outsider, Block.Distract),
        [RoleIds.Disguiser] = new(Aims.Ally, Frame.Disguise, Second: Aims.Outsider),
        [RoleIds.Forger] = new(Aims.Outsider, Clean.Forge, Uses: 2),
        [RoleIds.Framer] = new(Aims.Outsider, Frame.PlantEvidence),
        [RoleIds.Godfather] = new(Aims.Outsider, Kill.GiveOrder),
        [RoleIds.Janitor] = new(Aims.Outsider, Clean.Scrub, Uses: 3),
        [RoleIds.Mafioso] = new(Aims.Outsider, Kill.ForTheMafia),
        [RoleIds.Hypnotist] = new(Aims.Outsider, Frame.Hypnotise),
        [RoleIds.Ambusher] = new(Aims.Outsider, Kill.Ambush),

        [RoleIds.VethraLeader] = new(Aims.Outsider, Change.Control, Second: Aims.Anyone),
        [RoleIds.PotionMaster] = new(Aims.Anyone, Change.Potion),
        [RoleIds.HexMaster] = new(Aims.Outsider, Frame.Hex, Always: Kill.LastHex),
        [RoleIds.Necromancer] = new(Aims.CorpseOrGhoul, Change.Raise, Second: Aims.AnyoneOrTheCorpse),
        [RoleIds.Poisoner] = new(Aims.Outsider, Kill.Poison),
        [RoleIds.Medusa] = new(Aims.OutsiderWithBook, Kill.Petrify, AtHome: Kill.Gaze, Uses: 3),

        [RoleIds.Amnesiac] = new(Aims.Rememberable, Conversion.Remember),
        [RoleIds.Arsonist] = new(Aims.Other, Frame.Douse, AtHome: Kill.Ignite, Always: Clean.WashOffOil),
        [RoleIds.Executioner] = None,
        [RoleIds.Jester] = new(Aims.Juror, Kill.Haunt),
        [RoleIds.SerialKiller] = new(Aims.Other, Kill.Stab),
        [RoleIds.Survivor] = new(Aims.Nobody, AtHome: Protect.Vest, Uses: 4),
        [RoleIds.Vampire] = new(Aims.Bitable, Conversion.Bite),
        [RoleIds.Werewolf] = new(Aims.OtherAtFullMoon, Kill.Maul, AtHome: Kill.Maul),
        [RoleIds.Witch] = new(Aims.Other, Change.Control, Second: Aims.Anyone),
        [RoleIds.Plaguebearer] = new(Aims.Other, Conversion.Infect, Always: Conversion.SpreadPlague),
        [RoleIds.Juggernaut] = new(Aims.OtherOnceBlooded, Kill.Crush),
        [RoleIds.GuardianAngel] = new(Aims.Ward, Protect.Bless, Uses: 2),
        [RoleIds.Pirate] = new(Aims.Nobody, Always: Block.Duel),
        [RoleIds.Pestilence] = new(Aims.Other, Kill.Blight, AtHome: Kill.Blight),
    };

    public static IEnumerable<int> Roles => ByRole.Keys;

    public static Ability Of(int roleId) => ByRole.GetValueOrDefault(roleId, None);

    /// <summary>Whether the role learns something about others at night.</summary>
    public static bool FindsOut(int roleId) => Of(roleId) is { Abroad.Effect: Effect.Look } or { Always.Effect: Effect.Look };

    public static bool Knows(int roleId) => ByRole.ContainsKey(roleId);
}
