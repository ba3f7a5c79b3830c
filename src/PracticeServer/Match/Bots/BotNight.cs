namespace Hollowmere.PracticeServer;

/// <summary>Where one bot goes at night, and what it settles with its league.</summary>
sealed class BotNight(BotMind mind)
{
    /// <summary>Whom its league wants dead tonight.</summary>
    Seat? proposal;

    /// <summary>It has told a human of its league where it goes, and asked for a better name.</summary>
    bool hasAsked;

    /// <summary>Whom a human of its league wants to live tonight.</summary>
    readonly HashSet<Seat> leftAlone = [];

    Seat Self => mind.Seat;
    Village Village => mind.Village;

    public bool IsLeagueKiller => Self.Role.Id is RoleIds.Godfather or RoleIds.Vampire
        || (Self.Is(RoleIds.Mafioso) && !Village.LeagueOf(Self).Any(other => other.Is(RoleIds.Godfather) && other.Tonight.Jailor is null));

    /// <summary>Chooses by day whom to lock up, duel or appear to.</summary>
    public void MakeAppointment()
    {
        var guest = mind.Strangers.Where(other => NightOrders.MayCallOn(Self, other))
            .MaxBy(other => Self.Is(RoleIds.Medium) ? Trust(other) : Curiosity(other));
        if (guest is not null) mind.Act(new Client.DayTargetMessage(guest.Position));
    }

    public void WakeUp()
    {
        (proposal, hasAsked) = (null, false);
        leftAlone.Clear();
    }

    public void Choose()
    {
        mind.Act(new Client.PirateDuelSelectionMessage(mind.Random.Next(1, 4)));
        if (Self.Is(RoleIds.Vampire) && Village.LeagueOf(Self).Any(other => other.Tonight.Target is not null)) return;
        if (Self.Tonight.Target is not null || ChooseTarget() is not { } target) return;
        Prepare();
        mind.Act(new Client.NightTargetMessage(target.Position));
        if (Self.Ability.Second is { } aim
            && mind.Random.OneOf(mind.Strangers.Without(target).Where(other => aim(Village, Self, other))) is { } second)
            mind.Act(new Client.NightTargetSecondMessage(second.Position));
        if (IsLeagueKiller && Village.LeagueOf(Self).Count() > 1)
            mind.Speech.Add(Self, () => new("league.plan", Self.Tonight.Target ?? target));
    }

    /// <summary>Chooses what a human would pick in their role's menu, and writes a note for the body.</summary>
    void Prepare()
    {
        var potion = IsReady(PotionMasterPotionType.Attack) ? PotionMasterPotionType.Attack : PotionMasterPotionType.Investigate;
        if (Self.Is(RoleIds.PotionMaster)) mind.Act(new Client.PotionChosenMessage(potion));
        if (Self.Is(RoleIds.Hypnotist)) mind.Act(new Client.HypnotistChoiceMessage((int)mind.Random.Shuffled(Notices.Illusions)[0]));
        // A forged gravestone never shows the role that the bot claims itself.
        if (Self.Is(RoleIds.Forger))
            mind.Act(new Client.SendForgedWillMessage(mind.Story.HarmlessRole(except: mind.Story.Role),
                mind.Speech.Word(new("will.forged", mind.Random.OneOf(mind.Strangers)))));
        // Beside a human Ringleader's card a Henchman leaves none of his own.
        var servesAHuman = Self.Is(RoleIds.Mafioso)
            && Village.LeagueOf(Self).Any(other => other.Human is not null && other.Is(RoleIds.Godfather));
        if (Self.Side != Side.Town && !servesAHuman)
            mind.Act(new Client.SendDeathNoteMessage(mind.Random.Chance(0.2) ? mind.Speech.Word(new("note")) : ""));
    }

