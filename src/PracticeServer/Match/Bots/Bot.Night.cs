/*
 * Makes the bot's choices for the night, and by day its appointment, and sends them through act as
 * client messages. ChooseForTheNight asks ChooseTarget for a seat, which filters those that its
 * role can act on and ranks them by Grudge, Trust, Threat or Curiosity. What the league says and
 * picks reaches it through NoteChoice, HearMate and HearInTheDark, and is kept in proposal and
 * leftAlone. A human's word can still move the killer's target through TakeProposal.
 */
namespace Hollowmere.PracticeServer;

sealed partial class Bot
{
    /// <summary>Whom its league wants dead tonight.</summary>
    Seat? proposal;

    /// <summary>Whom a human of its league wants to live tonight.</summary>
    readonly HashSet<Seat> leftAlone = [];
    /// <summary>
    /// The jailor's first words get the bot's claim, later ones get Testify. MakeAppointment clears
    /// this.
    /// </summary>
    bool hasAnsweredInJail;

    /// <summary>
    /// A Mafioso kills only while no other Godfather of the league is out of jail: once the Jailor
    /// holds the Godfather, the job falls to him.
    /// </summary>
    public bool IsLeagueKiller => Seat.Role.Id is RoleIds.Godfather or RoleIds.Vampire
        || (Seat.Is(RoleIds.Mafioso) && !village.LeagueOf(Seat).Any(other => other.Is(RoleIds.Godfather) && other.Tonight.Jailor is null));

    /// <summary>By day: whom to lock up, duel or appear to.</summary>
    public void MakeAppointment()
    {
        hasAnsweredInJail = false;
        // A Medium calls on whom it trusts, the others on whom they want to know about. With
        // nobody to call on, nothing is sent.
        var guest = Strangers.Where(other => NightOrders.MayCallOn(Seat, other))
            .MaxBy(other => Seat.Is(RoleIds.Medium) ? Trust(other) : Curiosity(other));
        if (guest is not null) act(new Client.DayTargetMessage(guest.Position));
    }

    public void ChooseForTheNight()
    {
        act(new Client.PirateDuelSelectionMessage(Random.Next(1, 4)));
        // One Vampire's target is enough for the whole league.
        if (Seat.Is(RoleIds.Vampire) && village.LeagueOf(Seat).Any(other => other.Tonight.Target is not null)) return;
        // A target set earlier, for instance by TakeProposal, is kept.
        if (Seat.Tonight.Target is not null || ChooseTarget() is not { } target) return;
        Prepare();
        act(new Client.NightTargetMessage(target.Position));
        if (Seat.Ability.Second is { } aim
            && Random.OneOf(Strangers.Without(target).Where(other => aim(village, Seat, other))) is { } second)
            act(new Client.NightTargetSecondMessage(second.Position));
        // The remark is made only when its turn comes, so it names the target of that moment, even
        // if a human has changed it since. Bots of the league that hear it take it as their
        // proposal if they have none.
        if (IsLeagueKiller && village.LeagueOf(Seat).Count() > 1)
            speech.Add(this, () => new("league.plan", Seat.Tonight.Target ?? target));
    }

    /// <summary>What a human would pick in their role's menu, and a note for the body.</summary>
    void Prepare()
    {
        var potion = IsReady(PotionMasterPotionType.Attack) ? PotionMasterPotionType.Attack : PotionMasterPotionType.Investigate;
        if (Seat.Is(RoleIds.PotionMaster)) act(new Client.PotionChosenMessage(potion));
        if (Seat.Is(RoleIds.Hypnotist)) act(new Client.HypnotistChoiceMessage((int)Random.Shuffled(Notices.Illusions)[0]));
        if (Seat.Is(RoleIds.Forger))
            act(new Client.SendForgedWillMessage(Cover(except: Story), speech.Word(new("will.forged", Random.OneOf(Strangers)))));
        if (Seat.Side != Side.Town) act(new Client.SendDeathNoteMessage(Random.Chance(0.2) ? speech.Word(new("note")) : ""));
    }

    /// <summary>
    /// Null means that the bot visits nobody, which is also the outcome when the filters leave no
    /// choice.
    /// </summary>
    Seat? ChooseTarget()
    {
        if (village.DeedFor(Seat, Seat) is not null && WantsToStayHome()) return Seat;
        var choices = village.Seats.Without(Seat).Where(other => village.DeedFor(Seat, other) is not null).ToList();
        if (choices.Count == 0 || Seat.Ability.Abroad is not { } deed) return null;
        // Picks before the filter below, so living league mates can be chosen too.
        if (Seat.Is(RoleIds.Disguiser)) return Random.OneOf(choices);
        // League mates and the lover are ruled out only while alive, so roles that deal with the
        // dead can still pick them.
        choices.RemoveAll(other => leftAlone.Contains(other) ||
            other.IsAlive && (Seat.IsInLeagueWith(other) || (other == Seat.Lover && deed.Effect != Effect.Protect)));
        var isDeadly = deed.Effect == Effect.Kill || IsLeagueKiller || Seat.Is(RoleIds.PotionMaster);
        // The order matters. Without a proposal a Janitor or Forger stays idle, while a Mafioso
        // falls through to Threat. The last arm passes over the proposal, so that no visit is
        // spent on the league's own victim.
        return Seat.Role.Id switch
        {
            RoleIds.Vigilante or RoleIds.Jailor => choices.Where(other => Grudge(other) > 2.5 && !spared.Contains(other)).MaxBy(Grudge),
            RoleIds.Janitor or RoleIds.Forger or RoleIds.Mafioso when proposal is not null => proposal,
            RoleIds.Janitor or RoleIds.Forger => null,
            RoleIds.GuardianAngel => suspicions[choices[0]] > 1 || Random.Chance(0.3) ? choices[0] : null,
            _ when Seat.Side == Side.Town && deed.Effect == Effect.Protect || Seat.Is(RoleIds.Lookout) => choices.MaxBy(Trust),
            _ when Seat.Side.IsEvil() && isDeadly => choices.MaxBy(Threat),
            _ => choices.Without(proposal).MaxBy(Curiosity),
        };
    }

