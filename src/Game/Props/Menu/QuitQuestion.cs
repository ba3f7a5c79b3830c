namespace Hollowmere.Game;

/// <summary>The question before the program ends. The menu always asks it; the window's own cross only in a match under way.</summary>
public static class QuitQuestion
{
    static DialogController? open;

    static bool IsOpen => open is { Lifetime.IsCancellationRequested: false };

    public static void Ask(UIController asker)
    {
        var window = TopLevel.GetTopLevel(asker) as Window;
        open = asker.Ask(l10n("GUI_EXIT_QUORV"), () => Leaving.Question("GUI_ARE_YOU_SURE_EXIT"), () => window?.Close());
    }

    /// <summary>Whether the window must wait for the answer. Once it has been asked, the cross always closes the window.</summary>
    public static bool ComesFirst(Theatre stage)
    {
        if (!GlobalServiceLocator.IsReady || !Leaving.IsInMatch || IsOpen) return false;
        Frames.Clock.Guard(() => Ask((UIController)stage.Scenes.FrontScene!));
        return IsOpen;
    }
}
