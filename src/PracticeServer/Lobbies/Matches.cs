using System.Diagnostics;

namespace Hollowmere.PracticeServer;

/// <summary>The matches under way: who sits in which, and who gets their seat back after a cut line.</summary>
public sealed class Matches
{
    const double SecondsToReadWhy = 10;

    /// <summary>Whoever goes so soon after a match has begun still had the lobby on screen, and has left only that.</summary>
    const double SecondsUntilSeen = 0.3;

    readonly TownBase town;
    readonly ActivityStatuses activities;
    readonly MatchRecords matchRecords;
    readonly Sharing sharing;
    readonly NoticesAndCaptchas notices;
    readonly Dictionary<Account, (Match Match, Participant Player)> seats = [];
    readonly List<Match> underWay = [];
    bool isClosing;

    internal Matches(TownBase town, ActivityStatuses activities, MatchRecords matchRecords, Sharing sharing, NoticesAndCaptchas notices)
    {
        (this.town, this.activities, this.matchRecords, this.sharing, this.notices) = (town, activities, matchRecords, sharing, notices);
        OnClosingTime = new(town.Clock.Guard);
        town.OnMessage.Listen((visitor, message) =>
        {
            if (seats.TryGetValue(visitor.Account, out var seat)) seat.Match.Receive(seat.Player, message);
        });
        town.OnLeft.Listen(visitor =>
        {
            if (!seats.TryGetValue(visitor.Account, out var seat)) return;
            seat.Player.WentAt = town.Clock.Time;
            seat.Match.LoseLine(seat.Player);
        });
        town.On<Client.SendReportMessage>((visitor, report) => NoteReport(visitor.Account, report));
        town.OnArrived.Listen(visitor => Rejoin(visitor.Account));
    }

    public int Count => underWay.Count;

    /// <summary>The time to talk after the match is up, and this player is still there.</summary>
    internal Signal<Account> OnClosingTime { get; }

    public Match? Of(Account account) => seats.GetValueOrDefault(account).Match;

    internal Match? WithBot(string name) =>
        seats.Values.Select(seat => seat.Match).FirstOrDefault(match => match.Village.Setup.BotAccounts.Contains(name));

    internal Participant Enrol(Account account) => new(account, town.Random, matchRecords, sharing);

    internal void Begin(MatchSetup setup)
    {
        // The match has a clock and random numbers of its own, so that what else goes on in town does not change it.
        var (clock, running) = (new Clock(), CancellationTokenSource.CreateLinkedTokenSource(town.Lifetime));
        clock.OnFailure.Listen(town.Logger.LogException);
        var match = new Match(setup, clock, new(town.Random.Next()), town.Lifetime);
        town.Clock.OnPoll.Listen(() => Advance(match, clock), running.Token);
        var players = setup.Humans.Cast<Participant>().ToList();
        foreach (var player in players)
        {
            seats[player.Account] = (match, player);
            activities.Set(player.Account, ActivityStatus.InGame);
        }
        underWay.Add(match);
        var seenFrom = town.Clock.Time + SecondsUntilSeen;
        match.OnDeserted.Listen(human =>
        {
            var player = (Participant)human;
            if (isClosing || player.WentAt < seenFrom) player.Excuse();
            else player.Desert(setup.Mode);
        });
        // The town may stop at once, and the match with it.
        var cutShort = town.Lifetime.Register(() =>
        {
            if (match.Winner is null) players.ForEach(player => player.TakeBackWhatWasSpent());
        });
        // The invitation waits a moment, because a client hears of it only once the results are on its screen.
        match.OnResults.Listen(() =>
            town.Clock.After(2, () => players.ForEach(player => player.InviteToShare(match.GroupToCelebrate(player))), running.Token));
        match.OnResults.Listen(() => SendHomeAfter(Results.SecondsToLinger));
        match.OnBroken.Listen(() =>
        {
            players.ForEach(player => player.TakeBackWhatWasSpent());
            Present().ForEach(player => notices.Notify(
                player.Visitor!, BotLines.For(player)["match.broken"][0], NoticesAndCaptchas.Tone.Error));
            SendHomeAfter(SecondsToReadWhy);
        });
        match.OnClosed.Listen(() =>
        {
            underWay.Remove(match);
            cutShort.Dispose();
            running.Cancel();
            running.Dispose();
            players.ForEach(player => Release(match, player));
        });

        List<Account> Present() =>
            [.. players.Select(player => player.Account).Where(player => player.Visitor is not null && Of(player) == match)];

        void SendHomeAfter(double seconds) => town.Clock.After(seconds, () => Present().ForEach(OnClosingTime.Raise), running.Token);
    }

    internal void Leave(Account account)
    {
        if (!seats.TryGetValue(account, out var seat)) return;
        seat.Player.WentAt = town.Clock.Time;
        seat.Match.Leave(seat.Player);
        Release(seat.Match, seat.Player);
    }

    /// <summary>
    /// Before the town closes: plays all matches to their end, because whoever has died or won in one is owed its result. The others are
    /// excused, here and in other windows.
    /// </summary>
    internal void PlayOut(TimeSpan longest)
    {
        // What a player says as his window closes still counts.
        town.Socket.Poll();
        isClosing = true;
        foreach (var match in underWay.ToList()) match.DismissAll();
        for (var watch = Stopwatch.StartNew(); underWay.Exists(match => match.IsAbandoned) && watch.Elapsed < longest;) town.Clock.Step(0);
    }

    /// <summary>A match that nobody watches any more is hurried to its end, a minute in each frame.</summary>
    void Advance(Match match, Clock clock)
    {
        clock.Step(town.Clock.Delta * town.Options.Pace);
        for (var step = 0; step < 120 && match.IsAbandoned; step++) clock.Step(0.5);
    }

    void NoteReport(Account reporter, Client.SendReportMessage report)
    {
        if (Of(reporter)?.Village.At(report.Position) is { } seat)
            town.Logger.Log($"{reporter.Name} reports {seat.AccountName} for reason {report.Reason}: {Checked.Line(report.Description)}");
    }

    void Rejoin(Account account)
    {
        if (!seats.TryGetValue(account, out var seat)) return;
        if (seat.Match.Rejoin(seat.Player)) activities.Set(account, ActivityStatus.InGame);
        else Release(seat.Match, seat.Player);
    }

    void Release(Match match, Participant player)
    {
        if (Of(player.Account) == match) seats.Remove(player.Account);
        player.HasGone = true;
    }
}
