namespace Hollowmere.Game;

/// <summary>The home scene of the large screen.</summary>
public sealed class BigHomeSceneController : HomeSceneController
{
    protected override void HandleOnExternalPurchaseResponse(string url) =>
        Logger.LogWarning("HandleOnExternalPurchaseResponse received when not on WebGL platform.");
}
