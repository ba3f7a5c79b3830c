namespace Hollowmere.Game;

/// <summary>A question of the night. It is no popup: chat and townsfolk stay within reach while it is open.</summary>
public abstract class AbilityMenu : MatchPanel
{
    public Signal OnCanceled { get; } = new();

    /// <summary>Answered or dismissed: the menu may go.</summary>
    public Signal OnDone { get; } = new();

    /// <summary>The menu completes a choice of target, and goes when that is withdrawn.</summary>
    public bool BelongsToTarget { get; set; }

    public abstract void TakeKeyboard();

    protected void Dismiss()
    {
        OnCanceled.Raise();
        OnDone.Raise();
    }
}
