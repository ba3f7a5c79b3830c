namespace Hollowmere.PracticeServer;

/// <summary>What some modes add to the roles: a traitor, a guest of honour, lovers or rivals.</summary>
static class ModeExtras
{
    const int Couples = 3;

    public static void Tie(Village village)
    {
        var townsperson = village.Random.OneOf(village.LivingOf(Side.Town).Where(seat => !seat.Is(RoleIds.Jailor)));
        switch (village.Setup.Mode.Id)
        {
            case GameModeIds.MafiaTraitor: townsperson?.TraitorTo = Side.Mafia; break;
            case GameModeIds.VethraTraitor: townsperson?.TraitorTo = Side.Vethra; break;
            case GameModeIds.GuestOfHonour: village.GuestOfHonour = townsperson; break;
            case GameModeIds.Lovers:
                foreach (var (one, other) in Pairs(village, Couples)) (one.Lover, other.Lover) = (other, one);
                break;
            case GameModeIds.Rivals:
                foreach (var (one, other) in Pairs(village, village.Seats.Count / 2)) (one.Rival, other.Rival) = (other, one);
                break;
        }
    }

    /// <summary>
    /// Tells the seats of their guest, traitor, lover or rival. That waits for the first day, when the clients have a chat to show it in.
    /// </summary>
    public static void Announce(Village village)
    {
        if (village.GuestOfHonour is { } guest) village.LivingOf(Side.Town).Tell(new Server.VIPPlayerMessage { Position = guest.Position });
        foreach (var seat in village.Seats)
        {
            if (seat.TraitorTo is not null) village.LeagueOf(seat).Tell(new Server.TraitorMessage { Position = seat.Position });
            if (seat.Lover is { } lover) seat.Tell(new Server.LoverTargetMessage { Position = lover.Position });
        }
        NameRivals(village);
    }

    /// <summary>
    /// Names each seat its rival, every day anew: a client marks no rival in its list, and empties its chat at nightfall.
    /// </summary>
    public static void NameRivals(Village village)
    {
        foreach (var seat in village.Living)
            if (seat.Rival is { IsAlive: true } rival) seat.Tell(new Server.RivalTargetMessage { Position = rival.Position });
    }

    /// <summary>
    /// Tells everybody that the guest is dead. Only the Town knew its guest; the others would not know why the match has ended.
    /// </summary>
    public static void MournGuest(Village village)
    {
        if (village.GuestOfHonour is not { IsAlive: false } guest) return;
        foreach (var seat in village.Seats)
            if (seat.Human?.OwnLines["guest.dead"][0] is { } news)
                seat.Tell(new Server.SystemMessage { Message = news.Replace("{what}", guest.Name) });
    }

    /// <summary>Whoever has lost their lover dies at the end of the night.</summary>
    public static void BreakHearts(Village village)
    {
        village.Each(village.Living.Where(seat => seat.Tonight.Fate is null), seat =>
        {
            if (seat.Lover is { IsAlive: false } or { Tonight.Fate: not null }) Night.Fell(seat, KillerIds.Heartbreak, Notice.Heartbroken);
        });
    }

    /// <summary>Humans are paired first: they have chosen the mode for it.</summary>
    static IEnumerable<(Seat, Seat)> Pairs(Village village, int count)
    {
        var chosen = village.Random.Shuffled(village.Seats).OrderBy(seat => seat.Human is null).Take(2 * count);
        return village.Random.Shuffled(chosen).Chunk(2).Where(pair => pair.Length == 2).Select(pair => (pair[0], pair[1]));
    }
}
