namespace Hollowmere.Core;

/// <summary>Which of each pair of scenes is shown.</summary>
public enum ScreenLayout { Phone, Desktop }

/// <summary>What the program runs on. Built once at start.</summary>
public sealed record PlatformConfig
{
    /// <summary>The player's own folder: settings, log, bug reports, the cache.</summary>
    public required string DataDirectory { get; init; }

    public string AssetCacheDirectory => Path.Combine(DataDirectory, "res");

    public string LocalAssetDirectory { get; init; } = Path.Combine(AppContext.BaseDirectory, "res");

    /// <summary>Read files from <see cref="LocalAssetDirectory"/> only, and download nothing.</summary>
    public bool LocalAssetsOnly { get; init; }

    /// <summary>The ending of compressed textures; empty where ordinary pictures serve.</summary>
    public string NativeTextureExtension { get; init; } = "";

    /// <summary>The ending of sound files.</summary>
    public string AudioType { get; init; } = ".mp3";

    public Client.Platform Platform { get; init; } = Client.Platform.ANDROID;

    public ScreenLayout Layout { get; init; }

    public bool IsLocalTesting { get; init; }
}
