/*
 * Shows one term of use with a coloured number counted from 1; the five colours repeat, so index 5
 * shows "6" in Brick again.
 */
using Avalonia.Markup.Xaml.MarkupExtensions;

namespace Hollowmere.Game;

public sealed partial class TermsOfUseListItem : DockPanel
{
    static readonly string[] Colours = ["Brick", "River", "Moss", "Violet", "Brass"];

    public TermsOfUseListItem(string key, int index)
    {
        InitializeComponent();
        (Number.Text, Number.Background) = ($"{index + 1}", Palette.Brush(Colours[index % Colours.Length]));
        // Bound to the resource, so the term follows when the text under its key is replaced.
        TermsText[!RichText.TextProperty] = new DynamicResourceExtension(key);
    }
}
