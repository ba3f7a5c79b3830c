using Avalonia.Media.Immutable;

namespace Hollowmere.Game;

/// <summary>How a kind of chat line looks. Colours are "#RRGGBB" for cream paper, and pale by themselves on night blue.</summary>
public sealed record ChatStyle
{
    /// <summary>The name of the headings of days and nights.</summary>
    public const string Vital = "vital";

    public const string Info = "info", UserChat = "user", FeedbackMessage = "feedback", ErrorMessage = "error", SystemMessage = "system",
        ServerMessage = "server", Moderator = "moderator";

    /// <summary>Without one, the paper's own ink.</summary>
    public string? ForegroundColor { get; init; }

    /// <summary>Without one, the colour of the sender's role, if it is known.</summary>
    public string? SenderColor { get; init; }

    public IBrush? BackgroundColor { get; init; }

    public bool Bold { get; init; }
    public bool Italics { get; init; }
    public bool SenderBold { get; init; } = true;
    public bool SenderItalics { get; init; }
    public string Separator { get; init; } = ": ";

    /// <summary>In the middle, and larger.</summary>
    public bool IsHeading { get; init; }

    /// <summary>A name that <see cref="Fonts"/> knows; without one, the chat's own.</summary>
    public string? Font { get; init; }

    /// <summary>Outline and shadow.</summary>
    public FontMaterial? Material { get; init; }

    internal string DressSender(string sender) => Emphasised(sender + Separator, SenderBold, SenderItalics);

    /// <summary>A line on a ground of its own keeps its ink on any paper.</summary>
    internal RichLine Dress(string sender, string text)
    {
        text = Emphasised(text, Bold, Italics);
        if (IsHeading) text = $"<align=center><size=120%>{text}";
        RichLine line = BackgroundColor is not null ? new(sender + text, BrushOf(ForegroundColor), BackgroundColor)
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
