using Avalonia.Media.Immutable;

namespace Hollowmere.Game;

/// <summary>How a kind of chat line looks. Colours are "#RRGGBB" for cream paper, and pale by themselves on night blue.</summary>
/// <param name="ForegroundColor">Without one, the paper's own ink.</param>
/// <param name="SenderColor">Without one, the colour of the sender's seat.</param>
public sealed record ChatStyle(string Name, string? ForegroundColor = null, string? SenderColor = null, string? BackgroundColor = null)
{
    /// <summary>The headings of days and nights.</summary>
    public const string Vital = "vital";

    public const string Info = "info", UserChat = "user", FeedbackMessage = "feedback", ErrorMessage = "error", SystemMessage = "system",
        ServerMessage = "server", Moderator = "moderator";

    public static IReadOnlyDictionary<string, ChatStyle> ChatStyles { get; } = new ChatStyle[]
    {
        new(""),
        new("user", SenderColor: "#3D6B8C"),
        new("info", "#3D6B8C", "#3D6B8C"),
        new("feedback", "#41704F", "#41704F") { Bold = true },
        new("notice", "#8A5A1C", "#8A5A1C") { Bold = true },
        new("error", "#B23A48", "#B23A48") { Bold = true },
        new("system", "#8C3F3C", "#8C3F3C") { Italics = true },
        new("server", "#3A2430", "#3A2430", "#F3D59C") { Bold = true },
        new(Moderator, "#FFFAF0", "#FFFAF0", "#75478F") { Bold = true, Material = new() { UnderlayType = FontUnderlayType.Normal } },
        new("jailor", "#FFFAF0", "#F5C26B", "#4A4E69"),
        new("vampire", "#8A2F4A", "#8A2F4A", "#ECC9C4"),
        new("medium", "#6C4187", "#6C4187", "#E2D2E4") { Italics = true, SenderItalics = true },
        new("dead_chat", "#525D66", "#525D66", "#DFDCCD") { Italics = true, SenderItalics = true },
        new(Vital, "#8C3F3C", "#8C3F3C", "#E3D5BA") { Font = "Runcible" },
    }.ToDictionary(style => style.Name);

    public bool Bold { get; init; }
    public bool Italics { get; init; }
    public bool SenderBold { get; init; } = true;
    public bool SenderItalics { get; init; }
    public string Separator { get; init; } = ": ";

    /// <summary>A name that <see cref="Fonts"/> knows; without one, the chat's own.</summary>
    public string? Font { get; init; }

    /// <summary>Outline and shadow.</summary>
    public FontMaterial? Material { get; init; }

    internal string DressSender(string sender) => Emphasised(sender + Separator, SenderBold, SenderItalics);

    /// <summary>A line on a ground of its own keeps its ink on any paper.</summary>
    internal RichLine Dress(string sender, string text)
    {
        text = Emphasised(text, Bold, Italics);
        if (Name == Vital) text = $"<align=center><size=120%>{text}";
        RichLine line = BackgroundColor is not null ? new(sender + text, BrushOf(ForegroundColor), BrushOf(BackgroundColor))
            : new(ForegroundColor is null ? sender + text : $"{sender}<color={ForegroundColor}>{text}");
        return line with { Font = Font is null ? null : Fonts.LoadByName(Font), Material = Material };
    }

    static string Emphasised(string text, bool isBold, bool isItalic)
    {
        if (isBold) text = $"<b>{text}</b>";
        return isItalic ? $"<i>{text}</i>" : text;
    }

    static ImmutableSolidColorBrush BrushOf(string? color) => new(Color.Parse(color!));
}
