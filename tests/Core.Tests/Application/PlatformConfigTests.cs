using static Hollowmere.Protocol.Client.Platform;

namespace Hollowmere.Core.Tests;

public sealed class PlatformConfigTests
{
    [Theory]
    [InlineData(null, null, ScreenLayout.Desktop, ANDROID, 0)]
    [InlineData("phone", " Steam ", ScreenLayout.Phone, STEAM, 0)]
    [InlineData("tablet", "web", ScreenLayout.Desktop, WEB, 1)]
    [InlineData("1", "all", ScreenLayout.Desktop, ANDROID, 2)]
    public void An_unknown_layout_or_platform_gives_a_warning_and_the_default(
        string? layout, string? platform, ScreenLayout laidOut, Protocol.Client.Platform runsOn, int warnings)
    {
        var (settings, log, lines) = (new StoredSettings(), new Log(new Clock()), new List<LogLine>());
        log.OnLine.Listen(lines.Add);
        if (layout is not null) settings.SetString("layout", layout);
        if (platform is not null) settings.SetString("platform", platform);

        var config = new PlatformConfig { DataDirectory = "" }.As(settings, new(log, "Test"));

        Assert.Equal((laidOut, runsOn, warnings), (config.Layout, config.Platform, lines.Count(line => line.Level == LogLevel.Warning)));
    }
}
