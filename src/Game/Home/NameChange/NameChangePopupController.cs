/*
 * Guides the player through a change of account name. CheckName asks whether the typed name is
 * free, and only a positive answer enables the action button, which sends the change or, if the
 * player owns none, asks to buy one. Buying stores the name in RequestedNewAccountName and closes
 * the popup; a later popup opened with isJustPurchased picks the name up and sends it at once.
 * StartOver takes the buttons back to the state before a check, after an edit or a result.
 */
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Takes a new account name: first checked, then changed, and bought in between if the player owns no change.</summary>
public sealed partial class NameChangePopupController : UIController
{
    /// <summary>
    /// A required change counts as owned, so it takes the free path throughout. Ownership is read
    /// once, when the popup is built.
    /// </summary>
    readonly bool isJustPurchased, isNameChangeRequired, ownsNameChange;
    readonly ServerRequest changing;
    /// <summary>
    /// The trimmed name for which StartOver last ran. An edit that leaves it the same, such as a
    /// space at the end, does not throw away the result of a check.
    /// </summary>
    string typedName;

    /// <param name="isJustPurchased">The name that was checked before the purchase is sent at once.</param>
    /// <param name="isNameChangeRequired">The player has to change the name: it costs nothing, and the popup stays until then.</param>
    public NameChangePopupController(bool isJustPurchased, bool isNameChangeRequired)
    {
        InitializeComponent();
        changing = new(this, StartOver);
        (this.isJustPurchased, this.isNameChangeRequired) = (isJustPurchased, isNameChangeRequired);
        ownsNameChange = isNameChangeRequired || User.Inventory.OwnsItem(ItemType.AccountItem, Shop.NAME_CHANGE_ID);
        // Brings back the name stored before a purchase. It is set before the handler below is
        // attached, so it does not count as an edit.
        NameField.Text = User.RequestedNewAccountName;
        typedName = NewName;
        NameField.TextChanging += (_, _) =>
        {
            if (NewName != typedName) StartOver();
        };
        CloseButton.Click += (_, _) => Close();
        CheckNameButton.Click += (_, _) => CheckName();
        ActionButton.Click += (_, _) => OnActionButtonClick();
    }

    static IUserService User => Services.UserService;

    static Shop.CommonItemData? Ware => Wares.Find(Shop.CategoryType.Account, Shop.NAME_CHANGE_ID);

    static (string, object?) Price => ("price", Wares.Figures(Ware?.USD ?? 0));

    /// <summary>
    /// True if a change is owned, or if money is taken and the ware has an offer in USD. Otherwise
    /// the field and the check button stay disabled.
    /// </summary>
    bool CanBeHad => ownsNameChange || (Wares.IsMoneyTaken && Ware?.OfferIn(CurrencyType.USD) is not null);

    string NewName => NameField.Trimmed;

    protected override void Start()
    {
        CurrentNameLabel.Text = l10n("GUI_NAME_CHANGE_CURRENTLY", ("name", Markup.Defuse(User.UserInfo.Username)));
        TitleLabel.Text = l10n(ownsNameChange ? "GUI_NAME_CHANGE_TITLE" : "GUI_NAME_CHANGE_PURCHASE");
        ActionButton.Content = ownsNameChange ? l10n("GUI_NAME_CHANGE_BUTTON") : l10n("GUI_NAME_CHANGE_BUY_BUTTON", Price);
        (CloseButton.IsVisible, NameField.IsEnabled) = (!isNameChangeRequired, CanBeHad);
        Listen(User.OnCheckUsernameResult, HandleOnCheckUsernameResult);
        Listen(User.OnNameChangeResult, HandleOnNameChangeResult);
        StartOver();
        // Comes after StartOver, which would overwrite the notice that the name is being sent, and
        // after the listeners, so that the answer is heard.
        if (isJustPurchased && UserName.HasGoodLength(NewName)) RequestNameChange();
        FocusSoon(NameField);
    }

    /// <summary>
    /// Escape counts as handled even when the popup has to stay open, so the key goes no further.
    /// </summary>
    protected override bool HandleEscape()
    {
        if (!isNameChangeRequired) Close();
        return true;
    }

    /// <summary>
    /// The first Enter checks the name, and once it is found to be free the next one uses or buys
    /// it.
    /// </summary>
    protected override bool HandleEnter()
    {
        if (ActionButton.IsEnabled) OnActionButtonClick();
        else if (CheckNameButton.IsEnabled) CheckName();
        return true;
    }

