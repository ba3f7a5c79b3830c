/*
 * Load starts one Build routine for each asset. It puts a hidden frame on the page, then fills it
 * with a text at once, or waits for the files of a picture or movie. A picture or movie that fails
 * leaves its frame empty, and Build reads success from that when it calls Count. The frames stay
 * in objects, where showing and fitting the page find them.
 */
using Avalonia.Layout;

namespace Hollowmere.Game;

// From an asset to its controls.
public sealed partial class XmlAssetLoader
{
    /// <summary>
    /// Anchors and pivots are shares of an area with y counted upwards, so (0, 1) is the top left
    /// corner.
    /// </summary>
    static readonly Vector TopLeft = new(0, 1), Middle = new(.5, .5);

    /// <summary>
    /// The edge or area that a text is tied to: HorizStretchTop runs from (0, 1) to (1, 1), along
    /// the whole top. A stretchType not listed here leaves the frame at the top left.
    /// </summary>
    static readonly Dictionary<string, (Vector Min, Vector Max)> Stretches = new()
    {
        ["HorizStretchTop"] = (new(0, 1), new(1, 1)),
        ["HorizStretchMiddle"] = (new(0, .5), new(1, .5)),
        ["HorizStretchBottom"] = (new(0, 0), new(1, 0)),
        ["VertStretchLeft"] = (new(0, 0), new(0, 1)),
        ["VertStretchCenter"] = (new(.5, 0), new(.5, 1)),
        ["VertStretchRight"] = (new(1, 0), new(1, 1)),
        ["StretchAll"] = (new(0, 0), new(1, 1)),
    };

    IEnumerable<Wait> Build(XmlAsset.Asset asset, PageAllowance allowance)
    {
        // The frame joins the page before any wait, so the page keeps the assets' order whichever
        // file comes first. It takes no pointer until a text or picture turns that on.
        var frame = objects[asset] = new() { Name = asset.name == "" ? "Asset" : asset.name, IsVisible = false, IsHitTestVisible = false };
        // The page counts y downwards and the anchors upwards, hence the minus: a y of 30 becomes
        // -30.
        Anchor(frame, (TopLeft, TopLeft), TopLeft, new(asset.x, -asset.y));
        frame.RenderTransform = Turned(asset, asset.scaleX, asset.scaleY);
        page.Children.Add(frame);
        if (asset is XmlAsset.TextAsset text) BuildText(text, frame);
        if (asset is XmlAsset.ImageAsset image) yield return Wait.For(BuildImage(image, frame, allowance));
        if (asset is XmlAsset.LwfAsset movie) yield return Wait.For(BuildMovie(movie, frame));
        // This comes after the waits, since the last asset to be counted raises OnComplete.
        Count(asset, hasLoaded: frame.Children.Count > 0);
    }

    void BuildText(XmlAsset.TextAsset asset, Panel frame)
    {
        var scrolls = asset is XmlAsset.ScrollingTextAsset;
        if (!scrolls && Stretches.TryGetValue(asset.stretchType, out var anchors)) Anchor(frame, anchors, TopLeft, new(asset.x, asset.y));
        AnchorPanel.SetDelta(frame, new(asset.textWidth, asset.textHeight));
        // A panel without a background is not hit in its empty parts; a transparent one is hit all
        // over.
        if (scrolls || asset.blocksRaycast) (frame.IsHitTestVisible, frame.Background) = (true, Brushes.Transparent);
        if (!scrolls && asset.materialPreset != "" && !Fonts.MaterialPresets.ContainsKey(asset.materialPreset))
            Logger.LogError($"Unable to load material preset referenced in XML: '{asset.materialPreset}'. "
                + "Check the spelling and casing and ensure it exactly matches an actual material.");
        var text = PlatformText.RemoveHideOnPlatformText(asset.text, PlatformText.RunningPlatform, Logger.LogError);
        // ShowAllAssets casts the frame's first child to PageText, so nothing may be put before
        // it.
        frame.Children.Add(new PageText(asset, text));
    }

