namespace Hollowmere.Game;

/// <summary>Says how a bug report is getting on. It lies over all scenes, since a report can outlast its own, and takes no click.</summary>
public sealed partial class ReportSlip : Decorator
{
    public ReportSlip(Theatre stage, string text, string colour)
    {
        InitializeComponent();
        (Label.Text, Kind.Background) = (text, Palette.Brush(colour));
        ((Panel)stage.Child!).Children.Add(this);
    }

    public void Remove() => (Parent as Panel)?.Children.Remove(this);
}
