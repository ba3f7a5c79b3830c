namespace Hollowmere.Game;

public static class Questions
{
    /// <summary>A dialog of yes and no, which closes at either.</summary>
    public static DialogController Ask(this UIController asker, string title, string question, Action onYes)
    {
        var dialog = asker.ShowDialog(title, question, DialogDetails.Preset.YES_NO).AutoClose();
        dialog.OnButtonActivated.Listen(answer =>
        {
            if (answer == DialogDetails.Button.YES) onYes();
        });
        return dialog;
    }
}
