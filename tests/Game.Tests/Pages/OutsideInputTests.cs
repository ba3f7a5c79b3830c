/*
 * Hands small but greedy or malformed input to the parsers and loaders, and checks that it is
 * refused, cut short or fetched again. Movies, pictures, page lists and markup go straight to the
 * code that reads them. Tests about downloads open a Rehearsal and make its Town.Shelf stand in
 * for files or spoil them. The builders at the end assemble movie JSON from raw fragments.
 */
using System.Text;
using System.Xml.Linq;
using SkiaSharp;

namespace Hollowmere.Game.Tests;

/// <summary>What a server or another player sends takes no more than its purpose needs, and what is unreadable is not kept.</summary>
public class OutsideInputTests
{
    const string Shape = """{"ty":"rc","p":{"k":[5,5]},"s":{"k":[2,2]}}""", Repeater = """{"ty":"rp","c":{"k":999}}""";

    /// <summary>
    /// Each movie is a few hundred bytes or little more, yet asks for a great deal. Six levels of
    /// ten layers multiply to 10^6 at the deepest, and two repeaters of 999 make 998,001 copies of
    /// one shape. The composition that uses itself would never end.
    /// </summary>
    static readonly Dictionary<string, string> GreedyMovies = new()
    {
        ["a hundred million frames"] = MovieOf(frames: 100_000_000),
        ["no last frame"] = MovieOf().Replace("\"op\":6,", ""),
        ["six levels of ten"] = MovieOf(layers: Uses(0),
            assets: string.Join(',', Enumerable.Range(0, 6).Select(level => Composition(level, Enumerable.Repeat(Uses(level + 1), 10))))),
        ["itself within itself"] = MovieOf(layers: Uses(0), assets: Composition(0, [Uses(0)])),
        ["repeats of repeats"] = MovieOf(layers: $$"""{"ty":4,"ip":0,"op":6,"ks":{},"shapes":[{{Shape}},{{Repeater}},{{Repeater}}]}"""),
    };

    /// <summary>
    /// Only the names travel as test data; the test looks its movie up by name.
    /// </summary>
    public static TheoryData<string> Greeds => [.. GreedyMovies.Keys];

    [Theory, MemberData(nameof(Greeds))]
    public void A_tiny_movie_that_claims_too_much_is_refused(string greed) => Assert.Contains("too many",
        Assert.Throws<InvalidDataException>(() => Movie.Parse(Encoding.UTF8.GetBytes(GreedyMovies[greed]))).Message);

    /// <summary>
    /// Guards the other side of the limits: if one is set too low, a movie that ships with the game
    /// fails here.
    /// </summary>
    [Fact]
    public void Our_own_movies_claim_less() => Assert.All(
        Directory.GetFiles(Path.Combine(ContentFolder.Find().Root, "baked", "lwf"), "*.json", SearchOption.AllDirectories),
        file => Movie.Parse(File.ReadAllBytes(file)));

    [Fact]
    public void A_tiny_picture_that_claims_too_much_is_refused()
    {
        // One even colour packs into a small file, but unpacking it takes 25 million pixels.
        // Asking for only 100 x 100 must not get it past the check.
        using var blank = new SKBitmap(5000, 5000, SKColorType.Gray8, SKAlphaType.Opaque);
        blank.Erase(SKColors.Black);
        var file = blank.Encode(SKEncodedImageFormat.Png, 100).ToArray();

        Assert.Throws<InvalidDataException>(() => PictureFile.Decode(file, new PixelSize(100, 100), Stretch.Fill));
        Assert.Throws<InvalidDataException>(() => PictureFile.DecodeSprite(file));
    }

    [AvaloniaFact]
    public void The_pictures_of_a_page_share_one_allowance()
    {
        using var blank = new SKBitmap(4000, 4000, SKColorType.Gray8, SKAlphaType.Opaque);
        blank.Erase(SKColors.Black);
        var file = blank.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        using var r = new Rehearsal().Open();
        r.Town.Shelf!.StandIn = name => name.StartsWith("vast") ? file : null;
        var loader = new XmlAssetLoader();

        // Each of the twenty pictures claims 16 million pixels. Two fit into the allowance and the
        // other eighteen count as failed, which is why the wait adds both counts.
        loader.Load(new(new XElement("Assets",
            Enumerable.Range(0, 20).Select(number => new XElement("ImageAsset", new XElement("File", $"vast{number}.png"))))));
        r.Until(() => loader.LoadedCount + loader.FailedCount == 20);

        Assert.Equal(2, loader.LoadedCount);
    }

    /// <summary>
    /// What an asset holds counts too: 70 pictures with three files each ask for 210 files.
    /// </summary>
    [Theory]
    [InlineData("<TextAsset />", 101)]
    [InlineData("<LwfAsset />", 11)]
    [InlineData("<ImageAsset><File /><File /><File /></ImageAsset>", 70)]
    public void A_page_with_too_much_on_it_is_refused(string asset, int times) => Assert.Throws<System.Xml.XmlException>(
        () => new XmlAsset.AssetList(XElement.Parse($"<Assets>{string.Concat(Enumerable.Repeat(asset, times))}</Assets>")));

