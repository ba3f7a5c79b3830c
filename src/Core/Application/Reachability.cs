namespace Hollowmere.Core;

/// <summary>Finds out whether the asset server itself answers, or only a hotel's login page, and tells the network service.</summary>
public sealed class Reachability(SharedInfoProfile profile, IAssetService assets, INetworkService network, Clock clock,
    ServiceLogger logger)
{
    const string Expected = "\"hash\"";
    const double RetrySeconds = 15;

    /// <summary>How much of an answer is logged: a hotel's login page is long, and its heading says enough.</summary>
    const int LettersLogged = 200;

    Routine? probing;

    string Address => AssetService.VersionFolderOf(profile) + Manifest.InfoFile;

    public bool isNetVerified() => network.NetworkStatus == ReachabilityStatus.NetVerified;

    /// <summary>Checks the server now, unless it has just answered by sending the manifest, and after each lost connection.</summary>
    public void Start(bool hasJustAnswered, CancellationToken lifetime)
    {
        if (hasJustAnswered) Report(ReachabilityStatus.NetVerified);
        else forceReverification(lifetime);
        network.OnClientConnectionLost.Listen(() => forceReverification(lifetime), lifetime);
    }

    /// <summary>Asks now, and again every quarter of a minute until the answer is the right one.</summary>
    public void forceReverification(CancellationToken lifetime = default)
    {
        probing?.Stop();
        probing = clock.Run(Probe(), lifetime);
    }

    IEnumerable<Wait> Probe()
    {
        logger.Log($"Custom Method URL: {Address} | Custom Method Expected Data: {Expected}");
        Report(ReachabilityStatus.PendingVerification);
        while (true)
        {
            var answer = assets.LoadTextFile(Address);
            yield return Wait.For(answer);
            if (answer.Exception?.InnerException is { } failure)
            {
                Report(ReachabilityStatus.Error);
                logger.Log($"Error: {failure.Message}");
            }
            else Report(Verify(answer.Result) ? ReachabilityStatus.NetVerified : ReachabilityStatus.Mismatch);
            if (isNetVerified()) yield break;
            yield return Wait.Seconds(RetrySeconds);
        }
    }

    bool Verify(string answer)
    {
        var isRight = answer.Contains(Expected);
        logger.Log($"Custom verifyNetCheckData - result:{isRight}, expected:{Expected}, "
            + $"responseText:{answer[..Math.Min(answer.Length, LettersLogged)]}");
        return isRight;
    }

    void Report(ReachabilityStatus status)
    {
        if (status != network.NetworkStatus) logger.Log($"Net status changed: {status}");
        network.NetworkStatus = status;
    }
}
