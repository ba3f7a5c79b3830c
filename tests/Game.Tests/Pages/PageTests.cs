/*
 * Shows pages built from XML in the login scene, in a popup or in a bare loader, and checks what
 * the player sees, hears and can click. Serving puts a page on the practice server's shelf before
 * the rehearsal opens. UntilPage then waits for a page and UntilNotice for a message. Tests of the
 * loader alone parse their asset list with Assets and call Load before ShowAllAssets.
 */
using System.Xml.Linq;
using Avalonia.Headless;

namespace Hollowmere.Game.Tests;

public class PageTests
{
    /// <summary>
    /// Seen names the setting that holds the last version whose news were read. Setting it to
    /// "older" makes the news open by themselves.
    /// </summary>
    const string News = BigLoginSceneController.PATCH_NOTES_XMLPATH, Seen = LoginSceneController.LAST_PATCH_VERSION_SEEN_SETTING;
    const string Face = "<File>pictures/pages/button.webp</File>";
    const string TwoFaces = Face + "<File on='over'>pictures/pages/button-over.webp</File>";
    const string Hello = "<TextAsset><Text>Hello</Text></TextAsset>";

    /// <summary>
    /// Some of these fail as XML, some as a page, and one only because its single file cannot be
    /// loaded. The nesting is 100,000 tags deep, enough to exhaust the stack of a reader that calls
    /// itself for each level.
    /// </summary>
    static readonly Dictionary<string, string> Unreadable = new()
    {
        ["no XML"] = "Please <b>log in",
        ["another root"] = $"<Promotion><Assets>{Hello}</Assets></Promotion>",
        ["no assets"] = "<UI />",
        ["nothing that loads"] = Page("<ImageAsset><File>gone.webp</File></ImageAsset>"),
        ["a word for a number"] = Page("<TextAsset><X>left</X></TextAsset>"),
        ["endless nesting"] = Page($"<TextAsset><Text>{Times("<a>")}{Times("</a>")}</Text></TextAsset>"),
        ["an entity from the disk"] = "<!DOCTYPE UI [<!ENTITY e SYSTEM 'file:///etc/hostname'>]>"
            + Page("<TextAsset><Text>&e;</Text></TextAsset>"),
    };

    public static TheoryData<string> UnreadablePages => [.. Unreadable.Keys];

    [AvaloniaTheory, MemberData(nameof(UnreadablePages))]
    public void A_page_that_cannot_be_shown_closes_with_a_message(string fault)
    {
        using var r = Serving(Unreadable[fault]).Open();
        // The page may have opened by itself and already failed with a dialog; the button is
        // needed only if it has not.
        if (!r.All<DialogController>().Any()) r.Click("PatchNotesButton");
        r.UntilNotice();
        Assert.True(r.Sees("This page will not open"));
        Assert.Empty(r.All<XmlAssetPopup>());
        // A failed page must not block the next one: once the message is dismissed, another page
        // opens as usual.
        r.Press(Key.Escape).Click("StoryButton").UntilPage();
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void News_that_come_late_do_not_take_away_what_the_player_reads()
    {
        using var r = new Rehearsal().WithoutScenery();
        using var delay = new ManualResetEventSlim();
        r.Settings.SetString(Seen, "older");
        r.Town.Shelf!.StandIn = name =>
        {
            if (name == News) delay.Wait();
            return null;
        };
        r.Start();
        // The test steps the clock itself, since the hand crank would wait for every file.
        SpinWait.SpinUntil(() => Step().All<LoginSceneController>().Any(), TimeSpan.FromSeconds(30));
        // The click is raised on the button itself and followed by a single step, because the news
        // are still held back at this point.
        r.Find<Button>("StoryButton").RaiseEvent(new(Button.ClickEvent));
        Step();
        var story = r.Find<XmlAssetPopup>();

        delay.Set();
        r.UntilPage();

        Assert.Same(story, r.Find<XmlAssetPopup>());
        // News that were never shown must not be marked as seen, or the player would miss them for
        // good.
        Assert.Equal("older", r.Settings.GetString(Seen));

        Rehearsal Step()
        {
            r.Clock.Step(0.05);
            return r;
        }
    }

    [AvaloniaFact]
    public void A_page_that_is_gone_is_told_without_the_logs_markup()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        r.Town.Shelf!.Spoil(BigLoginSceneController.LOGIN_STORY_XMLPATH, PracticeServer.DownloadFault.NotFound);
        r.Click("StoryButton").UntilNotice();
        Assert.True(r.Sees("[Download Failed]"));
        // The quotation mark « stands in for an opening bracket in defused text, so seeing it
        // would mean that a line meant for the log reached the player.
        Assert.DoesNotContain(r.Texts(), text => text.Contains('«'));
    }

