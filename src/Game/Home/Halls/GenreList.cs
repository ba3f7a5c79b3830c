namespace Hollowmere.Game;

/// <summary>Buttons of the class "genre", of which one is "chosen". Each hall dresses them in its own styles.</summary>
public sealed class GenreList : StackPanel
{
    public GenreList() => KeyboardNavigation.SetTabNavigation(this, KeyboardNavigationMode.Once);

    /// <param name="colour">In HTML notation.</param>
    public Button Add(string name, string colour, Action choose)
    {
        var text = $"<color={colour.ParseColor().ToHex()}>{Markup.Defuse(name)}</color>";
        var label = new RichText { Text = text, MinFontSize = 14, Wraps = false };
        var row = new Button { Name = $"genre{Children.Count}", Classes = { "genre" }, Content = label };
        row.Click += (_, _) =>
        {
            Mark(row);
            choose();
        };
        Children.Add(row);
        return row;
    }

    public void Mark(Control? chosen)
    {
        foreach (var row in Children) row.Classes.Set("chosen", row == chosen);
    }
}
