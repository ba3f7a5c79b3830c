/*
 * Ties the controls of a settings panel to the stored preferences in both directions. The Offer
 * methods register a refresher, which copies a setting into its control, and a handler, which
 * writes the player's change back to the setting. Start runs the refreshers once, then again when
 * the user service reports settings received or changed, or when the UI language changes. A
 * reported change also starts a short delay before saving. Buttons for help, reload and closing
 * raise signals or open pages, and leave the rest to the listeners.
 */
namespace Hollowmere.Game;

/// <summary>
/// The settings of both layouts. It hands each change to its <see cref="Setting{T}"/>, and acts on none: whoever depends on a setting
/// listens to it. All are saved when the player has paused, and when the panel goes.
/// </summary>
public partial class BaseSettingsController : UIController
{
    const double PauseSeconds = 0.1;

    /// <summary>
    /// Run in the order of adding, so those of this constructor come before those that a derived
    /// constructor adds.
    /// </summary>
    readonly List<Action> refreshers = [];
    /// <summary>
    /// The save that is still waiting, or the last one that ran; null until the first change.
    /// </summary>
    Routine? saving;

    public BaseSettingsController()
    {
        // Sets the named controls used below, so nothing can be offered before it.
        InitializeComponent();
        OfferVolume(MusicVolumeSlider, MusicEnabledToggle, Preferences.MusicVolume, Preferences.MusicMuted);
        OfferVolume(SoundEffectsVolumeSlider, SoundEffectsEnabledToggle, Preferences.SoundEffectsVolume, Preferences.SoundEffectsMuted);
        // The thumb's event bubbles up to the slider, so the sound plays once when a drag ends and
        // not at every step of it.
        SoundEffectsVolumeSlider.AddHandler(Avalonia.Controls.Primitives.Thumb.DragCompletedEvent, (_, _) => PlaySound(ButtonClicks.Sound));
        Offer(PlayerNumbersEnabledToggle, Preferences.PlayerNumbersEnabled);
        Offer(ExtendedPlayerNumbersEnabledToggle, Preferences.ExtendedPlayerNumbersEnabled);
        Offer(ChatFilterEnabledToggle, Preferences.ChatFilterEnabled);
        Offer(TagIconsEnabledToggle, Preferences.TagIconsNextToNameEnabled);
        Offer(HideCustomizationsEnabledToggle, Preferences.HideCustomizationsEnabled);
        Offer(ClassicSkinsOnlyEnabledToggle, Preferences.ClassicSkinsOnlyEnabled);
        Offer(HidePetsEnabledToggle, Preferences.HidePetsEnabled);
        Offer(DisplaySteamPopupToggle, Preferences.DisplaySteamPromoPopup);
        Offer(EnvironmentalEffectsEnabledToggle, Preferences.EnvironmentalEffectsEnabled);
        Offer(ToasterEnabledToggle, Preferences.ToasterEnabled);
        Offer(BugReportingEnabledToggle, Preferences.BugReportingEnabled);
        Offer(FontSizeDropdown, () => Preferences.FontSize.Value, Preferences.FontSize.Set);
        Offer(TutorialBehaviorDropdown, () => Preferences.TutorialBehavior.Value, Preferences.TutorialBehavior.Set);
        OfferLanguages(UILanguageDropdown, language => language.Active, Localization.GetUILanguageId, SetUILanguage);
        OfferLanguages(QueueLanguageDropdown, language => language.QueueActive, Localization.GetQueueLanguageId, SetQueueLanguage);
        OfferHelp();
        CloseSettingsButton.Click += (_, _) => OnRequestClose.Raise();
        ViewRolesButton.Click += (_, _) => OnRequestCloseBurgerMenuAndShowRoleLibrary.Raise();
    }

    public Signal OnRequestClose { get; } = new();
    public Signal OnRequestReload { get; } = new();
    public Signal OnRequestBugReport { get; } = new();
    public Signal OnRequestCloseBurgerMenuAndShowRoleLibrary { get; } = new();

    protected static Preferences Preferences => Services.UserService.Preferences;

    static ILocalizationService Localization => Services.LocalizationService;

    protected override void Start()
    {
        var atGate = Services.ApplicationService.CurrentScene == Scene.Login;
        var atHome = Services.ApplicationService.CurrentScene == Scene.Home;
        UILanguageRow.IsVisible = atGate;
        // && binds tighter than ||, so the party and the ranked queue matter only at home; at the
        // login scene the row shows regardless.
        QueueLanguageRow.IsVisible = atGate || atHome && !Services.FriendService.InParty && !Services.LobbyService.IsInRankedQueue;
        ViewRolesPanel.IsVisible = atHome;
        SteamPopupRow.IsVisible = Root.PlatformConfig.IsSteamPlatform();
        // Fills the controls from what is already stored, since the signals below tell only of
        // later news.
        RefreshSettings();
        Listen(Services.UserService.OnUserSettingsInformationReceived, RefreshSettings);
        Listen(Services.UserService.OnUserSettingsChanged, RefreshSettings);
        Listen(Localization.OnUILanguageChanged, RefreshSettings);
        Listen(Services.UserService.OnUserSettingsChanged, SaveSoon);
        // A change made in the last 0.1 seconds may still be waiting for its save when the panel
        // goes; this writes it.
        Lifetime.Register(Services.UserService.SaveSettings);
    }

