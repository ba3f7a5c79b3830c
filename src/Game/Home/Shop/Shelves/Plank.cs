namespace Hollowmere.Game;

/// <summary>The board on which a row of wares stands, and from which their tags hang.</summary>
public sealed partial class Plank : Panel
{
    public Plank() => InitializeComponent();
}
