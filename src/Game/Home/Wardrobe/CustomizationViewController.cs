namespace Hollowmere.Game;

/// <summary>
/// The wardrobe: the player in front of his house, between two cabinets. Each choice goes into the account's selections, and to the server,
/// at once; all of them go once more when the view leaves the stage, by whichever way.
/// </summary>
public sealed partial class CustomizationViewController : HomeViewController
{
    readonly Button[] scrollButtons;
    int? templateRole;

    public CustomizationViewController()
    {
        InitializeComponent();
        scrollButtons = [FirstScroll, SecondScroll, ThirdScroll];
        Menu.OnSelect.Listen(OnSelectCustomizationType);
        CharacterButton.Click += (_, _) => OnSelectCustomizationType(ItemType.Character);
        PetButton.Click += (_, _) => OnSelectCustomizationType(ItemType.Pet);
        HouseButton.Click += (_, _) => OnSelectCustomizationType(ItemType.House);
        BackgroundPreview.Tapped += (_, _) =>
        {
            PlaySound(ButtonClicks.Sound);
            OnSelectCustomizationType(ItemType.Background);
        };
        foreach (var button in scrollButtons.Append(ScrollsEditButton))
            button.Click += (_, _) => Open(new CustomizationScrollPopupController()).OnClosed.Listen(UpdateScrolls);
        WillTemplatesButton.Click += (_, _) => OnClickWillTemplatesButton();
        AccountButton.Click += (_, _) => Scene.PopupController.ShowProfilePopup();
        NameInput.TextChanged += (_, _) => User.Selections.inGameName = Sendable(NameInput.Text);
        NameInput.LostFocus += (_, _) =>
        {
            if (!Lifetime.IsCancellationRequested) OnEndEdit();
        };
    }

    static IUserService User => Services.UserService;

    public void OnSelectCustomizationType(ItemType type) =>
        Open(new CustomizationSelectionPopupController(type)).OnSelectCustomizationItem.Listen(OnCustomizationItemSelected);

    protected override void Start()
    {
        Listen(User.OnSelectionsReceived, _ =>
        {
            UpdateAll();
            Menu.Refresh();
        });
        // A scroll may be bought in the profile that opens over this view.
        Listen(User.OnInventoryUpdatedWithPurchaseResult, _ => UpdateScrolls());
        Lifetime.Register(OnEndEdit);
        UpdateAll();
    }

    protected override bool HandleEnter()
    {
        if (!NameInput.IsFocused) return false;
        OnEndEdit();
        NamePlate.Pop(from: 0.94);
        return true;
    }

    void OnCustomizationItemSelected(ItemType type, int id)
    {
        UpdatePreviews();
        SetLively(false);
        Menu.OnCustomizationItemSelected(type);
        Scene.Badge.Refresh();
        // A game can begin at any moment, and its lobby shows what the server knows by then. The line can break, too.
        User.SaveSelections();
    }

    void OnClickWillTemplatesButton()
    {
        var popup = Open(new CustomizationWillTemplatesPopupController(templateRole));
        popup.OnClosed.Listen(() => templateRole = popup.CurrentRole);
    }

    /// <summary>The popup does not outlast the view, after which nobody would save what is chosen in it.</summary>
    T Open<T>(T popup) where T : Controller
    {
        var leaving = Lifetime.Register(() => Clock.After(Wait.EndOfFrame, popup.Close, popup.Lifetime));
        popup.OnClosed.Listen(leaving.Dispose);
        popup.OnClosed.Listen(() => SetLively(true));
        SetLively(false);
        return ShowPopup(popup);
    }

    /// <summary>Behind a popup the puppets rest: each of their frames would have it painted anew.</summary>
    void SetLively(bool isLively)
    {
        foreach (var movie in (QuorvLWF[])[CharacterPreview.LWF, PetPreview.LWF])
        {
            movie.Looping = isLively;
            movie.GoTo(movie.CurrentFrame, play: isLively);
        }
    }

    /// <summary>Sends the name whenever its field is left, because the line can break before the player leaves the wardrobe.</summary>
    void OnEndEdit()
    {
        NameInput.Text = User.Selections.inGameName = Sendable(NameInput.Text);
        User.SaveSelections();
    }

    /// <summary>The name without commas, because the selections travel joined by commas, and without control characters.</summary>
    static string Sendable(string? name) => string.Concat((name ?? "").Where(letter => letter != ',' && !char.IsControl(letter)));

    void UpdateAll()
    {
        UpdatePreviews();
        UpdateScrolls();
        NameInput.Text = User.Selections.inGameName;
    }

    void UpdatePreviews()
    {
        BackgroundPreview.File = ItemType.Background.Chosen?.PreviewFile;
        var (house, character, pet) = (ItemType.House.Chosen, ItemType.Character.Chosen, ItemType.Pet.Chosen);
        HousePreview.File = house?.PreviewFile;
        CharacterPreview.File = character?.PreviewFile;
        PetPreview.File = pet?.PreviewFile;
        Place(HouseButton, house, house?.ScaleX);
        Place(Character, character, character?.ScaleY);
        Place(Pet, pet, pet?.ScaleY);
    }

    /// <summary>
    /// Scales and moves a preview as the catalogue says, starting from its usual size and place. The catalogue's offsets point up.
    /// </summary>
    static void Place(Control preview, ICustomizationData? item, float? width) => preview.RenderTransform = item is null ? null
        : new MatrixTransform(Matrix.CreateScale(SizeOr1(width), SizeOr1(item.ScaleY))
            * Matrix.CreateTranslation(item.PreviewOffsetX, -item.PreviewOffsetY));

    static double SizeOr1(float? size) => size is null or 0 ? 1 : size.Value;

    void UpdateScrolls()
    {
        foreach (var (button, id) in scrollButtons.Zip(User.Selections.scrolls))
        {
            var scroll = id == UserSelections.NO_SCROLL ? null : Services.CustomizationService.GetScrollData(id);
            ((CustomizationTile)button.Content!).Show(scroll);
            ToolTip.SetTip(button, scroll?.Name);
            button.IsVisible = scroll is not null;
            button.Classes.Set("spent", !User.Inventory.OwnsItem(ItemType.Scroll, id));
        }
    }
}
