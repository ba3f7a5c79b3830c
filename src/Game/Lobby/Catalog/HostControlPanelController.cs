/*
 * Slides a panel of roles in and out. Offer makes a pennant for each catalog entry, and checking a
 * pennant has Open replace the cards. A pressed card only raises OnRoleSelected; the change itself
 * is left to the listener, and Show then brings the cards in line with the setup.
 */
namespace Hollowmere.Game;

/// <summary>The curtain that comes down with the role catalog on it: a pennant for each category, a card for each of its roles.</summary>
public sealed partial class HostControlPanelController : UIController
{
    LobbySetup? setup;
    Routine? moving;

    public HostControlPanelController()
    {
        InitializeComponent();
        DoneButton.Click += (_, _) => Raise();
    }

    public bool IsLowered { get; private set; }

    public Signal<RoleConfig> OnRoleSelected { get; } = new();
    public Signal<Role> OnRolePointed { get; } = new();

    Point Flies => new(0, -Height);

    public void Offer(GameMode mode)
    {
        Title.Title = mode.Label;
        RoleContainer.Children.Clear();
        Categories.Children.Clear();
        foreach (var entry in mode.Catalog?.Entries ?? [])
        {
            var ink = Palette.Readable(entry.Color.ToColor(), Palette.Brush("Ink"));
            var pennant = new RadioButton { Content = entry.Label, Foreground = ink };
            pennant.IsCheckedChanged += (_, _) =>
            {
                if (pennant.IsChecked == true) Open(entry);
            };
            Categories.Children.Add(pennant);
        }
        // A raised panel stays without cards until Lower, which takes the empty container as its
        // cue to open the first category.
        if (IsLowered) OpenFirst();
    }

    public void Lower()
    {
        if (IsLowered || Categories.Children.Count == 0) return;
        if (RoleContainer.Children.Count == 0) OpenFirst();
        // An unfinished Raise still has its hiding ahead, which would make the lowered panel
        // vanish. A panel caught on its way up is still visible and gets no starting point.
        moving?.Stop();
        this.SlideTo(default, 0.45, from: IsVisible ? null : Flies);
        IsVisible = IsLowered = true;
    }

    public void Raise()
    {
        if (!IsLowered) return;
        IsLowered = false;
        moving = After(Wait.For(this.SlideTo(Flies)), () => IsVisible = false);
    }

    internal void Show(LobbySetup shown)
    {
        setup = shown;
        (CatalogList.IsVisible, RoleListInfoPanel.IsVisible) = (!setup.IsRoleListFull, setup.IsRoleListFull);
        foreach (var card in RoleContainer.Children.Cast<CatalogCard>()) card.Show(setup);
    }

    protected override bool HandleEscape()
    {
        // Read before Raise clears it, so that Escape counts as handled only if the panel was
        // down.
        var wasLowered = IsLowered;
        Raise();
        return wasLowered;
    }

    /// <summary>
    /// Checking the pennant fires its handler, and that calls Open.
    /// </summary>
    void OpenFirst() => (Categories.Children.FirstOrDefault() as RadioButton)?.IsChecked = true;

    void Open(Catalog.Entry entry)
    {
        RoleContainer.Children.Clear();
        RoleContainer.Children.AddRange(entry.RoleConfigs.Select(offer => new CatalogCard(offer, OnRoleSelected, OnRolePointed)));
        Scroller.ScrollToHome();
        // New cards know nothing of the setup, so the last one shown is applied to them at once.
        if (setup is not null) Show(setup);
    }
}
