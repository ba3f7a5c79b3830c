/*
 * Cross-fades a drawer between its label and its inside. Both public calls go through Fade, which
 * first stops the fade under way, so the latest call decides where the drawer ends up.
 */
using Avalonia.Markup.Xaml.MarkupExtensions;

namespace Hollowmere.Game;

/// <summary>A drawer: shut, it bears its kind's name; pulled out, it shows what is chosen.</summary>
public sealed partial class CustomizationMenuButtonController : UIController
{
    const double FadeSeconds = 0.2;

    Routine? fade;

    public CustomizationMenuButtonController(ItemType type)
    {
        InitializeComponent();
        (Type, Name) = (type, $"{type}Drawer");
        Tile.Classes.Add($"{type}");
        Label[!TextBlock.TextProperty] = new DynamicResourceExtension(type.GuiTag);
    }

    public ItemType Type { get; }

    public bool IsExpanded { get; private set; }

    public void Animate(bool expand) => Fade(expand, FadeSeconds);

    public void SetButtonSizeFast(bool expand) => Fade(expand, 0);

    void Fade(bool expand, double seconds)
    {
        fade?.Stop();
        GoldenFrame.IsVisible = expand;
        if (expand) Tile.Show(Type.Chosen);
        fade = Run(Clock.Over(seconds, t =>
        {
            // Opening at t = 0.25, the inside stands at 0.25 and the label at 0.75; shutting, it
            // is the other way round.
            Inside.Opacity = expand ? t : 1 - t;
            Label.Opacity = 1 - Inside.Opacity;
            if (t < 1) return;
            IsExpanded = expand;
            // Emptied only at the end, so that the item stays in sight while it fades.
            if (!expand) Tile.Show(null);
        }));
    }
}
