/*
 * Shows the account's name, its currencies and the way to a name change, beside two tabs of items.
 * Start subscribes to purchases, name changes, inventory, user information and currency; each of
 * these signals leads to InvalidateView, which ignores what the signal carries and reads every
 * value afresh from the services. The two lists get the buy callback handed through and fill
 * themselves.
 */
namespace Hollowmere.Game;

/// <summary>The player's papers: his name and purse, and beside them his invitations and his stock of scrolls and taunts.</summary>
public sealed partial class CustomizationProfilePopupController : UIController
{
    /// <param name="changeName">Opens the name change, which also sells one to a player who has none.</param>
    public CustomizationProfilePopupController(Action changeName, Action<Shop.CommonItemData> buy)
    {
        InitializeComponent();
        Scrolls.View = new CustomizationProfileShopItemListController(ItemType.Scroll, buy);
        Taunts.View = new CustomizationProfileShopItemListController(ItemType.Taunt, buy);
        Tabs.SelectionChanged += (_, _) =>
        {
            // Each tab's content has to be a Wings, or the cast throws.
            foreach (var tab in Tabs.Items.Cast<TabItem>()) ((Wings)tab.Content!).IsShown = tab == Tabs.SelectedItem;
        };
        NameChangeFeatherButton.Click += (_, _) => changeName();
        NameChangeBuyButton.Click += (_, _) => changeName();
        CloseButton.Click += (_, _) => Close();
    }

    static IUserService User => Services.UserService;

    protected override void Start()
    {
        Listen(Services.ShopService.OnProductPurchaseResult, _ => InvalidateView());
        Listen(User.OnNameChangeResult, _ => InvalidateView());
        Listen(User.OnInventoryUpdated, InvalidateView);
        Listen(User.OnUserInformationChanged, _ => InvalidateView());
        Listen(User.OnCurrencyUpdated, (_, _) => InvalidateView());
        Portrait.ShowCharacter(User.Selections.character);
        // The signals tell only of later changes, so the first values are fetched here.
        InvalidateView();
    }

    void InvalidateView()
    {
        var ownsNameChange = User.Inventory.OwnsItem(ItemType.AccountItem, Shop.NAME_CHANGE_ID);
        (NameChangeFeatherButton.IsVisible, NameChangeBuyButton.IsVisible) = (ownsNameChange, !ownsNameChange);
        UserName.Text = Markup.Defuse(User.UserInfo.Username);
        TownPointLabel.Text = $"{Wares.Purse(CurrencyType.TownPoints)}";
        MeritPointLabel.Text = $"{Wares.Purse(CurrencyType.MeritPoints)}";
    }
}
