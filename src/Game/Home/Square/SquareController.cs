using Avalonia.Markup.Xaml.MarkupExtensions;
using static Hollowmere.Game.HomeSceneController;

namespace Hollowmere.Game;

/// <summary>The square by evening, from which all other views are reached. The player's puppet stands in the playhouse.</summary>
public sealed partial class SquareController : HomeViewController
{
    readonly Action play;

    public SquareController(Action<View> visit, Action play, Action showProfile)
    {
        InitializeComponent();
        this.play = play;
        PlayButton.Click += (_, _) => play();
        PlayButton.PointerEntered += (_, _) => Stir();
        CustomizationButton.Click += (_, _) => visit(View.Customization);
        ShopButton.Click += (_, _) => visit(View.Shop);
        RoleLibraryButton.Click += (_, _) => visit(View.RoleLibrary);
        AchievementsButton.Click += (_, _) => visit(View.Achievements);
        StatisticsButton.Click += (_, _) => visit(View.Statistics);
        CauldronButton.Click += (_, _) => visit(View.Cauldron);
        ReferAFriendButton.Click += (_, _) => showProfile();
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
        play();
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
