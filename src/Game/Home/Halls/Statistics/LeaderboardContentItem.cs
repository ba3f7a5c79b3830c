/*
 * Picks a row's brushes from its data: ownership decides Paper, and the rank, compared as text,
 * decides Metal.
 */
namespace Hollowmere.Game;

/// <summary>A row of the leaderboard.</summary>
/// <param name="AccountName">Markup.</param>
public sealed record LeaderboardContentItem(string Rank, string AccountName, string Score, bool IsOwn = false)
{
    public IBrush Paper => Palette.Brush(IsOwn ? "Lamp" : "Row");

    public IBrush Metal => Palette.Brush(Rank switch { "1" => "Brass", "2" => "River", "3" => "Timber", _ => "LockedInk" });
}
