namespace Hollowmere.Game;

/// <summary>What a list of the drawer shows while it has no rows.</summary>
public sealed partial class EmptyList : StackPanel
{
    public static readonly StyledProperty<string?> TextProperty = TextBlock.TextProperty.AddOwner<EmptyList>();

    public EmptyList()
    {
        InitializeComponent();
        Label[!RichText.TextProperty] = this[!TextProperty];
    }

    public string? Text { get => GetValue(TextProperty); set => SetValue(TextProperty, value); }

    public string? Glyph { set => Emblem.Glyph = value; }
}
