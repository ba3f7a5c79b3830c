namespace Hollowmere.Core;

/// <summary>Finds out whether the asset server itself answers, or only a hotel's login page, and tells the network service.</summary>
public sealed class Reachability(SharedInfoProfile profile, IAssetService assets, INetworkService network, Clock clock,
    ServiceLogger logger)
{
    const string Expected = "\"hash\"";
    const double RetrySeconds = 15;

    Routine? probing;

    public bool isNetVerified() => network.NetworkStatus == ReachabilityStatus.NetVerified;

    /// <summary>After a start that fetched the manifest the server has just answered, and is not asked a second time.</summary>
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
        Report(ReachabilityStatus.PendingVerification);
        while (true)
        {
            var answer = assets.LoadTextFile(AssetService.VersionFolderOf(profile) + Manifest.InfoFile);
            yield return Wait.For(answer);
            if (answer.Exception?.InnerException is { } failure)
            {
                Report(ReachabilityStatus.Error);
                logger.Log($"Error: {failure.Message}");
            }
            else Report(answer.Result.Contains(Expected) ? ReachabilityStatus.NetVerified : ReachabilityStatus.Mismatch);
            if (isNetVerified()) yield break;
            yield return Wait.Seconds(RetrySeconds);
        }
    }

    void Report(ReachabilityStatus status)
    {
        if (status != network.NetworkStatus) logger.Log($"Net status changed: {status}");
        network.NetworkStatus = status;
    }
}
