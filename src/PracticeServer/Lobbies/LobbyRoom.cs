namespace Hollowmere.PracticeServer;

/// <summary>
/// One lobby. Bots come and go until there are as many guests as roles, and always make room for a player. A custom lobby waits for
/// its host; any other starts by itself when it is full.
/// </summary>
sealed partial class LobbyRoom
{
    const int Icons = 12, BotsInTown = 14;

    readonly TownBase town;
    readonly Lobbies lobbies;
    readonly Matches matches;
    readonly CancellationTokenSource open;
    readonly List<LobbyGuest> guests = [];
    readonly HashSet<LobbyGuest> companions = [];
    readonly List<Role> roles;
    Routine? countdown;

    public LobbyRoom(TownBase town, Lobbies lobbies, Matches matches, GameMode mode, BotLines lines)
    {
        (this.town, this.lobbies, this.matches) = (town, lobbies, matches);
        (Mode, Lines, roles) = (mode, lines, [.. mode.RoleList ?? []]);
        open = CancellationTokenSource.CreateLinkedTokenSource(town.Lifetime);
        town.Clock.Every(() => town.Random.Between(0.15, 0.5), KeepFilled, open.Token);
    }

    public GameMode Mode { get; }

    /// <summary>The language that its bots speak, here and in the match.</summary>
    public BotLines Lines { get; }

    /// <summary>False once the match has begun, or the last player has left.</summary>
    public bool IsOpen => !open.IsCancellationRequested;

    public IEnumerable<LobbyGuest> Players => guests.Where(guest => !guest.IsBot);

    LobbyGuest? SpareBot => guests.FindLast(guest => guest.IsBot && guest != host && !companions.Contains(guest));

    bool IsCustom => Mode.LobbyType == LobbyType.Custom;

    bool IsCountingDown => countdown is { IsRunning: true };

    /// <summary>A host who has pressed Start is not interrupted by a stranger.</summary>
    public bool HasRoomFor(int players) =>
        IsOpen && !(IsCustom && IsCountingDown) && Players.Count() + companions.Count + players
            <= (IsCustom ? Mode.MaximumPlayers : roles.Count);

    public bool HasBot(string name) => guests.Exists(guest => guest.IsBot && guest.Name == name);

    public void Admit(Account account)
    {
        CancelCountdown();
        if (guests.Find(guest => guest.IsBot && UserName.Same(guest.Name, account.Name)) is { } namesake) Replace(namesake);
        if (guests.Count >= roles.Count && SpareBot is { } bot) Remove(bot);
        var icon = account.Wears(ItemType.LobbyIcon, town.Random);
        var newcomer = new LobbyGuest(account.Name, icon ?? 0, account);
        if (IsCustom) host ??= newcomer;
        newcomer.Send(new Server.CreateLobbyMessage { IsHost = newcomer == host, GameModeId = Mode.Id });
        foreach (var guest in guests) newcomer.Send(Arrival(guest, isMe: false));
        Add(newcomer);
        if (IsCustom) ShowHostsChoices(newcomer);
        // Not at once: the host's chat is not on screen yet.
        if (newcomer == host) town.Clock.After(1, () => Tip(newcomer, "lobby.host"), open.Token);
        var players = town.Visitors.Count() + BotsInTown;
        newcomer.Send(new Server.HowManyPlayersAndGamesMessage { PlayerCount = players, GameCount = matches.Count });
    }

    /// <summary>A bot of a player's party, which makes room for nobody.</summary>
    public void AdmitCompanion(string name)
    {
        if (guests.Count >= roles.Count && SpareBot is { } spare) Remove(spare);
        var bot = new LobbyGuest(name, town.Random.Next(Icons));
        companions.Add(bot);
        Add(bot);
    }

    public void Remove(LobbyGuest guest)
    {
        var position = guests.IndexOf(guest);
        guests.RemoveAt(position);
        Tell(new Server.UserLeftGameMessage { ShouldRemoveFromLobby = true, ShouldUseAccountName = true, Position = position });
        CancelCountdown();
        if (guest.IsBot) return;
        if (!Players.Any()) Close();
        else if (guest == host) MakeHost(Players.First());
    }

    /// <summary>Sends away a bot whose name a player has: two of one name would confuse everybody.</summary>
    void Replace(LobbyGuest bot)
    {
        if (bot == host) MakeHost(guests.Find(guest => guest.IsBot && guest != bot) ?? Players.First());
        Remove(bot);
    }

