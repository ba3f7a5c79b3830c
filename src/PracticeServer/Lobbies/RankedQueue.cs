/*
 * Gathers ranked requests into drafts, and runs one Play on the town's clock for each draft.
 * Request checks the mode and the time still to sit out, and Enqueue then finds a draft with room
 * or starts one. Play waits, asks the players to accept, and either hands them to the lobbies or
 * puts them back through Enqueue. Whoever drops out or stays silent goes through Leave, which
 * costs them something only once the draft has been asked.
 */
namespace Hollowmere.PracticeServer;

/// <summary>
/// Gathers those who ask for a ranked mode within a few seconds, and asks them all to accept. Whoever does not sits out for a while,
/// and the others are put back into the queue.
/// </summary>
public sealed class RankedQueue
{
    public const int SecondsToGather = 5, SecondsToSitOut = 30;

    // The client declines by itself after ten.
    const int SecondsToAccept = 12;

    sealed class Draft(GameMode mode, double askingTime)
    {
        public GameMode Mode => mode;
        public double AskingTime => askingTime;
        public bool IsAsked { get; set; }
        /// <summary>
        /// Set when somebody leaves after the asking, or by BotDeclines. Play then requeues those
        /// who are left instead of opening a lobby.
        /// </summary>
        public bool IsDeclined { get; set; }
        public List<Account> Players { get; } = [];
        public HashSet<Account> Accepted { get; } = [];
    }

    readonly TownBase town;
    readonly GameCalendar calendar;
    readonly Lobbies lobbies;
    readonly List<Draft> drafts = [];
    /// <summary>
    /// Times by the town's clock. Old entries stay, but a time gone by leaves no seconds to wait.
    /// </summary>
    readonly Dictionary<Account, double> sittingOutUntil = [];

    internal RankedQueue(TownBase town, GameCalendar calendar, Lobbies lobbies)
    {
        (this.town, this.calendar, this.lobbies, OnRequested) = (town, calendar, lobbies, new(town.Clock.Guard));
        town.On<Client.RequestRankedGameMessage>((visitor, wish) => Request(visitor.Account, wish.GameMode));
        town.On<Client.RankedQueueLeaveMessage>((visitor, _) => Leave(visitor.Account));
        town.On<Client.RankedQueueAcceptMessage>((visitor, _) =>
        {
            if (DraftOf(visitor.Account) is { IsAsked: true } draft) draft.Accepted.Add(visitor.Account);
        });
        town.OnLeft.Listen(visitor => Leave(visitor.Account));
        lobbies.OnAskedAlone.Listen(Leave);
    }

    /// <summary>A player is about to be queued, or told to sit out.</summary>
    internal Signal<Account> OnRequested { get; }

    internal void Leave(Account player)
    {
        // Even a player who has accepted counts as declining if they leave after the asking.
        if (DraftOf(player) is not { } draft) return;
        draft.Players.Remove(player);
        player.Send(new Server.LeaveRankedQueueMessage());
        if (!draft.IsAsked) return;
        draft.IsDeclined = true;
        sittingOutUntil[player] = town.Clock.Time + SecondsToSitOut;
    }

    Draft? DraftOf(Account player) => drafts.Find(draft => draft.Players.Contains(player));

    /// <summary>Rounded up, but for the hair by which a sum of many frames may miss its second.</summary>
    int SecondsUntil(double time) => (int)Math.Ceiling(time - town.Clock.Time - 1e-6);

    void Request(Account player, int modeId)
    {
        var mode = calendar.OpenMode(modeId);
        if (!lobbies.IsOpenTo(player, mode) || mode.LobbyType != LobbyType.Ranked) return;
        // A new request gives up the old place first. If that draft had been asked, the check
        // below already finds the fresh 30 seconds.
        Leave(player);
        OnRequested.Raise(player);
        if (SecondsUntil(sittingOutUntil.GetValueOrDefault(player)) is > 0 and var seconds)
            player.Send(new Server.RankedTimeoutDurationMessage { Duration = seconds });
        else Enqueue(player, mode, isRequeue: false);
    }

    void Enqueue(Account player, GameMode mode, bool isRequeue)
    {
        // A draft that is full or already asked gets no more players, so a second one of the same
        // mode can run beside it.
        var draft = drafts.Find(draft => draft.Mode == mode && !draft.IsAsked && draft.Players.Count < mode.MaximumPlayers
            && draft.Players.TrueForAll(other => other.TownLanguage == player.TownLanguage));
        if (draft is null)
        {
            drafts.Add(draft = new(mode, town.Clock.Time + SecondsToGather));
            town.Clock.Run(Play(draft), town.Lifetime);
        }
        draft.Players.Add(player);
        // Whoever joins two seconds after the draft began is told three.
        player.Send(
            new Server.StartRankedQueueMessage { IsRequeue = isRequeue ? 1 : 0, SecondsUntilQueue = SecondsUntil(draft.AskingTime) });
    }

    IEnumerable<Wait> Play(Draft draft)
    {
        yield return Wait.Seconds(SecondsToGather);
        draft.IsAsked = true;
        draft.Players.ForEach(player => player.Send(new Server.AcceptRankedPopupMessage()));
        // Leaving shortens the list, so the last one undecided can end the wait by going. An
        // emptied draft ends it at once.
        yield return Wait.Until(() => draft.Players.All(draft.Accepted.Contains) || town.Clock.Time > draft.AskingTime + SecondsToAccept);
        // FindAll makes a list of its own, because Leave removes from Players. The draft must
        // still be in drafts here, or Leave would not find it.
        draft.Players.FindAll(player => !draft.Accepted.Contains(player)).ForEach(Leave);
        drafts.Remove(draft);
        if (town.Backstage.BotDeclines && draft.Players.Count > 0)
        {
            draft.IsDeclined = true;
            town.Backstage.BotDeclines = false;
        }
        if (draft.IsDeclined) draft.Players.ForEach(player => Enqueue(player, draft.Mode, isRequeue: true));
        else if (draft.Players.Count > 0 && !town.Succeeds(() => lobbies.Join(draft.Players, draft.Mode)))
            draft.Players.ForEach(player => player.Send(new Server.LeaveRankedQueueMessage()));
    }
}