    Seat? ChooseTarget()
    {
        if (Ability.DeedFor(Village, Self, Self) is not null && WantsToStayHome()) return Self;
        var choices = Village.Seats.Without(Self).Where(other => Ability.DeedFor(Village, Self, other) is not null).ToList();
        if (choices.Count == 0 || Self.Ability.Abroad is not { } deed) return null;
        if (Self.Is(RoleIds.Disguiser)) return mind.Random.OneOf(choices);
        choices.RemoveAll(other => leftAlone.Contains(other) ||
            other.IsAlive && (Self.IsInLeagueWith(other) || (other == Self.Lover && deed.Effect != Effect.Protect)));
        var isDeadly = deed.Effect == Effect.Kill || IsLeagueKiller || Self.Is(RoleIds.PotionMaster);
        return Self.Role.Id switch
        {
            RoleIds.Vigilante or RoleIds.Jailor => choices.Except(mind.Spared).Where(other => mind.Grudge(other) > 2.5).MaxBy(mind.Grudge),
            RoleIds.Janitor or RoleIds.Forger or RoleIds.Mafioso when proposal is not null => proposal,
            // What has been said in the league holds.
            _ when IsLeagueKiller && proposal is { } agreed && choices.Contains(agreed) => agreed,
            RoleIds.Janitor or RoleIds.Forger => null,
            RoleIds.GuardianAngel => mind.Suspicions[choices[0]] > 1 || mind.Random.Chance(0.3) ? choices[0] : null,
            _ when Self.Side == Side.Town && deed.Effect == Effect.Protect || Self.Is(RoleIds.Lookout) => choices.MaxBy(Trust),
            _ when Self.Side.IsEvil() && isDeadly => choices.MaxBy(Threat),
            _ => choices.Without(proposal).MaxBy(Curiosity),
        };
    }

    bool WantsToStayHome() => Self.Role.Id switch
    {
        RoleIds.Arsonist => mind.Findings.Visited.Count(other => other != Self && other.IsAlive) >= Math.Min(2, mind.Strangers.Count()),
        RoleIds.Veteran or RoleIds.Survivor => mind.Random.Chance(mind.Story.HasClaimed ? 0.8 : 0.5),
        RoleIds.Medusa => !Self.Has(Mark.Book) && mind.Random.Chance(0.7),
        RoleIds.Necromancer => true,
        RoleIds.Doctor or RoleIds.Bodyguard => mind.Story.HasClaimed && mind.Random.Chance(0.4),
        _ => false,
    };

    bool IsReady(PotionMasterPotionType potion) => Change.NightsUntil(potion, Self, Village) == 0;

    double Curiosity(Seat other) => Math.Min(mind.Suspicions[other], 2) + mind.Random.Between(0, 1.5)
        - (!mind.Findings.Visited.Contains(other) || Self.Is(RoleIds.Jailor) ? 0 : LeavesOutNobody ? 40 : 4);

    /// <summary>Whether it has something to bring to every house. Then it goes first to those who have not had it.</summary>
    bool LeavesOutNobody => Self.Role.Id is RoleIds.Arsonist or RoleIds.HexMaster or RoleIds.Plaguebearer;

    double Trust(Seat other) => Math.Min(-mind.Suspicions[other], 2) + mind.Random.Between(0, 1.5)
        + (IsSleuth(other) || mind.IsOurGuest(other) ? 1 : 0);

    /// <summary>Killers go for those whom the town believes. They spare humans in the first night, who would be out at once.</summary>
    double Threat(Seat other) => Trust(other) + mind.Random.Between(0, 1.5) - (mind.Findings.TooStrong.Contains(other) ? 6 : 0)
        - (other.Human is not null && Village.Day == 1 ? 10 : 0);

    bool IsSleuth(Seat other) => mind.Suspicions.Claims.TryGetValue(other, out var claim)
        && (claim == RoleIds.Jailor || Abilities.Of(claim).Abroad?.Effect == Effect.Look);

