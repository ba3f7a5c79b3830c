using Avalonia.Markup.Xaml.MarkupExtensions;
using static Hollowmere.Game.HomeSceneController;

namespace Hollowmere.Game;

/// <summary>The square by evening, from which all other views are reached. The player's puppet stands in the playhouse.</summary>
public sealed partial class SquareController : HomeViewController
{
    Control cameFrom;

    public SquareController()
    {
        InitializeComponent();
        cameFrom = PlayButton;
        PlayButton.Click += (_, _) => Scene.PlayHandler();
        PlayButton.PointerEntered += (_, _) => Stir();
        LeadTo(CustomizationButton, View.Customization);
        LeadTo(ShopButton, View.Shop);
        LeadTo(RoleLibraryButton, View.RoleLibrary);
        LeadTo(AchievementsButton, View.Achievements);
        LeadTo(StatisticsButton, View.Statistics);
        LeadTo(CauldronButton, View.Cauldron);
        ReferAFriendButton.Click += (_, _) => Scene.PopupController.ShowProfilePopup();
        News.ShowFeaturedItem = ware => Scene.PopupController.ShowPurchasePanel(ware);
        LabelPlayButton("GUI_PLAY_BUTTON");
    }

    public void LabelPlayButton(string key) => PlayButton[!ContentProperty] = new DynamicResourceExtension(key);

    protected override void Start()
    {
        Listen(Services.UserService.OnSelectionsReceived, _ => ShowPlayer());
        Listen(Services.UserService.OnUserInformationChanged, _ => ShowPlayer());
        Listen(Services.UserService.OnNameChangeResult, _ => ShowPlayer());
        ShowPlayer();
        FocusSoon(cameFrom);
        cameFrom = PlayButton;
    }

    protected override bool HandleEnter()
    {
        PlaySound(ButtonClicks.Sound);
        Scene.PlayHandler();
        return true;
    }

    /// <summary>
    /// Makes a stall open its view. Whoever opens it by keyboard finds the keyboard there again; after a click, it waits on the play
    /// button.
    /// </summary>
    void LeadTo(Button stall, View view) => stall.Click += (_, _) =>
    {
        if (stall.IsFocused) cameFrom = stall;
        Scene.MenuHandler(view);
    };

    void ShowPlayer()
    {
        var user = Services.UserService;
        NameLabel.Text = user.UserInfo.Username;
        Player.ShowCharacter(user.Selections.character);
        Pet.ShowPet(user.Selections.pet);
    }

    void Stir()
    {
        Player.Stir();
        Pet.Stir();
    }
}
