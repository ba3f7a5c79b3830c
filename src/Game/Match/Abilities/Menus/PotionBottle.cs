namespace Hollowmere.Game;

/// <summary>A bottle that fills by a third each night, and glows when it is ready.</summary>
public sealed partial class PotionBottle : UIController
{
    const int Nights = 3;
    const double Bottom = 119, Depth = 84;

    public PotionBottle(string name, string colour, string icon, int cooldown)
    {
        InitializeComponent();
        var brewed = Math.Clamp(Nights - cooldown, 0, Nights);
        (NameLabel.Text, CounterLabel.Text, Label.Glyph) = (name, $"{brewed}/{Nights}", icon);
        Glow.Fill = Brew.Fill = Palette.Brush(colour);
        Glow.IsVisible = IsEnabled = cooldown == 0;
        Brew.Clip = new RectangleGeometry(new(0, Bottom - Depth * brewed / Nights, 120, Depth));
    }
}