    /// <summary>
    /// An Arsonist stays once it has visited two others still alive, or just one if only one
    /// stranger is left.
    /// </summary>
    bool WantsToStayHome() => Seat.Role.Id switch
    {
        RoleIds.Arsonist => Findings.Visited.Count(other => other != Seat && other.IsAlive) >= Math.Min(2, Strangers.Count()),
        RoleIds.Veteran or RoleIds.Survivor => Random.Chance(hasClaimed ? 0.8 : 0.5),
        RoleIds.Medusa => !Seat.Has(Mark.Book) && Random.Chance(0.7),
        RoleIds.Necromancer => true,
        RoleIds.Doctor or RoleIds.Bodyguard => hasClaimed && Random.Chance(0.4),
        _ => false,
    };

    bool IsReady(PotionMasterPotionType potion) => Change.NightsUntil(potion, Seat, village) == 0;

    /// <summary>Whoever goes from house to house leaves none out.</summary>
    double Curiosity(Seat other) =>
        Math.Min(suspicions[other], 2) - (Findings.Visited.Contains(other) && !Seat.Is(RoleIds.Jailor) ? 40 : 0) + Random.Between(0, 1.5);

    /// <summary>
    /// Trust from suspicions stops at 2: a suspicion of -3 counts as 2, and a sleuth with it gets
    /// 3. Up to 1.5 of chance comes on top, so close candidates can change places.
    /// </summary>
    double Trust(Seat other) => Math.Min(-suspicions[other], 2) + (IsSleuth(other) || IsOurGuest(other) ? 1 : 0) + Random.Between(0, 1.5);

    /// <summary>Killers go for those whom the town believes. They spare humans in the first night, who would be out at once.</summary>
    double Threat(Seat other) => Trust(other) + Random.Between(0, 1.5) - (Findings.TooStrong.Contains(other) ? 6 : 0)
        - (other.Human is not null && village.Day == 1 ? 10 : 0);

    /// <summary>
    /// Goes by what somebody has claimed, whether or not it is true.
    /// </summary>
    bool IsSleuth(Seat other) => suspicions.Claims.TryGetValue(other, out var claim)
        && (claim == RoleIds.Jailor || Abilities.Of(claim).Abroad?.Effect == Effect.Look);

    void NoteChoice(FactionTargetInfo choice)
    {
        // Only the killers' picks count, and not one that names the chooser's own seat. A bot's
        // pick is merely noted, a human's may also move this bot's target.
        if (choice.Role is not (RoleIds.Godfather or RoleIds.Mafioso) || choice.Target == choice.Position) return;
        proposal = village.Seats[choice.Target];
        if (village.Seats[choice.Position].Human is not null) TakeProposal(proposal);
    }

    /// <summary>"Don't kill 7" is no order to kill 7, and neither is "Who is 7?".</summary>
    void HearMate(Remark remark)
    {
        if (remark is { Gist: Gist.Vouch, About: { } friend }) LeaveAlone(friend);
        else if (remark is { IsQuestion: false, About: { } victim }) TakeProposal(victim);
    }

    void LeaveAlone(Seat other)
    {
        // Both must be updated before ChooseTarget runs, or it could return the same seat again: a
        // Mafioso takes the proposal without looking further.
        leftAlone.Add(other);
        if (proposal == other) proposal = null;
        if (IsLeagueKiller && Seat.Tonight.Target == other && ChooseTarget() is { } next) TakeProposal(next);
    }

    /// <summary>A human in the league has the last word on tonight's victim.</summary>
    void TakeProposal(Seat victim)
    {
        // Whoever is not the killer, or cannot act on this seat, says nothing here.
        if (!IsLeagueKiller || village.DeedFor(Seat, victim) is null) return;
        act(new Client.NightTargetMessage(victim.Position));
        speech.Answer(this, new("league.agreed", victim));
    }

    /// <summary>What it says when a human of its league speaks at night and no killer has taken that as an order.</summary>
    public Remark AnswerMate(Seat mate, Remark remark) => remark switch
    {
        { Gist: Gist.Greeting } => new("greet.back", mate),
        { About: { } other, Gist: not Gist.Vouch, IsQuestion: false } when !IsFriend(other) => new("league.noted", other),
        _ when (proposal ?? (IsLeagueKiller ? Seat.Tonight.Target : null) ?? Strangers.Except(leftAlone).MaxBy(Threat)) is { } victim =>
            new("league.plan", victim),
        _ => new("yes", mate),
    };
}
