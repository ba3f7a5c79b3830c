namespace Hollowmere.Game;

/// <summary>One day's potion on the shelf. It has the colour of that day's pouring movie.</summary>
public sealed partial class ShelfFlask : Canvas
{
    public enum Look { Full, Offered, Away, Empty }

    public ShelfFlask() => InitializeComponent();

    public IBrush? Potion { set => Brew.Fill = value; }

    public void Show(Look look)
    {
        Glow.IsVisible = look == Look.Offered;
        Gap.IsVisible = look == Look.Away;
        Glass.IsVisible = look != Look.Away;
        Brew.IsVisible = Cork.IsVisible = look != Look.Empty;
    }
}
