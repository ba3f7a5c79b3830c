namespace Hollowmere.PracticeServer;

/// <summary>
/// What a lobby settles before a match. There is a seat for each entry of the role list; bots take those that humans leave.
/// </summary>
public sealed record MatchSetup(
    GameRules Rules, Catalogues Catalogues, GameMode Mode, IReadOnlyList<int> RoleList, IReadOnlyList<IParticipant> Humans)
{
    /// <summary>The account names under which the bots stood in the lobby.</summary>
    public IReadOnlyList<string> BotAccounts { get; init; } = [];

    public BotLines BotLines { get; init; } = BotLines.Load("en");

    /// <summary>How many times faster than a client's clock the match's own runs.</summary>
    public int Pace { get; init; } = 1;

    public bool IsVotingSilent { get; init; }

    public bool HidesWillsAndRoles { get; init; }
}
