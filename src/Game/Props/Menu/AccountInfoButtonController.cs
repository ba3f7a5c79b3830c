namespace Hollowmere.Game;

/// <summary>The player's badge. One that the catalogue does not know leaves a plain figure.</summary>
public sealed class AccountInfoButtonController : UIController
{
    static IUserService User => Services.UserService;

    public void Refresh() => Content = Services.CustomizationService.GetLobbyIconData(User.Selections.lobbyIcon) is { } icon
        ? new Picture { File = icon.TileFile, Stretch = Stretch.Uniform }
        : new Icon { Glyph = "login-name", Size = 34 };

    protected override void Start()
    {
        Listen(User.OnSelectionsReceived, _ => Refresh());
        Refresh();
    }
}
