/*
 * Lets the host look through the modes of one brand and reports the button pressed through
 * OnButtonActivated. Start fills the view by Initialize; a change of selection in the list then
 * runs ShowSelection, which updates the card and the OK button. The choice can be read from
 * SelectedBrand and SelectedGameMode.
 */
namespace Hollowmere.Game;

/// <summary>The host picks another game. The popup has a brand of its own, and changes nothing by itself.</summary>
public sealed partial class PartyGameModeSelectPopupController : UIController
{
    readonly GameMode initialMode;

    public PartyGameModeSelectPopupController(GameMode mode)
    {
        InitializeComponent();
        initialMode = mode;
        GameTypeList.OnSelectionChanged.Listen(ShowSelection);
        ButtonOK.Click += (_, _) => OnButtonActivated.Raise(DialogDetails.Button.OK);
        ButtonCancel.Click += (_, _) => OnButtonActivated.Raise(DialogDetails.Button.CANCEL);
        SwitchToClassicButton.Click += (_, _) => Initialize(PermissionLevel.Classic, null);
    }

    public PermissionLevel SelectedBrand { get; private set; }

    public GameMode? SelectedGameMode => GameTypeList.SelectedMode;

    public Signal<int> OnButtonActivated { get; } = new();

    /// <summary>
    /// Without this call a button only raises the signal, and this class leaves the popup open.
    /// </summary>
    public PartyGameModeSelectPopupController AutoClose()
    {
        OnButtonActivated.Listen(_ => Close());
        return this;
    }

    protected override void Start()
    {
        Initialize(Services.UserService.CurrentBrand, initialMode);
        // Initialize must come first, since it decides whether the switch button is visible.
        if (SwitchToClassicButton.IsVisible) Run(GameModeSelectViewController.SpinArrows(SpinningImageRect));
    }

    protected override bool HandleEscape()
    {
        OnButtonActivated.Raise(DialogDetails.Button.CANCEL);
        return true;
    }

    protected override bool HandleEnter()
    {
        if (ButtonOK.IsEnabled) OnButtonActivated.Raise(DialogDetails.Button.OK);
        return true;
    }

    /// <summary>
    /// A null mode means that none is chosen yet, as after the switch to Classic; the list is then
    /// folded up.
    /// </summary>
    void Initialize(PermissionLevel brand, GameMode? mode)
    {
        SelectedBrand = brand;
        SwitchToClassicButton.IsVisible = brand == PermissionLevel.Vethra;
        Paper.Background = Palette.Brush(brand == PermissionLevel.Vethra ? "Nightshade" : "Brass");
        TintController.UpdateTintColors(brand, this);
        GameTypeList.Fill(brand, mode);
        if (mode is null) GameTypeList.FoldAll();
    }

    void ShowSelection()
    {
        Card.Show(GameTypeList.SelectedType, SelectedGameMode);
        // No mode or a locked one keeps OK disabled, and HandleEnter then raises nothing.
        ButtonOK.IsEnabled = SelectedGameMode is { } mode && !GameModeCard.IsLocked(mode);
    }
}
