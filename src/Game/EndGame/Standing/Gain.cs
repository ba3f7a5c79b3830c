namespace Hollowmere.Game;

/// <summary>What this match has added to a figure, in a pill beside it. Without a text there is no pill.</summary>
public sealed class Gain : Border
{
    readonly TextBlock label = new() { FontWeight = FontWeight.Bold, Foreground = Palette.Brush("Ink") };

    public Gain() => (Child, CornerRadius, Padding, VerticalAlignment, IsVisible) =
        (label, new(20), new(11, 1, 11, 2), Avalonia.Layout.VerticalAlignment.Center, false);

    public void Show(int change) => Show(change == 0 ? "" : $"{change:+0;-0}", isGood: change > 0);

    public void Show(string text, bool isGood = true) =>
        (label.Text, IsVisible, Background) = (text, text != "", Palette.Brush(isGood ? "Lamp" : "Thread"));
}