    public void Hear(LobbyGuest speaker, string text)
    {
        var objection = speaker.SpamFilter.Objection(town.Clock, text);
        if ((text = Checked.Speech(text)) == "") return;
        if (objection is not null)
        {
            speaker.Send(objection);
        }
        else if (RoleWish.In(text, town.Rules) is { } role)
        {
            speaker.Account!.WishedRole = role.Id;
            // Who has just made a wish need not be told how.
            lobbies.TipsGiven.Add((speaker.Account, "lobby.tip"));
            var own = BotLines.For(speaker.Account);
            speaker.Send(new Server.SystemMessage { Message = own["lobby.wish.granted"][0].Replace("{role}", own.RoleName(role.Id)) });
        }
        else
        {
            Say(speaker, text);
        }
    }

    void Tell(Server.BaseMessage message) => guests.ForEach(guest => guest.Send(message));

    void Say(LobbyGuest speaker, string text) => Tell(new Server.ChatBoxMessage { Position = guests.IndexOf(speaker), Text = text });

    void Add(LobbyGuest newcomer)
    {
        guests.Add(newcomer);
        foreach (var guest in guests) guest.Send(Arrival(newcomer, isMe: guest == newcomer));
    }

    Server.UserJoinedGameMessage Arrival(LobbyGuest guest, bool isMe) => new()
    {
        Username = guest.Name, LobbyIconId = guest.Icon, LobbyPosition = guests.IndexOf(guest), IsHost = guest == host, IsMe = isMe,
    };

    void KeepFilled()
    {
        if (guests.Count < roles.Count) AddBot();
        else if (guests.Count > roles.Count && SpareBot is { } spare) Remove(spare);
        else if (!IsCustom && !IsCountingDown) StartCountdown();
    }

    LobbyGuest AddBot()
    {
        var freeNames = Lines["lobby.names"].Except(guests.Select(guest => guest.Name), StringComparer.OrdinalIgnoreCase);
        var bot = new LobbyGuest(lobbies.FetchRegular() ?? town.Random.OneOf(freeNames)!, town.Random.Next(Icons));
        Add(bot);
        // Only the third and the eighth guest greet or talk, which leaves the chat to the players.
        if (guests.Count switch { 3 => "lobby.greet", 8 => "lobby.talk", _ => null } is not { } topic) return bot;
        town.Clock.After(town.Random.Between(0.6, 1.5), () =>
        {
            if (guests.Contains(bot)) Say(bot, Line(topic));
        }, open.Token);
        return bot;
    }

    string Line(string topic) => town.Random.OneOf(Lines[topic])!;

    void Tip(LobbyGuest player, string topic)
    {
        if (!lobbies.TipsGiven.Add((player.Account!, topic))) return;
        player.Send(new Server.SystemMessage { Message = BotLines.For(player.Account!)[topic][0] });
    }

    void StartCountdown()
    {
        Tell(new Server.HostClickedStartMessage());
        // Now, because no more arrivals will push the tip out of sight.
        foreach (var player in Players) Tip(player, "lobby.tip");
        countdown = town.Clock.After((double)Mode.TimingProfile[Timings.LobbyStart] / town.Options.Pace, BeginMatch, open.Token);
    }

    void CancelCountdown()
    {
        if (!IsCountingDown) return;
        countdown!.Stop();
        Tell(new Server.CancelStartMessage());
    }

    /// <summary>A match that cannot even begin leaves the lobby open, which counts down anew.</summary>
    void BeginMatch()
    {
        var humans = Players.Select(player => matches.Enrol(player.Account!)).ToList();
        matches.Begin(new(town.Rules, town.Catalogues, Mode, [.. roles.Select(role => role.Id)], humans)
        {
            BotAccounts = [.. guests.Where(guest => guest.IsBot).Select(bot => bot.Name)],
            BotLines = Lines,
            Pace = town.Options.Pace,
            IsVotingSilent = options.Contains(GameOptionEnum.SilentVoting),
            HidesWillsAndRoles = options.Contains(GameOptionEnum.HideLastWillsAndRoles),
        });
        Close();
    }

    void Close()
    {
        open.Cancel();
        open.Dispose();
    }
}