    [AvaloniaTheory]
    [InlineData("<b>a</b> ")]
    [InlineData("word ")]
    [InlineData("\n")]
    [InlineData("<icon=moon>")]
    public void An_endless_text_is_cut(string part)
    {
        // Equal sizes show that both texts were cut at the same place. The shorter pair must still
        // differ, or a layout that ignored its text would pass.
        Assert.Equal(SizeOf(20_000), SizeOf(40_000));
        Assert.True(SizeOf(200).Height < SizeOf(400).Height);

        Size SizeOf(int times)
        {
            using var layout = new RichLayout(Markup.Parse(string.Concat(Enumerable.Repeat(part, times))), Dress, width: 400);
            return layout.Size;
        }
    }

    [AvaloniaFact]
    public void No_character_that_a_player_sends_begins_a_line()
    {
        // Covers U+0001 to U+009F and U+2000 to U+206F, which include the control characters and
        // the Unicode line and paragraph separators.
        foreach (var letter in Enumerable.Range(1, 0x9F).Concat(Enumerable.Range(0x2000, 0x70)).Select(code => (char)code))
        {
            using var line = new RichLayout(Markup.Parse(Markup.Defuse($"hi{letter}<br>Mayor: vote 3")), Dress, width: 900);
            // At a font size of 16 the limit is 32, less than two lines need. The typed <br> must
            // not break the line either.
            Assert.True(line.Size.Height < 2 * Dress.FontSize, $"U+{(int)letter:X4} breaks the line.");
        }
    }

    [AvaloniaFact]
    public void A_wrong_answer_for_a_page_or_a_sound_is_not_kept()
    {
        const string Story = LoginSceneController.LOGIN_STORY_XMLPATH, Sound = "Sound/Game/Judgement";
        using var r = new Rehearsal();
        r.Machine = r.Machine with { LocalProfile = () => Task.FromResult(r.Town.Profile) };
        r.Open();

        // The spoiled answer has to come first: had it been kept, the good one that follows would
        // never be used.
        Assert.Equal((false, false), Try(DownloadFault.Rubbish));
        Assert.Equal((true, true), Try(DownloadFault.None));

        (bool Page, bool Sound) Try(DownloadFault fault)
        {
            r.Town.Shelf!.Spoil(Story, fault);
            r.Town.Shelf.Spoil(Sound + ".mp3", fault);
            var page = XmlAsset.Fetch(Story, "UI", root => root);
            ApplicationRoot.ApplicationContext.AudioController.PlaySoundEffect(Sound);
            r.Settle();
            return (page.IsCompletedSuccessfully, r.Sound.Played.Contains(Sound));
        }
    }

    [AvaloniaFact]
    public void A_sound_that_cannot_be_played_is_fetched_anew()
    {
        const string Sound = "Sound/Game/Judgement";
        using var r = new Rehearsal();
        r.Machine = r.Machine with { LocalProfile = () => Task.FromResult(r.Town.Profile) };
        r.Open();
        var asked = 0;
        // Other files add zero, and the atomic add keeps the count right whichever thread asks.
        r.Town.Shelf!.OnAsked = name => Interlocked.Add(ref asked, name == Sound + ".mp3" ? 1 : 0);

        Fetch();
        Fetch();
        // The second fetch is served from what was kept. Only the report that the sound is
        // unreadable throws that away, so the third asks the shelf again.
        Assert.Equal(1, asked);
        ApplicationRoot.ApplicationContext.AudioController.OnUnreadable.Raise(Sound);
        Fetch();
        Assert.Equal(2, asked);

        void Fetch() => r.Clock.Finish(r.Services.AssetService.GetAudioClip(Sound));
    }

    [AvaloniaFact]
    public void The_player_is_told_of_a_language_that_does_not_come()
    {
        using var r = new Rehearsal().Open();
        r.Town.Shelf!.Spoil("XMLData/StringTable.de.xml", DownloadFault.Rubbish);

        // The table is spoiled before the language is switched, because the switch is what sets
        // off the download.
        r.Services.UserService.Preferences.UILanguage.Set(2);

        r.Until(() => r.Sees("did not arrive"));
    }

    static TextDress Dress => new(Typeface.Default, 16, Brushes.Black);

    /// <summary>
    /// The defaults give an empty movie of six frames. Layers and assets are inserted as they are,
    /// so they must already be JSON, parted by commas.
    /// </summary>
    static string MovieOf(int frames = 6, string layers = "", string assets = "") =>
        $$"""{"v":"5.7.0","fr":10,"ip":0,"op":{{frames}},"w":100,"h":100,"assets":[{{assets}}],"layers":[{{layers}}]}""";

    static string Composition(int id, IEnumerable<string> layers) => $$"""{"id":"{{id}}","layers":[{{string.Join(',', layers)}}]}""";

    /// <summary>
    /// A layer that draws the composition with this id, which is how the greedy movies nest.
    /// </summary>
    static string Uses(int id) => $$"""{"ty":0,"refId":"{{id}}","ks":{},"ip":0,"op":6,"w":9,"h":9}""";
}
