namespace Hollowmere.PracticeServer;

/// <summary>The humans' lines: who is here, who has gone, and who may come back.</summary>
sealed class PlayerConnections
{
    /// <summary>The others are told of a lost line only after this, because a client never takes a "disconnected" back.</summary>
    public const double SecondsToReturn = 180;

    /// <summary>How long a client that has come back takes to build its scene, and with it the chat for the welcome.</summary>
    const double SecondsToSettleIn = 3;

    /// <summary>Dusk and dawn empty the chat, so the welcome waits for a phase that has longer than this to go.</summary>
    const double SecondsToRead = 5;

    readonly Village village;
    readonly CancellationToken lifetime;
    readonly Dictionary<Seat, List<Server.BaseMessage>> journals = [];
    readonly Dictionary<Seat, Routine> vigils = [];

    public PlayerConnections(Village village, CancellationToken lifetime)
    {
        (this.village, this.lifetime) = (village, lifetime);
        foreach (var seat in village.Seats.Where(seat => seat.Human is not null))
        {
            journals[seat] = [];
            seat.OnTold.Listen(message => village.Clock.Guard(() => Deliver(seat, message)), lifetime);
        }
    }

    public Signal<Seat> OnGone { get; } = new();

    public bool IsNobodyLeft => journals.Keys.All(human => human.Presence == Presence.Gone);

    public Seat? SeatOf(IParticipant who) => journals.Keys.FirstOrDefault(seat => seat.Human == who && seat.Presence == Presence.Here);

    public void Leave(IParticipant who)
    {
        if (SeatOf(who) is { } seat) Dismiss(seat, isOnPurpose: true);
    }

    public void LoseLine(IParticipant who)
    {
        if (SeatOf(who) is not { } seat) return;
        seat.Presence = Presence.LineLost;
        var patience = village.IsAfterGame ? 0 : SecondsToReturn;
        vigils[seat] = village.Clock.After(patience, () => Dismiss(seat, isOnPurpose: false), lifetime);
    }

    public Seat? SeatKeptFor(IParticipant who) => village.IsAfterGame ? null
        : journals.Keys.FirstOrDefault(seat => seat.Presence == Presence.LineLost && seat.AccountName == who.AccountName);

    /// <summary>
    /// The new client hears the match again from its beginning, and so ends up knowing just what the old one knew. Only its papers are
    /// blank. What has been sealed stays sealed, and is read out in the chat; so are the marks that only a client keeps.
    /// </summary>
    public void Rejoin(Seat seat, IParticipant who)
    {
        vigils[seat].Stop();
        seat.Human = who;
        seat.Presence = Presence.Here;
        var voting = village.Phase == Phase.Voting ? journals[seat].OfType<Server.StartVotingMessage>().Last() : null;
        foreach (var message in journals[seat])
            who.Send(message == voting ? Court.VotingFor(village.SecondsLeft, village.Setup.Pace) : message);
        village.Clock.Run(Welcome(seat, village.Phase), lifetime);
    }

    public void DismissAll()
    {
        foreach (var seat in journals.Keys.Where(seat => seat.Presence != Presence.Gone).ToList())
        {
            vigils.GetValueOrDefault(seat)?.Stop();
            Dismiss(seat, isOnPurpose: false);
        }
    }

    public void Dismiss(Seat seat, bool isOnPurpose)
    {
        seat.Presence = Presence.Gone;
        seat.WasCutOff = !isOnPurpose;
        // Whoever has reached their goal, or outlived their rival, has won whatever comes, and lets nobody down.
        var hasWon = seat.HasReachedGoal || seat.Rival is { IsAlive: false };
        seat.HasDeserted = seat.IsAlive && !hasWon && village.Phase != Phase.EndGame;
        if (village.Phase <= Phase.RoleInfo) village.Seats.Tell(new Server.UserLeftDuringSelectionMessage { Position = seat.Position });
        village.Seats.Tell(isOnPurpose
            ? new Server.UserLeftGameMessage { Position = seat.Position }
            : new Server.UserDisconnectedMessage { Position = seat.Position });
        OnGone.Raise(seat);
    }

    /// <summary>
    /// Tells those who have come back, in their chat, what their new client does not show: choices, marks, papers, and the time that is
    /// left. Only the message of a vote brings its time along; in any other phase the client's clock has started over.
    /// </summary>
    IEnumerable<Wait> Welcome(Seat seat, Phase cameBackIn)
    {
        yield return Wait.Seconds(SecondsToSettleIn);
        yield return Wait.Until(() => village.SecondsLeft > SecondsToRead);
        if (seat is not { Presence: Presence.Here, Human: { } human }) yield break;
        var lines = human.OwnLines;
        human.Send(new Server.StringTableMessage { StringTableId = (int)Notice.WelcomeBack });
        if (village.Phase != Phase.PickNames && seat.IsAlive) Say(lines["rejoin.choices"][0]);
        // The form asks for a name all the same, because only the town knows whose the names are.
        if (village.Phase == Phase.PickNames && seat.Name != "") Say(lines["rejoin.name"][0].Replace("{what}", seat.Name));
        if (village.Phase == cameBackIn && cameBackIn != Phase.Voting)
            Say(lines["rejoin.time"][0].Replace("{what}", $"{(int)village.SecondsLeft / village.Setup.Pace}"));
        var marked = village.Living.Where(other => HasMarked(seat, other)).Select(other => other.Name).ToList();
        if (marked.Count > 0) Say(lines["rejoin.marks"][0].Replace("{what}", string.Join(", ", marked)));
        if (!seat.IsAlive) yield break;
        ReadOut("rejoin.will", seat.Will);
        ReadOut("rejoin.note", seat.DeathNote);
        if (seat.ExecutionReason > 0) Say(lines["rejoin.reason"][0]);

        void ReadOut(string topic, string paper)
        {
            if (paper == "") return;
            Say(lines[topic][0]);
            foreach (var line in paper.Split('\n', StringSplitOptions.RemoveEmptyEntries)) Say(line);
        }

        void Say(string line) => human.Send(new Server.SystemMessage { Message = line });
    }

    bool HasMarked(Seat seat, Seat other) => seat.IsAlive
        && ((seat.Is(RoleIds.HexMaster) && other.Has(Mark.Hexed))
            || village.Poisonings.Exists(poisoning => poisoning.Poisoner == seat && poisoning.Victim == other));

    void Deliver(Seat seat, Server.BaseMessage message)
    {
        if (IsWorthRepeating(message)) journals[seat].Add(message);
        if (seat.Presence == Presence.Here) seat.Human!.Send(message);
    }

    /// <summary>
    /// Whether a client that comes back is told it again. Talk has passed, and what is used up must not be used up twice.
    /// </summary>
    static bool IsWorthRepeating(Server.BaseMessage message) => message is not (
        Server.ChatBoxMessage or Server.PrivateMessage or Server.NotifyPrivateMessage or Server.DoNotSpamMessage
        or Server.InvalidNameMessage or Server.TauntResultMessage or Server.TauntActivatedMessage
        or Server.TauntConsumedMessage or Server.ScrollConsumedMessage);
}
