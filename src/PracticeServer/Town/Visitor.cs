using System.Net.Sockets;

namespace Hollowmere.PracticeServer;

/// <summary>One connection to the town. What must outlast a cut line belongs to the <see cref="Account"/>.</summary>
public sealed class Visitor
{
    readonly Func<Server.BaseMessage, bool> isSwallowed;
    Account? account;

    internal Visitor(Line line, Func<Server.BaseMessage, bool> isSwallowed, Allowance allowance) =>
        (Line, this.isSwallowed, Allowance) = (line, isSwallowed, allowance);

    public Account Account
    {
        get => account ?? throw new InvalidOperationException("This visitor has not logged in.");
        internal set => account = value;
    }

    public string Name => Account.Name;

    public bool IsLoggedIn => HasAccount && !IsGone;

    public bool IsGone { get; private set; }

    internal bool HasAccount => account is not null;

    internal Line Line { get; }

    internal Allowance Allowance { get; }

    /// <summary>A password of theirs is being hashed. What they say meanwhile waits on the line.</summary>
    internal bool IsKeptWaiting { get; set; }

    internal bool IsHeard => !IsGone && !IsKeptWaiting;

    internal int WrongPasswords { get; set; }

    /// <summary>Never fails: what is sent to somebody who has gone is lost, and the town hears of it at its next poll.</summary>
    public void Send(Server.BaseMessage message)
    {
        if (!isSwallowed(message)) SendBytes(message.Serialize());
    }

    /// <summary>Sends anything at all, frame or not.</summary>
    public void SendBytes(ReadOnlySpan<byte> bytes)
    {
        try
        {
            if (!IsGone) Line.Send(bytes);
        }
        catch (SocketException) { Close(); }
    }

    public void Close()
    {
        IsGone = true;
        Line.Dispose();
    }
}
