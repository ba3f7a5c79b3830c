using Avalonia.Controls.Primitives;
using Avalonia.LogicalTree;

namespace Hollowmere.Game;

/// <summary>Language, volumes, full screen, and the two ways out. A change works at once and is saved when the menu goes.</summary>
public sealed partial class MenuPopupController : UIController
{
    readonly Controller opener;

    public MenuPopupController(Controller opener)
    {
        InitializeComponent();
        this.opener = opener;
        ResumeButton.Click += (_, _) => Close();
        BugButton.Click += (_, _) => ReportBug();
        LogOutButton.Click += (_, _) => this.Ask(l10n("GUI_LOGOUT_Q"), l10n("GUI_LOGOUT_MSG"), LogOut);
        QuitButton.Click += (_, _) => this.Ask(l10n("GUI_EXIT_QUORV"), l10n("GUI_ARE_YOU_SURE_EXIT"), () => Window.Close());
        SoundVolume.AddHandler(Thumb.DragCompletedEvent, (_, _) => PlaySound(ButtonClicks.Sound));
    }

    static Preferences Preferences => Services.UserService.Preferences;

    Window Window => this.FindLogicalAncestorOfType<Window>()!;

    protected override void Start()
    {
        OfferLanguages();
        OfferVolume(MusicVolume, Preferences.MusicVolume, Preferences.MusicMuted);
        OfferVolume(SoundVolume, Preferences.SoundEffectsVolume, Preferences.SoundEffectsMuted);
        OfferFullScreen(Window);
        LogOutButton.IsVisible = Services.UserService.IsLoggedIn;
        Lifetime.Register(Services.UserService.SaveSettings);
        FocusSoon(ResumeButton);
    }

    protected override bool HandleEscape()
    {
        Close();
        return true;
    }

    void OfferLanguages()
    {
        foreach (var language in Services.LocalizationService.GetAllGameLanguageData().Where(language => language.Active))
        {
            var choice = new RadioButton { Name = $"Language{language.id}", Content = l10n(language.l10nTextKey) };
            choice.IsChecked = language.id == Services.LocalizationService.GetUILanguageId();
            choice.Click += (_, _) => Preferences.UILanguage.Set(language.id);
            Languages.Children.Add(choice);
        }
    }

    static void OfferVolume(Slider slider, Setting<float> volume, Setting<bool> muted)
    {
        slider.Value = muted.Value ? 0 : volume.Value;
        slider.ValueChanged += (_, _) =>
        {
            volume.Set((float)slider.Value);
            muted.Set(false);
        };
    }

    /// <summary>The switch follows the window, which can leave full screen by other means.</summary>
    void OfferFullScreen(Window window)
    {
        Follow(null, null);
        window.PropertyChanged += Follow;
        Lifetime.Register(() => window.PropertyChanged -= Follow);
        FullScreen.IsCheckedChanged += (_, _) =>
        {
            if (FullScreen.IsChecked != (window.WindowState == WindowState.FullScreen))
                window.WindowState = FullScreen.IsChecked == true ? WindowState.FullScreen : WindowState.Normal;
        };

        void Follow(object? sender, AvaloniaPropertyChangedEventArgs? change)
        {
            if (change is null || change.Property == Window.WindowStateProperty)
                FullScreen.IsChecked = window.WindowState == WindowState.FullScreen;
        }
    }

    /// <summary>The menu goes first: the report's picture is to show what lies under it.</summary>
    void ReportBug()
    {
        Close();
        Root.BugReports.CreateTestUserReport(opener);
    }

    void LogOut()
    {
        Logger.Log("User is logging out.");
        Close();
        Root.LeftLobbyDateTime = Clock.Now;
        Services.NetworkService.Disconnect(muteNotification: true);
        Services.ApplicationService.ShowScene(Scene.Login, runAsync: false);
    }
}
