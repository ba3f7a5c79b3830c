/*
 * Wraps a picture in a button and swaps the picture's file as the button is hovered, pressed or
 * used up. Clicks go through HandlePointerClick, which raises OnActivate, and isSpent blocks
 * further ones on a picture that allows only one.
 */
using Avalonia.Layout;

namespace Hollowmere.Game;

/// <summary>A picture of a page that is a button: it changes under the pointer, and raises its asset's first "click" event.</summary>
public sealed class XmlImageController : UIController
{
    readonly XmlAsset.ImageAsset asset;
    readonly PageImage image;
    bool isSpent;

    internal XmlImageController(XmlAsset.ImageAsset asset, PageImage image)
    {
        (this.asset, this.image) = (asset, image);
        (Content, ClipToBounds) = (Button, false);
        (Button.Content, Button.Focusable) = (image, ClickEvent is not null);
        Button.Click += (_, _) => HandlePointerClick();
        Button.PropertyChanged += (_, change) =>
        {
            if (change.Property == IsPointerOverProperty || change.Property == Button.IsPressedProperty) ValidateImage();
        };
    }

    public Button Button { get; } = new()
    {
        Classes = { "bare" },
        HorizontalAlignment = HorizontalAlignment.Stretch,
        VerticalAlignment = VerticalAlignment.Stretch,
        HorizontalContentAlignment = HorizontalAlignment.Stretch,
        VerticalContentAlignment = VerticalAlignment.Stretch,
    };

    /// <summary>
    /// Null if the page gives no such event; the button then takes no focus, and a click raises
    /// nothing.
    /// </summary>
    public XmlAsset.Event? ClickEvent => asset.events.FirstOrDefault(one => one.on == XmlAsset.Event.kOnClick);

    public Signal<XmlAsset.Asset, XmlAsset.Event> OnActivate { get; } = new();

    void HandlePointerClick()
    {
        if (isSpent)
        {
            PlaySound(CommonSound.Error);
            return;
        }
        // The picture is spent and redrawn before the event is raised, so a listener that causes
        // another click only gets the error sound.
        isSpent = asset.oneClickOnly;
        ValidateImage();
        // The click has sounded by now; the next one must not.
        if (isSpent) Button.Classes.Add("silent");
        if (ClickEvent is { } click) OnActivate.Raise(asset, click);
    }

    /// <summary>
    /// Pressed under the pointer and not yet spent, this passes null, kDown, kOver; at rest, three
    /// nulls.
    /// </summary>
    void ValidateImage() => image.Show(
        isSpent ? XmlAsset.File.kDisabled : null,
        Button.IsPressed ? XmlAsset.File.kDown : null,
        Button.IsPointerOver ? XmlAsset.File.kOver : null);
}
