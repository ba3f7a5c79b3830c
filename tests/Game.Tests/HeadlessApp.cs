using Hollowmere.Game.Tests;

[assembly: AvaloniaTestApplication(typeof(HeadlessApp))]
[assembly: AvaloniaTestIsolation(AvaloniaTestIsolationLevel.PerAssembly)]
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Hollowmere.Game.Tests;

public static class HeadlessApp
{
    public static AppBuilder BuildAvaloniaApp() => AppBuilder.Configure<Application>().UseSkia().UseHarfBuzz()
        .UseHeadless(new() { UseHeadlessDrawing = false, FrameBufferFormat = Avalonia.Platform.PixelFormats.Bgra8888 });
}
