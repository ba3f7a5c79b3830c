using Avalonia;
using Avalonia.Controls;

// The yardstick of the start: a window of the toolkit, and nothing else, set up as the game did it before it was native code.
// It says when its first frame is drawn.
return AppBuilder.Configure<Application>().UsePlatformDetect()
    .With(new SkiaOptions { MaxGpuResourceSizeBytes = 512_000_000 })
    .With(new X11PlatformOptions
    {
        RenderingMode = [X11RenderingMode.Glx, X11RenderingMode.Software],
        UseRetainedFramebuffer = true,
        OverlayPopups = true,
        UseDBusMenu = false,
        UseDBusFilePicker = false,
    })
    .StartWithClassicDesktopLifetime(args, desktop => desktop.Startup += (_, _) =>
    {
        var window = desktop.MainWindow = new Window { Width = 1280, Height = 720 };
        window.Opened += (_, _) => window.RequestAnimationFrame(_ => window.RequestAnimationFrame(_ => Console.WriteLine("drawn")));
    });