    void StartOver()
    {
        // Remembered here, so that the handler for typing can tell a real change from none. The
        // action button goes off because a check holds only for the name it was made for.
        typedName = NewName;
        (CheckNameButton.IsEnabled, ActionButton.IsEnabled) = (CanBeHad && !changing.IsPending && UserName.HasGoodLength(NewName), false);
        if (CanBeHad) Instruct("GUI_NAME_CHANGE_RULES", "Faded", glyph: null);
        else Instruct("GUI_SHOP_NO_STORE", "Brick", "close");
    }

    void CheckName()
    {
        // An earlier positive answer must not stay usable while a new check is under way.
        ActionButton.IsEnabled = false;
        if (Services.NetworkService.VerifySocketConnection()) User.CheckUserNameAvailability(NewName);
    }

    void HandleOnCheckUsernameResult(string name, bool isAvailable)
    {
        Logger.Log($"Username {name} is available?: {isAvailable}");
        // The player has typed on since.
        if (name != NewName) return;
        ActionButton.IsEnabled = isAvailable;
        if (!isAvailable) Instruct("GUI_ACCOUNT_NAME_NOT_AVAILABLE", "Brick", "close");
        else Instruct(ownsNameChange ? "GUI_ACCOUNT_NAME_AVAILABLE_USE" : "GUI_ACCOUNT_NAME_AVAILABLE_BUY", "Pine", "shop-owned");
        PlaySound(isAvailable ? CommonSound.Fanfare : CommonSound.Error);
    }

    void OnActionButtonClick()
    {
        if (ownsNameChange) RequestNameChange();
        else AskToBuy();
    }

    void AskToBuy() => ShowDialog(Presets[Preset.YES_NO] with
    {
        title = l10n("GUI_NAME_CHANGE_PURCHASE"),
        message = l10n("GUI_ACCOUNT_NAME_CHANGE_FOR_USD", Price),
        button1Details = new(DialogDetails.Button.YES, "GUI_SHOP_BUY_ITEM"),
        button2Details = new(DialogDetails.Button.NO, "GUI_CANCEL"),
    }).AutoClose().OnButtonActivated.Listen(answer =>
    {
        if (answer != DialogDetails.Button.YES) return;
        // Stored before the purchase, because this popup closes and the next one reads the name
        // from here.
        User.RequestedNewAccountName = NewName;
        Close();
        if (Services.NetworkService.VerifySocketConnection()) Services.ShopService.PurchaseStoreProduct(Ware!.USDProductId, 1);
    });

    void RequestNameChange()
    {
        User.RequestedNewAccountName = NewName;
        // Pending until HandleOnNameChangeResult settles it; StartOver keeps the check button
        // disabled for that long.
        changing.Send(() => User.ChangeUserName(NewName));
        Instruct("GUI_NAME_CHANGE_SUBMITTING_NAME_CHANGE", "Faded", "sands-of-time");
    }

    void HandleOnNameChangeResult(NameChangeResultCode result)
    {
        var isChanged = result == NameChangeResultCode.Success;
        var key = result switch
        {
            NameChangeResultCode.Success => "GUI_ACCOUNT_NAME_SUCCESSFULLY_CHANGED",
            NameChangeResultCode.NameUnavailable => "GUI_ACCOUNT_NAME_CHANGE_FAILED",
            NameChangeResultCode.DoesNotOwnNameChange => "GUI_ACCOUNT_NAME_NO_PURCHASE_OR_FLAG",
            _ => "GUI_ACCOUNT_NAME_UNRECOGNIZED_RESPONSE",
        };
        // A number outside the enum still gets the message for an unrecognized response, and is
        // logged as well.
        if (!Enum.IsDefined(result)) Logger.LogError($"Unhandled NameChangeResult: {result}");
        // Settled before StartOver, which reads IsPending and would otherwise leave the check
        // button disabled.
        changing.Settle();
        StartOver();
        PlaySound(isChanged ? CommonSound.Fanfare : CommonSound.Error);
        var message = l10n(key, ("name", Markup.Defuse(User.UserInfo.Username)));
        this.Tell("", message, isChanged ? IconType.TICK : IconType.ERROR);
        // After a failure the popup stays open, so that another name can be tried.
        if (isChanged) Close();
    }

    /// <summary>
    /// The name is passed for every key, whether or not its text uses it. Text and image share one
    /// colour, and a null glyph hides the image.
    /// </summary>
    void Instruct(string key, string colour, string? glyph)
    {
        InstructionLabel.Text = l10n(key, ("name", Markup.Defuse(NewName)));
        InstructionLabel.Foreground = StateImage.Background = Palette.Brush(colour);
        (StateImage.Glyph, StateImage.IsVisible) = (glyph, glyph is not null);
    }
}
