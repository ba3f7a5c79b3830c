/*
 * Shows pages, notices and balloons that are described in XML and drawn by XmlAssetLoader. Story
 * and NewsAfterAnUpdate reach a page through the application and wait with UntilPage. The others
 * build their loaders with Page, which fills in sample prices and times once the assets are there;
 * Show then lays them on one canvas, while Offer shows its single page directly. In all of them
 * the application is opened before the first page is built.
 */
using System.Xml.Linq;

namespace Hollowmere.Gallery;

public static class PageStates
{
    [BothLayouts]
    public static void Story(Rehearsal r) => r.Open().Click("StoryButton").UntilPage();

    [BothLayouts]
    public static void NewsAfterAnUpdate(Rehearsal r)
    {
        // Written before Open, so the login scene finds 0.9 as the last version seen when it
        // starts.
        r.Settings.SetString(LoginSceneController.LAST_PATCH_VERSION_SEEN_SETTING, "0.9");
        r.Open().UntilPage();
    }

    public static void Offer(Rehearsal r)
    {
        var text = r.Open().Services.AssetService.GetText(r.Services.PromotionsService.GetPromotions()[0].file);
        // Reading Result before the task is complete would block the thread, so the rehearsal runs
        // on until then.
        r.Until(() => text.IsCompleted);
        var page = Page(XmlAsset.Read(text.Result, "Promotion", r.Services.LocalizationService).Element("Assets"), new(0, 0, 1280, 720));
        page.ScaleAndPositionElements(0.9);
        r.Show(page);
    }

    public static void Balloons(Rehearsal r)
    {
        // Tiles are picked by exact filter name; a name that matches no tile is left out without
        // an error.
        string[] kinds =
            ["WelcomeAllDone", "DailyFreePotion1", "Collect", "ComeBackTomorrowNonSpecialized", "LastDayNonSpecializedBrew", "2600300"];
        // Three to a row: the fifth tile has n = 4, so column 1 and row 1, which puts it at x = 30
        // + 410 = 440 and y = 20 + 340 = 360.
        Show(r, CauldronTiles(r).Where(tile => kinds.Contains(tile.filter))
            .Select((tile, n) => Page(tile.CauldronTile.Assets, new(30 + n % 3 * 410, 20 + n / 3 * 340, 0, 0))));
    }

    public static void Notices(Rehearsal r)
    {
        // The carousels are joined into one run, and n counts through it: the third notice stands
        // at x = 54 + 2 * 302 = 658, with 302 - 266 = 36 units between neighbours.
        var tiles = r.Open().Services.LiveTilesService.GetLiveTilesData().liveTileDefinitions.SelectMany(carousel => carousel.liveTiles);
        // A notice that brings a picture of its own has letters for a dark ground.
        Show(r, tiles.Select((tile, n) =>
            Page(tile.Assets, new(54 + n * 302, 270, 266, 180), Palette.Brush(tile.ExternalBackground == "" ? "Paper" : "Night"))));
    }

