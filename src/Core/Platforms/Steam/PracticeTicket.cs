namespace Hollowmere.Core;

/// <summary>What the practice Steam vouches for, and the practice town takes at its word. No other server ever sees one.</summary>
public readonly record struct PracticeTicket(string SteamId, bool IsBorrowed)
{
    public static PracticeTicket? Read(string ticket) =>
        ticket.Split('-') is ["practice", { Length: > 0 and <= 20 } id, var copy, _] && id.All(char.IsAsciiDigit)
            ? new(id, copy == "borrowed")
            : null;

    public string Write(Random random) => $"practice-{SteamId}-{(IsBorrowed ? "borrowed" : "owned")}-{random.GetHexString(16)}";
}
