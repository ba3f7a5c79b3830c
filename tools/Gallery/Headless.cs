using Avalonia.Headless;
using Avalonia.Rendering.Composition;

namespace Hollowmere.Gallery;

/// <summary>The toolkit without a display, drawing real pictures: for tests, benchmarks and the gallery's pictures.</summary>
public static class Headless
{
    public static bool IsOn { get; private set; }

    public static AppBuilder BuildAvaloniaApp()
    {
        IsOn = true;
        // One frame a second by itself: a picture is drawn when somebody asks for one, not at every step of the clock.
        return AppBuilder.Configure<App>().UseSkia().UseHarfBuzz()
            .With(new CompositionOptions { UseRegionDirtyRectClipping = true })
            .UseHeadless(new() { UseHeadlessDrawing = false, Fps = 1, FrameBufferFormat = Avalonia.Platform.PixelFormats.Bgra8888 });
    }

    public static void Start() => BuildAvaloniaApp().SetupWithoutStarting();
}
