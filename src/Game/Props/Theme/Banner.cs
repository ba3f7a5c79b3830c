/*
 * Holds the title and subtitle as styled properties, so that styles and bindings can set them, and
 * copies each into its label when its value changes.
 */
namespace Hollowmere.Game;

/// <summary>The cloth at the top centre that says where one is.</summary>
public sealed partial class Banner : Panel
{
    public static readonly StyledProperty<string?> TitleProperty = AvaloniaProperty.Register<Banner, string?>(nameof(Title));
    public static readonly StyledProperty<string?> SubtitleProperty = AvaloniaProperty.Register<Banner, string?>(nameof(Subtitle));

    public Banner() => InitializeComponent();

    public string? Title { get => GetValue(TitleProperty); set => SetValue(TitleProperty, value); }
    public string? Subtitle { get => GetValue(SubtitleProperty); set => SetValue(SubtitleProperty, value); }

    public IBrush? Fill { set => Cloth.Fill = value; }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == TitleProperty) TitleLabel.Text = Title;
        // An empty subtitle hides its label. The initial null raises no change, so until a
        // subtitle is set the label stays as the markup made it.
        if (change.Property == SubtitleProperty)
            (SubtitleLabel.Text, SubtitleLabel.IsVisible) = (Subtitle, !string.IsNullOrEmpty(Subtitle));
    }
}
