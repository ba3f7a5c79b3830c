namespace Hollowmere.Protocol;

/// <summary>
/// The server's numbered sentences; their texts are GAME_{number} in content/words/*/notices.xml, or in roles.xml if they name roles. The
/// client acts on some (in OwnMarks and TalkAndDepartures), whichever server sends them: never give those another number.
/// </summary>
public enum Notice
{
    Joined = 1, WishGranted = 2, ChoiceRefused = 3, NobodyHears = 4, OnlyTheAccusedSpeaks = 5, NoWhispersNow = 6, WelcomeBack = 7,
    Blocked = 8, BlockShruggedOff = 9, Silenced = 10, Swapped = 11, Doused = 12, ChoiceTooLate = 13, QuietNight = 15,

    Killed = 20, AttackShruggedOff = 21, TargetTooStrong = 22, Healed = 23, Guarded = 24, VestHeld = 25, PatientAttacked = 26,
    FoughtForWard = 27, MetAGuard = 28, ShotAVisitor = 29, AlertHeld = 30, Executed = 31, Haunted = 32, DiedOfGuilt = 33,
    Burned = 34, Mauled = 35, Stoned = 36, StruckAVisitor = 37, AngelHeld = 38, TrapHeld = 39, CrusaderHeld = 40, SafeInJail = 41,
    BarrierBroke = 42, Bitten = 43, Turned = 44, Staked = 45, StakedAVampire = 46, NoVampireThere = 47, AttackedTheBlocker = 48,
    ShotByVeteran = 49, Plundered = 50, HexFell = 51, DiedOfPoison = 52, CaughtInTrap = 53, Heartbroken = 54,

    Innocent = 60, Suspicious = 61, NobodyCame = 62, CalledOnNobody = 63, NoVision = 64, OneOfAKind = 65, Forged = 66,
    ExecutionDecided = 70, ExecutionCalledOff = 71, ControlShruggedOff = 72, TargetUnmoved = 73, CorpseStayed = 74,
    TargetInJail = 78,

    /// <summary>The first of the investigator's clues. The rules say which role leaves which.</summary>
    FirstClue = 80,

    WashedOffOil = 92, FullMoon = 100, Controlled = 108,
    PoisonCured = 130, PoisonLifted = 131, Poisoned = 132, CuredPatient = 133, PoisonShruggedOff = 134, PoisonedBeyondCure = 135,
    TrapTakenDown = 162, ControlledByVethra = 164, DuelCalledOff = 171,

    /// <summary>
    /// This number plus a role's id says "your target is that role". Where that does not fit in a byte, the rules name another.
    /// </summary>
    FirstTrueRole = 180,
}

public static class Notices
{
    /// <summary>Whether it tells what the player has suffered or learnt. The others greet, or answer what was just done.</summary>
    public static bool IsFinding(Notice notice) => notice is not (
        (>= Notice.Joined and <= Notice.WelcomeBack) or Notice.ChoiceTooLate or Notice.ExecutionDecided or Notice.ExecutionCalledOff);

    /// <summary>What a hypnotist can make somebody believe.</summary>
    public static IReadOnlyList<Notice> Illusions { get; } =
    [
        Notice.Blocked, Notice.BlockShruggedOff, Notice.Swapped, Notice.AttackShruggedOff, Notice.Healed, Notice.Guarded, Notice.Controlled,
        Notice.TrapHeld, Notice.CrusaderHeld, Notice.Poisoned, Notice.PoisonCured, Notice.ControlledByVethra,
    ];

    /// <summary>What a spy overhears at a door; the texts are GAME_SPY_RESULT_{number}.</summary>
    public static IReadOnlyList<Notice> Overheard { get; } =
        [.. Illusions, Notice.Silenced, Notice.Killed, Notice.VestHeld, Notice.AngelHeld, Notice.Turned, Notice.QuietNight];
}
