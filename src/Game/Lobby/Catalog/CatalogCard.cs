namespace Hollowmere.Game;

/// <summary>A role on offer. It shows how often it is in the list, and darkens when no more fit; pressed then, it is told why.</summary>
public sealed partial class CatalogCard : UIController
{
    public CatalogCard(RoleConfig offer, Signal<RoleConfig> onSelected, Signal<Role> onPointed)
    {
        InitializeComponent();
        Offer = offer;
        offer.Role.ShowOn(RoleIcon, RoleName);
        AddButton.Click += (_, _) => onSelected.Raise(offer);
        AddButton.PointerEntered += (_, _) => onPointed.Raise(offer.Role);
        AddButton.GotFocus += (_, _) => onPointed.Raise(offer.Role);
    }

    public RoleConfig Offer { get; }

    internal void Show(LobbySetup setup)
    {
        var copies = setup.Roles.Count(role => role.Id == Offer.Role.Id);
        (Copies.IsVisible, Copies.Text) = (copies > 0, $"{copies}");
        Plus.IsVisible = setup.Refusal(Offer) is null;
        Card.Background = Palette.Brush(Plus.IsVisible ? "Paper" : "Locked");
    }
}
