/*
 * Sends requests to the services from buttons and shows what comes back. No handler waits for a
 * reply: Start subscribes to the user and lobby events, and those fill the purse, the name and the
 * player list. The list is kept by hand, one row added for a join, one removed for a leave, and
 * emptied for a new lobby.
 */
namespace Hollowmere.Gallery;

/// <summary>The shortest way to a server: log in, see the purse, join a lobby and watch it fill, buy something.</summary>
public sealed partial class DebugServerViewController : UIController
{
    const string PREF_USERNAME = "__DEBUG__USERNAME", TestProduct = "30200600";

    public DebugServerViewController()
    {
        InitializeComponent();
        ServerLoginButton.Click += (_, _) => HandleLogin();
        JoinLobbyButton.Click += (_, _) => Services.LobbyService.JoinGame(GameModeIds.Classic);
        PurchaseProductButton.Click += (_, _) => HandlePurchaseProductClicked();
    }

    protected override void Start()
    {
        Listen(Services.UserService.OnUserInformationChanged, HandleOnUserInformationChanged);
        Listen(Services.LobbyService.OnUserJoinedLobby, (user, _) => PlayerListContainer.Items.Add(user.Username));
        Listen(Services.LobbyService.OnUserLeftLobby, HandleOnUserLeftLobby);
        Listen(Services.LobbyService.OnLobbyCreated, HandleOnLobbyCreated);
        UsernameInput.Text = Root.Machine.Settings.GetString(PREF_USERNAME);
    }

    static void HandlePurchaseProductClicked()
    {
        // Set before the message goes, so that the flag already stands when a reply comes.
        Services.ShopService.IsActivelyPurchasing = true;
        Services.NetworkService.SendMessage(new Client.PurchaseProductMessage(TestProduct, 1));
    }

    void HandleLogin()
    {
        // A missing or empty name or password sends nothing.
        if (UsernameInput.Text is { Length: > 0 } name && PasswordInput.Text is { Length: > 0 } password)
            Services.UserService.LogInAsTester(name, password);
    }

    void HandleOnUserInformationChanged(UserInformation info)
    {
        MeritPointValue.Text = $"{info.CurrencyTotal[CurrencyType.MeritPoints]}";
        TownPointValue.Text = $"{info.CurrencyTotal[CurrencyType.TownPoints]}";
        UsernameValue.Text = info.Username;
    }

    /// <summary>
    /// The row is found by the user's position, not by name, so rows must stand in the order of
    /// positions. With five rows, 0 to 4 remove one and any other position is ignored.
    /// </summary>
    void HandleOnUserLeftLobby(LobbyUser user)
    {
        if (user.Position >= 0 && user.Position < PlayerListContainer.ItemCount) PlayerListContainer.Items.RemoveAt(user.Position);
    }

    void HandleOnLobbyCreated(bool isHost, GameMode mode)
    {
        // Clears names left from an earlier lobby before the lobby scene is shown; neither
        // argument is used.
        PlayerListContainer.Items.Clear();
        Services.ApplicationService.ShowScene(Scene.Lobby);
    }
}
