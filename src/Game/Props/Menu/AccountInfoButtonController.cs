namespace Hollowmere.Game;

/// <summary>The player's lobby icon, as it is when this is shown. One that the catalogue does not know leaves a plain figure.</summary>
public sealed class AccountInfoButtonController : UIController
{
    protected override void Start() =>
        Content = Services.CustomizationService.GetLobbyIconData(Services.UserService.Selections.lobbyIcon) is { } icon
            ? new Picture { File = icon.TileFile, Stretch = Stretch.Uniform }
            : new Icon { Glyph = "login-name", Size = 34 };
}
