namespace Hollowmere.PracticeServer;

// The host of a custom lobby. Their client shows their changes of the role list by itself, so only the others are told.
sealed partial class LobbyRoom
{
    readonly SortedSet<GameOptionEnum> options = [];
    LobbyGuest? host;

    public bool IsHost(LobbyGuest guest) => guest == host;

    public void AddRole(int roleId)
    {
        var offer = Mode.Catalog?.Entries.SelectMany(entry => entry.RoleConfigs).FirstOrDefault(offer => offer.Role.Id == roleId);
        if (offer is null || roles.Count >= Mode.MaximumPlayers)
        {
            host!.Send(new Server.HostClickedRemoveMessage { Index = roles.Count });
            return;
        }
        CancelCountdown();
        roles.Add(offer.Role);
        TellAllButHost(new Server.HostClickedAddMessage { RoleId = roleId });
    }

    public void RemoveRole(int index)
    {
        if (index < 0 || index >= roles.Count) return;
        CancelCountdown();
        roles.RemoveAt(index);
        TellAllButHost(new Server.HostClickedRemoveMessage { Index = index });
    }

    /// <summary>
    /// Shows a former host the list as it is. Their client shows their changes at once, even one that came too late to count. If that
    /// stayed, all later removals would strike wrong roles there.
    /// </summary>
    public void ShowRolesAnew(LobbyGuest formerHost)
    {
        if (host is null) return;
        // Nobody here knows how many rows are shown there.
        for (var index = Mode.MaximumPlayers - 1; index >= 0; index--)
            formerHost.Send(new Server.HostClickedRemoveMessage { Index = index });
        ShowRoles(formerHost);
    }

    public void SetOption(GameOptionEnum option, bool isOn)
    {
        if (!Enum.IsDefined(option) || IsCountingDown) return;
        if (isOn) options.Add(option);
        else options.Remove(option);
        Tell(new Server.AlternateRulesMessage { Setting = option, Flag = isOn ? 1 : 0 });
    }

    /// <summary>Sets a former host's switch back to what holds.</summary>
    public void ShowOption(LobbyGuest formerHost, GameOptionEnum option)
    {
        if (host is not null && Enum.IsDefined(option))
            formerHost.Send(new Server.AlternateRulesMessage { Setting = option, Flag = options.Contains(option) ? 1 : 0 });
    }

    /// <summary>Begins the countdown, or else cancels it at once, which gives the host their buttons back.</summary>
    public void Start()
    {
        if (IsCountingDown) return;
        var validator = new RoleListValidator(Mode.RoleListRuleSets ?? [], key => key, town.Rules, town.Logger);
        if (guests.Count == roles.Count && roles.Count >= Mode.MinimumPlayers && validator.Validate(roles)) StartCountdown();
        else host!.Send(new Server.CancelStartMessage());
    }

    /// <summary>Notes a vote. Another host takes most of the other guests, or the host's own vote. Bots vote only against a bot.</summary>
    public void VoteForAnotherHost(LobbyGuest voter)
    {
        if (host is null) return;
        voter.WantsAnotherHost = true;
        var voters = (host.IsBot ? guests : Players).Where(guest => guest != host).ToList();
        var votesNeeded = voters.Count / 2 + 1 - voters.Count(guest => guest.WantsAnotherHost);
        if (votesNeeded > 0 && voter != host)
        {
            Tell(new Server.VotedRepickHostMessage { VotesNeeded = votesNeeded });
            if (!voter.IsBot) town.Clock.Run(SecondTheMotion(), open.Token);
            return;
        }
        CancelCountdown();
        host.Send(new Server.NoLongerHostMessage());
        MakeHost(town.Random.OneOf(Players.Where(player => player != host)) ?? guests.Find(guest => guest.IsBot) ?? AddBot());
    }

    void MakeHost(LobbyGuest successor)
    {
        host = successor;
        guests.ForEach(guest => guest.WantsAnotherHost = false);
        Tell(new Server.AssignNewHostMessage { NewHostPosition = guests.IndexOf(successor) });
        successor.Send(new Server.SetHostMessage());
        botHosting?.Stop();
        if (successor.IsBot) botHosting = town.Clock.Run(HostAsBot(), open.Token);
    }

    void ShowHostsChoices(LobbyGuest newcomer)
    {
        ShowRoles(newcomer);
        foreach (var option in options) newcomer.Send(new Server.AlternateRulesMessage { Setting = option, Flag = 1 });
    }

    void ShowRoles(LobbyGuest guest)
    {
        foreach (var role in roles) guest.Send(new Server.HostClickedAddMessage { RoleId = role.Id });
    }

    void TellAllButHost(Server.BaseMessage message)
    {
        foreach (var player in Players.Where(player => player != host)) player.Send(message);
    }
}
