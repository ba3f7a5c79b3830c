namespace Hollowmere.Core.Tests;

public sealed class StoredSettingsTests : IDisposable
{
    readonly TemporaryFolder folder = new();

    public void Dispose() => folder.Dispose();

    StoredSettings Open() => new(folder["settings.json"], new Log(new Clock()).For("Settings"));

    [Fact]
    public void Settings_outlast_a_run_in_a_file_that_only_its_owner_reads()
    {
        var settings = Open();
        settings.SetFloat("volume", 0.25f);
        settings.SetString("name", "Zoé \"Z\"");
        settings.Save();

        Assert.Equal(0.25f, Open().GetFloat("volume"));
        Assert.Equal("Zoé \"Z\"", Open().GetString("name"));
        Assert.Equal(7, Open().GetInt("name", 7));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(folder["settings.json"]));
    }

    [Theory]
    [InlineData("{\"a\": 1")]
    [InlineData("[1]")]
    [InlineData("{\"a\": 1, \"a\": 2}")]
    public void A_broken_file_gives_the_defaults_and_is_kept(string rubbish)
    {
        File.WriteAllText(folder["settings.json"], rubbish);

        Assert.False(Open().HasKey("a"));
        Assert.Equal(rubbish, File.ReadAllText(folder["settings.json.broken"]));
    }

    [Fact]
    public void Broken_files_never_replace_one_another_and_what_is_no_text_stays_as_it_is()
    {
        foreach (var rubbish in (string[])["first", "second"])
        {
            File.WriteAllText(folder["settings.json"], rubbish);
            Open();
        }
        File.WriteAllText(folder["settings.json"], """{ "newer": { "a": 1 } }""");
        var settings = Open();
        settings.SetInt("b", 2);
        settings.Save();

        Assert.Equal("first", File.ReadAllText(folder["settings.json.broken"]));
        Assert.Equal("second", File.ReadAllText(folder["settings.json.2.broken"]));
        Assert.Equal(1, (int)System.Text.Json.Nodes.JsonNode.Parse(File.ReadAllText(folder["settings.json"]))!["newer"]!["a"]!);
    }

    [Fact]
    public void A_file_that_may_not_be_read_is_left_alone_until_it_can_be()
    {
        File.WriteAllText(folder["settings.json"], """{ "a": "1", "b": "1" }""");
        var held = File.Open(folder["settings.json"], FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var settings = Open();
        settings.SetInt("b", 2);
        Assert.Throws<StartException>(settings.Open);
        settings.Save();
        held.Dispose();

        settings.Open();
        settings.Save();
        Assert.Equal((1, 2), (settings.GetInt("a"), Open().GetInt("b")));
    }

    [Fact]
    public void A_lock_that_may_not_be_touched_keeps_nothing_from_being_stored()
    {
        Directory.CreateDirectory(folder["settings.json.lock"]);
        var settings = Open();
        settings.SetInt("a", 1);
        settings.Save();
        Assert.Equal(1, Open().GetInt("a"));
    }

    [Fact]
    public void Two_windows_never_undo_each_other()
    {
        var earlier = Open();
        earlier.SetString("password", "secret");
        earlier.SetInt("language", 1);
        earlier.Save();
        var (one, other) = (Open(), Open());

        one.DeleteKey("password");
        one.SetInt("language", 2);
        one.Save();
        other.SetInt("language", 1);
        other.SetInt("FullScreen", 1);
        other.Save();

        Assert.False(Open().HasKey("password"));
        Assert.Equal(2, Open().GetInt("language"));
        Assert.Equal(1, Open().GetInt("FullScreen"));

        // What has been saved once is not written again by a later save.
        other.SetInt("language", 3);
        other.Save();
        one.SetInt("FontSize", 2);
        one.Save();
        Assert.Equal(3, Open().GetInt("language"));
    }
}
