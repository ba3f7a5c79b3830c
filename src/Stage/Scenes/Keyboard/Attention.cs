namespace Hollowmere.Stage;

/// <summary>What has just come by itself takes no key until the player can have seen it.</summary>
sealed class Attention
{
    /// <summary>What comes within this time after a click or a key was asked for by it.</summary>
    const double AskedSeconds = 0.2;

    /// <summary>How long a player needs to see what has come.</summary>
    const double UnseenSeconds = 0.5;

    double askedAt = double.NegativeInfinity, deafUntil, noSpaceUntil, backUntil;

    /// <summary>Whether no key answers anything now.</summary>
    public bool IsDeaf => Now < deafUntil;

    /// <summary>The space bar may press a button. It waits even for one that was asked for, since mostly it belongs to a sentence.</summary>
    public bool TakesSpace => !IsDeaf && Now >= noSpaceUntil;

    /// <summary>The keyboard has only just come back from a button that has gone, and an Enter on its way was meant for that.</summary>
    public bool IsJustBack => Now < backUntil;

    static double Now => Frames.Clock.Time;

    /// <summary>The player has clicked, or pressed a key that does not write. What opens at once was asked for.</summary>
    public void NoteDeed() => askedAt = Now;

    /// <summary>What comes now counts as unasked, however soon after the deed.</summary>
    public void ForgetDeed() => askedAt = double.NegativeInfinity;

    /// <summary>Something has appeared that keys would answer.</summary>
    public void NoteArrival(bool isUnasked)
    {
        noSpaceUntil = Now + UnseenSeconds;
        if (isUnasked || Now - askedAt > AskedSeconds) GoDeaf();
    }

    /// <summary>Lets no key answer anything for a while: the next ones are meant for what has gone, or is not in sight.</summary>
    public void GoDeaf() => deafUntil = Now + UnseenSeconds;

    /// <summary>The button that the player had steered to has gone, and the keyboard is at a line again.</summary>
    public void NoteReturn() => backUntil = Now + UnseenSeconds;

    /// <summary>Lets keys answer at once: the player has gone by hand to what they would answer, and so has seen it.</summary>
    public void HearKeys() => deafUntil = backUntil = 0;

    /// <summary>Lets the space bar press at once: the player goes about by keys, and sees what it would press.</summary>
    public void HearSpace() => noSpaceUntil = 0;
}
