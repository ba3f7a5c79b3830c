namespace Hollowmere.Game;

/// <summary>A puppet at the curtain call, with a placard that can say who it was.</summary>
public sealed partial class CastMember : UIController
{
    /// <summary>The sizes of the puppets' movies, each of which reaches <see cref="BelowFeet"/> below the feet.</summary>
    public static readonly Size Standing = new(150, 162), Fallen = new(176, 110), Pet = new(128, 122);
    const double BelowFeet = 10, FeetFromTop = 300;

    readonly Size box;
    Routine? entrance;

    public CastMember(string file, Size box, bool isMoving)
    {
        InitializeComponent();
        this.box = box;
        var loading = Puppet.Load(file, autoPlay: isMoving);
        After(Wait.For(loading), loading.GetAwaiter().GetResult);
    }

    public void Introduce(string name, string role, bool hasWon, bool isMe)
    {
        NameLabel.Text = Markup.Defuse(name);
        RoleLabel.Text = role;
        Wreath.IsVisible = hasWon;
        if (isMe) Placard.Background = Palette.Brush("Lamp");
    }

    public void Exit()
    {
        entrance?.Stop();
        this.FadeOut(0);
    }

    /// <summary>Hops to a place after a while; whoever stands lower stands in front.</summary>
    public void Enter(Mark mark, double delay, bool withPlacard = false)
    {
        (Puppet.Width, Puppet.Height) = box * mark.Scale;
        Puppet.Margin = new(-100, 0, -100, Height - FeetFromTop - BelowFeet * mark.Scale);
        Canvas.SetLeft(this, mark.X - Width / 2);
        Canvas.SetTop(this, mark.Y - FeetFromTop);
        ZIndex = (int)mark.Y;
        Placard.IsVisible = withPlacard;
        entrance = After(delay, () =>
        {
            this.FadeIn(0.15);
            this.SlideTo(default, 0.4, from: new(0, -26));
        });
    }

    /// <summary>Where the feet go on the stage.</summary>
    public readonly record struct Mark(double X, double Y, double Scale);
}
