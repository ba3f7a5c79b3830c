using Avalonia.Rendering.Composition;

namespace Hollowmere.Game;

/// <summary>How the window toolkit is set up on each system.</summary>
static class Toolkit
{
    /// <summary>
    /// Whether a graphics card can do the drawing. Only Linux is asked: other systems always have one, or stand in for it.
    /// </summary>
    public static bool HasGraphicsCard => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    public static AppBuilder OnThisMachine(this AppBuilder toolkit)
    {
        toolkit.UsePlatformDetect().With(new SkiaOptions { MaxGpuResourceSizeBytes = 512_000_000 });
        // Two changes in far corners repaint those corners, and not all that lies between them.
        toolkit.With(new CompositionOptions { UseRegionDirtyRectClipping = true });
        // Each system has a method of its own, so that none loads the libraries of another.
        return OperatingSystem.IsWindows() ? OnWindows() : OperatingSystem.IsMacOS() ? OnMac() : OnX11();

        AppBuilder OnWindows() => toolkit.With(new Win32PlatformOptions { OverlayPopups = true });

        AppBuilder OnMac() => toolkit.With(new AvaloniaNativePlatformOptions { OverlayPopups = true });

        AppBuilder OnX11() => toolkit.With(new X11PlatformOptions
        {
            // Without a graphics card, asking for OpenGL loads 50 MB of drivers, which then refuse.
            RenderingMode = HasGraphicsCard ? [X11RenderingMode.Glx, X11RenderingMode.Software] : [X11RenderingMode.Software],
            UseRetainedFramebuffer = true,
            OverlayPopups = true,
            UseDBusMenu = false,
            UseDBusFilePicker = false,
        });
    }
}
