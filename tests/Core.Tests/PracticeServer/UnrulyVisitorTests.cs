using System.Net.Sockets;

namespace Hollowmere.Core.Tests;

/// <summary>No single visitor can stall the town for the others, and no single slip of the town costs a visitor more than itself.</summary>
public sealed class UnrulyVisitorTests : IDisposable
{
    readonly TownRig rig = new();

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Guesses_are_taken_one_at_a_time_and_end_after_three()
    {
        rig.LogIn("Ann");
        var guesser = rig.Connect();
        List<long> frames = [];
        rig.Town.Backstage.OnHeard.Listen((_, _) => frames.Add(rig.Clock.Frame));

        for (var guess = 0; guess < 6; guess++) guesser.Network.SendMessage(TownRig.Login("Ann", $"guess {guess}"));
        rig.Clock.PassUntil(() => !guesser.Network.IsConnected);

        Assert.Equal(3, frames.Count);
        Assert.Equal(3, frames.Distinct().Count());
    }

    [Fact]
    public void Envelopes_are_opened_one_a_frame_also_when_nothing_is_hashed()
    {
        var pest = rig.Connect();
        List<long> frames = [];
        rig.Town.Backstage.OnHeard.Listen((_, _) => frames.Add(rig.Clock.Frame));

        for (var knock = 0; knock < 6; knock++) pest.Network.SendMessage(TownRig.Login("!", "x"));
        rig.Clock.Pass(1);

        Assert.Equal(6, frames.Distinct().Count());
    }

    [Fact]
    public void Two_who_ask_for_one_new_name_at_once_do_not_both_get_it()
    {
        ServiceRig[] rivals = [rig.Connect(), rig.Connect()];
        foreach (var (index, rival) in rivals.Index()) rival.Network.SendMessage(TownRig.Login("Ann", $"password {index}"));
        rig.Clock.Pass(1);

        Assert.Single(rig.Town.Accounts.All);
        Assert.Single(rivals, rival => rival.Last<Server.LoginResultMessage>().Status == LoginStatus.Success);
    }

    [Fact]
    public void Another_machine_opens_only_so_many_accounts_an_hour_and_this_one_as_many_as_it_likes()
    {
        using var open = new TownRig(TownRig.Quick with { Address = System.Net.IPAddress.Any });
        // At this address, the two ends of the line differ, as they do between two machines.
        using var stranger = new ServiceRig(open.Town.Profile with { Host = "127.0.0.2" }, open.Clock);
        stranger.Network.Connect();
        open.Clock.PassUntil(() => stranger.Network.IsConnected);
        RegistrationStatus Register(ServiceRig client, string name) => client.Ask<Server.RegistrationResultMessage>(
            new Client.RegisterStandardAccountMessage(name, TownRig.Password, "bob@example.org", "")).Status;

        for (var count = 0; count < 20; count++) Assert.Equal(RegistrationStatus.Success, Register(stranger, $"Bob{count}"));
        Assert.Equal(RegistrationStatus.RegistrationDisabled, Register(stranger, "Eve"));
        Assert.Equal(12, stranger.Ask<Server.ConnectionStatusMessage>(TownRig.Login("Eve")).Status);
        Assert.Equal(RegistrationStatus.Success, Register(open.Connect(), "Ann"));

        open.Clock.Turn(3601);
        Assert.Equal(RegistrationStatus.Success, Register(stranger, "Eve"));
        stranger.Ask<Server.LoadHomePageMessage>(TownRig.Login("Bob0"));
    }

    [Fact]
    public void A_flood_of_friend_requests_costs_the_flooder_his_line_and_leaves_one_request()
    {
        var (victim, flooder) = (rig.LogIn("Ann"), rig.LogIn("Bob"));

        for (var round = 0; round < 1000; round++)
        {
            flooder.Network.SendMessage(new Client.FriendAddMessage("Ann"));
            flooder.Network.SendMessage(new Client.BlockUserMessage("Ann"));
            flooder.Network.SendMessage(new Client.UnblockUserMessage("Ann"));
        }
        rig.Clock.Pass(1);

        Assert.True(victim.Network.IsConnected);
        Assert.False(flooder.Network.IsConnected);
        Assert.InRange(victim.Heard.OfType<Server.FriendRequestNotificationMessage>().Count(), 2, 100);
        Assert.Single(victim.Services.FriendService.FriendRequests);
    }

    [Fact]
    public void Silent_connections_make_room_and_are_closed()
    {
        var silent = Enumerable.Range(0, 200).Select(_ =>
        {
            rig.Clock.Turn(0.001);
            return new TcpClient(rig.Town.Socket.Host, rig.Town.Socket.Port);
        }).ToList();

        rig.LogIn("Ann");
        rig.Clock.Pass(12, frameSeconds: 1);

        Assert.Equal("Ann", Assert.Single(rig.Town.Socket.Connections).Name);
        silent.ForEach(connection => connection.Dispose());
    }

    [Fact]
    public void A_handler_that_stumbles_leaves_the_line_the_other_handlers_and_a_refusal_for_whoever_asked()
    {
        var (ann, bob) = (rig.LogIn("Ann"), rig.LogIn("Bob"));
        List<string> heard = [];
        rig.Town.On<Client.FriendAddMessage>((_, _) => throw new InvalidOperationException("On purpose."));
        rig.Town.On<Client.FriendAddMessage>((_, wish) => heard.Add(wish.FriendName));
        rig.AccountOf("Bob").Knows = null!;

        Assert.False(ann.Ask<Server.AddFriendRequestMessage>(new Client.FriendAddMessage("Bob")).Success);

        Assert.Equal(["Bob"], heard);
        Assert.True(ann.Network.IsConnected && bob.Network.IsConnected);
        Assert.Equal(2, rig.TakeFailures());
    }

    [Fact]
    public void An_account_with_a_broken_part_gets_home_without_it()
    {
        var account = rig.Town.Accounts.Open("Ann", TownRig.Password);
        account.Selections.scrolls = [1];
        account.Ranks[GameModeIds.Ranked] = null!;

        var ann = rig.LogIn("Ann");

        Assert.True(ann.Network.IsConnected);
        Assert.NotEmpty(ann.Last<Server.PurchasedCharactersMessage>().characters);
        Assert.NotEmpty(ann.Heard.OfType<Server.FriendListMessage>());
        Assert.Equal(2, rig.TakeFailures());
    }
}