    /// <summary>
    /// The number is how many assets count as failed. A missing second face is enough, and so is an
    /// asset without a usual face, a file that is no picture, or a path that is rooted or climbs
    /// out of its folder. Unknown elements, missing keys and absurd numbers cost only themselves:
    /// the asset still loads.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(1, $"<ImageAsset>{Face}<File on='over'>gone.webp</File><Event on='click' action='close' /></ImageAsset>")]
    [InlineData(3, "<ImageAsset /><LwfAsset /><ImageAsset><File on='over'>pictures/pages/button.webp</File></ImageAsset>")]
    [InlineData(2, "<ImageAsset><File>XMLData/Shop.xml</File></ImageAsset><LwfAsset><File>../../secret</File></LwfAsset>")]
    [InlineData(2, "<ImageAsset><File>/etc/passwd</File></ImageAsset>"
        + "<ImageAsset><File>../assets.1.0.0/pictures/pages/button.webp</File></ImageAsset>")]
    [InlineData(0, "<Script /><TextAsset><Text l10n='NO_SUCH_KEY'>x</Text>"
        + "<Font>/etc/passwd</Font><MaterialPreset>../x</MaterialPreset></TextAsset>")]
    [InlineData(0, "<TextAsset><Text>x y</Text><X>NaN</X><ScaleY>INF</ScaleY><TextWidth>-INF</TextWidth><FontSize>0</FontSize><Blit />"
        + "<Spacing line='-1e9' character='-900' paragraph='-900' word='1e9' />"
        + "<Autosize>1</Autosize><MaxFontSize>INF</MaxFontSize></TextAsset>")]
    public void A_broken_page_shows_what_it_can_and_has_a_way_out(int failures, string assets)
    {
        // The greeting comes first so that something on the page loads; a page on which nothing
        // does would be closed instead.
        using var r = Serving(Page(Hello + assets)).Open().UntilPage();
        Assert.True(r.Sees("Hello"));
        Assert.False(r.Sees("NO_SUCH_KEY"));
        Assert.Equal(failures, r.Find<XmlAssetLoader>().FailedCount);
        Assert.Empty(r.Click("CloseButton").All<XmlAssetPopup>());
        // Only the bad material preset is worth an error in the log.
        Assert.Equal(assets.Contains("MaterialPreset") ? 1 : 0, r.Errors.Count());
    }

    [AvaloniaFact]
    public void An_address_that_is_no_web_page_opens_nothing()
    {
        string[] addresses = ["file:///bin/sh", "/bin/sh", "mailto:a@example.org", "javascript:alert(1)", "--help", ""];
        // The pictures stand 110 apart so that none covers the next and takes its click.
        using var r = Serving(Page(string.Concat(addresses.Select((address, n) =>
            $"<ImageAsset><Y>{n * 110}</Y>{TwoFaces}<Event on='click' action='navigateToUrl' data='{address}' /></ImageAsset>")))
                ).Open().UntilPage();
        foreach (var button in r.Find<XmlAssetLoader>().Buttons) r.Click(button);
        // One line for each address, the empty one included, shows that the clicks did arrive and
        // were turned down.
        Assert.Equal(addresses.Length, r.Lines.Count(line => line.Text.Contains("was not opened")));
    }

