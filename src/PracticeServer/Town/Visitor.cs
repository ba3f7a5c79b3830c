using System.Net.Sockets;

namespace Hollowmere.PracticeServer;

/// <summary>One connection to the town. What must outlast a cut line belongs to the <see cref="Account"/>.</summary>
public sealed class Visitor
{
    readonly Func<Server.BaseMessage, bool> isSwallowed;
    readonly Action<Server.BaseMessage>? hear;
    readonly Line? line;
    Account? account;
    List<Server.BaseMessage>? heldBack;

    internal Visitor(Line line, Func<Server.BaseMessage, bool> isSwallowed, RateLimit rateLimit) =>
        (this.line, this.isSwallowed, RateLimit) = (line, isSwallowed, rateLimit);

    /// <summary>One who lives within the town, and needs no line.</summary>
    internal Visitor(Account account, Action<Server.BaseMessage> hear, RateLimit rateLimit) =>
        (this.account, this.hear, isSwallowed, RateLimit) = (account, hear, _ => false, rateLimit);

    public Account Account
    {
        get => account ?? throw new InvalidOperationException("This visitor has not logged in.");
        internal set => account = value;
    }

    public string Name => Account.Name;

    public bool IsLoggedIn => HasAccount && !IsGone;

    public bool IsGone { get; private set; }

    internal bool HasAccount => account is not null;

    internal Line Line => line ?? throw new InvalidOperationException("This visitor did not come through the gate.");

    internal RateLimit RateLimit { get; }

    /// <summary>A password of theirs is being hashed. What they say meanwhile waits on the line.</summary>
    internal bool IsKeptWaiting { get; set; }

    internal bool IsHeard => !IsGone && !IsKeptWaiting;

    internal int WrongPasswords { get; set; }

    /// <summary>Never fails: what is sent to somebody who has gone is lost, and the town hears of it at its next poll.</summary>
    public void Send(Server.BaseMessage message)
    {
        if (heldBack is not null) heldBack.Add(message);
        else if (hear is not null) hear(message);
        else if (!isSwallowed(message)) SendBytes(message.Serialize());
    }

    /// <summary>Returns what the deed has to say to this visitor, who has not heard it yet.</summary>
    internal List<Server.BaseMessage> HoldBack(Action deed)
    {
        List<Server.BaseMessage> news = heldBack = [];
        try { deed(); }
        finally { heldBack = null; }
        return news;
    }

    /// <summary>Sends anything at all, frame or not.</summary>
    public void SendBytes(ReadOnlySpan<byte> bytes)
    {
        try
        {
            if (!IsGone) line?.Send(bytes);
        }
        catch (SocketException) { Close(); }
    }

    public void Close()
    {
        IsGone = true;
        line?.Dispose();
    }

    /// <summary>Closes it without a word: the other side finds the connection reset.</summary>
    public void CutLine()
    {
        if (!IsGone) line?.Socket.LingerState = new(true, 0);
        Close();
    }
}
