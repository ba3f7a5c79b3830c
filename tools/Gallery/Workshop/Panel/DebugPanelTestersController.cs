/*
 * Gives each popup a button that opens it with values typed or chosen here. Most handlers check
 * their input, log what they do and call Open, which finds the front scene, plays the click and
 * shows the popup there. Open returns null when there is no such scene, so handlers that go on to
 * use the popup check for that first. The Steam popups also get listeners that react to what is
 * clicked in them.
 */
using static Hollowmere.Game.SteamLinkPopupController;

namespace Hollowmere.Gallery;

/// <summary>Opens the game's own popups with typed values, over whichever scene is in front.</summary>
public sealed partial class DebugPanelTestersController : UIController
{
    /// <summary>The position is the group's id.</summary>
    static readonly string[] WinningGroups =
    [
        "Select Winning Group", "Town", "Mafia", "SerialKiller", "Arsonist", "Witch", "Amnesiac", "Executioner", "Survivor", "Neutrals",
        "Jester", "Werewolf", "Vampire", "Vethra", "Plaguebearer", "Pestilence", "Juggernaut", "Guardian Angel", "Pirate", "Lovers",
    ];

    readonly SceneHost stage;
    /// <summary>
    /// Kept in the dropdown's order, so that an index leads to an id.
    /// </summary>
    List<int> achievementIds = [];

    public DebugPanelTestersController(SceneHost stage)
    {
        InitializeComponent();
        this.stage = stage;
        // Attached before Start selects the first entry, so that selection already fills in the
        // description.
        AchievementsDropdown.SelectionChanged += (_, _) => AchievementDescText.Text = l10n($"GUI_ACHIEVEMENT_DESC{AchievementId}");
        RAFGrantButton.Click += (_, _) => HandleClickTestRAFGrantPopup();
        ShareAchievementButton.Click += (_, _) => HandleClickTestShareAchievementPopup();
        ShareWinButton.Click += (_, _) => HandleClickTestShareWinPopup();
        NameChangeButton.Click += (_, _) => HandleClickTestNameChangePopup();
        ChangePasswordButton.Click += (_, _) => HandleClickTestChangePasswordPopup();
        UpdatePasswordButton.Click += (_, _) => HandleClickTestUpdatePasswordPopup();
        PingButton.Click += (_, _) => HandleClickTestPing();
        SteamLinkButton.Click += (_, _) => ShowSteamLinkPopup(PermissionLevel.Classic);
        SteamVethraLinkButton.Click += (_, _) => ShowSteamLinkPopup(PermissionLevel.Vethra);
        SteamPromoButton.Click += (_, _) => HandleClickTestSteamPromoPopup();
        SteamAchievementsButton.Click += (_, _) => Logger.LogWarning("Not on Steam Platform. Cannot print Steam achievements to console.");
    }

    static IUserService User => Services.UserService;

    /// <summary>
    /// With nothing selected the index is -1, and the id falls back to 0.
    /// </summary>
    int AchievementId => achievementIds.ElementAtOrDefault(AchievementsDropdown.SelectedIndex);

    protected override void Start()
    {
        (WinningGroupsDropdown.ItemsSource, WinningGroupsDropdown.SelectedIndex) = (WinningGroups, 0);
        var achievements = Services.AchievementService.GetAchievements();
        // Sorted before ids and titles are taken from it, so both follow the same order: ids 12, 3
        // and 7 become 3, 7 and 12, and index 1 means achievement 7.
        achievements.Sort((one, other) => one.id.CompareTo(other.id));
        achievementIds = achievements.ConvertAll(one => one.id);
        AchievementsDropdown.ItemsSource = achievementIds.ConvertAll(id => l10n($"GUI_ACHIEVEMENT_TITLE{id}"));
        AchievementsDropdown.SelectedIndex = 0;
    }

    void HandleClickTestRAFGrantPopup()
    {
        Logger.Log($"Testing Refer a Friend Grant type: {RAFType.Text}");
        // Text that is no number fails the first test, and 0 or 9 the second; 1 and 8 still pass.
        if (!int.TryParse(RAFType.Text, out var type) || type is < 1 or > 8) Logger.LogWarning("Please enter a value between 1 and 8.");
        else Open("referAFriendPopup", _ => new ReferAFriendPopupController(new(type, TownPointsAwarded: 1300)));
    }

    void HandleClickTestShareAchievementPopup()
    {
        Logger.Log($"Testing Share Achievement type: {AchievementsDropdown.Name}");
        Open("shareAchievementPopup", _ => new ShareAchievementPopupController(AchievementId));
    }

