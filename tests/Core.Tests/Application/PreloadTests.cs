namespace Hollowmere.Core.Tests;

public sealed class PreloadTests : IDisposable
{
    const string Houses = "XMLData/Houses.xml", English = "XMLData/StringTable.en.xml", German = "XMLData/StringTable.de.xml";

    readonly ShelfRig rig = new();

    public void Dispose() => rig.Dispose();

    [Fact]
    public void The_first_start_reports_fifteen_steps_and_the_second_asks_for_one_small_file()
    {
        var first = rig.Start();
        Assert.Equal(
            "of 15, 1 Game Languages, 2 Customization, 3 Shop, 4 Game Rules, 5 Achievements, 6 Cauldron, 7 Home Live Tiles, 8 Taunts, "
            + "9 Statistics, 10 Themes, 11 Promotions, 12 Characters, 13 Backgrounds, 14 Houses, 15 Pets, completed, ready",
            string.Join(", ", first.Events));
        Assert.Equal(2 + 13, rig.Requests.Count);
        Assert.DoesNotContain(first.Client.LogLines, line => line.Level > LogLevel.Log);

        Assert.Equal(first.Events, rig.Start().Events);
        Assert.Equal([Manifest.InfoFile], rig.Requests);
    }

    [Theory]
    [InlineData("content/data/" + Houses, "<Houses />", Houses)]
    [InlineData("content/words/en/new.xml", "<StringTable><Entry key='NEW'>new</Entry></StringTable>", English)]
    public void One_changed_file_is_one_download_more(string path, string text, string served)
    {
        rig.Start();
        rig.Write(path, text);
        Assert.Equal("ready", rig.Start().Events[^1]);
        Assert.Equal([Manifest.InfoFile, Manifest.DataFile, served], rig.Requests);
    }

    [Theory]
    [InlineData(Houses, DownloadFault.NotFound, "14 Houses", "(Code <b>404</b>)")]
    [InlineData(Houses, DownloadFault.CutShort, "14 Houses", "Network Error")]
    [InlineData(Houses, DownloadFault.Rubbish, "14 Houses", "XMLData/Houses.xml cannot be read")]
    [InlineData(English, DownloadFault.Rubbish, "1 Game Languages", "Error initializing Localization Service")]
    [InlineData(English, DownloadFault.Empty, "1 Game Languages", "Localization Service: StringTable file is empty (Failed to download?)")]
    [InlineData(Manifest.InfoFile, DownloadFault.Rubbish, null, "manifest cannot be read")]
    [InlineData(Manifest.InfoFile, DownloadFault.CutShort, null, ". Error attempting to download http")]
    [InlineData(Manifest.DataFile, DownloadFault.NotFound, null, "404")]
    [InlineData(Manifest.DataFile, DownloadFault.Rubbish, null, "manifest cannot be read")]
    public void A_bad_download_stops_the_start_and_is_not_kept(string file, DownloadFault fault, string? lastStep, string message)
    {
        rig.Shelf.Spoil(file, fault);
        var events = rig.Start().Events;
        Assert.Contains(message, events[^1]);
        Assert.Equal(lastStep, events.SkipLast(1).LastOrDefault());
        Assert.False(File.Exists(rig.Cached(file)));

        rig.Shelf.Spoil(file, DownloadFault.None);
        Assert.Equal("ready", rig.Start().Events[^1]);
    }

    [Fact]
    public void A_manifest_that_did_not_arrive_is_fetched_at_the_next_start()
    {
        rig.Start();
        rig.Write("content/data/" + Houses, "<Houses><House><id>77</id></House></Houses>");
        rig.Shelf.Spoil(Manifest.DataFile, DownloadFault.CutShort);
        Assert.NotNull(rig.Start().Preload.Failure);
        rig.Shelf.Spoil(Manifest.DataFile, DownloadFault.None);
        Assert.True(rig.Start().Client.Services.HouseService.IsValidHouse(77));
    }

    [Theory]
    [InlineData("*", "\0{<")]
    [InlineData("*.xml", "<html />")]
    [InlineData(Manifest.DataFile, "{}")]
    [InlineData(Manifest.CacheFile, "[1]")]
    public void Rubbish_in_the_cache_is_downloaded_afresh(string spoilt, string rubbish)
    {
        rig.Start();
        foreach (var file in Directory.GetFiles(rig.Cached(""), spoilt, SearchOption.AllDirectories)) File.WriteAllText(file, rubbish);
        Assert.Equal("ready", rig.Start().Events[^1]);
        rig.Start();
        Assert.Equal([Manifest.InfoFile], rig.Requests);
    }

