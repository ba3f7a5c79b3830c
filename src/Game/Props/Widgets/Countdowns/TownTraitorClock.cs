namespace Hollowmere.Game;

/// <summary>The days that the town has left to find its traitor. On the last one the coin burns.</summary>
public sealed partial class TownTraitorClock : Panel
{
    public TownTraitorClock() => InitializeComponent();

    public void ShowClock() => IsVisible = true;

    public void HideClock() => IsVisible = false;

    public void SetColor(System.Drawing.Color color) => Days.Background = Palette.Readable(color.ToColor(), null);

    public void UpdateClock(int daysLeft)
    {
        (Days.Glyph, Days.Text) = (null, $"{daysLeft}");
        Flame.IsVisible |= daysLeft == 1;
    }
}
