namespace Hollowmere.Game;

/// <summary>A market stall as scenery: nobody minds it, and nothing on it can be clicked.</summary>
public sealed partial class Stall : Panel
{
    public Stall() => InitializeComponent();

    public string Awning { set => Booth.File = $"pictures/home/stall-{value}.webp"; }

    public string Wares { set => WaresPicture.File = $"pictures/wares/{value}.webp"; }
}
