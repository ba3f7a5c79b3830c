namespace Hollowmere.Game;

/// <summary>One line of a chat. Its text and sender are markup: what players typed comes in through <see cref="Typed"/>.</summary>
/// <param name="Style">A name in <see cref="ChatController.ChatStyles"/>.</param>
/// <param name="Position">The sender's seat, from 0.</param>
public sealed record ChatMessage(string Text, string Style = "", string Sender = "", int Position = -1)
{
    /// <summary>The line speaks to this player, and is marked for them.</summary>
    public bool IsMention { get; init; }

    /// <summary>The colour of the sender's role and the icons of their tags, as they were known when the line was spoken.</summary>
    internal string? RoleColor { get; init; }
    internal string Tags { get; init; } = "";

    public static ChatMessage Typed(string user, string text, string style = "", int position = -1) =>
        new(Markup.Defuse(text), style, Markup.Defuse(user), position);

    public string PlainText => Markup.ToPlainText(Sender.Length > 0 ? $"{Sender}: {Text}" : Text);

    internal RichLine ToLine(ChatStyle style, UserSettings settings)
    {
        var text = StringUtils.RemoveBadCharacters(MatchMarkup.AsWanted(Text));
        if (Sender.Length == 0) return style.Dress("", text);
        var coin = Position >= 0 && settings.PlayerNumbersEnabled ? StringUtils.GetPlayerSpriteTag(Position) + " " : "";
        var color = RoleColor ?? style.SenderColor ?? MatchMarkup.NameInk;
        var sender = style.DressSender(Sender + (settings.TagIconsNextToNameEnabled ? Tags : ""));
        return style.Dress($"{coin}<color={color}>{sender}</color>", text);
    }
}
