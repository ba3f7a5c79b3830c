/*
 * Turns client messages into the choices that the rest of the night reads. Take is the entry:
 * wills, notes and day targets are stored on the seat, while night choices go through TakeAtNight
 * into seat.Tonight, where Night finds them when it plans the visits. ChooseFirst and ChooseSecond
 * check a target before storing it and then let ShowLeague tell the seat's league.
 * NightPhase.Begin gives each seat a new Tonight before the night opens, and NightPhase.End closes
 * it to further choices before anything is resolved.
 */
using static Hollowmere.Protocol.TargetPlan;

namespace Hollowmere.PracticeServer;

/// <summary>Takes down what each seat means to do and leave behind, and shows it to their league.</summary>
sealed class NightOrders(Village village)
{
    /// <summary>
    /// An exclusive bound: reasons 0 to 19 are accepted.
    /// </summary>
    const int MostExecutionReasons = 20;

    /// <summary>
    /// Rises with each first target accepted from any seat and is not reset here, so ChosenAs can
    /// be compared between seats to see who chose later.
    /// </summary>
    int choices;

    /// <summary>
    /// The phase stays Night while the visits are resolved and the news is read, so the flag is
    /// what shuts out choices in that time.
    /// </summary>
    bool IsNight => village.Phase == Phase.Night && !village.IsNightOver;

    /// <summary>
    /// The order of the cases matters: the night case takes whatever the earlier ones left, so the
    /// refusal for lateness is reached only outside the night. A message whose guard fails, such as
    /// a will from the dead, ends without a notice.
    /// </summary>
    public void Take(Seat seat, Client.BaseMessage message)
    {
        switch (message)
        {
            case Client.SendLastWillMessage will when seat.IsAlive: seat.Will = Checked.Page(will.LastWill); break;
            case Client.SendDeathNoteMessage note when seat.IsAlive: seat.DeathNote = Checked.Page(note.DeathNode); break;
            case Client.SendJailorDeathNoteMessage note
                when int.TryParse(note.DeathNote, out var reason) && reason is >= 0 and < MostExecutionReasons:
                seat.ExecutionReason = reason;
                break;
            case Client.DayTargetMessage day when village.IsDaylight || village.Phase == Phase.NightTransition:
                // A refused guest leaves the earlier DayTarget standing, while a position without
                // a seat clears it. NightPhase reads it once, at dusk.
                if (village.At(day.TargetPosition) is { } guest && !MayCallOn(seat, guest)) seat.Tell(Notice.ChoiceRefused);
                else seat.DayTarget = village.At(day.TargetPosition);
                break;
            case var _ when IsNight: TakeAtNight(seat, seat.Tonight, message); break;
            // A client counts the same messages, to know which choice a refusal takes back: see Send and SendBesideTargets in GameService.
            // A potion and a false memory come together with their target, and are refused with it.
            case Client.NightTargetMessage or Client.NightTargetSecondMessage or Client.SendForgedWillMessage
                or Client.SendSpecialAbilityMessage or Client.PirateDuelSelectionMessage:
                seat.Tell(Notice.ChoiceTooLate);
                break;
        }
    }

    public void Withdraw(Seat seat)
    {
        seat.DayTarget = null;
        // No message tells a client that comes back where its trap is set, so the trap is taken back too.
        if (seat is { IsAlive: true, Memory.Trap: TrapStatus.Set })
        {
            (seat.Memory.Trap, seat.Memory.TrappedHouse) = (TrapStatus.Ready, null);
            seat.Tell(new Server.TrapperTrapReadyMessage { Status = seat.Memory.Trap });
        }
        // Once the night is over its choices stand, because the visits are planned from them.
        if (!IsNight) return;
        // Goes through ChooseFirst so that the league and a jailor's prisoner hear that the choice
        // is dropped.
        ChooseFirst(seat, null);
        seat.Tonight.Second = null;
        seat.Tonight.IsCautious = false;
        // ChooseFirst leaves a forgery alone if no target had been chosen, so it is cleared here
        // too.
        seat.Tonight.Forgery = null;
        seat.Tonight.DuelMove = Tonight.UsualDuelMove;
    }

    /// <summary>
    /// Decides who may be chosen by day for the coming night. A pirate may not duel the same foe
    /// twice running, but a duel that was called off empties LastDuelled and frees the choice. A
    /// medium must be dead and have a use left, since keeping the appointment spends one.
    /// </summary>
    public static bool MayCallOn(Seat seat, Seat guest) => guest.IsAlive && guest != seat && seat.Role.Id switch
    {
        RoleIds.Jailor => seat.IsAlive,
        RoleIds.Pirate => seat.IsAlive && guest != seat.Memory.LastDuelled,
        RoleIds.Medium => !seat.IsAlive && seat.Uses > 0,
        _ => false,
    };

