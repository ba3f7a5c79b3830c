using Avalonia.Markup.Xaml.Templates;
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The purchase panels of the categories whose wares need one of their own.</summary>
public sealed class ShopCustomPurchasePanelDictionary : SerializableDictionary<Shop.CategoryType, Template>;

/// <summary>Every way to open a popup of the home scene that more than one of its pieces asks for. It outlives the views.</summary>
public sealed class HomeScenePopupController(HomeSceneController scene)
{
    NameChangePopupController? nameChangePopup;
    FriendReferralExplainerPopupController? explainer;

    public ServerPopups ServerPopups { get; } = new(scene);

    /// <summary>The latest offer, open or closed.</summary>
    public PromotionPopup? PromotionPopup { get; private set; }

    static ServiceLogger Logger => Root.Machine.Log.For(nameof(HomeScenePopupController));

    /// <summary>A message with an OK button, in place of the last one.</summary>
    public DialogController ShowGeneralDialog(string titleKey, string message, IconType icon) =>
        ServerPopups.ShowGeneralDialog(Presets[Preset.OK] with { title = l10n(titleKey), message = message, iconType = icon });

    public void ShowProfilePopup()
    {
        Services.NetworkService.VerifySocketConnection();
        scene.ShowPopup(CreateProfilePopup());
    }

    public CustomizationProfilePopupController CreateProfilePopup() => new(() => ShowNameChangePopup(), ware => ShowPurchasePanel(ware));

    /// <summary>Opens the sheet for a new name, and closes one that is open already: both would tell of the new name.</summary>
    public NameChangePopupController ShowNameChangePopup(bool isJustPurchased = false, bool isNameChangeRequired = false)
    {
        nameChangePopup?.Close();
        isNameChangeRequired |= Services.UserService.IsNameChangeRequired;
        return nameChangePopup = scene.ShowPopup(new NameChangePopupController(isJustPurchased, isNameChangeRequired));
    }

    /// <summary>What a click on a ware leads to: how to earn it, the name change, or the purchase panel.</summary>
    public void ShowWare(Shop.CommonItemData item)
    {
        if (item is { IsReferAFriend: true, IsPack: false }) ShowReferAFriendPage(item);
        else if (item.IsNameChange) ShowNameChangePopup();
        else if (item.IsForTheMarket) ShowPurchasePanel(item);
    }

    /// <summary>
    /// Opens the purchase panel of a ware, or of the pack that it is part of, and orders what is chosen there. Null if that pack is
    /// unknown.
    /// </summary>
    public PurchaseProductController? ShowPurchasePanel(Shop.CommonItemData item)
    {
        if (item.SoldAs is not { } sold)
        {
            Logger.LogWarning($"Unrecognized Pack: {item.PackId}");
            return null;
        }
        var panel = scene.CustomPurchasePanels.GetValueOrDefault(sold.ItemCategoryType)?.Build() as PurchaseProductController ?? new();
        panel.SetData(sold);
        panel.OnPurchaseClicked.Listen((productId, quantity) =>
        {
            if (Services.NetworkService.VerifySocketConnection()) Services.ShopService.PurchaseStoreProduct(productId, quantity);
        });
        return scene.ShowPopup(panel);
    }

    public void ShowPaidCurrencyPopup(int missing) => scene.ShowPopup(new PurchasePaidCurrencyPopupController(missing, ShowPurchasePanel));

    public void ShowPromotion(IPromotionService.PromotionDetails details)
    {
        PromotionPopup?.Close();
        PromotionPopup = scene.ShowPopup(new PromotionPopup(details));
        Services.PromotionsService.ClearCurrentPromotion();
    }

    public void ShowFriendReferralExplainerPopup()
    {
        explainer?.Close();
        explainer = scene.ShowPopup(new FriendReferralExplainerPopupController(ShowProfilePopup));
    }

    public void ShowPartyInvitePopup()
    {
        Logger.Log("Show Party Invite Popup");
        scene.ShowPopup(new PartyInvitePopupController());
    }

    public PartyGameModeSelectPopupController ShowPartyGameModeSelectPopup(GameMode gameMode)
    {
        Logger.Log("Show Party Game Mode Select Popup");
        return scene.ShowPopup(new PartyGameModeSelectPopupController(gameMode));
    }

    public void ShowRateUsPopup() => scene.ShowDialog(Presets[Preset.YES_NO] with
    {
        title = l10n("GUI_RATE_US_TITLE"), message = l10n("GUI_RATE_US"), iconImage = "star",
        button1Details = new(DialogDetails.Button.YES, "GUI_RATE_US_NOW"),
        button2Details = new(DialogDetails.Button.NO, "GUI_HOME_NOT_NOW"),
    }).AutoClose().OnButtonActivated.Listen(answer =>
    {
        // No desktop has a program for such an address.
        if (answer == DialogDetails.Button.YES) Logger.Log("The store's page would open: market://details?id=hollowmere");
    });

    public void ShowCauldronHelpPopup() => ShowHelp("Cauldron Help", "CAULDRON_HELP");

    public void ShowGameRulesPopup() => ShowHelp("Game Rules", "GUI_GAME_RULES");

    void ShowHelp(string name, string key)
    {
        Logger.Log($"Show {name} Popup");
        scene.Tell("", l10n(key));
    }

    void ShowReferAFriendPage(Shop.CommonItemData item)
    {
        if (ReferralGift.All.FirstOrDefault(gift => (gift.Category, gift.Id) == (item.ItemCategoryType, item.id)) is not { } gift)
        {
            Logger.LogWarning($"Unrecognized category and item ID: {item.ItemCategoryType} | {item.id}");
            return;
        }
        var page = scene.ShowPopup(new XmlAssetPopup());
        page.OnXmlAssetAction.Listen((action, data) =>
        {
            if (action == XmlAssetPopup.CloseAction) page.Close();
            else if (action == "navigateToUrl") URLUtils.OpenWebPage(data);
            else Logger.LogWarning($"Unrecognized action: {action}");
        });
        page.ShowPopup($"XMLData/XMLAssetPopups/ReferAFriend{gift.Page}.xml", showPreloadProgressBar: true, callback: failure =>
        {
            page.Close();
            var message = l10n("GUI_PAGE_FAILED", ("reason", Markup.Describe(failure)));
            ShowGeneralDialog("GUI_UNABLE_TO_OPEN_POPUP", message, IconType.ERROR);
        });
    }
}