    protected virtual void RefreshSettings() => refreshers.ForEach(refresh => refresh());

    protected void Offer(ToggleSwitch toggle, Setting<bool> setting, bool meansOn = true)
    {
        // Comparing with meansOn turns the value round where needed: a muted setting of true with
        // meansOn false gives an unchecked toggle, and unchecking the toggle stores true again.
        refreshers.Add(() => toggle.IsChecked = setting.Value == meansOn);
        toggle.IsCheckedChanged += (_, _) => setting.Set(toggle.IsChecked == meansOn);
    }

    protected void Offer(Slider slider, Setting<float> setting)
    {
        refreshers.Add(() => slider.Value = setting.Value);
        // Anything under 0.01 is stored as exactly 0, so 0.004 becomes silence while 0.01 stays as
        // it is.
        slider.ValueChanged += (_, _) => setting.Set(slider.Value < 0.01 ? 0 : (float)slider.Value);
    }

    /// <summary>Saves after a pause, so that dragging a slider saves once.</summary>
    void SaveSoon()
    {
        // Drops the save still waiting, so the delay counts from the latest change.
        saving?.Stop();
        saving = After(PauseSeconds, Services.UserService.SaveSettings);
    }

    void Offer(ComboBox dropdown, Func<int> chosen, Action<int> choose)
    {
        refreshers.Add(() => dropdown.SelectedIndex = chosen());
        dropdown.SelectionChanged += (_, _) =>
        {
            // The index is -1 while nothing is selected, which is no choice. An index equal to the
            // stored one comes from a refresh, or repeats the choice, and is not written back.
            if (dropdown.SelectedIndex >= 0 && dropdown.SelectedIndex != chosen()) choose(dropdown.SelectedIndex);
        };
    }

    /// <summary>
    /// Muting leaves the stored volume alone and only disables the slider, so the old level is
    /// there when sound returns. The slider's state changes with the next refresh, not in the
    /// toggle's own handler.
    /// </summary>
    void OfferVolume(Slider slider, ToggleSwitch toggle, Setting<float> volume, Setting<bool> muted)
    {
        Offer(toggle, muted, meansOn: false);
        Offer(slider, volume);
        refreshers.Add(() => slider.IsEnabled = !muted.Value);
    }

    void OfferLanguages(ComboBox dropdown, Predicate<GameLanguageData> isOffered, Func<int> chosenId, Action<int> chooseId)
    {
        // This list is fixed at construction and shared by the names and both lookups below, so a
        // position in the dropdown is also a position in the list.
        var languages = Localization.GetAllGameLanguageData().FindAll(isOffered);
        dropdown.ItemsSource = languages.ConvertAll(language => language.Name);
        // With offered ids 1, 4 and 7, a stored 4 selects position 1, and picking position 2
        // chooses id 7. A stored id that is not offered gives -1, which clears the selection.
        Offer(dropdown, () => languages.FindIndex(language => language.id == chosenId()), position => chooseId(languages[position].id));
    }

    void SetUILanguage(int id)
    {
        Logger.Log($"SettingsController: Update UI Language to: {id}");
        Preferences.UILanguage.Set(id);
    }

    static void SetQueueLanguage(int id)
    {
        Localization.SetQueueLanguage(id);
        // Stores the id that the service reports after the change, not the one asked for, so the
        // preference agrees with the service.
        Preferences.QueueLanguage.Set(Localization.GetQueueLanguageId());
    }

    void OfferHelp()
    {
        var platform = Root.PlatformConfig;
        Link(FacebookPageButton, "GUI_URL_FACEBOOK");
        Link(YouTubePageButton, "GUI_URL_YOUTUBE");
        Link(TwitterPageButton, "GUI_URL_TWITTER");
        Link(SteamPageButton, "GUI_URL_STEAM");
        Link(HelpButton, "GUI_URL_VIEW_HELP");
        Link(ReportBugButton, platform.IsSteamPlatform() ? "GUI_URL_STEAM_REPORT_BUG"
            : platform.IsWebPlatform() ? "GUI_URL_WEB_REPORT_BUG" : "GUI_URL_REPORT_BUG");
        Link(ConfirmEmailButton, "GUI_URL_CONFIRM_EMAIL");
        Link(DeleteAccountButton, "GUI_URL_DELETE_ACCT");
        BugLetterButton.Click += (_, _) => OnRequestBugReport.Raise();
        ReloadButton.IsVisible = !platform.IsWebPlatform() && !platform.IsSteamPlatform();
        ReloadButton.Click += (_, _) => OnRequestReload.Raise();
        ClearPlayerPrefsButton.Click += (_, _) => this.Ask(
            l10n("GUI_SETTINGS_CLEAR_PLAYER_PREFS_TITLE"), l10n("GUI_SETTINGS_CLEAR_PLAYER_PREFS_BLURB"),
            Services.UserService.ClearStoredSettings);

        void Link(Button button, string addressKey) => button.Click += (_, _) => this.OpenExternalPage(addressKey);
    }
}
