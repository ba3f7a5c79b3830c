namespace Hollowmere.PracticeServer;

/// <summary>Puts a bot in every seat without a human, and gives them their cues in each phase.</summary>
sealed class MatchBots
{
    readonly Village village;
    readonly BotSpeech speech;
    readonly Action<Seat, Client.BaseMessage> act;
    readonly CancellationToken lifetime;
    readonly BotRoster bots;
    readonly List<Routine> cues = [];
    bool hasAccusedSpoken;

    public MatchBots(Village village, Court court, Talk talk, Action<Seat, Client.BaseMessage> act, CancellationToken lifetime)
    {
        (this.village, this.act, this.lifetime) = (village, act, lifetime);
        speech = new(village, act);
        var room = new RoomOnTheList(village);
        bots = new(village, [.. village.Seats.Where(seat => seat.Human is null)
            .Select(seat => new Bot(new(seat, village, speech, room, message => act(seat, message)), court))]);
        foreach (var bot in bots.All) bot.Seat.OnTold.Listen(Safely<Server.BaseMessage>(bot.Hear), lifetime);
        bots.All.FirstOrDefault()?.Seat.OnTold.Listen(Safely<Server.BaseMessage>(PassWillAround), lifetime);
        talk.OnSpoken.Listen(spoken => hasAccusedSpoken |= spoken.Speaker == village.OnTrial, lifetime);
        talk.OnSpoken.Listen(new BotConversation(village, speech, bots).Relay, lifetime);
        village.OnPhase.Listen(GiveCues, lifetime);
        speech.OnSpeaking.Listen(line => bots.All.Find(bot => bot.Seat == line.Speaker)?.Talk.Spoke(line.Remark), lifetime);
        village.Clock.Run(speech.Play(), lifetime);
    }

    Random Random => village.Random;

    Bot? Accused => bots.All.Find(bot => bot.Seat == village.OnTrial);

    /// <summary>A bot that stumbles over what a human has done must not cost them their connection.</summary>
    Action<T> Safely<T>(Action<T> hear) => heard => village.Clock.Guard(() => hear(heard));

    void GiveCues()
    {
        cues.ForEach(cue => cue.Stop());
        cues.Clear();
        if (village.Phase != Phase.Voting) speech.Hush();
        switch (village.Phase)
        {
            case Phase.PickNames: Spread(bots.Living, Timings.PickNames, 0.03, 0.6, PickName); break;
            case Phase.FirstDay: Greet(); break;
            case Phase.NightTransition: Each(bots.All, bot => bot.Night.MakeAppointment()); break;
            case Phase.Night: Sneak(); break;
            case Phase.DayTransition: Each(bots.All, bot => bot.WakeUp()); break;
            case Phase.Discussion: Discuss(); break;
            case Phase.Voting: cues.Add(village.Clock.Run(Vote(), lifetime)); break;
            // Whoever has gone home gets no defence.
            case Phase.DefenseTransition: hasAccusedSpoken = false; break;
            case Phase.Defense: Defend(); break;
            case Phase.Judgement:
                var jury = bots.Living.FindAll(bot => bot != Accused);
                Spread(jury, Timings.Judgement, 0.15, 0.8, bot => bot.Votes.Judge(village.OnTrial!, hasAccusedSpoken));
                break;
            case Phase.LastWords: speech.Add(Accused?.Seat, () => Accused?.Talk.LastWords()); break;
            case Phase.EndGame when village.IsAfterGame:
                foreach (var bot in Random.Shuffled(bots.All).Take(4)) speech.Add(bot.Seat, () => new("farewell"));
                foreach (var bot in Random.Shuffled(bots.All).Take(bots.All.Count / 2)) Cue(Random.Between(25, 120), () => GoHome(bot));
                break;
        }
    }

    /// <summary>Has each bot act once, spread over a stretch of the phase.</summary>
    void Spread(List<Bot> actors, string timing, double from, double to, Action<Bot> action)
    {
        foreach (var (turn, bot) in actors.Index())
        {
            var share = from + (to - from) * (turn + Random.NextDouble()) / actors.Count;
            Cue(village.Seconds(timing) * share, () => action(bot));
        }
    }

    /// <summary>Has each bot do the deed. One that fails keeps no other from it.</summary>
    void Each(List<Bot> those, Action<Bot> deed) => those.ForEach(bot => village.Clock.Guard(() => deed(bot)));

    void Cue(double seconds, Action action) => cues.Add(village.Clock.After(seconds, action, lifetime));

    void GoHome(Bot bot) => act(bot.Seat, new Client.ReturnHomeMessage());

