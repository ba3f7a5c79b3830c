using Avalonia.Media.Imaging;

namespace Hollowmere.Game;

/// <summary>A picture of a page, whole or in nine slices. Unlike a <see cref="Picture"/> it is loaded before it is laid out.</summary>
sealed class PageImage(XmlAsset.ImageAsset asset, Dictionary<string, Bitmap> pictures) : Control
{
    /// <summary>Pixels kept for each of the page's own: enough for a large screen, and few enough to draw without aliasing.</summary>
    const double Fineness = 2;

    Bitmap shown = pictures[asset.GetFile(XmlAsset.File.kDefault)];

    public Size OwnSize => shown.Size;

    public static Task<Bitmap> Fetch(XmlAsset.ImageAsset asset, string file, PageAllowance allowance)
    {
        var room = asset is { Size: { } size, useSliced: false, fillToParent: false }
            ? PixelSize.FromSize(size, Fineness)
            : new(int.MaxValue, int.MaxValue);
        return Services.AssetService
            .GetTexture2D(file, bytes => PictureFile.Decode(allowance.Admit(bytes), room, Stretch.UniformToFill));
    }

    /// <summary>Shows the first of these states that has a picture, or else the default.</summary>
    public void Show(params string?[] states)
    {
        shown = pictures[states.OfType<string>().Append(XmlAsset.File.kDefault).Select(asset.GetFile).First(file => file != "")];
        InvalidateVisual();
    }

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        var room = new Rect(Bounds.Size);
        if (!asset.useSliced)
        {
            context.DrawImage(shown,
                asset.preserveAspect ? room.CenterRect(new(Stretch.Uniform.CalculateSize(room.Size, shown.Size))) : room);
            return;
        }
        foreach (var (from, to) in Slices(shown.Size).Zip(Slices(room.Size)))
            if (from is { Width: > 0, Height: > 0 } && to is { Width: > 0, Height: > 0 }) context.DrawImage(shown, from, to);
    }

    IEnumerable<Rect> Slices(Size size) =>
        from row in Thirds(size.Height, asset.Borders.Top, asset.Borders.Bottom)
        from column in Thirds(size.Width, asset.Borders.Left, asset.Borders.Right)
        select new Rect(column.Start, row.Start, column.Length, row.Length);

    /// <summary>Rims that are wider than the whole share it.</summary>
    static (double Start, double Length)[] Thirds(double whole, double first, double last)
    {
        var share = first + last > whole ? whole / (first + last) : 1;
        (first, last) = (Math.Max(0, first * share), Math.Max(0, last * share));
        return [(0, first), (first, whole - first - last), (whole - last, last)];
    }
}
