using System.Diagnostics.CodeAnalysis;

namespace Hollowmere.PracticeServer;

/// <summary>Finds players a lobby, the same one wherever there is room, and passes on what they say in it.</summary>
public sealed class Lobbies
{
    /// <summary>Whoever has left so many lobbies within a minute must wait a little before the next.</summary>
    const int MostHops = 3, SecondsToWait = 10;

    readonly TownBase town;
    readonly ActivityStatuses activities;
    readonly NoticesAndCaptchas notices;
    readonly Matches matches;
    readonly List<(Account Player, double Time)> hops = [];
    readonly List<LobbyRoom> rooms = [];

    internal Lobbies(TownBase town, GameCalendar calendar, ActivityStatuses activities, NoticesAndCaptchas notices, Matches matches)
    {
        (this.town, this.activities, this.notices, this.matches) = (town, activities, notices, matches);
        (OnAskedAlone, OnJoinedAlone) = (new(town.Clock.Guard), new(town.Clock.Guard));
        town.On<Client.JoinGameMessage>(
            (visitor, wish) => JoinAlone(visitor.Account, calendar.OpenMode(wish.GameMode)));
        town.OnLeft.Listen(visitor =>
        {
            Leave(visitor.Account);
            visitor.Account.WishedRole = null;
        });
        FromGuest<Client.ChatMessage>((room, guest, line) => room.Hear(guest, line.Message));
        FromGuest<Client.RepickMessage>((room, guest, _) => room.VoteForAnotherHost(guest));
        FromHost<Client.AddRoleMessage>((room, wish) => room.AddRole(wish.RoleIndex), (room, guest, _) => room.ShowRolesAnew(guest));
        FromHost<Client.RemoveRoleMessage>((room, wish) => room.RemoveRole(wish.RoleIndex), (room, guest, _) => room.ShowRolesAnew(guest));
        FromHost<Client.SendAlternateRulesMessage>(
            (room, wish) => room.SetOption(wish.Setting, wish.Flag), (room, guest, wish) => room.ShowOption(guest, wish.Setting));
        FromHost<Client.StartGameMessage>((room, _) => room.Start());
        town.On<Client.ReturnHomeMessage>((visitor, _) => SendHome(visitor.Account));
        town.On<Client.LeaveGameMessage>((visitor, _) => SendHome(visitor.Account));
        matches.OnClosingTime.Listen(SendHome);
    }

    /// <summary>A player is about to be found a lobby, without a party or the queue. The town may yet turn out to be full.</summary>
    internal Signal<Account> OnAskedAlone { get; }

    /// <summary>That player has got a place.</summary>
    internal Signal<Account> OnJoinedAlone { get; }

    /// <summary>The name of somebody known in town who takes a bot's place in a lobby, if there is one.</summary>
    internal Func<string?> FetchRegular { get; set; } = () => null;

    /// <summary>Nobody is given the same tip twice.</summary>
    internal HashSet<(Account Player, string Topic)> TipsGiven { get; } = [];

    /// <summary>Puts them all into one lobby; the first hosts it if it is a new custom one. False if the town is told to be full.</summary>
    /// <param name="regulars">Those of their party, who come along as bots.</param>
    internal bool Join(IReadOnlyList<Account> players, GameMode mode, params IReadOnlyList<Account> regulars)
    {
        if (town.Backstage.LobbiesAreFull)
        {
            foreach (var player in players) Refuse(player, "lobby.full");
            return false;
        }
        rooms.RemoveAll(room => !room.IsOpen);
        var lines = BotLines.InTownOf(players[0]);
        var room = rooms.Find(room => room.Mode == mode && room.Lines == lines && room.HasRoomFor(players.Count + regulars.Count));
        if (room is null) rooms.Add(room = new(town, this, matches, mode, lines));
        foreach (var player in players)
        {
            room.Admit(player);
            activities.Set(player, ActivityStatus.InLobby);
        }
        foreach (var regular in regulars)
        {
            room.AdmitCompanion(regular.Name);
            activities.Set(regular, ActivityStatus.InLobby);
        }
        return true;
    }

    /// <summary>All players in this one's lobby.</summary>
    internal IEnumerable<Account> CompanyOf(Account player) =>
        Find(player) is var (room, _) ? room.Players.Select(guest => guest.Account!) : [player];

    internal bool HaveBot(string name) => rooms.Exists(room => room.IsOpen && room.HasBot(name));

    /// <summary>Whether a player at home may ask for this game. If not, they are told why.</summary>
    internal bool IsOpenTo(Account player, [NotNullWhen(true)] GameMode? mode)
    {
        if (!activities.IsAtHome(player)) return false;
        if (mode is not null && player.MayPlay(mode)) return true;
        Refuse(player, mode is null ? "lobby.closed" : "lobby.vethra");
        return false;
    }

    void Refuse(Account player, string reason) =>
        notices.Notify(player.Visitor!, BotLines.For(player)[reason][0], NoticesAndCaptchas.Tone.Warning);

    void JoinAlone(Account player, GameMode? mode)
    {
        if (!IsOpenTo(player, mode) || mode.LobbyType == LobbyType.Ranked) return;
        if (IsHopping(player))
        {
            player.Send(new Server.UserJoinTooFastMessage());
            return;
        }
        OnAskedAlone.Raise(player);
        if (Join([player], mode)) OnJoinedAlone.Raise(player);
    }

    void SendHome(Account player)
    {
        Leave(player);
        matches.Leave(player);
        player.WishedRole = null;
        activities.Set(player, ActivityStatus.Online);
        MatchRecords.SendCounters(player);
        player.Send(new Server.ReturnToHomeMessage());
    }

    void Leave(Account player)
    {
        if (Find(player) is not var (room, guest)) return;
        room.Remove(guest);
        hops.RemoveAll(hop => hop.Time < town.Clock.Time - 60);
        hops.Add((player, town.Clock.Time));
    }

    bool IsHopping(Account player) =>
        hops.FindAll(hop => hop.Player == player) is { Count: >= MostHops } own && town.Clock.Time < own[^1].Time + SecondsToWait;

    (LobbyRoom, LobbyGuest)? Find(Account player)
    {
        foreach (var room in rooms.Where(room => room.IsOpen))
            if (room.Players.FirstOrDefault(guest => guest.Account == player) is { } guest) return (room, guest);
        return null;
    }

    void FromGuest<T>(Action<LobbyRoom, LobbyGuest, T> handle) where T : Client.BaseMessage => town.On<T>((visitor, message) =>
    {
        if (Find(visitor.Account) is var (room, guest)) handle(room, guest, message);
    });

    /// <param name="refuse">Called if the sender is not the host, or no longer.</param>
    void FromHost<T>(Action<LobbyRoom, T> handle, Action<LobbyRoom, LobbyGuest, T>? refuse = null) where T : Client.BaseMessage =>
        FromGuest<T>((room, guest, message) =>
        {
            if (room.IsHost(guest)) handle(room, message);
            else refuse?.Invoke(room, guest, message);
        });
}
