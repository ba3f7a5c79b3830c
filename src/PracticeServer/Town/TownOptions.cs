using System.Net;
using System.Security.Cryptography;

namespace Hollowmere.PracticeServer;

public sealed record TownOptions
{
    /// <summary>The same seed and the same visitors give the same matches, to the letter.</summary>
    public int Seed { get; init; } = Random.Shared.Next();

    /// <summary>Where the accounts and the private key are kept. Without one, nothing outlasts the town.</summary>
    public string? DataFolder { get; init; }

    /// <summary>
    /// Whether the data folder is still this town's. It is asked before the accounts are written, because another town may have been opened
    /// there.
    /// </summary>
    public Func<bool> HoldsDataFolder { get; init; } = () => true;

    /// <summary>Anything but loopback lets other machines in.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>The accounts whose commands a town obeys that lets other machines in. Any other town obeys everybody.</summary>
    public IReadOnlyList<string> Moderators { get; init; } = [];

    /// <summary>How many times faster than by the rules a match runs. At 10 one takes about two minutes.</summary>
    public int Pace { get; init; } = 1;

    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>Whether the town hands out the content over HTTP.</summary>
    public bool ServesFiles { get; init; } = true;

    /// <summary>0 takes a free one.</summary>
    public int FilePort { get; init; }

    /// <summary>The content to serve in place of that which came with the program.</summary>
    public ContentFolder? Content { get; init; }

    /// <summary>A little less than a day, so that a daily habit does not drift later and later.</summary>
    public TimeSpan TimeBetweenPotions { get; init; } = TimeSpan.FromHours(20);

    /// <summary>Whether the bots with accounts move in by themselves. Tests that want no company do without.</summary>
    public bool HasRegulars { get; init; } = true;

    /// <summary>A key to use in place of the town's own, because making one is slow.</summary>
    public RSA? PrivateKey { get; init; }

    /// <summary>How much work a password's hash costs. Only tests have a reason to lower it.</summary>
    public int HashRounds { get; init; } = 210_000;

    /// <summary>Nobody comes in from another machine: made-up identities are believed, and everybody's commands obeyed.</summary>
    internal bool IsAmongOurselves => IPAddress.IsLoopback(Address);

    /// <summary>These options, but at the ports of an earlier town.</summary>
    internal TownOptions At(SharedInfoProfile last) =>
        this with { Port = last.TCPPort, FilePort = last.AssetURL == "" ? 0 : new Uri(last.AssetURL).Port };

    /// <summary>A moderator's account is made before the town is opened to others: no stranger gets it by taking the name.</summary>
    internal bool IsReserved(string name) => !IsAmongOurselves && Moderators.Contains(name, StringComparer.OrdinalIgnoreCase);

    internal bool IsModerator(Account account) => IsAmongOurselves || IsReserved(account.Name);
}
