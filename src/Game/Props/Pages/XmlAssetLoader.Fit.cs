namespace Hollowmere.Game;

// Fitting the page into the loader's own bounds.
public sealed partial class XmlAssetLoader
{
    double? percentFill;

    /// <summary>Centres the page and scales it to this share of the loader, now and whenever the loader's size changes.</summary>
    public void ScaleAndPositionElements(double percentFill)
    {
        this.percentFill = percentFill;
        PositionChildElements();
    }

    /// <summary>The page's corner always counts, so an author can leave a margin there.</summary>
    static Rect UnionRects(IReadOnlyList<Rect> boxes) => new(
        new Point(boxes.Select(box => box.Left).Append(0).Min(), boxes.Select(box => box.Top).Append(0).Min()),
        new Point(boxes.Select(box => box.Right).Append(0).Max(), boxes.Select(box => box.Bottom).Append(0).Max()));

    void PositionChildElements()
    {
        if (percentFill is not { } fill) return;
        var (room, total) = (new Rect(Bounds.Size), UnionRects([.. objects.Select(pair => BoxOf(pair.Key, pair.Value))]));
        if (room.Width == 0 || room.Height == 0 || total.Width == 0 || total.Height == 0) return;
        var scale = fill * Math.Min(room.Width / total.Width, room.Height / total.Height);
        page.RenderTransform =
            new MatrixTransform(Matrix.CreateScale(scale, scale) * Matrix.CreateTranslation(room.Center - total.Center * scale));
    }

    /// <summary>The room that an asset takes on the page, with its scale but without its rotation.</summary>
    Rect BoxOf(XmlAsset.Asset asset, Control frame)
    {
        var place = AnchorPanel.Place(frame, Bounds.Size);
        if (asset is XmlAsset.LwfAsset) return place;
        var pivot = place.Position + frame.RenderTransformOrigin.ToPixels(place.Size);
        return place.Translate(-pivot).TransformToAABB(Matrix.CreateScale(asset.scaleX, asset.scaleY)).Translate(pivot);
    }
}