    /// <summary>All that the format can do and no page of ours uses yet.</summary>
    public static void Lettering(Rehearsal r) => Show(r.Open(), [Page(XElement.Parse("""
        <Assets>
          <ImageAsset><File>pictures/pages/kitchen.webp</File><FillToParent>1</FillToParent><Transparency>0.6</Transparency></ImageAsset>
          <TextAsset><Text>Over the moon and far away</Text><X>340</X><Y>150</Y><TextWidth>600</TextWidth><FontSize>50</FontSize>
            <Font>Runcible</Font><Alignment>Top</Alignment><CurveInfo /><Outline width="0.2" color="#B23A48" /></TextAsset>
          <TextAsset><Text>Candlelight</Text><X>400</X><Y>260</Y><TextWidth>480</TextWidth><FontSize>64</FontSize><Bold>1</Bold>
            <Shadow>1</Shadow>
            <UseGradient>1</UseGradient><GradientColorBL>#E63</GradientColorBL><GradientColorBR>#6AF</GradientColorBR>
            <Spacing character="12" /></TextAsset>
          <TextAsset><Text>One line, shrunk until it fits its place</Text><X>900</X><Y>260</Y><TextWidth>300</TextWidth>
            <Rotation>12</Rotation>
            <Autosize>1</Autosize><MaxFontSize>60</MaxFontSize><AllowWordWrapping>0</AllowWordWrapping><Underline>1</Underline></TextAsset>
          <ImageAsset><File>pictures/pages/button.webp</File><X>340</X><Y>400</Y><Width>600</Width><Height>220</Height>
            <UseSliced>1</UseSliced>
            <BorderL>30</BorderL><BorderR>30</BorderR><BorderT>54</BorderT><BorderB>30</BorderB></ImageAsset>
          <TextAsset><Text>Letter by letter,&#10;on a sliced picture</Text><X>340</X><Y>430</Y><TextWidth>600</TextWidth>
            <TextHeight>180</TextHeight>
            <FontSize>32</FontSize><Alignment>Center</Alignment><Spacing line="40" word="60" /><Blit interval="0.03" /></TextAsset>
          <TextAsset><Text>Engraved</Text><X>40</X><Y>260</Y><TextWidth>280</TextWidth><FontSize>52</FontSize>
            <Font>Runcible</Font><FontColor>#D9A441</FontColor><MaterialPreset>Engraved</MaterialPreset></TextAsset>
          <TextAsset><Text>Signboard</Text><X>40</X><Y>340</Y><TextWidth>280</TextWidth><FontSize>52</FontSize>
            <Font>Runcible</Font><FontColor>#8C3F3C</FontColor><MaterialPreset>Signboard</MaterialPreset></TextAsset>
          <TextAsset><Text>Lamplight</Text><X>40</X><Y>420</Y><TextWidth>280</TextWidth><FontSize>52</FontSize>
            <Font>Runcible</Font><FontColor>#FFF</FontColor><MaterialPreset>Lamplight</MaterialPreset></TextAsset>
          <TextAsset><Text>Fine</Text><X>40</X><Y>500</Y><TextWidth>280</TextWidth><FontSize>52</FontSize>
            <Font>Runcible</Font><FontColor>#FFF</FontColor><MaterialPreset>Fine</MaterialPreset></TextAsset>
          <LwfAsset><File>lwf/characters/Baker/RightWalking</File><X>1080</X><Y>520</Y><ScaleX>-0.4</ScaleX><ScaleY>0.4</ScaleY></LwfAsset>
        </Assets>
        """), new(0, 0, 1280, 720))]);

    /// <summary>
    /// Failed assets count as finished, so a page of 5 with 4 loaded and 1 failed ends the wait.
    /// The check for a total above zero keeps a loader that has nothing to load yet, where 0 + 0 ==
    /// 0, from ending it early.
    /// </summary>
    public static Rehearsal UntilPage(this Rehearsal r) =>
        r.Until(() =>
            r.All<XmlAssetLoader>().Any(page => page.TotalCount > 0 && page.LoadedCount + page.FailedCount == page.TotalCount)).Settle();

    static IEnumerable<CauldronTileDefinition> CauldronTiles(Rehearsal r) => r.Open().Services.CauldronService.CauldronXml;

    /// <summary>
    /// Size and ground go to the loader itself; the position is kept in the Canvas properties and
    /// takes effect only on a canvas.
    /// </summary>
    static XmlAssetLoader Page(XElement? assets, Rect place, IBrush? ground = null)
    {
        var page = new XmlAssetLoader
        {
            Width = place.Width, Height = place.Height, Background = ground,
            [Canvas.LeftProperty] = place.X, [Canvas.TopProperty] = place.Y,
        };
        // The listeners are attached before Load, so nothing that it raises at once is missed. A
        // failed asset stops the state with an exception here, whereas UntilPage lets it count as
        // finished.
        page.OnFail.Listen(asset => throw new InvalidDataException($"An asset at {asset.x}, {asset.y} has failed."));
        page.OnComplete.Listen(() =>
        {
            (string, string)[] tokens =
            [
                ("{BREW_TYPE}", UIController.l10n("GUI_BREW_NAME_2")), ("{NUM_DAYS}", "5"), ("{TIME_SHORT}", "1h, 2m, 5s"),
                ("{PRICE}", "$1.49"), ("{FULL_PRICE}", "$2.99"), ("{DISCOUNT_PERCENT}", "50%"),
                ("{PRICE_2600300}", "300"), ("{PRICE_2600400}", "400"), ("{PRICE_2600500}", "500"),
            ];
            // Tokens are replaced before the assets are shown, so that no raw placeholder is seen.
            foreach (var (token, text) in tokens) page.UpdateTextToken(token, text);
            page.ShowAllAssets();
        });
        page.Load(new(assets));
        return page;
    }

    static void Show(Rehearsal r, IEnumerable<XmlAssetLoader> pages)
    {
        // Where the pages come as a lazy query, Page runs for the tiles as AddRange goes through
        // them.
        var board = new Canvas();
        board.Children.AddRange(pages);
        r.Show(board);
    }
}
