namespace Hollowmere.PracticeServer;

/// <summary>Puts a bot in every seat without a human, and gives them their cues in each phase.</summary>
sealed class MatchBots
{
    readonly Village village;
    readonly BotSpeech speech;
    readonly Action<Seat, Client.BaseMessage> act;
    readonly CancellationToken lifetime;
    readonly List<Bot> bots;
    readonly List<Routine> cues = [];
    bool hasAccusedSpoken;

    public MatchBots(Village village, Court court, Talk talk, Action<Seat, Client.BaseMessage> act, CancellationToken lifetime)
    {
        (this.village, this.act, this.lifetime) = (village, act, lifetime);
        speech = new(village, act);
        var room = new RoomOnTheList(village);
        bots = [.. village.Seats.Where(seat => seat.Human is null)
            .Select(seat => new Bot(seat, village, court, speech, room, message => act(seat, message)))];
        foreach (var bot in bots) bot.Seat.OnTold.Listen(bot.Hear, lifetime);
        bots.FirstOrDefault()?.Seat.OnTold.Listen(PassWillAround, lifetime);
        talk.OnSpoken.Listen(Relay, lifetime);
        village.OnPhase.Listen(GiveCues, lifetime);
        village.Clock.Run(speech.Play(), lifetime);
    }

    Random Random => village.Random;

    List<Bot> Living => Random.Shuffled(bots.Where(bot => bot.Seat is { IsAlive: true, Presence: Presence.Here }));

    List<Bot> Ghosts => Random.Shuffled(bots.Where(bot => bot.Seat is { IsAlive: false, Presence: Presence.Here }));

    List<Bot> Talkers => Living.FindAll(bot => !bot.Seat.Has(Mark.Silenced));

    Bot? Accused => bots.Find(bot => bot.Seat == village.OnTrial);