    IEnumerable<Wait> BuildImage(XmlAsset.ImageAsset asset, Panel frame, PageAllowance allowance)
    {
        if (asset.Size is { } size) AnchorPanel.SetDelta(frame, new(size.Width, size.Height));
        // Without a default picture the empty name is asked for, and fails.
        var loads = asset.GetFiles().Union([asset.GetFile(XmlAsset.File.kDefault)])
            .ToDictionary(file => file, file => PageImage.Fetch(asset, file, allowance));
        // A cancelled load counts as failed too.
        Task? Failed() => loads.Values.FirstOrDefault(load => load is { IsCompleted: true, IsCompletedSuccessfully: false });
        // The first failure ends the wait, as one missing file fails the whole picture.
        yield return Wait.Until(() => Failed() is not null || loads.Values.All(load => load.IsCompleted));
        if (Failed() is { } failed)
        {
            // One line for the file, and one for the asset.
            Logger.LogWarning(Reason(failed));
            Logger.LogWarning($"{Reason(failed)} Asset Name: {asset.name}");
            yield break;
        }

        var image = new PageImage(asset, loads.ToDictionary(pair => pair.Key, pair => pair.Value.Result));
        image.Opacity = Math.Clamp(asset.Transparency, 0, 1);
        if (asset.Size is null) AnchorPanel.SetDelta(frame, new(image.OwnSize.Width, image.OwnSize.Height));
        if (asset.fillToParent)
        {
            // This replaces the place and size set before, so it must come after them. The picture
            // then turns and scales about its centre.
            Anchor(frame, Stretches["StretchAll"], Middle, default);
            AnchorPanel.SetDelta(frame, default);
        }
        frame.IsHitTestVisible = asset.blocksRaycast;
        // Only a picture with more than one file becomes a button; with a single file its click
        // event is never raised.
        var button = asset.files.Count > 1 ? new XmlImageController(asset, image) : null;
        button?.OnActivate.Listen(OnActivate.Raise);
        if (asset.Tooltip != "") ToolTip.SetTip((Control?)button?.Button ?? image, l10n(asset.Tooltip));
        frame.Children.Add((Control?)button ?? image);
    }

    /// <summary>A movie is scaled by its size, not by a transform, so that its frames are painted as large as they show.</summary>
    IEnumerable<Wait> BuildMovie(XmlAsset.LwfAsset asset, Panel frame)
    {
        const double Box = 100, Largest = 2000;
        var (scale, file) = (new Vector(Math.Abs(asset.scaleX), Math.Abs(asset.scaleY)), asset.GetFile(XmlAsset.File.kDefault));
        Anchor(frame, (TopLeft, TopLeft), Middle, new(asset.x, -asset.y));
        // With a scaleX of -2 the frame is 200 wide, and the transform below only mirrors it.
        AnchorPanel.SetDelta(frame, scale * Box);
        frame.RenderTransform = Turned(asset, Math.Sign(asset.scaleX), Math.Sign(asset.scaleY));
        var view = new LWFLoader { Fit = FitBehavior.Stretch };
        (view.HorizontalAlignment, view.VerticalAlignment) = (HorizontalAlignment.Center, VerticalAlignment.Center);
        var load = view.Load(file);
        if (asset.looping is { } loop) view.LWF.Play(loop.start, loop.to, loop.from, looping: true);
        yield return Wait.For(load);
        if (!load.IsCompletedSuccessfully)
        {
            Logger.LogWarning($"Unable to load filename: {file}");
            Logger.LogWarning(Reason(load));
            yield break;
        }

        // The size is known only once the movie has loaded. Each side is capped by itself: 300 at
        // a scale of 10 gives 2000, not 3000.
        var size = view.LWF.Movie!.Size;
        (view.Width, view.Height) = (Math.Min(size.X * scale.X, Largest), Math.Min(size.Y * scale.Y, Largest));
        frame.Children.Add(view);
    }

    /// <summary>
    /// A task wraps its error, so the message is in the inner exception. A cancelled task has none
    /// and gets the fixed text.
    /// </summary>
    static string Reason(Task failed) => failed.Exception?.InnerException?.Message ?? "The download was given up.";

    /// <summary>
    /// Scales first and rotates after, so the scale follows the asset's own axes.
    /// </summary>
    static MatrixTransform Turned(XmlAsset.Asset asset, double scaleX, double scaleY) =>
        new(Matrix.CreateScale(scaleX, scaleY) * Matrix.CreateRotation(double.DegreesToRadians(asset.rotation)));

    static void Anchor(Control frame, (Vector Min, Vector Max) anchors, Vector pivot, Vector position)
    {
        AnchorPanel.SetMin(frame, anchors.Min);
        AnchorPanel.SetMax(frame, anchors.Max);
        AnchorPanel.SetPivot(frame, pivot);
        AnchorPanel.SetPos(frame, position);
        // The origin counts y from the top, so the pivot's y is turned over: (0, 1) becomes (0,
        // 0). BoxOf reads this origin again when the page is fitted.
        frame.RenderTransformOrigin = new(pivot.X, 1 - pivot.Y, RelativeUnit.Relative);
    }
}
