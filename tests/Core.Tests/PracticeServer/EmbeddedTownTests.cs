using System.Net;
using System.Net.Sockets;

namespace Hollowmere.Core.Tests;

public sealed class EmbeddedTownTests
{
    [Fact]
    public async Task A_second_program_joins_the_running_town_and_a_third_opens_it_again_at_the_same_address()
    {
        using var folder = new TemporaryFolder();
        var options = TownRig.Quick with { DataFolder = folder.Path, PrivateKey = null };
        using (var first = new EmbeddedTown(options, _ => { }))
        {
            var profile = await first.Profile;
            using var second = new EmbeddedTown(options, _ => { });
            Assert.Equal(profile, await second.Profile);
            Assert.True(second.HasJoinedAnother);

            using var client = new ServiceRig(profile);
            LogIn(client);
            first.Dispose();
            second.Dispose();

            using var third = new EmbeddedTown(options, _ => { });
            Assert.Equal(profile, await third.Profile);
            Assert.False(third.HasJoinedAnother);
            LogIn(client);
        }
        Assert.Contains("Ann", File.ReadAllText(folder["accounts.json"]));
    }

    [Fact]
    public async Task An_old_address_that_is_taken_by_now_or_was_never_one_is_given_up()
    {
        using var folder = new TemporaryFolder();
        using var squatter = new TcpListener(IPAddress.Loopback, 0);
        squatter.Start();
        foreach (var port in (int[])[((IPEndPoint)squatter.LocalEndpoint).Port, 70_000])
        {
            File.WriteAllText(folder["running-town.json"], $$"""{ "Host": "127.0.0.1", "TCPPort": {{port}} }""");
            using var town = new EmbeddedTown(TownRig.Quick with { DataFolder = folder.Path }, _ => { });
            Assert.NotEqual(port, (await town.Profile).TCPPort);
        }
    }

    [Fact]
    public async Task A_town_whose_folder_has_been_moved_leaves_the_next_ones_accounts_alone()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "It moves no folder in which a file is open.");
        using var home = new TemporaryFolder();
        var options = TownRig.Quick with { DataFolder = home["town"] };
        using var first = new EmbeddedTown(options, _ => { });
        using var client = new ServiceRig(await first.Profile);
        LogIn(client);
        Directory.Move(home["town"], home["elsewhere"]);

        using var second = new EmbeddedTown(options, _ => { });
        await second.Profile;
        LogIn(client, "Bob");
        first.Dispose();

        Assert.False(second.HasJoinedAnother);
        Assert.False(File.Exists(Path.Combine(home["town"], "accounts.json")));
    }

    [Fact]
    public async Task When_the_first_program_ends_the_second_opens_the_town_at_the_same_address()
    {
        using var folder = new TemporaryFolder();
        var options = TownRig.Quick with { DataFolder = folder.Path, PrivateKey = null, ServesFiles = true };
        using var first = new EmbeddedTown(options, _ => { });
        await first.Profile;
        using var second = new EmbeddedTown(options, _ => { });
        using var client = new ServiceRig(await second.Profile);
        LogIn(client);

        first.Dispose();

        Assert.True(SpinWait.SpinUntil(() => !second.HasJoinedAnother, TimeSpan.FromSeconds(60)));
        LogIn(client);
        Assert.NotEmpty(client.Clock.Finish(client.Services.AssetService.GetText("XMLData/Houses.xml")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_port_that_is_taken_ends_in_a_sentence(bool forFiles)
    {
        using var squatter = new TcpListener(IPAddress.Loopback, 0);
        squatter.Start();
        var port = ((IPEndPoint)squatter.LocalEndpoint).Port;
        using var town = new EmbeddedTown(
            forFiles ? TownRig.Quick with { ServesFiles = true, FilePort = port } : TownRig.Quick with { Port = port }, _ => { });

        Assert.StartsWith($"The practice town cannot use port {port}:", await Complaint(town));
    }

    [Fact]
    public async Task An_address_that_is_another_machines_is_named()
    {
        using var town = new EmbeddedTown(TownRig.Quick with { Address = IPAddress.Parse("192.0.2.1") }, _ => { });

        Assert.StartsWith("This machine does not have the address 192.0.2.1:", await Complaint(town));
    }

    static async Task<string> Complaint(EmbeddedTown town)
    {
        var failure = await Assert.ThrowsAsync<StartException>(() => town.Profile);
        using var client = new ServiceRig();
        return client.Services.LocalizationService.Explain(failure);
    }

    /// <summary>The town runs in real time, and may be just opening.</summary>
    static void LogIn(ServiceRig client, string name = "Ann")
    {
        using var attempt = new CancellationTokenSource();
        client.Heard.Clear();
        client.Network.OnConnected.Listen(() => client.Network.SendMessage(TownRig.Login(name)), attempt.Token);
        client.Network.OnConnectionFailed.Listen(_ => client.Network.Connect(), attempt.Token);
        client.Network.Connect();
        Assert.True(SpinWait.SpinUntil(() =>
        {
            client.Clock.Turn();
            return client.Heard.OfType<Server.LoadHomePageMessage>().Any();
        }, TimeSpan.FromSeconds(60)));
        attempt.Cancel();
    }
}
