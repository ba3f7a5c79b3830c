namespace Hollowmere.PracticeServer;

/// <summary>Tells the town to misbehave, so that the client's unhappy roads can be walked.</summary>
public sealed class Backstage(TownBase town)
{
    /// <summary>Reasons for throwing somebody out.</summary>
    public const int SentOut = 1, Closing = 2, HasComeAnew = 4, KeeperHasGone = 5;

    readonly Dictionary<Type, double> delays = [];
    readonly HashSet<Type> swallowed = [];

    /// <summary>Every login gets this answer, for example InvalidUsernamePassword or Banned.</summary>
    public LoginStatus? RefusesLoginsWith { get; set; }

    public ForcedAnswers ForcedAnswers { get; } = new();

    public bool LetsOnlyModeratorsIn { get; set; }

    /// <summary>A bot declines the next ranked match that is offered, so that its players are put back into the queue.</summary>
    public bool BotDeclines { get; set; }

    /// <summary>Nobody finds a place in any lobby.</summary>
    public bool LobbiesAreFull { get; set; }

    /// <summary>Every message that a visitor sends, before it is delayed or ignored.</summary>
    public Signal<Visitor, Client.BaseMessage> OnHeard { get; } = new();

    /// <summary>Messages of this kind are handled so many seconds late; 0 ends that.</summary>
    public void Delay<T>(double seconds) where T : Client.BaseMessage => delays[typeof(T)] = seconds;

    /// <summary>Messages of this kind are never handled.</summary>
    public void Ignore<T>() where T : Client.BaseMessage => Delay<T>(double.PositiveInfinity);

    /// <summary>Messages of this kind are never sent.</summary>
    public void Swallow<T>() where T : Server.BaseMessage => swallowed.Add(typeof(T));

    /// <summary>Throws the account out, and keeps it out for so long.</summary>
    public void Suspend(Account account, double seconds)
    {
        account.SuspendedUntil = town.Clock.UtcNow.AddSeconds(seconds);
        account.Suspensions++;
        ThrowOut(account, SentOut);
    }

    /// <summary>Throws the account out, and does not take its password again until it has another.</summary>
    public void DemandNewPassword(Account account)
    {
        account.MustChangePassword = true;
        ThrowOut(account, SentOut);
    }

    /// <summary>Asks the account for a new name, now and at every login until it has taken one, which costs it nothing.</summary>
    public void DemandNewName(Account account)
    {
        account.MustChangeName = true;
        RemindOfNewName(account);
    }

    /// <summary>Ends the connection with a notice.</summary>
    public void ThrowOut(Account account, int reason = 0)
    {
        account.Send(new Server.DisconnectMessage { Reason = reason });
        account.Visitor?.Close();
    }

    /// <summary>Ends the connection without a word.</summary>
    public void CutLine(Account account) => account.Visitor?.CutLine();

    /// <summary>The server closes, whatever it is in the middle of.</summary>
    public void Stop() => town.Dispose();

    /// <summary>Ends all misbehaviour but suspensions, prepared answers and demands for a new name.</summary>
    public void Behave()
    {
        RefusesLoginsWith = null;
        LobbiesAreFull = LetsOnlyModeratorsIn = BotDeclines = false;
        delays.Clear();
        swallowed.Clear();
    }

    internal static void RemindOfNewName(Account account)
    {
        if (account.MustChangeName) account.Send(new Server.NameChangeRequiredMessage { NameChangeRequired = true });
    }

    internal bool Swallows(Server.BaseMessage message) => swallowed.Contains(message.GetType());

    internal void PassOn(Visitor visitor, Client.BaseMessage message)
    {
        OnHeard.Raise(visitor, message);
        var delay = delays.GetValueOrDefault(message.GetType());
        if (delay <= 0) town.Handle(visitor, message);
        else if (double.IsFinite(delay)) town.Clock.After(delay, () => town.Handle(visitor, message), town.Lifetime);
    }
}
