/*
 * Shows one ware at a time under a loading text that goes once the content is ready. Show clears
 * the place and starts one of three routines, for a movie, pictures or a built page. It may be
 * called before the control has started: the ware is then remembered, and Start calls Show again
 * to begin the work. The running routine is kept in a field so that the next Show can stop it.
 */
namespace Hollowmere.Game;

/// <summary>The face of a ware, fetched in the background: its movie, its pictures in turn, or its little page.</summary>
public sealed class WarePreview : UIController
{
    const double SecondsPerPicture = 3;

    readonly TextBlock loadingText = new()
    {
        Classes = { "note" },
        HorizontalAlignment = Avalonia.Layout.HorizontalAlignment.Center,
        VerticalAlignment = Avalonia.Layout.VerticalAlignment.Center,
    };

    readonly Decorator place = new();
    Shop.CommonItemData? ware;
    bool isStarted;
    Routine? showing;

    public WarePreview() => (Content, IsHitTestVisible, ClipToBounds) = (new Panel { Children = { loadingText, place } }, false, false);

    /// <summary>In the purchase panel a ware plays its long movie, at its category's scale.</summary>
    public bool IsCloseUp { get; set; }

    public void Show(Shop.CommonItemData? item)
    {
        ware = item;
        // The old routine has to stop first, or it could hide the loading text while the new ware
        // is still on its way.
        showing?.Stop();
        place.Child = null;
        (loadingText.Text, loadingText.IsVisible) = ($"{l10n("GUI_LOADING")}...", item is not null);
        // A null ware leaves the place empty and the loading text hidden.
        if (item is null || !isStarted || Lifetime.IsCancellationRequested) return;
        // The first kind that the ware has is used: a movie goes before pictures, and pictures
        // before a page. With none of them the loading text stays.
        if (item.PreviewLWFName != "") showing = Run(PlayMovie(item));
        else if (item.Images.Count > 0) showing = Run(TurnPictures(item));
        else if (item.XMLAssetList is not null) showing = Run(BuildPage(item));
    }

    protected override void Start()
    {
        isStarted = true;
        Show(ware);
    }

    IEnumerable<Wait> PlayMovie(Shop.CommonItemData item)
    {
        var movie = new LWFLoader { Fit = (FitBehavior)(IsCloseUp ? item.FitBehavior : item.PreviewFitBehavior) };
        // The pattern fails for a ware without a category and for a scale of 1, and the movie then
        // keeps its own size.
        if (IsCloseUp && item.Category?.ItemScale is { } scale and not 1) movie.RenderTransform = new ScaleTransform(scale, scale);
        place.Child = movie;
        // The close-up plays LWFAnimation and the shelf PreviewLWFAnimation, both from the folder
        // LWFName.
        var loading = movie.Load($"{item.LWFName}/{(IsCloseUp ? item.LWFAnimation : item.PreviewLWFAnimation)}");
        yield return Wait.For(loading);
        // Throws if the movie has not come: the routine ends, and the log tells why.
        loading.GetAwaiter().GetResult();
        loadingText.IsVisible = false;
    }

    IEnumerable<Wait> TurnPictures(Shop.CommonItemData item)
    {
        var picture = new Picture { File = item.Images[0] };
        place.Child = item.ItemCategoryType == Shop.CategoryType.Scroll ? WithRole(picture, item.id) : picture;
        yield return Wait.Until(() => picture.IsShowing);
        loadingText.IsVisible = false;
        // Picture 0 is on show already, so the count starts at 1 and wraps round: three pictures
        // go 1, 2, 0, 1. A single picture ends the routine here; otherwise it runs until Show
        // stops it or the control's life ends it.
        for (var next = 1; item.Images.Count > 1; next++)
        {
            yield return Wait.Seconds(SecondsPerPicture);
            picture.File = item.Images[next % item.Images.Count];
        }
    }

    /// <summary>All scrolls have one picture; the role is written on it.</summary>
    Control WithRole(Picture scroll, int id)
    {
        var roles = Services.GameRulesService.GetGameRules().Roles;
        // Without scroll data or a known role the plain scroll is shown, with no mark.
        if (Services.CustomizationService.GetScrollData(id) is not { } data || !roles.TryGetValue(data.Role, out var role)) return scroll;
        var mark = new Icon { Width = IsCloseUp ? 70 : 48, Height = IsCloseUp ? 70 : 48 };
        role.ShowOn(mark);
        return new Panel { Children = { scroll, mark } };
    }

    IEnumerable<Wait> BuildPage(Shop.CommonItemData item)
    {
        var loader = new XmlAssetLoader();
        place.Child = loader;
        loader.OnActivate.Listen((_, click) => Logger.Log($"Shop : Handle event '{click.action}'"));
        loader.OnFail.Listen(_ => Logger.Log($"loaded {loader.LoadedCount}, failed {loader.FailedCount}, total {loader.TotalCount}"));
        // The listeners are in place before Load is called below, so that no result can come
        // unheard. Only completion shows the assets and takes the loading text away; a failure is
        // just logged.
        loader.OnComplete.Listen(() =>
        {
            loader.ShowAllAssets();
            if (item.ApplyXmlSizeAndPositioning) loader.ScaleAndPositionElements(1);
            loadingText.IsVisible = false;
        });
        // The loader's own lifetime may not have begun yet.
        yield return Wait.Frame;
        loader.Load(XmlAsset.AssetList.OfTile(item.XMLAssetList, Logger));
    }
}