    [AvaloniaFact]
    public void The_news_open_by_themselves_once_and_close_by_picture_Enter_and_Escape()
    {
        using var r = new Rehearsal();
        r.Settings.SetString(Seen, "older");
        r.Open().UntilPage();
        Assert.True(r.Sees("The gate is open") && r.Sees($"Version {r.Services.ApplicationService.VersionInfo.Number} ("));
        Assert.Empty(r.Click("Close").All<XmlAssetPopup>());
        foreach (var key in (Key[])[Key.Enter, Key.Escape])
            Assert.Empty(r.Click("PatchNotesButton").UntilPage().Press(key).All<XmlAssetPopup>());

        // Tab brings the keyboard to the scrolling text, and Down moves it. One notch of the wheel
        // upwards must then be enough to return to the top.
        r.Click("PatchNotesButton").UntilPage().Press(Key.Tab).Press(Key.Down);
        var text = Assert.IsType<ScrollViewer>(r.Keyboard);
        Assert.True(text.Offset.Y > 0);
        r.Window.MouseWheel(r.PointAt(text), new(0, 1));
        Assert.Equal(0, text.Offset.Y);
        // A fresh login scene stands for coming back later: the version is now marked as seen, so
        // nothing opens.
        r.Show(new LoginSceneController());
        Assert.Empty(r.Settle().All<XmlAssetPopup>());
    }

    [AvaloniaFact]
    public void A_popup_used_twice_fills_its_tokens_and_reports_each_click_once()
    {
        // The tokens stand in text, in file names and in event data, so filling has to reach
        // elements and attributes alike.
        using var r = Serving(Page("<TextAsset><Text>{WHO} and {WHO}, {WHAT}</Text></TextAsset>"
            + "<ImageAsset><Name>Buy</Name><File>{PIC}</File><File on='disabled'>{PIC}</File>"
            + "<OneClickOnly>1</OneClickOnly><Event on='click' action='buy' data='{WARE}' /></ImageAsset>"), "a.xml");
        var popup = r.Show(new Toolkit()).ShowPopup(new XmlAssetPopup());
        List<string> heard = [];
        popup.OnXmlAssetAction.Listen((action, data) => heard.Add($"{action} {data}"));
        // The same popup is shown twice, because listeners left over from the first page would
        // report a click twice.
        foreach (var who in (string[])["Ann", "Jost"])
        {
            // Of two values for WHO the first wins. The ampersands, quote and angle bracket must
            // come through unchanged and must not upset the XML around them.
            popup.ShowPopup("a.xml", true, [("WHO", who), ("WHO", "nobody"), ("WHAT", "R&D")],
                [("PIC", "pictures/pages/button.webp"), ("WARE", "a&'<b")]);
            r.Until(() => r.Sees($"{who} and {who}, R&D")).Settle();
        }
        // The asset allows one click only, so the second plays the error sound and is not
        // reported.
        r.Click("Buy").Click("Buy").Until(() => r.Sound.Played.Contains("Sound/Common/Error"));
        Assert.Equal(["buy a&'<b"], heard);
    }

    [AvaloniaFact]
    public void A_page_is_fitted_with_its_corner_and_late_files_of_the_last_do_not_count()
    {
        using var r = new Rehearsal();
        var loader = r.Show(new XmlAssetLoader { Width = 800, Height = 600 });
        // This page is replaced at once, while its picture may still be on the way. Only the
        // single asset of the second page may count in the end.
        loader.Load(Assets($"<ImageAsset>{Face}</ImageAsset>"));
        var page = Assets("<TextAsset><X>200</X><Y>100</Y><ScaleX>2</ScaleX></TextAsset>");
        loader.Load(page);
        loader.ShowAllAssets();
        loader.ScaleAndPositionElements(0.9);
        // The corner of the only asset lies in the middle of the loader: (400, 300) at 800 x 600,
        // and (200, 300) once the width is halved, without another call to scale.
        Assert.Equal(new(400, 300), Corner());
        loader.Width = 400;
        Assert.Equal(new(200, 300), Corner());
        Assert.Equal(1, loader.LoadedCount);

        PixelPoint Corner()
        {
            // The clock must settle first, so that a change of width has reached the layout.
            r.Settle();
            var corner = loader.GetAssetObject(page.Assets[0])!.TranslatePoint(default, loader)!.Value;
            return new((int)Math.Round(corner.X), (int)Math.Round(corner.Y));
        }
    }

