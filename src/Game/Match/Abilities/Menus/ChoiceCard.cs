namespace Hollowmere.Game;

/// <summary>A choice with a picture: a move in a duel, a taunt.</summary>
public sealed partial class ChoiceCard : UIController
{
    public ChoiceCard(string name, string note, string? icon = null, string? picture = null)
    {
        InitializeComponent();
        (NameLabel.Text, NoteLabel.Text, Emblem.Glyph, Preview.File) = (name, note, icon, picture);
        Preview.IsVisible = picture is not null;
    }
}
