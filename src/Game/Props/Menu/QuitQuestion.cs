namespace Hollowmere.Game;

/// <summary>The question before the program ends. The menu always asks it; the window's own cross only in a match under way.</summary>
public static class QuitQuestion
{
    /// <summary>Whoever presses the cross twice so quickly has not read the question yet.</summary>
    const double SecondsOfADoubleClick = 0.5;

    static DialogController? open;
    static double askedAt;

    static bool IsOpen => open is { Lifetime.IsCancellationRequested: false };

    public static void Ask(UIController asker)
    {
        var window = TopLevel.GetTopLevel(asker) as Window;
        open = asker.Ask(l10n("GUI_EXIT_QUORV"), () => Leaving.Question("GUI_ARE_YOU_SURE_EXIT"), () => window?.Close());
        askedAt = Frames.Clock.Time;
    }

    /// <summary>Whether the window must wait for the answer. Once it could be read, the cross always closes the window.</summary>
    public static bool ComesFirst(Theatre stage)
    {
        if (!Leaving.IsInMatch || stage.Scenes.FrontController is LeavingOverlayController) return false;
        if (!IsOpen) Frames.Clock.Guard(() => Ask((UIController)stage.Scenes.FrontController!));
        return IsOpen && Frames.Clock.Time < askedAt + SecondsOfADoubleClick;
    }
}