    void PickName(Bot bot) => act(bot.Seat, new Client.RequestNameMessage(MatchStart.FreeName(village, bot.Seat)));

    void Greet()
    {
        foreach (var bot in bots.Talkers.Take(4)) speech.Add(bot.Seat, () => new("greet"));
    }

    void Discuss()
    {
        var (talkers, fallen) = (bots.Talkers, Random.OneOf(village.Seats.Where(seat => seat.Tonight.Fate is not null)));
        Each(talkers, bot => bot.WriteWill());
        var mourning = fallen is null ? "morning.quiet"
            : fallen.Death is { ShownRole: null } && fallen.Side.IsEvil() ? "morning.relief" : "morning.grief";
        speech.Add(talkers.LastOrDefault()?.Seat, () => new(mourning, fallen));
        foreach (var bot in talkers.Where(bot => bot.Talk.HasProof)) speech.Add(bot.Seat, bot.Talk.ShareFinding);
        var gossips = talkers.Where(bot => bot.Talk is { HasProof: false, HasNews: true } talk
            && Random.Chance(talk.HasTale ? 0.6 : village.Day * 0.2));
        foreach (var bot in gossips.Take(3)) speech.Add(bot.Seat, bot.Talk.ShareFinding);
        foreach (var bot in bots.Talkers.Take(4)) speech.Add(bot.Seat, bot.Talk.GiveOpinion);
        Spread([.. bots.Talkers.Take(3)], Timings.Discussion, 0.55, 0.9, bot => speech.Add(bot.Seat, bot.Talk.GiveOpinion));
        if (Random.Chance(0.3)) Spread([.. bots.Talkers.Take(1)], Timings.Discussion, 0.3, 0.8, bot => bot.Talk.Taunt());
        // Some dead bots leave early, as players do. One always stays, so that a dead human has somebody to talk to.
        if (Random.Chance(0.25)) Spread([.. bots.Ghosts.Skip(2).Take(1)], Timings.Discussion, 0.1, 0.9, GoHome);
    }

    /// <summary>
    /// The bots vote slowly enough that a human can vote too, but in the time that is left after a trial. Each bot is asked again, since
    /// the votes of others may change its mind.
    /// </summary>
    IEnumerable<Wait> Vote()
    {
        var secondsARound = village.SecondsLeft * 0.3;
        yield return Wait.Seconds(secondsARound / 3);
        while (bots.Living is { Count: > 0 } voters)
        {
            foreach (var voter in voters)
            {
                yield return Wait.Seconds(secondsARound / voters.Count * Random.Between(0.5, 1.5));
                village.Clock.Guard(voter.Votes.Consider);
            }
        }
    }

    void Defend()
    {
        if (Accused is not { } accused) return;
        accused.Votes.RevealAsMayor();
        speech.Add(accused.Seat, accused.Talk.Defend);
        speech.Add(accused.Seat, accused.Talk.Testify);
    }

    void Sneak()
    {
        Each(bots.Living, bot => bot.WriteWill());
        foreach (var jailor in bots.All.Where(bot => village.Seats.Any(seat => seat.Tonight.Jailor == bot.Seat)))
            speech.Add(jailor.Seat, () => new("jail.ask"));
        foreach (var ghost in bots.Ghosts.OrderBy(bot => (!bot.Talk.CallsOnAHuman, !bot.Talk.HasProof)).Take(2))
            speech.Add(ghost.Seat, ghost.Talk.Sigh);
        Spread(bots.All.FindAll(bot => bot.Night.IsLeagueKiller), Timings.Night, 0.15, 0.3, bot => bot.Night.Choose());
        Spread(bots.All.FindAll(bot => !bot.Night.IsLeagueKiller), Timings.Night, 0.55, 0.85, bot => bot.Night.Choose());
    }

    void PassWillAround(Server.BaseMessage message)
    {
        if (message is not Server.TellLastWillMessage { HasLastWill: true } will) return;
        var author = village.Seats[will.Position];
        if (village.SideOnTheStone(author) != Side.Town) return;
        var monologue = new Monologue(author, village);
        var findings = author.Death!.ForgedWill is null && bots.All.Find(bot => bot.Seat == author) is { } writer
            ? writer.Findings.Entries.Where(entry => entry.Night < village.Day - 1 || author.Death.WasLynched)
                .Select(entry => entry.Finding).ToList()
            : [.. will.WillText!.Split('\n').SelectMany(line => monologue.GoOn(line, knownAs: null))];
        bots.All.ForEach(bot => bot.ReadWill(author, findings));
    }
}
