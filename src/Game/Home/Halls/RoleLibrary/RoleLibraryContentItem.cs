/*
 * Fills the face from the role's localised texts once, in the constructor, and turns the card by
 * squeezing its width to nothing and back. Flip sets the wanted side and starts DoFlip, which
 * swaps the panels while the card is edge-on. A click and the library's flip-all button both come
 * through Flip.
 */
namespace Hollowmere.Game;

/// <summary>A card of the library: what the role does on its face, who it is on its back.</summary>
public sealed partial class RoleLibraryContentItem : UIController
{
    const double QuarterTurnSeconds = 0.15;

    readonly ScaleTransform turn = new();
    Routine? flipping;
    bool isTurned;

    public RoleLibraryContentItem(Role role)
    {
        InitializeComponent();
        (Role, Card.RenderTransform) = (role, turn);
        (LittleRoleIcon.Glyph, LittleRoleIcon.Mark) = (role.Glyph, role.Brush);
        (RoleNameLabel.Text, RoleNameLabel.Foreground) = (l10n($"GUI_ROLE_{role.Id}"), role.OutlineColor.ToBrush());
        RoleDescriptionLabel.Spacing = new(Letter: 0, Line: 0, Paragraph: 0.3);
        RoleDescriptionLabel.Text = $"<b>{l10n($"GUI_LOBBY_{role.Id}_DESCRIPTION")}</b>\n"
            + $"<size=88%><color=white>{l10n($"GUI_LOBBY_{role.Id}_ABILITY")}</color></size>";
        AlignmentLabel.Text = new RoleCardTexts(role).Alignment;
        this.StandsFor(role.Name);
        RoleCardToggle.Click += (_, _) => Flip();
        ReadButton.Click += (_, _) => ShowPopup(new RoleLibraryPopup(role));
    }

    public Role Role { get; }

    public void Flip()
    {
        // Set before the turn runs. DoFlip assigns the panels from it instead of toggling them, so
        // a turn stopped halfway can't leave them out of step.
        isTurned = !isTurned;
        flipping?.Stop();
        flipping = Run(DoFlip());
    }

    IEnumerable<Wait> DoFlip()
    {
        yield return Wait.For(Clock.Over(QuarterTurnSeconds, t => turn.ScaleX = Math.Cos(t * Math.PI / 2)));
        (TextPanel.IsVisible, AssetPanel.IsVisible) = (!isTurned, isTurned);
        // Built at the first turn that gets this far, then kept, so unturned cards load no figure.
        AssetPanel.Child ??= new RolePortrait(Role);
        yield return Wait.For(Clock.Over(QuarterTurnSeconds, t => turn.ScaleX = Math.Sin(t * Math.PI / 2)));
    }
}
