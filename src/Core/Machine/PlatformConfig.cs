namespace Hollowmere.Core;

/// <summary>How the screens are laid out: for a large screen, or for a phone.</summary>
public enum ScreenLayout { Desktop, Phone }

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

    public bool IsSteamPlatform() => Platform == Client.Platform.STEAM;

    public bool IsWebPlatform() => Platform == Client.Platform.WEB;

    /// <summary>A copy with the layout and the platform that the stored settings "layout" and "platform" name.</summary>
    public PlatformConfig As(StoredSettings settings, ServiceLogger logger)
    {
        return this with
        {
            Layout = Choose("layout", ScreenLayout.Desktop, ScreenLayout.Phone),
            Platform = Choose("platform", Client.Platform.ANDROID, Client.Platform.IOS, Client.Platform.STEAM, Client.Platform.WEB),
        };

        T Choose<T>(string key, params T[] values) where T : struct, Enum
        {
            var names = Array.ConvertAll(values, value => value.ToString().ToLowerInvariant());
            var index = settings.HasKey(key) ? Array.IndexOf(names, settings.GetString(key).Trim().ToLowerInvariant()) : 0;
            if (index < 0) logger.LogWarning($"The setting \"{key}\" must be one of {string.Join(", ", names)}. Taking {names[0]}.");
            return values[Math.Max(index, 0)];
        }
    }
}
