namespace Hollowmere.Core.Tests;

public sealed class LobbyServiceTests : IDisposable
{
    readonly ServiceRig rig = new();

    public LobbyServiceTests() => Lobbies.SetGameRules(new()
    {
        GameModes = { [2] = new() { Id = 2, LobbyType = LobbyType.Custom } },
        Roles = { [1] = new() { Id = 1 } },
    });

    ILobbyService Lobbies => rig.Services.LobbyService;

    public void Dispose() => rig.Dispose();

    void Enter(params string[] names)
    {
        rig.Hear(new Server.CreateLobbyMessage { GameModeId = 2 });
        foreach (var (position, name) in names.Index())
            rig.Hear(new Server.UserJoinedGameMessage { Username = name, LobbyPosition = position });
    }

    [Fact]
    public void Those_behind_a_leaver_move_up()
    {
        List<int> left = [];
        Lobbies.OnUserLeftLobby.Listen(user => left.Add(user.Position));
        Enter("Ann", "Bob", "Cat");

        rig.Hear(
            new Server.UserLeftGameMessage { Position = 0 }, new Server.UserLeftGameMessage { ShouldRemoveFromLobby = true, Position = 1 });

        Assert.Equal([1], left);
        Assert.Equal([("Ann", 0), ("Cat", 1)], Lobbies.CurrentLobby!.Users.Select(user => (user.Username, user.Position)));
    }

    [Fact]
    public void A_new_host_takes_the_crown_from_the_old_one()
    {
        Enter("Ann", "Bob");
        rig.Hear(new Server.AssignNewHostMessage { NewHostPosition = 0 }, new Server.AssignNewHostMessage { NewHostPosition = 1 });
        Assert.Equal("Bob", Assert.Single(Lobbies.CurrentLobby!.Users, user => user.IsHost).Username);
    }

    [Fact]
    public void Unknown_ids_and_stray_messages_do_no_harm()
    {
        Server.BaseMessage[] odd =
        [
            new Server.HostClickedAddMessage { RoleId = 99 }, new Server.HostClickedAddMessage { RoleId = 1 },
            new Server.HostClickedRemoveMessage { Index = 7 }, new Server.HostClickedRemoveMessage { Index = 0 },
            new Server.AssignNewHostMessage { NewHostPosition = 7 }, new Server.CreateLobbyMessage { GameModeId = 99 },
            new Server.UserLeftGameMessage { ShouldRemoveFromLobby = true, Position = 7 },
        ];
        rig.Hear(odd);
        Lobbies.MuteLobbyMember("Ann");
        Enter("Ann");
        rig.Hear(odd);

        Assert.Equal(1, Assert.Single(Lobbies.CurrentLobby!.CustomRoles).Id);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void Each_lobby_starts_with_the_partys_mutes_only()
    {
        rig.Services.FriendService.ToggleMutedPartyMember("Bob");
        Enter("ALICE");
        Lobbies.MuteLobbyMember("Alice");
        Lobbies.MuteLobbyMember("Stranger");
        Assert.Equal(["bob", "alice"], Lobbies.MutedLobbyMembers);

        Enter("ALICE");
        Assert.Equal(["bob"], Lobbies.MutedLobbyMembers);
    }
}
