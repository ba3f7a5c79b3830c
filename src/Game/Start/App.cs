using Avalonia.Markup.Xaml;
using SkiaSharp;

[assembly: Avalonia.Metadata.XmlnsDefinition("https://github.com/avaloniaui", "Hollowmere.Game")]

namespace Hollowmere.Game;

/// <summary>Dresses the toolkit and the stage in the game's look.</summary>
public sealed class App : Application
{
    public override void Initialize()
    {
        // Unasked, the drawing library uses no instructions younger than SSE2, and a match costs a third more.
        SKGraphics.Init();
        AvaloniaXamlLoader.Load(this);
        Icon.Folder = "avares://Hollowmere/Icons";
        RichLayout.DrawSprite = Coin.DrawSprite;
        RichText.FollowLink = HotLink.Follow;
        RichLayout.Paint = Palette.Readable;
        ButtonClicks.Install();
        PastedText.Install();
    }
}
