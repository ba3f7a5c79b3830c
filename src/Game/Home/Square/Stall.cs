namespace Hollowmere.Game;

/// <summary>A way out of the square: an awning, what is to be had under it, and its word.</summary>
public sealed partial class Stall : Button
{
    public static readonly StyledProperty<string?> WordProperty = AvaloniaProperty.Register<Stall, string?>(nameof(Word));

    public Stall() => InitializeComponent();

    public string? Word { get => GetValue(WordProperty); set => SetValue(WordProperty, value); }

    public string Awning { set => Booth.File = $"pictures/home/stall-{value}.webp"; }

    public string Glyph { set => Wares.Glyph = value; }

    protected override Type StyleKeyOverride => typeof(Button);
}
