using Tokens = System.Collections.Generic.IReadOnlyList<(string Key, string Value)>;

namespace Hollowmere.Game;

/// <summary>Shows a served page over the scene. It reports what is clicked, and Escape as "close"; closing is up to its owner.</summary>
public sealed partial class XmlAssetPopup : UIController
{
    public const string CloseAction = "close";

    const double PatienceSeconds = 1;

    Tokens textTokens = [];
    Action<Exception>? failed;
    Routine? fetching, waiting;

    public XmlAssetPopup()
    {
        InitializeComponent();
        Loader.OnLoad.Listen(_ => PreloadBar.SetProgress(Loader.LoadedCount, Loader.TotalCount, shouldInterpolate: true));
        Loader.OnComplete.Listen(Present);
        Loader.OnActivate.Listen((_, click) => OnXmlAssetAction.Raise(click.action, click.data));
        CloseButton.Click += (_, _) => HandleEscape();
    }

    /// <summary>An action and its data, as the page wrote them: an address goes through <see cref="URLUtils.OpenWebPage"/>.</summary>
    public Signal<string, string> OnXmlAssetAction { get; } = new();

    /// <param name="textReplacementTokens">Filled into the texts; keys come without braces.</param>
    /// <param name="imageReplacementTokens">Filled into the whole document before it is read, file names included.</param>
    /// <param name="callback">Told when the page cannot be fetched or read, or when nothing of it can be shown.</param>
    public void ShowPopup(string path, bool showPreloadProgressBar = false, Tokens? textReplacementTokens = null,
        Tokens? imageReplacementTokens = null, Action<Exception>? callback = null)
    {
        (textTokens, failed) = (textReplacementTokens ?? [], callback);
        PreloadBar.IsVisible = showPreloadProgressBar;
        PreloadBar.SetProgress(0, 1, shouldInterpolate: false);
        Loader.DestroyAllAssets();
        fetching?.Stop();
        waiting?.Stop();
        waiting = After(PatienceSeconds, () => CloseButton.IsVisible = true);
        var page = XmlAsset.Fetch(path, "UI", root => new XmlAsset.AssetList(root.Element("Assets")), imageReplacementTokens);
        fetching = After(Wait.For(page), () =>
        {
            if (page.Exception?.InnerException is { } failure) Fail(failure);
            else
            {
                Logger.Log($"XMLAssetPopup XML loaded. It is {path}.");
                Loader.Load(page.Result);
            }
        });
    }

    protected override bool HandleEscape()
    {
        OnXmlAssetAction.Raise(CloseAction, "");
        return true;
    }

    void Present()
    {
        Logger.Log($"Loaded {Loader.LoadedCount} of {Loader.TotalCount} assets ({Loader.FailedCount} Failed)");
        foreach (var (key, value) in textTokens) Loader.UpdateTextToken($"{{{key}}}", value);
        Loader.ShowAllAssets();
        Loader.ScaleAndPositionElements(IsMobilePlatform ? 0.9 : 0.8);
        waiting?.Stop();
        var wayOut = Loader.Buttons.FirstOrDefault(button => button.ClickEvent?.action == CloseAction)?.Button;
        (PreloadBar.IsVisible, CloseButton.IsVisible) = (false, wayOut is null);
        FocusSoon(wayOut ?? CloseButton);
        if (Loader.LoadedCount == 0) Fail(new InvalidDataException(l10n("GUI_PAGE_BLANK")));
    }

    void Fail(Exception failure)
    {
        Logger.LogWarning($"Unable to show a page: {failure.Message}");
        PreloadBar.IsVisible = false;
        failed?.Invoke(failure);
    }
}