    void GiveCues()
    {
        cues.ForEach(cue => cue.Stop());
        cues.Clear();
        if (village.Phase != Phase.Voting) speech.Hush();
        switch (village.Phase)
        {
            case Phase.PickNames: Spread(Living, Timings.PickNames, 0.03, 0.6, PickName); break;
            case Phase.FirstDay: Greet(); break;
            case Phase.NightTransition: bots.ForEach(bot => bot.MakeAppointment()); break;
            case Phase.Night: Sneak(); break;
            case Phase.DayTransition: bots.ForEach(bot => bot.WakeUp()); break;
            case Phase.Discussion: Discuss(); break;
            case Phase.Voting: cues.Add(village.Clock.Run(Vote(), lifetime)); break;
            case Phase.Defense: Defend(); break;
            case Phase.Judgement:
                var jury = Living.FindAll(bot => bot != Accused);
                Spread(jury, Timings.Judgement, 0.15, 0.8, bot => bot.Judge(village.OnTrial!, hasAccusedSpoken));
                break;
            case Phase.LastWords: speech.Add(Accused, () => Accused?.LastWords()); break;
            case Phase.EndGame when village.IsAfterGame:
                foreach (var bot in Random.Shuffled(bots).Take(4)) speech.Add(bot, () => new("farewell"));
                foreach (var bot in Random.Shuffled(bots).Take(bots.Count / 2)) Cue(Random.Between(25, 120), () => GoHome(bot));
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

    void Cue(double seconds, Action action) => cues.Add(village.Clock.After(seconds, action, lifetime));

    void GoHome(Bot bot) => act(bot.Seat, new Client.ReturnHomeMessage());

    void PickName(Bot bot) => act(bot.Seat, new Client.RequestNameMessage(MatchStart.FreeName(village, bot.Seat)));

    void Greet()
    {
        foreach (var bot in Talkers.Take(4)) speech.Add(bot, () => new("greet"));
    }

    void Discuss()
    {
        var (talkers, fallen) = (Talkers, Random.OneOf(village.Seats.Where(seat => seat.Tonight.Fate is not null)));
        talkers.ForEach(bot => bot.WriteWill());
        var mourning = fallen is null ? "morning.quiet"
            : fallen.Death is { ShownRole: null } && Sides.Of(fallen.Role).IsEvil() ? "morning.relief" : "morning.grief";
        speech.Add(talkers.LastOrDefault(), () => new(mourning, fallen));
        foreach (var bot in talkers.Where(bot => bot.HasProof)) speech.Add(bot, bot.ShareFinding);
        var gossips = talkers.Where(bot => !bot.HasProof && bot.HasNews && Random.Chance(bot.HasTale ? 0.6 : village.Day * 0.2));
        foreach (var bot in gossips.Take(3))
            speech.Add(bot, bot.ShareFinding);
        foreach (var bot in Talkers.Take(4)) speech.Add(bot, bot.GiveOpinion);
        Spread([.. Talkers.Take(3)], Timings.Discussion, 0.55, 0.9, bot => speech.Add(bot, bot.GiveOpinion));
        if (Random.Chance(0.3)) Spread([.. Talkers.Take(1)], Timings.Discussion, 0.3, 0.8, bot => bot.Taunt());
        // Some dead bots leave early, as players do. One always stays, so that a dead human has somebody to talk to.
        if (Random.Chance(0.25)) Spread([.. Ghosts.Skip(2).Take(1)], Timings.Discussion, 0.1, 0.9, GoHome);
    }

    /// <summary>
    /// Slowly enough that a human can vote too, but in the time that is left after a trial. Each bot is asked again, since the votes of
    /// others may change its mind.
    /// </summary>
    IEnumerable<Wait> Vote()
    {
        var secondsARound = village.SecondsLeft * 0.3;
        yield return Wait.Seconds(secondsARound / 3);
        while (Living is { Count: > 0 } voters)
        {
            foreach (var voter in voters)
            {
                yield return Wait.Seconds(secondsARound / voters.Count * Random.Between(0.5, 1.5));
                voter.ConsiderVote();
            }
        }
    }

    void Defend()
    {
        hasAccusedSpoken = false;
        if (Accused is not { } accused) return;
        accused.RevealAsMayor();
        speech.Add(accused, accused.Defend);
        speech.Add(accused, accused.Testify);
    }

    void Sneak()
    {
        foreach (var bot in Living) bot.WriteWill();
        foreach (var jailor in bots.Where(bot => village.Seats.Any(seat => seat.Tonight.Jailor == bot.Seat)))
            speech.Add(jailor, () => new("jail.ask"));
        foreach (var ghost in Ghosts.OrderBy(bot => !bot.HasProof).Take(2))
            speech.Add(ghost, () => ghost.HasProof ? ghost.ShareFinding() : new("ghost"));
        Spread(bots.FindAll(bot => bot.IsLeagueKiller), Timings.Night, 0.15, 0.3, bot => bot.ChooseForTheNight());
        Spread(bots.FindAll(bot => !bot.IsLeagueKiller), Timings.Night, 0.55, 0.85, bot => bot.ChooseForTheNight());
    }

    void Relay(Spoken spoken)
    {
        var (speaker, line, audience) = spoken;
        hasAccusedSpoken |= speaker == village.OnTrial;
        if (speaker.Roles.Count == 0) return;
        var remarks = speaker.Human is null ? [speech.Current!] : Understanding.Of(line, speaker, village).ConvertAll(FindPretender);
        // What is whispered to somebody is about them, unless it names another.
        if (audience is [var only] && only != speaker) remarks = remarks.ConvertAll(remark => remark with
        {
            WhisperedTo = only, About = remark.About ?? only, Gist = remark.Gist == Gist.Nothing ? Gist.Mention : remark.Gist,
        });
        foreach (var remark in remarks)
            foreach (var bot in bots.Where(bot => bot.Seat != speaker && audience.Contains(bot.Seat))) bot.Hear(speaker, remark);
        var isOpenTalk = audience.Count > 1 && village.Phase is Phase.FirstDay or Phase.Discussion or Phase.Voting;
        if (isOpenTalk && speaker.IsAlive && remarks[0].Claim is not null && !speech.IsAnswering) Contradict(speaker);
        if (speaker.Human is not null && village.Phase != Phase.EndGame) Answer(speaker, line, remarks[0], audience, isOpenTalk);
    }

    /// <summary>"The Doctor is dead!" speaks against whoever claims to be the Doctor, if that is so.</summary>
    Remark FindPretender(Remark remark) => remark is not { Disputed: { } role, About: null } ? remark
        : Living.Select(bot => bot.Pretender(role)).FirstOrDefault(seat => seat is not null) is { } pretender
            ? remark with { About = pretender } : remark with { Gist = Gist.Nothing };

    /// <summary>Somebody says so when a role that has just been claimed cannot be true.</summary>
    void Contradict(Seat claimant)
    {
        foreach (var bot in Talkers.Where(bot => bot.Seat != claimant))
        {
            if (bot.Contradict(claimant) is not { } flaw) continue;
            speech.Answer(bot, flaw);
            return;
        }
    }

    void Answer(Seat speaker, string line, Remark remark, IReadOnlyList<Seat> audience, bool isOpenTalk)
    {
        if (!speaker.IsAlive) AnswerFromTheGrave(speaker, audience);
        else if (isOpenTalk) Respond(speaker, remark);
        else if (village.Phase == Phase.Night && Ghosts.FindAll(bot => audience.Contains(bot.Seat)) is { Count: > 0 } ghosts)
        {
            var asked = ghosts.FindAll(ghost => Understanding.Names(line, ghost.Seat));
            foreach (var ghost in asked.Count > 0 ? asked : ghosts.OrderBy(ghost => !ghost.HasProof).Take(2))
                speech.Answer(ghost, ghost.AnswerFromBeyond(remark));
        }
        else if (village.Phase == Phase.Night && !speech.IsAnswering
            && Living.Find(bot => bot.Seat.IsInLeagueWith(speaker) && audience.Contains(bot.Seat)) is { } mate)
            speech.Answer(mate, mate.AnswerMate(speaker, remark));
    }

    void AnswerFromTheGrave(Seat human, IReadOnlyList<Seat> audience)
    {
        if (!speech.IsAnswering && Ghosts.Find(bot => audience.Contains(bot.Seat)) is { } ghost)
            speech.Answer(ghost, new("ghost.back", human));
    }

    /// <summary>A bystander takes up what a human has said.</summary>
    void Respond(Seat human, Remark remark)
    {
        var isOpenQuestion = remark is { Gist: Gist.Question or Gist.AsksSight, About: null };
        var bystanders = Talkers.FindAll(bot => bot.Seat != remark.About);
        if ((bystanders.Find(bot => isOpenQuestion && bot.HasNews) ?? bystanders.FirstOrDefault()) is not { } bystander) return;
        var response = remark switch
        {
            { Gist: Gist.Proof or Gist.Suspicion, About: { } accused } => bystander.Comment(human, accused),
            { Claim: not null } when speech.IsAnswering => null,
            { Claim: { } claim } => new(Sides.Of(village.Rules.Roles[claim]).IsEvil() ? "claim.confessed" : "claim.noted", human),
            { Gist: Gist.Greeting, About: null } => new("greet.back", human),
            { Gist: Gist.AsksAdvice, About: null } => new("advice", human),
            { Gist: Gist.AsksWhom or Gist.AsksKiller, About: null } => bystander.NameSuspect(),
            _ when isOpenQuestion => bystander.ShareFinding() ?? new("clueless"),
            _ => null,
        };
        if (response is not null) speech.Answer(bystander, response);
        var warning = new Remark("fool.smelt", human);
        if (remark.Claim is not null && speech.IsNew(warning)
            && bystanders.Find(bot => bot != bystander && bot.SmellsAFool(human)) is { } sceptic) speech.Answer(sceptic, warning);
    }

    void PassWillAround(Server.BaseMessage message)
    {
        if (message is not Server.TellLastWillMessage { HasLastWill: true } will) return;
        var author = village.Seats[will.Position];
        if (village.Rules.Roles[author.Death?.ShownRole ?? author.Role.Id].Faction != Factions.Town) return;
        var findings = author.Death!.ForgedWill is null && bots.Find(bot => bot.Seat == author) is { } writer
            ? writer.Findings.Entries.Where(entry => entry.Night < village.Day - 1 || author.Death.WasLynched)
                .Select(entry => entry.Finding).ToList()
            : [.. will.WillText!.Split('\n').SelectMany(line => Understanding.Of(line, author, village))];
        bots.ForEach(bot => bot.ReadWill(author, findings));
    }
}
