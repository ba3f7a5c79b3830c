namespace Hollowmere.Game;

public static class Questions
{
    /// <summary>A dialog of yes and no, which closes at either.</summary>
    public static DialogController Ask(this UIController asker, string title, string question, Action onYes) =>
        OnAnswer(asker.ShowDialog(title, question, DialogDetails.Preset.YES_NO), DialogDetails.Button.YES, onYes);

    /// <summary>The same with OK and cancel.</summary>
    public static DialogController Confirm(this UIController asker, string title, string question, Action onOk) => OnAnswer(
        asker.ShowDialog(title, question, DialogDetails.Preset.OK_CANCEL, DialogDetails.IconType.QUESTION), DialogDetails.Button.OK, onOk);

    static DialogController OnAnswer(DialogController dialog, int button, Action act)
    {
        dialog.AutoClose().OnButtonActivated.Listen(answer =>
        {
            if (answer == button) act();
        });
        return dialog;
    }
}