    public void NoteChoice(FactionTargetInfo choice)
    {
        if (choice.Role is not (RoleIds.Godfather or RoleIds.Mafioso) || choice.Target == choice.Position) return;
        proposal = Village.Seats[choice.Target];
        if (Village.Seats[choice.Position].Human is not null) TakeProposal(proposal);
    }

    /// <summary>What a bot of its league has said, or it itself.</summary>
    public void NotePlan(Seat victim) => proposal = victim;

    /// <summary>
    /// Takes a proposal from a human of its league. "7" and "Kill 7?" are one, but "7 tomorrow", "Who is 7?", "Stay away from 7" and "Don't
    /// kill 7" are none.
    /// </summary>
    public void HearMate(Remark remark)
    {
        // To name a mate is to call them.
        if (remark.About is { } mate && Self.IsInLeagueWith(mate)) return;
        // "Not him!" is about whoever has been named.
        var about = remark.About ?? (remark.Gist == Gist.Vouch ? Self.Tonight.Target ?? proposal : null);
        if (about is { } friend && (remark.Gist == Gist.Vouch || remark.CanWait)) LeaveAlone(friend);
        else if (remark.About is { } victim && Proposes(remark)) TakeProposal(victim);
    }

    /// <summary>"7 is not the Doctor" by itself asks for nothing.</summary>
    static bool Proposes(Remark remark) =>
        !remark.CanWait && (remark.IsCharge || remark.IsCall || (remark.Disputed is null && remark.Gist is Gist.Suspicion or Gist.Proof));

    bool TakesOrders => IsLeagueKiller || (hasAsked && Self.Side == Side.Vethra);

    void LeaveAlone(Seat other)
    {
        leftAlone.Add(other);
        if (proposal == other) proposal = null;
        if (TakesOrders && Self.Tonight.Target == other && ChooseTarget() is { } next) TakeProposal(next);
    }

    /// <summary>A human in the league has the last word on tonight's victim.</summary>
    void TakeProposal(Seat victim)
    {
        if (TakesOrders) GoTo(victim);
    }

    /// <summary>Calls on whom a human of its league has named.</summary>
    public void GoTo(Seat goal)
    {
        if (Ability.DeedFor(Village, Self, goal) is null) return;
        if (IsLeagueKiller) proposal = goal;
        // Some roles must choose more than a name.
        if (!TakesOrders) Choose();
        mind.Act(new Client.NightTargetMessage(goal.Position));
        // What was forged for another is lost.
        Prepare();
        mind.Speech.Answer(Self, new("league.agreed", goal));
    }

    /// <summary>
    /// Confers with a human of its league who speaks at night, if no killer has taken that as an order: makes up its mind, where it has not
    /// yet, and tells of it.
    /// </summary>
    public Remark? Confer(Seat mate, Remark remark)
    {
        if (remark.Gist == Gist.Greeting) return new("greet.back", mate);
        // "Ok ty"
        if (hasAsked && remark is { Gist: Gist.Nothing, About: null }) return null;
        if (remark.About is { } other && Proposes(remark) && !mind.IsFriend(other)) return new("league.noted", other);
        // The Vethra have no common killer: each tells where they go themselves.
        if (Self.Side == Side.Vethra) Choose();
        hasAsked = true;
        return Plan is { } victim && victim != remark.About ? new("league.plan", victim)
            : new(remark.Gist == Gist.AsksWhom ? "league.rest" : "yes", mate);
    }

    /// <summary>A Necromancer raises somebody dead, and sends them to whom she means.</summary>
    Seat? Plan => Self.Side == Side.Vethra
            ? (Self.Is(RoleIds.Necromancer) ? Self.Tonight.Second : Self.Tonight.Target) is { } own && own != Self ? own : null
        : Self.Is(RoleIds.Vampire) && !Conversion.CanBite(Village) ? null
        : proposal ?? (IsLeagueKiller ? Self.Tonight.Target : null) ?? mind.Strangers.Except(leftAlone).MaxBy(Threat);
}
