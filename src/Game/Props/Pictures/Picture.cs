using Avalonia.Media.Imaging;

namespace Hollowmere.Game;

/// <summary>
/// A picture from the asset server, by file name. It takes the room that its layout gives it, and is decoded in the background at just
/// the size at which it is shown, so that drawing it costs no more than a copy.
/// </summary>
public sealed class Picture : Control
{
    public static readonly StyledProperty<string?> FileProperty = AvaloniaProperty.Register<Picture, string?>(nameof(File));
    public static readonly StyledProperty<Stretch> StretchProperty = Image.StretchProperty.AddOwner<Picture>();

    Bitmap? bitmap;
    (string? File, PixelSize Size) wanted;

    public string? File { get => GetValue(FileProperty); set => SetValue(FileProperty, value); }
    public Stretch Stretch { get => GetValue(StretchProperty); set => SetValue(StretchProperty, value); }

    public bool IsShowing => bitmap is not null;

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        if (bitmap is null) return;
        var room = new Rect(Bounds.Size);
        var place = room.CenterRect(new Rect(Stretch.CalculateSize(room.Size, bitmap.Size)));
        using (context.PushClip(room)) context.DrawImage(bitmap, place);
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == FileProperty || change.Property == BoundsProperty || change.Property == Theatre.PixelScaleProperty) Load();
    }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        Load();
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        wanted = default;
        Show(null);
        base.OnDetachedFromVisualTree(e);
    }

    void Load()
    {
        var size = PixelSize.FromSize(Bounds.Size, GetValue(Theatre.PixelScaleProperty));
        if (string.IsNullOrEmpty(File))
        {
            wanted = default;
            Show(null);
        }
        // A picture that shrinks keeps its pixels; one that grows is made anew.
        else if (VisualRoot is not null && size is { Width: > 0, Height: > 0 }
            && (File != wanted.File || size.Width > wanted.Size.Width * 1.1 || size.Height > wanted.Size.Height * 1.1))
        {
            wanted = (File, size);
            var (request, stretch) = (wanted, Stretch);
            var loading = Fetch(File, file => PictureFile.Decode(file, size, stretch));
            Frames.Clock.After(Wait.For(loading), () =>
            {
                if (wanted == request)
                {
                    // If the file has not come, the picture that was there before would pass for it.
                    if (!loading.IsCompletedSuccessfully) Show(null);
                    Show(loading.GetAwaiter().GetResult());
                }
                else if (loading.IsCompletedSuccessfully) loading.Result.Dispose();
            });
        }
    }

    /// <summary>The loading scene's pictures travel inside the program: it shows before any server has been asked.</summary>
    static Task<Bitmap> Fetch(string file, Func<byte[], Bitmap> decode)
    {
        if (!file.StartsWith("pictures/loading/", StringComparison.Ordinal))
            return Services.AssetService.GetTexture2D(file, decode);
        return Frames.Clock.InBackground(() =>
        {
            using var shipped = new BinaryReader(PictureFile.OpenShipped(file));
            return decode(shipped.ReadBytes((int)shipped.BaseStream.Length));
        });
    }

    void Show(Bitmap? picture)
    {
        bitmap?.Dispose();
        bitmap = picture;
        InvalidateVisual();
    }
}