    [Fact]
    public void A_disk_that_takes_nothing_stops_the_start()
    {
        rig.Write("player/res/XMLData", "a file where the folder belongs");
        Assert.StartsWith("failed", rig.Start().Events[^1]);
        File.Delete(rig.Cached("XMLData"));
        Assert.Equal("ready", rig.Start().Events[^1]);
    }

    [Fact]
    public void A_change_of_language_reloads_the_words_and_keeps_the_theme()
    {
        var (client, _, events) = rig.Start();
        var services = client.Services;
        services.ThemeService.LoadTheme(1, transition: false);
        var relabelled = 0;
        services.LocalizationService.OnUILanguageChanged.Listen(() => relabelled++);

        services.UserService.Preferences.UILanguage.Set(2);
        client.Clock.Pass(1);

        Assert.Equal(1, relabelled);
        Assert.Equal("25 Themes", events[^1]);
        Assert.Equal("Sie", services.LocalizationService.Text("GUI_SHE"));
        Assert.Equal(services.LocalizationService.Text("GUI_ROLE_2"), services.GameRulesService.GetGameRules().Roles[2].Name);
        Assert.Equal(services.CustomizationService.GetUIThemeData(1)!.PrimaryTint, services.ThemeService.PrimaryTint);
    }

    [Fact]
    public void An_account_with_another_language_does_not_load_the_players_own_once_more()
    {
        var (client, _, events) = rig.Start();
        client.Hear(new Server.LoadHomePageMessage(), new Server.SettingsInformationMessage { Settings = new() { UILanguage = 2 } });
        client.Clock.Pass(1);
        Assert.Equal(1, client.Services.UserService.Preferences.UILanguage.Value);
        Assert.Equal("ready", events[^1]);
    }

    [Fact]
    public void Two_quick_changes_end_in_the_second_and_a_failed_one_does_not_block_the_next()
    {
        var (client, preload, events) = rig.Start();
        preload.HandleLanguageSettingChanged(2);
        preload.HandleLanguageSettingChanged(1);
        client.Clock.Pass(1);
        Assert.Equal("She", client.Services.LocalizationService.Text("GUI_SHE"));
        Assert.Equal(2, events.Count(step => step.EndsWith("Themes")));

        File.Delete(rig.Cached(German));
        rig.Shelf.Spoil(German, DownloadFault.NotFound);
        preload.HandleLanguageSettingChanged(2);
        client.Clock.Pass(1);
        Assert.NotNull(preload.Failure);
        Assert.DoesNotContain(events, step => step.StartsWith("failed"));

        rig.Shelf.Spoil(German, DownloadFault.None);
        preload.HandleLanguageSettingChanged(2);
        client.Clock.Pass(1);
        Assert.EndsWith("Themes", events[^1]);
        Assert.Null(preload.Failure);
    }

    [Theory, InlineData(German), InlineData("XMLData/Taunts.xml"), InlineData("XMLData/Taunts.xml", English)]
    public void A_language_that_does_not_come_whole_is_taken_back_and_can_be_chosen_again(params string[] missing)
    {
        var client = rig.Start().Client;
        var (words, choice) = (client.Services.LocalizationService, client.Services.UserService.Preferences.UILanguage);
        List<string> told = [];
        words.OnUILanguageChangeFailed.Listen(() => told.Add(words.Text("GUI_SHE")));

        foreach (var file in missing)
        {
            File.Delete(rig.Cached(file));
            rig.Shelf.Spoil(file, DownloadFault.NotFound);
        }
        choice.Set(2);
        client.Clock.Pass(1);
        Assert.Equal(["She"], told);
        Assert.Equal(1, choice.Value);
        Assert.Equal(1, words.GetUILanguageId());
        Assert.Equal("She", words.Text("GUI_SHE"));

        foreach (var file in missing) rig.Shelf.Spoil(file, DownloadFault.None);
        choice.Set(2);
        client.Clock.Pass(1);
        Assert.Equal("Sie", words.Text("GUI_SHE"));
    }
}