    void HandleClickTestShareWinPopup()
    {
        Logger.Log("Testing Share Win");
        // Index 0 is the prompt and -1 means no selection. Beyond these the index is the group's
        // id, so Mafia gives 2.
        if (WinningGroupsDropdown.SelectedIndex <= 0) Logger.LogWarning("Please select a winning group.");
        else Open("shareWinPopup", _ => new ShareWinPopupController(WinningGroupsDropdown.SelectedIndex));
    }

    void HandleClickTestNameChangePopup()
    {
        Logger.Log("Testing Name Change Popup");
        // An untouched field may hold null, which counts as empty text.
        var typed = RequestedNameInput.Text ?? "";
        User.RequestedNewAccountName = typed.Trim();
        // The popup is opened with the item already in the inventory, and the item stays there
        // afterwards.
        User.Inventory.AddIfNotOwned(ItemType.AccountItem, Shop.NAME_CHANGE_ID);
        // Three typed characters or more make it act as just purchased: "abc" does, "ab" does not.
        Open("nameChangePopup", _ => new NameChangePopupController(isJustPurchased: typed.Length > 2, isNameChangeRequired: false));
    }

    void HandleClickTestChangePasswordPopup()
    {
        Logger.Log("Testing Change Password Popup");
        Open("changePasswordPopup", _ => new ChangePasswordPopupController());
    }

    void HandleClickTestUpdatePasswordPopup()
    {
        Logger.Log("Testing Update Password Popup");
        // This popup needs the scene it opens on, which is why Open passes the scene to the
        // function that creates it.
        Open("updatePasswordPopup",
            scene => new UpdatePasswordPopupController(User.UserInfo.Username, new(scene, Services.NetworkService)));
    }

    void HandleClickTestPing()
    {
        Logger.Log("Testing Ping");
        Services.NetworkService.VerifySocketConnection();
    }

    void ShowSteamLinkPopup(PermissionLevel brand)
    {
        if (Open("SteamLinkPopup", _ => new SteamLinkPopupController(brand, showDontShowAgainCheckbox: true)) is not { } popup) return;
        popup.OnButtonActivated.Listen((button, isChecked) =>
        {
            // Help leaves the popup open beneath the help page; each other answer closes it.
            if (button != ButtonSelection.HELP) popup.Close();
            var name = button switch
            {
                ButtonSelection.HELP => "Help", ButtonSelection.NO => "No", ButtonSelection.YES => "Yes", _ => "Close",
            };
            Logger.Log($"User clicked the {name} button. Checkbox is {isChecked}");
            // The front scene is looked up again, since it may have changed between opening the
            // popup and the click.
            if (button == ButtonSelection.HELP) FrontScene("SteamLinkPopup")?.ShowPopup(new SteamLinkHelpPopupController());
        });
    }

    void HandleClickTestSteamPromoPopup()
    {
        if (Open("SteamPromoPopup", _ => new XmlAssetPopup()) is not { } page) return;
        page.ShowPopup("XMLData/XMLAssetPopups/SteamPromo.xml", showPreloadProgressBar: true);
        page.OnXmlAssetAction.Listen((action, _) =>
        {
            if (action == "navigateToUrl") ShowStorePage();
            // Following the link also closes the page, after the store has been asked for. An
            // unknown action leaves it open and is logged.
            if (action is XmlAssetPopup.CloseAction or "navigateToUrl") page.Close();
            else Logger.LogWarning($"Unrecognized action: {action}");
        });
    }

    void ShowStorePage()
    {
        if (Root.PlatformConfig.IsSteamPlatform()) Services.SteamService.ShowSteamStoreAppPage();
        else Logger.LogWarning("Cannot navigate to Steam Store. Not on Steam platform.");
    }

    T? Open<T>(string popupName, Func<UIController, T> create) where T : Controller
    {
        // Looked up first, so without a scene there is no sound and the popup is not even created.
        // FrontScene has logged the warning by then.
        if (FrontScene(popupName) is not { } scene) return null;
        PlaySound(ButtonClicks.Sound);
        return scene.ShowPopup(create(scene));
    }

    UIController? FrontScene(string popupName)
    {
        // Compares parents, so the scene found is the first UIController that shares its parent
        // with the stage's front.
        var scene = stage.Scenes.OfType<UIController>().FirstOrDefault(each => each.Parent == stage.Front?.Parent);
        if (scene is null) Logger.LogWarning($"Unable to find target canvas to parent to {popupName}.");
        return scene;
    }
}
