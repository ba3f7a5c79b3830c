namespace Hollowmere.Game;

/// <summary>Keeps out of a field what chat, wills and notes may not carry.</summary>
public sealed class ChatInputValidator(TextBox input) : InputValidator(input)
{
    public bool AllowNewLines { get; init; }

    string Allowed => Words.GetValidChatInputCharacters(defaultCharacters: false) + (AllowNewLines ? "\r\n" : "");

    protected override char HandleOnValidateInput(string text, int pos, char ch) => Allowed.Contains(ch) ? ch : Refused;

    protected override void HandleOnValueChanged(string text)
    {
        var clean = string.Concat((AllowNewLines ? text : text.RemoveNewLines()).Where(Allowed.Contains));
        if (clean == text) return;
        Correct(clean);
        Beep();
    }
}
