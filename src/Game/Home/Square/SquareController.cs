using Avalonia.Markup.Xaml.MarkupExtensions;
using static Hollowmere.Game.HomeSceneController;

namespace Hollowmere.Game;

/// <summary>The square by evening, from which all other views are reached. The player's puppet stands in the playhouse.</summary>
public sealed partial class SquareController : HomeViewController
{
    public SquareController()
    {
        InitializeComponent();
        PlayButton.Click += (_, _) => Scene.PlayHandler();
        PlayButton.PointerEntered += (_, _) => Stir();
        CustomizationButton.Click += (_, _) => Scene.MenuHandler(View.Customization);
        ShopButton.Click += (_, _) => Scene.MenuHandler(View.Shop);
        RoleLibraryButton.Click += (_, _) => Scene.MenuHandler(View.RoleLibrary);
        AchievementsButton.Click += (_, _) => Scene.MenuHandler(View.Achievements);
        StatisticsButton.Click += (_, _) => Scene.MenuHandler(View.Statistics);
        CauldronButton.Click += (_, _) => Scene.MenuHandler(View.Cauldron);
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
        FocusSoon(PlayButton);
    }

    protected override bool HandleEnter()
    {
        PlaySound(ButtonClicks.Sound);
        Scene.PlayHandler();
        return true;
    }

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
