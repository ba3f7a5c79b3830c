namespace Hollowmere.Game;

/// <summary>A scroll that the player has brought, and the lots that they hold with it.</summary>
public sealed partial class ScrollSlotController : Border
{
    /// <param name="entry">None if the scroll's role cannot come up in this match.</param>
    public ScrollSlotController(CustomizationScrollData scroll, RoleLotEntry? entry)
    {
        InitializeComponent();
        ScrollId = scroll.id;
        ScrollImage.File = scroll.TileFile;
        ScrollNameLabel.Text = scroll.Name;
        LotsLabel.Text = entry?.LotsInWords ?? l10n("GUI_REVEAL_SCROLL_IDLE");
        if (entry is not null) ScrollNameLabel.Foreground = entry.LotRole.OutlineColor.ToBrush();
    }

    public int ScrollId { get; }

    public void Burn()
    {
        (Disc.Fill, UsedUp.IsVisible) = (Palette.Brush("Lamp"), true);
        this.Pop(from: 1.15);
    }
}
