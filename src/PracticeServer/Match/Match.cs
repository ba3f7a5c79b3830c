namespace Hollowmere.PracticeServer;

/// <summary>
/// One match, from picking names to the chat after it. It runs as a routine; the same seed and the same input repeat it to the letter.
/// </summary>
public sealed class Match
{
    readonly Village village;
    readonly MatchStart matchStart;
    readonly NightOrders orders;
    readonly Court court;
    readonly Talk talk;
    readonly Victory victory;
    readonly PlayerConnections connections;
    readonly CancellationTokenSource running;
    readonly Routine playing, watching;

    /// <summary>The first messages go out at once. When the lifetime ends, the match stops where it is.</summary>
    public Match(MatchSetup setup, Clock clock, Random random, CancellationToken lifetime = default)
    {
        running = CancellationTokenSource.CreateLinkedTokenSource(lifetime);
        (OnClosed, OnDeserted, OnBroken, OnResults) = (new(clock.Guard), new(clock.Guard), new(clock.Guard), new(clock.Guard));
        village = new(setup, Seating.Arrange(setup, random), clock, random);
        (matchStart, orders, court, talk, victory) = (new(village), new(village), new(village), new(village), new(village));
        connections = new(village, running.Token);
        connections.OnGone.Listen(NoteDeparture);
        _ = new MatchBots(village, court, talk, Take, running.Token);
        playing = clock.Run(Play(), running.Token);
        watching = clock.Run(WatchOver(), running.Token);
    }

    /// <summary>The last human has gone, and the match with them.</summary>
    public Signal OnClosed { get; }

    /// <summary>A human has gone for good while alive, and has not won yet.</summary>
    public Signal<IParticipant> OnDeserted { get; }

    /// <summary>Something has gone so wrong that there will be no results. Whoever has not left is still there.</summary>
    public Signal OnBroken { get; }

    /// <summary>The results have been sent.</summary>
    public Signal OnResults { get; }

    /// <summary>All humans have gone, but the bots play on, because one who died first is still owed a result.</summary>
    public bool IsAbandoned => !running.IsCancellationRequested && connections.IsNobodyLeft;

    /// <summary>The winning group, once there is one.</summary>
    public int? Winner { get; private set; }

    /// <summary>The group whose victory this player celebrates, if they are among the winners.</summary>
    public int GroupToCelebrate(IParticipant who) =>
        victory.GroupToCelebrate(village.Seats.First(seat => seat.Human == who), Winner!.Value);

    internal Village Village => village;
    internal Court Court => court;

    /// <summary>Takes whatever a client sends. What is not theirs to do, or not now, is ignored.</summary>
    public void Receive(IParticipant from, Client.BaseMessage message)
    {
        if (!running.IsCancellationRequested && connections.SeatOf(from) is { } seat)
            village.Clock.Guard(() => Take(seat, message));
    }

    /// <summary>The player goes home for good.</summary>
    public void Leave(IParticipant who) => connections.Leave(who);

    /// <summary>The player's connection is lost. The seat is kept for a while.</summary>
    public void LoseLine(IParticipant who) => connections.LoseLine(who);

    /// <summary>Keeps nobody's seat any more, so that nobody holds up the match's end.</summary>
    public void DismissAll() => connections.DismissAll();

    /// <summary>
    /// Gives a kept seat back to its account and tells the new client all that has happened; false if there is none. Nobody comes back to a
    /// match that has broken, because no results will come.
    /// </summary>
    public bool Rejoin(IParticipant who)
    {
        var hasBroken = village.Phase == Phase.EndGame && Winner is null;
        if (running.IsCancellationRequested || hasBroken || connections.SeatKeptFor(who) is not { } seat) return false;
        // No message gives a client its own choices back, so they are taken back here too.
        court.Withdraw(seat);
        orders.Withdraw(seat);
        connections.Rejoin(seat, who);
        return true;
    }

    /// <summary>The bot in this seat leaves, or loses its line; false if there is none.</summary>
    public bool SendBotAway(int position, bool isOnPurpose)
    {
        if (village.At(position) is not { Human: null, Presence: Presence.Here } bot) return false;
        connections.Dismiss(bot, isOnPurpose);
        return true;
    }

    /// <summary>The match stays in its phase from now on; orders are still taken.</summary>
    internal void Hold()
    {
        watching.Stop();
        playing.Stop();
    }

    IEnumerable<Wait> Play()
    {
        var nights = new NightPhase(village);
        yield return Wait.For(matchStart.Play());
        while (true)
        {
            yield return Wait.For(nights.Play());
            if ((Winner = victory.Decide()) is not null) break;
            victory.WarnOfTheEnd();
            yield return Wait.For(village.Clock.Guard(court.Play()));
            if ((Winner = victory.Decide()) is not null) break;
        }
        ModeExtras.MournGuest(village);
        var winners = victory.WinnersWith(Winner.Value);
        village.Enter(Phase.EndGame, new Server.SomeoneHasWonMessage
        {
            WinningFaction = Winner.Value, WinningPositions = winners.Positions(),
        });
        var results = Results.Settle(village, Winner.Value, winners);
        if (connections.IsNobodyLeft) Close();
        yield return village.Pause(Timings.GameOver);
        results.Show();
        OnResults.Raise();
    }

    /// <summary>
    /// The clock guards each deed, so that one that fails, fails alone. A failure outside of them ends <see cref="Play"/>, and the match
    /// with it.
    /// </summary>
    IEnumerable<Wait> WatchOver()
    {
        // A match that breaks at its very start has nobody yet who listens.
        yield return Wait.AnyFrame;
        yield return Wait.For(playing);
        if (village.IsAfterGame) yield break;
        // Nobody deserts a match that is over.
        village.Enter(Phase.EndGame);
        OnBroken.Raise();
        if (connections.IsNobodyLeft) Close();
    }

    void Take(Seat seat, Client.BaseMessage message)
    {
        if (seat.Presence == Presence.Gone) return;
        switch (message)
        {
            case Client.ReturnHomeMessage when seat.Human is null: connections.Dismiss(seat, isOnPurpose: true); break;
            case Client.RequestNameMessage request: matchStart.PickName(seat, request.Name); break;
            case Client.ChatMessage chat when matchStart.IsWish(seat, chat.Message): break;
            case Client.ChatMessage chat: talk.Say(seat, chat.Message); break;
            case Client.PrivateMessage whisper: talk.Whisper(seat, village.At(whisper.ToPosition), whisper.Message); break;
            case Client.TauntTargetMessage taunt: talk.Taunt(seat, taunt); break;
            case Client.VoteTargetMessage vote: court.Accuse(seat, village.At(vote.TargetPosition)); break;
            case Client.VoteGuiltyMessage: court.Judge(seat, Verdict.Guilty); break;
            case Client.VoteInnocentMessage: court.Judge(seat, Verdict.Innocent); break;
            case Client.DayTargetMessage day when seat.Is(RoleIds.Mayor):
                if (day.TargetPosition == seat.Position) court.RevealMayor(seat);
                break;
            case var _ when village.Phase is > Phase.PickNames and < Phase.EndGame: orders.Take(seat, message); break;
        }
    }

    void NoteDeparture(Seat seat)
    {
        if (seat.Human is not { } human) return;
        if (seat.HasDeserted) OnDeserted.Raise(human);
        var isResultOwed = village.Phase != Phase.EndGame && village.Seats.Any(other => other is { Human: not null, HasDeserted: false });
        if (connections.IsNobodyLeft && !isResultOwed) Close();
    }

    void Close()
    {
        running.Cancel();
        running.Dispose();
        OnClosed.Raise();
    }
}
