namespace Hollowmere.Core.Tests;

public sealed class AssetServiceTests : IDisposable
{
    const string Note = "pages/a note.txt";

    readonly ShelfRig rig = new();

    public AssetServiceTests() => rig.Write("content/baked/" + Note, "\uFEFFhello");

    public void Dispose() => rig.Dispose();

    (IAssetService Assets, Clock Clock) Start(bool useCache = true)
    {
        var client = rig.NewClient(useCache);
        var manifest = client.Services.AssetService.Initialize();
        client.Clock.PassUntil(() => manifest.IsCompleted);
        rig.Requests.Clear();
        return (client.Services.AssetService, client.Clock);
    }

    [Fact]
    public void Callers_share_one_transfer_and_what_is_still_in_memory()
    {
        var (assets, clock) = Start(useCache: false);
        var (first, second) = (assets.GetBytes(Note), assets.GetBytes(Note));
        assets.PurgeTextureCache();
        var bytes = clock.Finish(first);
        Assert.Same(bytes, clock.Finish(second));
        Assert.True(assets.GetBytes(Note).IsCompletedSuccessfully);
        Assert.Equal([Note], rig.Requests);

        assets.Discard(Note);
        Assert.NotSame(bytes, clock.Finish(assets.GetBytes(Note)));
    }

    [Fact]
    public void A_failure_is_not_remembered()
    {
        var (assets, clock) = Start();
        rig.Shelf.Spoil(Note, DownloadFault.NotFound);
        var failure = Assert.Throws<IOException>(() => clock.Finish(assets.GetBytes(Note)));
        Assert.StartsWith($"GetBytes(): Failed to load {Note} ([Download", failure.Message);
        rig.Shelf.Spoil(Note, DownloadFault.None);
        Assert.NotEmpty(clock.Finish(assets.GetBytes(Note)));
    }

    [Theory]
    [InlineData(Note, true, 1)]
    [InlineData(Note, false, 2)]
    [InlineData("unlisted.txt", true, 2)]
    public void Only_listed_files_come_from_the_disk(string name, bool useCache, int downloads)
    {
        var (assets, clock) = Start(useCache);
        rig.Write("content/data/unlisted.txt", "hello");
        Assert.Equal("hello", clock.Finish(assets.GetText(name)));
        Assert.Equal("hello", clock.Finish(assets.GetText(name)));
        Assert.Equal(downloads, rig.Requests.Count);
        Assert.Equal(name == Note, File.Exists(rig.Cached(name)));
    }

    [Theory]
    [InlineData("../settings.json")]
    [InlineData("../res-beside/x")]
    [InlineData("/etc/hostname")]
    [InlineData("")]
    public void A_name_cannot_lead_out_of_the_cache(string name)
    {
        var (assets, clock) = Start();
        Assert.Throws<ArgumentException>(() => clock.Finish(assets.GetBytes(name)));
        Assert.Empty(rig.Requests);
    }

    [Fact]
    public void Local_assets_need_no_server()
    {
        rig.Write("local/WebAssets/here.txt", "here");
        rig.Config = rig.Config with { LocalAssetsOnly = true, LocalAssetDirectory = rig.PathOf("local") };
        var (assets, clock) = Start();
        Assert.Equal("here", clock.Finish(assets.GetText("here.txt")));
        Assert.False(Directory.Exists(rig.Cached("")));
    }

    [Fact]
    public void A_page_is_read_whatever_its_status()
    {
        var (assets, clock) = Start();
        rig.Shelf.AddPage("/echo", query => $"{query["word"]}");
        Assert.Equal("owl", clock.Finish(assets.LoadTextFile($"{rig.Shelf.Url}/echo?word=owl")));
        Assert.Equal("Not on this shelf.", clock.Finish(assets.LoadTextFile($"{rig.Shelf.AssetURL.TrimEnd('/')}.1.0.0//etc/hostname")));
    }

    [Theory]
    [InlineData(DownloadFault.Rubbish, ReachabilityStatus.Mismatch)]
    [InlineData(DownloadFault.CutShort, ReachabilityStatus.Error)]
    public void The_probe_asks_again_until_the_server_itself_answers(DownloadFault fault, ReachabilityStatus status)
    {
        var client = rig.NewClient();
        var probe = new Reachability(client.Around.Profile, client.Services.AssetService, client.Network, client.Clock,
            client.Around.Log.For("Probe"));
        rig.Shelf.Spoil(Manifest.InfoFile, fault);
        probe.forceReverification();
        client.Clock.Pass(1);
        Assert.Equal(status, client.Network.NetworkStatus);
        rig.Shelf.Spoil(Manifest.InfoFile, DownloadFault.None);
        client.Clock.PassUntil(probe.isNetVerified);
    }

    [Theory]
    [InlineData("", "hill.webp", "GetTexture2D(): Failed to load texture hill.webp (")]
    [InlineData(".ktx", "hill.ktx", "GetNativeTexture2D(): Failed to load native texture hill.ktx (")]
    public void A_compressed_twin_is_asked_for_where_the_platform_has_such(string ending, string asked, string failure)
    {
        rig.Config = rig.Config with { NativeTextureExtension = ending };
        var (assets, clock) = Start();

        var loading = assets.GetNativeTexture2D("hill.webp", bytes => bytes);

        Assert.StartsWith(failure, Assert.Throws<IOException>(() => clock.Finish(loading)).Message);
        Assert.Equal([asked], rig.Requests);
    }

    [Fact]
    public void A_picture_is_fetched_once_and_each_caller_gets_its_own()
    {
        var (assets, clock) = Start(useCache: false);
        Task<byte[]> Fetch() => assets.GetTexture2D(Note, bytes => bytes.ToArray());

        var (first, second) = (Fetch(), Fetch());
        Assert.NotSame(clock.Finish(first), clock.Finish(second));
        Assert.Equal(clock.Finish(Fetch()), clock.Finish(second));
        Assert.Equal([Note], rig.Requests);

        assets.PurgeTextureCache();
        clock.Finish(Fetch());
        Assert.Equal([Note, Note], rig.Requests);
    }

    [Fact]
    public void Endless_nesting_makes_a_file_unreadable()
    {
        var (assets, clock) = Start();
        rig.Write("content/data/deep.xml", string.Concat(Enumerable.Repeat("<a>", 100).Concat(Enumerable.Repeat("</a>", 100))));

        Assert.Throws<UnreadableAssetException>(() => clock.Finish(assets.GetXml("deep.xml")));
    }

    [Fact]
    public void After_the_start_a_disk_that_takes_nothing_costs_only_the_cache()
    {
        var client = rig.Start().Client;
        rig.Write("player/res/pages", "a file where the folder belongs");

        Assert.Equal("hello", client.Clock.Finish(client.Services.AssetService.GetText(Note)));
    }
}
