using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>
/// Builds a page, hidden, and tells when each of its assets has come or failed. Its owner then fills the tokens, shows it and,
/// unless the page is drawn to the loader's own measure, fits it.
/// </summary>
public sealed partial class XmlAssetLoader : UIController
{
    readonly AnchorPanel page = new() { RenderTransformOrigin = RelativePoint.TopLeft };
    readonly Dictionary<XmlAsset.Asset, Panel> objects = [];
    CancellationTokenSource pageLife = new();

    public XmlAssetLoader()
    {
        (Content, ClipToBounds) = (page, false);
        SizeChanged += (_, _) => PositionChildElements();
    }

    public Signal<XmlAsset.Asset> OnLoad { get; } = new();
    public Signal<XmlAsset.Asset> OnFail { get; } = new();

    /// <summary>Every asset has loaded or failed. For a page of texts only, or an empty one, within <see cref="Load"/>.</summary>
    public Signal OnComplete { get; } = new();

    public Signal<XmlAsset.Asset, XmlAsset.Event> OnActivate { get; } = new();

    public int LoadedCount { get; private set; }
    public int FailedCount { get; private set; }
    public int TotalCount { get; private set; }

    /// <summary>The pictures that can be clicked, in the page's order.</summary>
    public IEnumerable<XmlImageController> Buttons => Contents<XmlImageController>();

    /// <summary>Builds this page in place of the last, whose late files no longer count.</summary>
    public void Load(XmlAsset.AssetList assetList)
    {
        DestroyAllAssets();
        LoadedCount = 0;
        FailedCount = 0;
        TotalCount = assetList.Assets.Count;
        var (wanted, allowance) = (pageLife.Token, new PageAllowance());
        foreach (var asset in assetList.Assets.TakeWhile(_ => !wanted.IsCancellationRequested)) Clock.Run(Build(asset, allowance), wanted);
        if (assetList.Assets.Count == 0) OnComplete.Raise();
    }

    public Control? GetAssetObject(XmlAsset.Asset asset) => objects.GetValueOrDefault(asset);

    public void ShowAllAssets()
    {
        foreach (var (asset, frame) in objects.Where(pair => !pair.Value.IsVisible))
        {
            frame.IsVisible = true;
            if (asset is XmlAsset.TextAsset { blitInfo: { } typewriter } and not XmlAsset.ScrollingTextAsset)
                Clock.Run(typewriter.Reveal(((PageText)frame.Children[0]).Label), pageLife.Token);
        }
    }

    public void DestroyAllAssets()
    {
        pageLife.Cancel();
        pageLife.Dispose();
        pageLife = CancellationTokenSource.CreateLinkedTokenSource(Lifetime);
        objects.Clear();
        page.Children.Clear();
    }

    /// <summary>Puts markup in place of a token, given with its braces. Of texts that read the same, only in the first.</summary>
    /// <param name="alwaysUpdateFromOriginalText">For a token that changes. The text's other tokens stand open again.</param>
    public void UpdateTextToken(string token, string text, bool alwaysUpdateFromOriginalText = false)
    {
        foreach (var label in Contents<PageText>().DistinctBy(label => label.OriginalText))
            label.Fill(token, text, alwaysUpdateFromOriginalText);
    }

    /// <summary>The controls that the page's assets of one kind have become, in the page's order.</summary>
    public IEnumerable<T> Contents<T>() => page.Children.SelectMany(frame => frame.GetVisualChildren()).OfType<T>();

    void Count(XmlAsset.Asset asset, bool hasLoaded)
    {
        if (hasLoaded) LoadedCount++;
        else FailedCount++;
        var isLast = LoadedCount + FailedCount == TotalCount;
        (hasLoaded ? OnLoad : OnFail).Raise(asset);
        if (isLast) OnComplete.Raise();
    }
}