    void TakeAtNight(Seat seat, Tonight tonight, Client.BaseMessage message)
    {
        switch (message)
        {
            case Client.NightTargetMessage first: ChooseFirst(seat, village.At(first.TargetPosition)); break;
            case Client.NightTargetSecondMessage second: ChooseSecond(seat, village.At(second.TargetPosition)); break;
            case Client.SendSpecialAbilityMessage special: tonight.IsCautious = special.Enabled; break;
            case Client.PotionChosenMessage potion when Enum.IsDefined(potion.potion): tonight.Potion = potion.potion; break;
            case Client.HypnotistChoiceMessage illusion when Notices.Illusions.Contains((Notice)illusion.Choice):
                tonight.Illusion = (Notice)illusion.Choice;
                break;
            // Out-of-range moves are pulled in rather than refused: 0 becomes 1 and 7 becomes 3.
            case Client.PirateDuelSelectionMessage duel: tonight.DuelMove = Math.Clamp(duel.Selection, 1, 3); break;
            case Client.SendForgedWillMessage forgery when Abilities.Knows(forgery.RoleID):
                tonight.Forgery = (forgery.RoleID, Checked.Page(forgery.Will));
                break;
        }
    }

    /// <summary>Without a target, takes the choice back. A target that is not allowed leaves the choice as it was.</summary>
    void ChooseFirst(Seat seat, Seat? target)
    {
        if (target is not null && Ability.DeedFor(village, seat, target) is null)
        {
            seat.Tell(Notice.ChoiceRefused);
            return;
        }
        var before = seat.Tonight.Target;
        seat.Tonight.Target = target;
        // What was forged for one says nothing of another. Who forges before they choose, as bots do, keeps it.
        if (before is not null && target != before) seat.Tonight.Forgery = null;
        seat.Tonight.ChosenAs = target is null ? 0 : ++choices;
        // Nothing was chosen and nothing is now, so there is nobody to tell. Past this point
        // target or before is set, which the jailor's notice below relies on.
        if (target is null && before is null) return;
        // Choosing the same prisoner again sends no second notice, though the league is still
        // shown Changed.
        if (seat.Is(RoleIds.Jailor) && target != before)
            (target ?? before)!.Tell(target is null ? Notice.ExecutionCalledOff : Notice.ExecutionDecided);
        // A dropped choice has no target, so the seat's own position is shown. Medusa choosing
        // herself shows AwaitsCallers at first, but AwaitsCallersInstead if she had another choice
        // before.
        ShowLeague(seat, target ?? seat, target is null ? Dropped
            : target == seat && seat.Is(RoleIds.Medusa) ? before is null ? AwaitsCallers : AwaitsCallersInstead
            : target == seat && seat.Is(RoleIds.Necromancer) ? before is null ? RaisesGhoul : RaisesGhoulInstead
            : before is null ? Chose : Changed);
    }

    void ChooseSecond(Seat seat, Seat? wanted)
    {
        // An ability without a rule for a second target gives null here, which is not true, so the
        // choice is refused. Taking a choice back passes unchecked.
        if (wanted is not null && !(seat.IsAlive && seat.Ability.Second?.Invoke(village, seat, wanted) == true))
        {
            seat.Tell(Notice.ChoiceRefused);
            return;
        }
        // Must be read before Second is overwritten, or each choice would look like a change.
        var isFirstChoice = seat.Tonight.Second is null;
        seat.Tonight.Second = wanted;
        // Unlike a dropped first target, a dropped second one is not shown to the league.
        if (wanted is null) return;
        ShowLeague(seat, wanted, seat.Is(RoleIds.Necromancer)
            ? isFirstChoice ? Sends : SendsInstead
            : isFirstChoice ? ChoseSecond : ChangedSecond);
    }

    void ShowLeague(Seat seat, Seat target, TargetPlan plan)
    {
        var isSending = plan is Sends or SendsInstead;
        var info = new FactionTargetInfo
        {
            Position = seat.Position, Role = seat.Role.Id, Target = target.Position, TargetBehavior = (int)plan,
        };
        if (seat.Is(RoleIds.PotionMaster)) info.Info = (int)seat.Tonight.Potion;
        // Only a Necromancer's plans are sending ones, so this marks one whose first target is
        // itself.
        if (isSending && seat.Tonight.Target == seat) info.Info = 1;
        // The seat itself and members who are jailed tonight are not told.
        village.LeagueOf(seat).Without(seat).Where(other => other.Tonight.Jailor is null)
            .Tell(new Server.MafiaTargetingMessage { TargetInfo = info });
    }
}
