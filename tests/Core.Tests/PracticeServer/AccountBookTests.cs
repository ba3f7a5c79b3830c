using System.Text.Json;
using System.Text.Json.Nodes;

namespace Hollowmere.Core.Tests;

public sealed class AccountBookTests : IDisposable
{
    readonly TemporaryFolder folder = new();

    string Stored
    {
        get => File.ReadAllText(folder["accounts.json"]);
        set => File.WriteAllText(folder["accounts.json"], value);
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public void What_another_version_has_written_is_passed_over_and_written_back()
    {
        using (var town = Open()) town.LogIn("Ann");
        var accounts = JsonNode.Parse(Stored)!.AsArray();
        accounts[0]!["Belongings"]!["Hat"] = new JsonObject { ["1"] = 1 };
        accounts[0]!["Nickname"] = "Annie";
        accounts[0]!["Brew"]!["Spice"] = "pepper";
        accounts[0]!["MeritPoints"] = 3_000_000_000;
        accounts[0]!["Selections"]!["scrolls"] = new JsonArray(1, "nine", 27);
        accounts[0]!["Knows"] = null;
        accounts[0]!["Referrals"]!["Codes"] = new JsonArray(new JsonObject { ["Code"] = null });
        accounts.Add("no account");
        accounts.Add(new JsonObject { ["Name"] = null });
        Stored = accounts.ToJsonString().Replace("\"no account\"", """ "no account", { "Id": 5007, "Name": "Twin", "Name": "Twin" } """);

        using (var town = Open())
        {
            var ann = town.Town.Accounts.Find("Ann")!;
            Assert.True(ann.OwnsVethra, "What is known must be read.");
            ann.TownPoints = 77;
            town.LogIn("Ann");
            town.LogIn("Bob");
            Assert.True(town.AccountOf("Bob").Id == 5008, "A newcomer must not get the number of an account that cannot be read.");
        }

        var written = JsonNode.Parse(Stored)!.AsArray();
        Assert.Equal("77 1 Annie pepper", string.Join(' ', written[0]!["TownPoints"], written[0]!["Belongings"]!["Hat"]!["1"],
            written[0]!["Nickname"], written[0]!["Brew"]!["Spice"]));
        Assert.Equal("3000000000 [1,\"nine\",27]",
            $"{written[0]!["MeritPoints"]} {written[0]!["Selections"]!["scrolls"]!.ToJsonString()}");
        Assert.Equal("""[{"Code":null}]""", written[0]!["Referrals"]!["Codes"]!.ToJsonString());
        Assert.Contains("no account", written.Select(entry => $"{entry}"));
        Assert.Contains("Twin", Stored);
    }

    [Fact]
    public void Each_broken_book_is_kept_and_none_replaces_another_and_the_player_is_told_once()
    {
        foreach (var rubbish in (string[])["[{", ""])
        {
            Stored = rubbish;
            using var town = Open();
            foreach (var notices in (int[])[1, 0])
            {
                var ann = town.LogIn("Ann");
                town.Clock.Pass(2);
                Assert.Equal(notices, ann.Heard.OfType<Server.GeneralNotificationMessage>().Count());
            }
        }
        Assert.Equal("[{", File.ReadAllText(folder["accounts.json.broken"]));
        Assert.Equal("", File.ReadAllText(folder["accounts.json.2.broken"]));
    }

    [Fact]
    public void A_broken_book_that_cannot_be_put_aside_shuts_nobody_out_and_is_not_written_over()
    {
        Stored = "[{";
        Directory.CreateDirectory(folder["accounts.json.broken"]);
        using var town = Open();
        Assert.True(town.LogIn("Ann").Network.IsConnected);
        Assert.Equal("[{", Stored);

        Directory.Delete(folder["accounts.json.broken"]);
        town.Clock.Pass(6);
        Assert.Equal("[{", File.ReadAllText(folder["accounts.json.broken"]));
        Assert.Contains("Ann", Stored);
        Assert.Equal(1, town.LogLines.RemoveAll(line => line.Level == LogLevel.Error));
    }

    [Fact]
    public void One_account_that_the_game_has_spoilt_keeps_no_other_from_being_written()
    {
        using var town = Open();
        var (ann, bob) = (town.Town.Accounts.Open("Ann", TownRig.Password), town.Town.Accounts.Open("Bob", TownRig.Password));
        town.Clock.Pass(6);
        (ann.TownPoints, ann.Selections, bob.TownPoints) = (7, null!, 77);
        town.Clock.Pass(6);

        Assert.Equal(["2000", "77"], JsonNode.Parse(Stored)!.AsArray().Select(entry => $"{entry!["TownPoints"]}"));
        Assert.Equal(1, town.TakeFailures());
        ann.Selections = new();
    }

    [Fact]
    public async Task A_book_that_cannot_be_opened_keeps_the_town_shut_and_is_named()
    {
        using (var town = Open()) town.LogIn("Ann");
        using var held = File.Open(folder["accounts.json"], FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using var next = new EmbeddedTown(TownRig.Quick with { DataFolder = folder.Path }, _ => { });

        Assert.Contains(folder["accounts.json"], (await Assert.ThrowsAsync<StartException>(() => next.Profile)).Message);
    }

    [Fact]
    public void What_an_older_file_lacks_is_as_in_a_new_account()
    {
        const string Older = """{ "Settings": {}, "Selections": {}, "Brew": {}, "Matches": {}, "Knows": {}, "Referrals": {} }""";
        var read = JsonSerializer.Deserialize(Older, AccountJson.Default.Account)!;

        Assert.Equal(Text(new() { Settings = new() }), Text(read));
        Assert.Equal(new(), JsonSerializer.Deserialize("{}", ProfileJson.Default.SharedInfoProfile));

        static string Text(Account account) => JsonSerializer.Serialize(account, AccountJson.Default.Account);
    }

    TownRig Open() => new(TownRig.Quick with { DataFolder = folder.Path });
}
