namespace Hollowmere.Game;

/// <summary>Keeps out of a field what chat, wills and notes may not carry.</summary>
public sealed class ChatInputValidator : InputValidator
{
    /// <summary>What other programs set by themselves while one types there, and what stands for it here.</summary>
    static readonly Dictionary<char, string> PlainMarks = new()
    {
        ['’'] = "'", ['‘'] = "'", ['‚'] = "'", ['…'] = "...", ['—'] = "–", ['\u2011'] = "-", ['\u00AD'] = "",
        ['\t'] = " ", ['\u00A0'] = " ", ['\u2009'] = " ", ['\u202F'] = " ",
    };

    public ChatInputValidator(TextBox input) : base(input) =>
        // Before it is in the field: what is put right only there would come back with every Ctrl+Z.
        input.AddHandler(InputElement.TextInputEvent, (_, typed) => typed.Text = Clean(typed.Text ?? ""), RoutingStrategies.Tunnel);

    public bool AllowNewLines { get; init; }

    string Allowed => Words.GetValidChatInputCharacters(defaultCharacters: false) + (AllowNewLines ? "\r\n" : "");

    protected override char HandleOnValidateInput(string text, int pos, char ch) =>
        Allowed.Contains(ch) || PlainMarks.ContainsKey(ch) ? ch : Refused;

    protected override void HandleOnValueChanged(string text)
    {
        var clean = Clean(text);
        // Three dots need more room than one mark.
        if (clean != text) Correct(Input.MaxLength > 0 ? string.Concat(clean.Take(Input.MaxLength)) : clean);
    }

    string Clean(string text)
    {
        var allowed = Allowed;
        var plain = string.Concat((AllowNewLines ? text : text.RemoveNewLines())
            .Select(ch => allowed.Contains(ch) ? $"{ch}" : PlainMarks.GetValueOrDefault(ch, $"{ch}")));
        var clean = string.Concat(plain.Where(allowed.Contains));
        if (clean != plain) Beep();
        return clean;
    }
}
