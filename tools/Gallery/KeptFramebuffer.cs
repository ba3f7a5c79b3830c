using Avalonia.Headless;
using Avalonia.Media.Imaging;
using Avalonia.Platform;
using Avalonia.Platform.Surfaces;
using Avalonia.Threading;
using SkiaSharp;

namespace Hollowmere.Gallery;

/// <summary>
/// Pixels that a headless window keeps from frame to frame, as the real one does. By itself it would allocate and fill
/// new ones for every frame, even at each move of the mouse, which takes many times as long as the drawing.
/// </summary>
public sealed class KeptFramebuffer : IFramebufferPlatformSurface
{
    readonly Window window;
    bool hasFrame;

    /// <summary>Takes the place of the window's own pixels. Call it before the window has drawn its first frame.</summary>
    public KeptFramebuffer(Window window)
    {
        this.window = window;
        var surfaces = (Array)window.PlatformImpl!.GetType().GetProperty("Surfaces")!.GetValue(window.PlatformImpl)!;
        surfaces.SetValue(this, 0);
    }

    public SKBitmap Pixels { get; } = new(1280, 720, SKColorType.Bgra8888, SKAlphaType.Premul);

    public int Frames { get; private set; }

    /// <summary>Lets the toolkit do what is waiting, and paint a frame if it wants to.</summary>
    public int Paint()
    {
        Dispatcher.UIThread.RunJobs();
        AvaloniaHeadlessPlatform.ForceRenderTimerTick();
        return Frames;
    }

    /// <summary>The whole window, painted anew.</summary>
    public WriteableBitmap Capture()
    {
        // The first call paints what was already on its way.
        Paint();
        hasFrame = false;
        window.InvalidateVisual();
        Paint();
        return new(PixelFormat.Bgra8888, AlphaFormat.Premul, Pixels.GetPixels(), new(Pixels.Width, Pixels.Height), new(96, 96),
            Pixels.RowBytes);
    }

    public IFramebufferRenderTarget CreateFramebufferRenderTarget() => new FuncFramebufferRenderTarget(Lock, retainsFrameContents: true);

    ILockedFramebuffer Lock(IRenderTarget.RenderTargetSceneInfo scene, out FramebufferLockProperties properties)
    {
        properties = new(PreviousFrameIsRetained: hasFrame);
        hasFrame = true;
        Frames++;
        return new LockedFramebuffer(
            Pixels.GetPixels(), new(Pixels.Width, Pixels.Height), Pixels.RowBytes, new(96, 96),
            PixelFormat.Bgra8888, AlphaFormat.Premul, null);
    }
}
