/*
 * Lets a developer log in, join a lobby, create a party and try out promotions from one panel.
 * Start fills the two dropdowns from lists kept in the same order, so a selected index leads back
 * to its entry. Joining a lobby takes two steps: the login is sent, and JoinFromHome goes on once
 * the home scene has loaded.
 */
using System.Globalization;

namespace Hollowmere.Gallery;

/// <summary>Logs in, also straight into a lobby; makes a party; tries promotions. It stores no credentials.</summary>
public sealed partial class DebugPanelController : UIController
{
    List<GameMode> gameModeList = [];
    List<IPromotionService.PromotionInfo> promoList = [];

    public DebugPanelController()
    {
        InitializeComponent();
        LoginButton.Click += (_, _) => HandleClickLogin();
        LoginToLobbyButton.Click += (_, _) => HandleClickLoginToLobby();
        CreatePartyButton.Click += (_, _) => Services.FriendService.CreateParty();
        ShowPromoButton.Click += (_, _) => HandleClickShowPromo();
        RequestPromoButton.Click += (_, _) => HandleClickRequestPromo();
    }

    /// <summary>A position in the list, not an id.</summary>
    int GameMode => GameModeDropdown.SelectedIndex;

    /// <summary>The empty last option stands for a design that the catalogue lacks.</summary>
    int PromotionId =>
        promoList.ElementAtOrDefault(PromoDropdown.SelectedIndex)?.id ?? promoList.Select(each => each.id).Append(0).Max() + 1;

    protected override void Start()
    {
        gameModeList = [.. Services.GameRulesService.GetGameRules().GameModes.Values];
        (GameModeDropdown.ItemsSource, GameModeDropdown.SelectedIndex) = (gameModeList.ConvertAll(mode => mode.Label), 1);
        // The dropdown gets one option more than this list, so its last index finds no entry. With
        // ids 3 and 7 PromotionId then gives 8, and with no promotions 1.
        promoList = Services.PromotionsService.GetPromotions();
        (PromoDropdown.ItemsSource, PromoDropdown.SelectedIndex) = (promoList.Select(design => design.name).Append("").ToList(), 0);
    }

    void HandleClickLogin() => Services.UserService.LogInAsTester(UsernameField.Text, PasswordField.Text);

    void HandleClickLoginToLobby()
    {
        // Listens before logging in, so that the home scene cannot load unnoticed.
        Listen(Services.ApplicationService.OnSceneLoaded, JoinFromHome);
        HandleClickLogin();
    }

    void JoinFromHome(Scene scene)
    {
        // Other scenes may load on the way; the listener stays until Home comes.
        if (scene != Scene.Home) return;
        if (gameModeList.ElementAtOrDefault(GameMode) is { } mode) Services.LobbyService.JoinGame(mode.Id);
        // Makes the join happen once. Otherwise each later return to Home would join a game again.
        Services.ApplicationService.OnSceneLoaded.Forget(JoinFromHome);
        Root.Machine.Settings.SetInt("DebugPanel.GameMode", GameMode);
    }

    void HandleClickShowPromo()
    {
        Logger.Log($"HandleClickShowPromo {PromotionId}");
        // The checks run in order, and the first that fails logs its warning and ends the attempt.
        // IsFinite is needed because TryParse also accepts NaN and infinity.
        if (!Services.UserService.IsLoggedIn) Logger.LogWarning("Must be logged in for the Promo Tester to function correctly.");
        else if (!float.TryParse(DiscountField.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var percent)
            || !float.IsFinite(percent) || !int.TryParse(DurationField.Text, CultureInfo.InvariantCulture, out var seconds))
            Logger.LogWarning("The discount must be a number, and the duration a whole one.");
        else
        {
            // Raised locally, without asking the server. The typed percentage becomes a fraction:
            // 25 gives 0.25.
            Services.PromotionsService.OnPromotionReceived.Raise(new(PromotionId, 0, percent * 0.01f, seconds, ProductId: ""));
            IsVisible = false;
        }
    }

    void HandleClickRequestPromo()
    {
        Logger.Log($"HandleClickRequestPromo {PromotionId}");
        // Unlike the button that shows a promotion, this sends the id to the server as text.
        Services.ChatService.SendSystemCommand(Client.SystemCommandId.RequestPromotion, $"{PromotionId}");
    }
}