    [AvaloniaFact]
    public void A_token_is_filled_once_or_from_the_original_and_only_in_the_first_of_equal_texts()
    {
        const string Text = "<TextAsset><Text>{A} {B}</Text></TextAsset>";
        using var r = new Rehearsal();
        var loader = r.Show(new XmlAssetLoader());
        loader.Load(Assets(Text + Text));
        loader.ShowAllAssets();
        // The third call changes nothing, because {A} was already replaced in the text now shown.
        // The second label has the same text and keeps its tokens throughout.
        foreach (var (token, text) in new[] { ("{A}", "a"), ("{B}", "b"), ("{A}", "again") }) loader.UpdateTextToken(token, text);
        Assert.Equal(["a b", "{A} {B}"], r.All<RichText>().Select(label => label.Text));
        // Starting from the original text brings {A} back, but also undoes what was filled in for
        // {B}.
        loader.UpdateTextToken("{A}", "again", alwaysUpdateFromOriginalText: true);
        Assert.Equal("again {B}", r.All<RichText>().First().Text);
    }

    [AvaloniaFact]
    public void A_picture_stays_pressed_when_the_pointer_slides_off_and_reports_no_click()
    {
        using var r = Serving(Page($"<ImageAsset>{TwoFaces}<Event on='click' action='close' /></ImageAsset>")).Open().UntilPage();
        var button = r.Find<XmlImageController>().Button;
        r.Window.MouseDown(r.PointAt(button), MouseButton.Left);
        // The point lies far from the button while the left button stays down. Pressed and
        // pointer-over must part here, and letting go outside must not close the page.
        r.Window.MouseMove(new(2, 2), RawInputModifiers.LeftMouseButton);
        Assert.True(button.IsPressed);
        Assert.False(button.IsPointerOver);
        r.Window.MouseUp(new(2, 2), MouseButton.Left);
        Assert.False(button.IsPressed);
        Assert.Single(r.Settle().All<XmlAssetPopup>());
    }

    /// <summary>
    /// Tag names and platforms match in either case, and one tag may list several platforms. An
    /// opening tag that never ends hides nothing, but the closing tag is still taken out. A closing
    /// tag ahead of its opening one leaves the text untouched and brings one complaint.
    /// </summary>
    [Theory]
    [InlineData("a<hideonplatform Linux OSX>b</HIDEONPLATFORM>c<HideOnPlatform linux>d</HideOnPlatform>", "acd", 0)]
    [InlineData("a<HideOnPlatform Linux b</HideOnPlatform>c", "a<HideOnPlatform Linux bc", 0)]
    [InlineData("</HideOnPlatform>a<HideOnPlatform Linux>", "</HideOnPlatform>a<HideOnPlatform Linux>", 1)]
    public void Runs_are_hidden_on_their_platform(string text, string shown, int complaints)
    {
        // Each complaint counts the expected number down, so zero means exactly as many as
        // foretold.
        Assert.Equal(shown, PlatformText.RemoveHideOnPlatformText(text, "Linux", _ => complaints--));
        Assert.Equal(0, complaints);
    }

    static string Times(string text) => string.Concat(Enumerable.Repeat(text, 100_000));

    static string Page(string assets) => $"<UI><Assets>{assets}</Assets></UI>";

    static XmlAsset.AssetList Assets(string assets) => new(XElement.Parse(Page(assets)).Element("Assets"));

    /// <summary>Serves a page under the name of a file. In place of the news it has no version, and so opens by itself.</summary>
    static Rehearsal Serving(string page, string file = News)
    {
        var r = new Rehearsal();
        r.Settings.SetString(Seen, "older");
        // The page is served from the folder of the shipped version, since that is where the
        // client looks for its files.
        r.Town.Shelf!.AddPage($"/assets.{VersionInfo.ReadShipped().Number}/{file}", _ => page);
        return r;
    }
}
