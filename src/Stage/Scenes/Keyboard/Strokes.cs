namespace Hollowmere.Stage;

/// <summary>Tells a stroke of its own from a key that is held down, and from the second half of a double Enter.</summary>
sealed class Strokes
{
    Key? held;
    long? releasedInFrame;

    /// <summary>When Enter was pressed in a field of one line. What is typed since, or another field, begins anew.</summary>
    double enteredAt = double.NegativeInfinity;

    /// <summary>Notes a stroke, and says whether it only repeats a key that is held down.</summary>
    public bool IsRepeat(Key key)
    {
        // Some systems let go of a held key just before each repeat.
        var isRepeat = held == key && (releasedInFrame ?? Frames.Clock.Frame) == Frames.Clock.Frame;
        (held, releasedInFrame) = (key, null);
        return isRepeat;
    }

    public void Release() => releasedInFrame = Frames.Clock.Frame;

    /// <summary>The window has lost the keyboard, and with it the news that a key was let go.</summary>
    public void Forget() => held = null;

    /// <summary>Notes an Enter in a field of one line, and says whether it follows another too soon to be meant.</summary>
    public bool IsSecondEnter()
    {
        if (Frames.Clock.Time - enteredAt < PressRule.DoubleClickSeconds) return true;
        enteredAt = Frames.Clock.Time;
        return false;
    }

    public void ForgetEnter() => enteredAt = double.NegativeInfinity;
}
