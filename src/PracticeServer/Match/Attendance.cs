namespace Hollowmere.PracticeServer;

/// <summary>The humans' lines: who is here, who has gone, and who may come back.</summary>
sealed class Attendance
{
    /// <summary>The others are told of a lost line only after this, because a client never takes a "disconnected" back.</summary>
    public const double SecondsToReturn = 180;

    readonly Village village;
    readonly CancellationToken lifetime;
    readonly Dictionary<Seat, List<Server.BaseMessage>> journals = [];
    readonly Dictionary<Seat, Routine> vigils = [];

    public Attendance(Village village, CancellationToken lifetime)
    {
        (this.village, this.lifetime) = (village, lifetime);
        foreach (var seat in village.Seats.Where(seat => seat.Human is not null))
        {
            journals[seat] = [];
            seat.OnTold.Listen(message => Deliver(seat, message), lifetime);
        }
    }

    public Signal OnNobodyLeft { get; } = new();

    public Seat? SeatOf(IParticipant who) => journals.Keys.FirstOrDefault(seat => seat.Human == who && seat.Presence == Presence.Here);

    public void Leave(IParticipant who)
    {
        if (SeatOf(who) is { } seat) Dismiss(seat, new Server.UserLeftGameMessage { Position = seat.Position });
    }

    public void LoseLine(IParticipant who)
    {
        if (SeatOf(who) is not { } seat) return;
        seat.Presence = Presence.LineLost;
        var patience = village.IsAfterGame ? 0 : SecondsToReturn;
        vigils[seat] =
            village.Clock.After(patience, () => Dismiss(seat, new Server.UserDisconnectedMessage { Position = seat.Position }), lifetime);
    }

    /// <summary>The new client hears the match again from its beginning, and so ends up knowing just what the old one knew.</summary>
    public bool Rejoin(IParticipant who)
    {
        var seat = journals.Keys.FirstOrDefault(seat => seat.Presence == Presence.LineLost && seat.AccountName == who.AccountName);
        if (seat is null || village.Phase == Phase.EndGame) return false;
        vigils[seat].Stop();
        (seat.Human, seat.Presence) = (who, Presence.Here);
        journals[seat].ForEach(who.Send);
        who.Send(new Server.StringTableMessage { StringTableId = (int)Notice.WelcomeBack });
        return true;
    }

    void Deliver(Seat seat, Server.BaseMessage message)
    {
        if (IsWorthRepeating(message)) journals[seat].Add(message);
        if (seat.Presence == Presence.Here) seat.Human!.Send(message);
    }

    /// <summary>Talk has passed, and what is used up must not be used up twice.</summary>
    static bool IsWorthRepeating(Server.BaseMessage message) => message is not (
        Server.ChatBoxMessage or Server.PrivateMessage or Server.NotifyPrivateMessage or Server.DoNotSpamMessage
        or Server.InvalidNameMessage or Server.TauntResultMessage or Server.TauntActivatedMessage
        or Server.TauntConsumedMessage or Server.ScrollConsumedMessage);

    void Dismiss(Seat seat, Server.BaseMessage news)
    {
        seat.Presence = Presence.Gone;
        seat.HasDeserted = seat.IsAlive && village.Phase != Phase.EndGame;
        if (village.Phase <= Phase.RoleInfo) village.Seats.Tell(new Server.UserLeftDuringSelectionMessage { Position = seat.Position });
        village.Seats.Tell(news);
        if (journals.Keys.All(human => human.Presence == Presence.Gone)) OnNobodyLeft.Raise();
    }
}
