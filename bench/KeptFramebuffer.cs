using Avalonia.Headless;
using Avalonia.Platform;
using Avalonia.Platform.Surfaces;
using Avalonia.Threading;
using SkiaSharp;

namespace Hollowmere.Bench;

/// <summary>
/// Pixels that a headless window keeps from frame to frame, as the real one does. By itself it would allocate and fill
/// new ones for every frame, which takes many times as long as the drawing.
/// </summary>
sealed class KeptFramebuffer : IFramebufferPlatformSurface
{
    /// <summary>Before the window has drawn its first frame.</summary>
    public KeptFramebuffer(Window window)
    {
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

    public IFramebufferRenderTarget CreateFramebufferRenderTarget() => new FuncFramebufferRenderTarget(Lock, retainsFrameContents: true);

    ILockedFramebuffer Lock(IRenderTarget.RenderTargetSceneInfo scene, out FramebufferLockProperties properties)
    {
        properties = new(PreviousFrameIsRetained: Frames++ > 0);
        return new LockedFramebuffer(
            Pixels.GetPixels(), new(Pixels.Width, Pixels.Height), Pixels.RowBytes, new(96, 96),
            PixelFormat.Bgra8888, AlphaFormat.Premul, null);
    }
}
