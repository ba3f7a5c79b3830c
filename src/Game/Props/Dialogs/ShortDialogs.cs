namespace Hollowmere.Game;

/// <summary>The dialogs of one line: they close at any button.</summary>
public static class ShortDialogs
{
    /// <summary>A message with an OK button.</summary>
    public static DialogController Tell(this UIController speaker, string title, string message, DialogDetails.IconType? icon = null) =>
        speaker.ShowDialog(title, message, DialogDetails.Preset.OK, icon).AutoClose();

    /// <summary>A question of yes and no. In a match, where yes mostly lets the others down, an Enter too many means no.</summary>
    public static DialogController Ask(this UIController asker, string title, string question, Action onYes) =>
        OnAnswer(asker.ShowDialog(DialogDetails.Presets[DialogDetails.Preset.YES_NO] with
        {
            title = title, message = question, isGrave = Services.ApplicationService.CurrentScene == Scene.Game,
        }), DialogDetails.Button.YES, onYes);

    /// <summary>The same, for what may become untrue while the question is open.</summary>
    public static DialogController Ask(this UIController asker, string title, Func<string> question, Action onYes)
    {
        var dialog = asker.Ask(title, question(), onYes);
        Frames.Clock.Run(KeepTrue(dialog, question), dialog.Lifetime);
        return dialog;
    }

    /// <summary>The same with OK and cancel.</summary>
    public static DialogController Confirm(this UIController asker, string title, string question, Action onOk) => OnAnswer(
        asker.ShowDialog(title, question, DialogDetails.Preset.OK_CANCEL, DialogDetails.IconType.QUESTION), DialogDetails.Button.OK, onOk);

    static IEnumerable<Wait> KeepTrue(DialogController dialog, Func<string> question)
    {
        while (true)
        {
            yield return Wait.Until(() => question() != dialog.Details.message);
            dialog.Show(dialog.Details with { message = question() });
        }
    }

    static DialogController OnAnswer(DialogController dialog, int button, Action act)
    {
        dialog.AutoClose().OnButtonActivated.Listen(answer =>
        {
            if (answer == button) act();
        });
        return dialog;
    }
}
