namespace Hollowmere.Game;

/// <summary>Keeps a field's text within rules: key by key, and as a whole after a paste, a deletion or a change by code.</summary>
public abstract class InputValidator
{
    protected const char Refused = '\0';

    protected InputValidator(TextBox input)
    {
        Input = input;
        input.AddHandler(InputElement.TextInputEvent, (_, typed) => HandleTyping(typed), RoutingStrategies.Tunnel);
        input.TextChanged += (_, _) =>
        {
            if (input.Text is { Length: > 0 } text && GlobalServiceLocator.IsReady) HandleOnValueChanged(text);
        };
    }

    protected TextBox Input { get; }

    protected static ILocalizationService Words => Services.LocalizationService;

    /// <summary>The character to put in at a place of the text, or <see cref="Refused"/>.</summary>
    protected abstract char HandleOnValidateInput(string text, int pos, char ch);

    protected abstract void HandleOnValueChanged(string text);

    /// <summary>Replaces the text; the caret keeps its distance from the end.</summary>
    protected void Correct(string text)
    {
        var behindCaret = Input.Text!.Length - Input.CaretIndex;
        (Input.Text, Input.CaretIndex) = (text, Math.Max(0, text.Length - behindCaret));
    }

    protected static void Beep() => PlaySound(CommonSound.Error);

    void HandleTyping(TextInputEventArgs typed)
    {
        if (typed.Text is not [var ch]) return;
        var text = Input.Text ?? "";
        var pos = Math.Min(text.Length, Math.Min(Input.SelectionStart, Input.SelectionEnd));
        ch = HandleOnValidateInput(text.Remove(pos, Input.SelectedText.Length), pos, ch);
        (typed.Text, typed.Handled) = ($"{ch}", ch == Refused);
    }
}
