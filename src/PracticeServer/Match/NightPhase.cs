namespace Hollowmere.PracticeServer;

/// <summary>From dusk to the moment when the town has heard of all its dead.</summary>
sealed class NightPhase(Village village)
{
    /// <summary>The client empties its chat at dawn, so the night's news gets this long to be read.</summary>
    const double SecondsForNews = 4;

    public IEnumerable<Wait> Play()
    {
        village.Enter(Phase.NightTransition, new Server.StartNightTransitionMessage());
        yield return village.Pause(Timings.NightTransition);
        Begin();
        yield return village.Pause(Timings.Night);
        var night = new Night(village);
        var dead = End(night);
        // However the town hurries, a client must know by dawn that its last choice did not come too late.
        yield return Wait.Seconds(Math.Max(SecondsForNews, (GameService.SecondsForAnAnswer + 0.5) * village.Setup.Pace));

        village.Day++;
        village.Enter(Phase.DayTransition, new Server.StartDayTransitionMessage { DeadPositions = dead.Positions() });
        yield return village.Pause(Timings.StartDayTransition);
        // From here to the discussion, the client lets nobody living speak.
        village.Enter(Phase.Day, new Server.StartDayMessage());
        foreach (var seat in dead) yield return Wait.For(village.Clock.Guard(FindBody(seat)));
        // That a ward cannot be accused is no news if the ward has died all the same.
        foreach (var news in night.MorningNews.Where(news => news is not Server.GuardianAngelProtectionMessage { Position: var ward }
            || village.At(ward) is { IsAlive: true })) village.Seats.Tell(news);
        village.Clock.Guard(() => RoleSuccession.FillVacancies(village));
    }

    public void Begin()
    {
        village.IsNightOver = false;
        foreach (var seat in village.Seats)
        {
            seat.Tonight = new();
            seat.Clear(Mark.Silenced | Mark.Blessed);
        }
        // The client holds these back for the night that begins next, so they must come before it does.
        village.Each(village.Seats.OrderBy(seat => !seat.Is(RoleIds.Jailor)), KeepAppointment);
        village.Each(village.Living, TellWhatIsReady);
        village.Enter(Phase.Night, new Server.StartNightMessage());
        if (village.IsFullMoon && village.PossibleRoles.Concat(village.Seats.Select(seat => seat.Role.Id)).Any(IsMoonstruck))
            village.Seats.Tell(new Server.FullMoonNightMessage());
        village.Clock.Guard(() => RoleSuccession.PassTheBook(village));
        if (!village.IsFullMoon)
            village.LivingAs(RoleIds.Juggernaut).Where(seat => seat.Kills == 0).Tell(new Server.JuggernautKillsMessage());
        village.Each(village.LivingAs(RoleIds.PotionMaster), TellPotions);
    }

    public List<Seat> End(Night night)
    {
        village.IsNightOver = true;
        var dead = night.Resolve();
        foreach (var seat in village.Seats) seat.Memory.Hauntable.Clear();
        village.Each(dead, seat => DeathReport.Die(village, seat, seat.Tonight.Fate!));
        return dead;
    }

    IEnumerable<Wait> FindBody(Seat seat)
    {
        yield return DeathReport.FindBody(village, seat);
    }

    static bool IsMoonstruck(int roleId) => roleId is RoleIds.Werewolf or RoleIds.Juggernaut;

    void KeepAppointment(Seat seat)
    {
        var guest = seat.Presence == Presence.Gone ? null : seat.DayTarget;
        seat.DayTarget = null;
        if (seat.Is(RoleIds.Pirate)) Challenge(seat, guest);
        if (guest is not { IsAlive: true } || seat.Tonight.Jailor is not null) return;
        if (seat.Is(RoleIds.Jailor) && seat.IsAlive && guest.Tonight.Jailor is null) Jail.Arrest(village, seat, guest);
        if (!seat.Is(RoleIds.Medium)) return;
        seat.Tonight.SeanceHost = guest;
        seat.SpendUse();
        seat.Tell(new Server.MediumCommunicatingMessage());
        guest.Tell(new Server.MediumTalkingToUsMessage());
    }

    static void Challenge(Seat pirate, Seat? foe)
    {
        var isOn = foe is { IsAlive: true, Tonight.Jailor: null } && pirate is { IsAlive: true, Tonight.Jailor: null };
        pirate.Tonight.Foe = pirate.Memory.LastDuelled = isOn ? foe : null;
        if (foe is null) return;
        if (isOn)
        {
            pirate.Tell(new Server.DuelTargetMessage { Position = foe.Position });
            foe.Tell(new Server.PirateDuelMessage());
        }
        else pirate.Tell(Notice.DuelCalledOff);
    }

    void TellWhatIsReady(Seat seat)
    {
        if (seat.Is(RoleIds.Vampire)) seat.Tell(new Server.VampiresCanConvertMessage { CanConvert = Conversion.CanBite(village) });
        if (seat.Memory.TrappedHouse is { IsAlive: false }) Protect.LoseTrap(seat);
        if (seat.Is(RoleIds.Trapper)) seat.Tell(new Server.TrapperTrapReadyMessage { Status = seat.Memory.Trap });
    }

    void TellPotions(Seat brewer) => brewer.Tell(new Server.PotionMasterPotionsMessage
    {
        NightsUntilHealAvailable = Change.NightsUntil(PotionMasterPotionType.Heal, brewer, village),
        NightsUntilAttackAvailable = Change.NightsUntil(PotionMasterPotionType.Attack, brewer, village),
        NightsUntilInvestigateAvailable = Change.NightsUntil(PotionMasterPotionType.Investigate, brewer, village),
    });
}
