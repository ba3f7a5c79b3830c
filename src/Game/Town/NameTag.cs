namespace Hollowmere.Game;

public sealed partial class NameTag : UserControl
{
    public NameTag() => InitializeComponent();

    public void Show(string name, System.Drawing.Color color) =>
        Label.Text = $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}>{Markup.Defuse(name)}</color>";
}
