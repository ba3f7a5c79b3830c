namespace Hollowmere.Game;

/// <summary>
/// What a button asks of the server. Until it is answered, it is not asked again; if no answer comes, the player is told, and may ask
/// anew. So no button stays dead, whatever the server does.
/// </summary>
/// <param name="onChanged">Shows which buttons can be pressed now.</param>
public sealed class ServerRequest(UIController screen, Action? onChanged = null)
{
    public const double PatienceSeconds = 10;

    Routine? patience;

    /// <summary>
    /// Whether the server has yet to answer. The wait ends when the screen is taken off, so its next showing begins afresh.
    /// </summary>
    public bool IsPending => patience?.IsRunning == true;

    public void Send(Action request)
    {
        if (IsPending) return;
        patience = Frames.Clock.After(PatienceSeconds, GiveUp, screen.Lifetime);
        onChanged?.Invoke();
        request();
    }

    /// <summary>The server has answered, whatever it says.</summary>
    public void Settle()
    {
        if (!IsPending) return;
        patience!.Stop();
        onChanged?.Invoke();
    }

    void GiveUp()
    {
        Settle();
        screen.Tell("", l10n("GUI_NO_ANSWER"), DialogDetails.IconType.WARNING);
    }
}
