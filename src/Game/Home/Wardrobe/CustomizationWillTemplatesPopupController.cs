namespace Hollowmere.Game;

/// <summary>
/// A will for each role, written beforehand and kept on this device; a match picks it up on its first day.
/// The text is saved when the role changes and when the popup leaves the stage, by whichever way.
/// </summary>
public sealed partial class CustomizationWillTemplatesPopupController : UIController
{
    const double SlideSeconds = 0.25, FocusSeconds = 0.5;

    static readonly Point Offstage = new(0, 680);

    readonly List<Role> roles = [.. Services.GameRulesService.GetGameRules().Roles.Values
        .Where(role => HasTemplate(role.Id))
        .OrderBy(role => !string.IsNullOrEmpty(role.Type)).ThenBy(role => role.Name, Alphabet.Order)];

    /// <param name="lastRole">The role at which the popup was closed the last time.</param>
    public CustomizationWillTemplatesPopupController(int? lastRole)
    {
        InitializeComponent();
        RoleDropdown.ItemsSource = roles.ConvertAll(role => l10n($"GUI_ROLE_{role.Id}"));
        RoleDropdown.SelectedIndex = Math.Max(0, roles.FindIndex(role => role.Id == lastRole));
        RoleDropdown.SelectionChanged += (_, _) =>
        {
            Save();
            LoadTemplate();
        };
        NameBlank.Click += (_, _) => WillTemplateInput.SelectedText = "%name%";
        RoleBlank.Click += (_, _) => WillTemplateInput.SelectedText = "%role%";
        CloseButton.Click += (_, _) => Hide();
    }

    public int CurrentRole { get; private set; } = -1;

    static StoredSettings Settings => Root.Machine.Settings;

    string Key => UserSettings.WILL_TEMPLATE_KEY_PREFIX + CurrentRole;

    protected override void Start()
    {
        PlayerNameLabel.Text = Services.UserService.UserInfo.Username;
        LoadTemplate();
        Lifetime.Register(Save);
        Desk.SlideTo(default, SlideSeconds, from: Offstage);
        if (!IsMobilePlatform) After(FocusSeconds, () => FocusSoon(WillTemplateInput));
    }

    protected override bool HandleEscape()
    {
        if (IsMobilePlatform) return false;
        Hide();
        return true;
    }

    /// <summary>Every real role, and the five kinds of role on which a match falls back.</summary>
    static bool HasTemplate(int id) => id is <= 32 or (>= 46 and <= RoleIds.VethraRandomTown)
        or RoleIds.VethraRandomMafia or RoleIds.VethraRandomNeutral or RoleIds.VethraAny;

    void LoadTemplate()
    {
        var role = roles[RoleDropdown.SelectedIndex];
        role.ShowOn(RoleCoin);
        CurrentRole = role.Id;
        if (!Settings.HasKey(Key)) Settings.SetString(Key, "");
        WillTemplateInput.Text = Settings.GetString(Key);
        WillTemplateInput.CaretIndex = WillTemplateInput.Text.Length;
    }

    void Save()
    {
        Settings.SetString(Key, WillTemplateInput.Text ?? "");
        Settings.Save();
    }

    void Hide()
    {
        Desk.SlideTo(Offstage, SlideSeconds);
        After(SlideSeconds, Close);
    }
}
