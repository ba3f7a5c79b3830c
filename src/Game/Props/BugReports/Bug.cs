namespace Hollowmere.Game;

/// <summary>What went wrong, in the program's words or in a player's.</summary>
public sealed record Bug(string Summary, string Description)
{
    public string Username { get; init; } = "";
    public string Category { get; init; } = "Automatic";
    public DisconnectReason Reason { get; init; } = DisconnectReason.None;
    public string StackTrace { get; init; } = "";
}
