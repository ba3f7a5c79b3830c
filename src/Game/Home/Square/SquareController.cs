using Avalonia.Markup.Xaml.MarkupExtensions;
using static Hollowmere.Game.HomeSceneController;

namespace Hollowmere.Game;

/// <summary>The square by evening, from which all other views are reached. The player's puppet stands in the playhouse.</summary>
public sealed partial class SquareController : HomeViewController
{
    readonly Action<View> showView;

    public SquareController(Action<View> showView)
    {
        InitializeComponent();
        this.showView = showView;
        PlayButton.Click += (_, _) => PlayHandler();
        PlayButton.PointerEntered += (_, _) => Stir();
        RankedQueue.OnWaitingChanged.Listen(LabelPlayButton);
    }

    public override void SetActive(bool show)
    {
        base.SetActive(show);
        if (!show) return;
        ShowPlayer();
        FocusSoon(PlayButton);
    }

    protected override void Start()
    {
        Listen(Services.UserService.OnSelectionsReceived, _ => ShowPlayer());
        Listen(Services.UserService.OnUserInformationChanged, _ => ShowPlayer());
        Listen(Services.UserService.OnNameChangeResult, _ => ShowPlayer());
        LabelPlayButton();
    }

    protected override bool HandleEnter()
    {
        PlaySound(ButtonClicks.Sound);
        PlayHandler();
        return true;
    }

    void PlayHandler()
    {
        if (!RankedQueue.IsWaiting) showView(View.GameModeSelect);
        else RankedQueue.AskToLeave("GUI_RANKED_EXIT_QUEUE_TITLE", "GUI_RANKED_EXIT_QUEUE_MESSAGE", Services.LobbyService.LeaveRankedQueue);
    }

    void LabelPlayButton() =>
        PlayButton[!ContentProperty] = new DynamicResourceExtension(RankedQueue.IsWaiting ? "GUI_RANKED_QUEUE" : "GUI_PLAY_BUTTON");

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
