namespace Hollowmere.PracticeServer;

// A host who is alone among bots and asks for a repick hands the lobby to one of them, and gets it back the same way.
sealed partial class LobbyRoom
{
    const double SecondsBeforeStart = 12;

    Routine? botHosting;

    /// <summary>A bot as host replaces the list by that of the brand's own mode, and starts unless it is voted out before.</summary>
    IEnumerable<Wait> HostAsBot()
    {
        var wanted = town.ClassicOf(Mode.PermissionLevel);
        yield return Wait.Seconds(1.5);
        Say(host!, Line("lobby.hosting"));
        while (roles.Count > 0)
        {
            yield return Wait.Seconds(0.3);
            RemoveRole(roles.Count - 1);
        }
        foreach (var role in wanted.RoleList!)
        {
            yield return Wait.Seconds(0.7);
            AddRole(role.Id);
        }
        SetOption(GameOptionEnum.SilentVoting, isOn: !options.Contains(GameOptionEnum.SilentVoting));
        while (true)
        {
            yield return Wait.Seconds(SecondsBeforeStart);
            town.Clock.Guard(Start);
        }
    }

    /// <summary>When a player has voted against a bot as host, the other bots do so too, one after the other.</summary>
    IEnumerable<Wait> SecondTheMotion()
    {
        while (host!.IsBot && guests.Find(guest => guest.IsBot && !guest.WantsAnotherHost && guest != host) is { } bot)
        {
            yield return Wait.Seconds(0.6);
            if (host.IsBot && guests.Contains(bot)) VoteForAnotherHost(bot);
        }
    }
}
