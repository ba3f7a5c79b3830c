namespace Hollowmere.Core;

/// <summary>A report of misconduct that the local player files.</summary>
public sealed class ReportedPlayerInfo
{
    public string AccountName { get; init; } = "";
    public string PlayerName { get; init; } = "";
    public int Position { get; init; } = -1;
    public int Reason { get; init; }
    public string Description { get; init; } = "";
}
