/*
 * Gives the numbers that stand for roles, for groups of roles, and for what a death shows when the
 * role is not told. They are spread over several ranges, so a role's side cannot be told from one
 * simple comparison.
 */
namespace Hollowmere.Protocol;

/// <summary>The keys of the rules' roles, as they travel in messages.</summary>
public static class RoleIds
{
    /// <summary>
    /// Zero cannot mean "no role", since it is Bodyguard. The value also differs from the -1 that
    /// EndGamePartyMemberInfo gives for an empty list of roles.
    /// </summary>
    public const int NoRole = -2;

    public const int Bodyguard = 0, Doctor = 1, Escort = 2, Investigator = 3, Jailor = 4, Lookout = 5, Mayor = 6, Medium = 7,
        Retributionist = 8, Sheriff = 9, Spy = 10, Transporter = 11, VampireHunter = 12, Veteran = 13, Vigilante = 14,
        Crusader = 46, Tracker = 47, Trapper = 48, Psychic = 49;

    public const int Blackmailer = 15, Consigliere = 16, Consort = 17, Disguiser = 18, Forger = 19, Framer = 20, Godfather = 21,
        Janitor = 22, Mafioso = 23, Hypnotist = 50, Ambusher = 51;

    /// <summary>
    /// Pestilence stands far from the rest: added to Notice.FirstTrueRole it makes 280, which does
    /// not fit in a byte.
    /// </summary>
    public const int Amnesiac = 24, Arsonist = 25, Executioner = 26, Jester = 27, SerialKiller = 28, Survivor = 29, Vampire = 30,
        Werewolf = 31, Witch = 32, Plaguebearer = 52, Juggernaut = 53, GuardianAngel = 54, Pirate = 55, Pestilence = 100;

    public const int VethraLeader = 56, PotionMaster = 57, HexMaster = 58, Necromancer = 59, Poisoner = 60, Medusa = 61;

    public const int RandomTown = 33, TownInvestigative = 34, TownProtective = 35, TownKilling = 36, TownSupport = 37,
        RandomMafia = 38, MafiaSupport = 39, MafiaDeception = 40,
        RandomNeutral = 41, NeutralBenign = 42, NeutralEvil = 43, NeutralKilling = 44, Any = 45;

    /// <summary>
    /// Repeats the groups above under numbers of their own, and adds VethraRandomVethra and
    /// VethraNeutralChaos, which have no counterpart there.
    /// </summary>
    public const int VethraRandomVethra = 62,
        VethraRandomTown = 63, VethraTownInvestigative = 64, VethraTownProtective = 65, VethraTownKilling = 66, VethraTownSupport = 67,
        VethraRandomMafia = 68, VethraMafiaSupport = 69, VethraMafiaDeception = 70,
        VethraRandomNeutral = 71, VethraNeutralBenign = 72, VethraNeutralEvil = 73, VethraNeutralKilling = 74,
        VethraAny = 75, VethraNeutralChaos = 76;

    /// <summary>What a death shows in place of the role.</summary>
    public const int Cleaned = 200, Stoned = 201, Hidden = 202;
}
