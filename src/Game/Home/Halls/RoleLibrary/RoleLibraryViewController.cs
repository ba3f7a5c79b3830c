/*
 * Lays out the genre buttons and deals the cards of the chosen genre through Deal, which adds them
 * over several frames. PopulateList runs at the start and again whenever the game rules load,
 * beginning at the first genre each time. The slider scales the whole wall and doesn't touch the
 * cards.
 */
namespace Hollowmere.Game;

/// <summary>Every role as a card that can be turned, one side of the conflict at a time.</summary>
public sealed partial class RoleLibraryViewController : HallViewController
{
    public RoleLibraryViewController()
    {
        InitializeComponent();
        RulesButton.Click += (_, _) => Scene.PopupController.ShowGameRulesPopup();
        FlipAllButton.Click += (_, _) => FlipAllCards();
        SizeSlider.Value = IsMobilePlatform ? 1 : SizeSlider.Minimum;
        SizeSlider.ValueChanged += (_, _) => ApplyZoom();
        // Called by hand, since the value was set before the handler was attached.
        ApplyZoom();
    }

    protected override void Start()
    {
        Listen(Services.GameRulesService.OnLoaded, PopulateList);
        PopulateList();
    }

    void PopulateList()
    {
        Genres.Children.Clear();
        foreach (var genre in RoleLibraryGenre.All) Genres.Add(l10n($"GUI_SIDE_{genre.Word}"), genre.Color, () => ShowRoles(genre));
        // Mark only dresses the button and doesn't run its action, so ShowRoles has to follow.
        Genres.Mark(Genres.Children[0]);
        ShowRoles(RoleLibraryGenre.All[0]);
    }

    void ShowRoles(RoleLibraryGenre genre)
    {
        SideLabel.Text = l10n($"GUI_LIBRARY_ABOUT_{genre.Word}");
        Viewport.Offset = default;
        Deal(Cards, genre.RolesOf(Services.GameRulesService.GetGameRules()), role => new RoleLibraryContentItem(role));
    }

    void FlipAllCards()
    {
        // Reaches only the cards dealt so far. Each turns from its own side, so a mixed wall stays
        // mixed.
        foreach (var card in Cards.Children.Cast<RoleLibraryContentItem>()) card.Flip();
    }

    void ApplyZoom() => Zoom.LayoutTransform = new ScaleTransform(SizeSlider.Value, SizeSlider.Value);
}
