namespace Hollowmere.Game;

/// <summary>The door out of the match. While the match is undecided it asks first.</summary>
public sealed class LeaveButton : MatchPanel
{
    public LeaveButton()
    {
        var door = new Button { Name = "LeaveMatchButton", Classes = { "round" }, Content = new Icon { Glyph = "tag-left", Size = 26 } };
        ToolTip.SetTip(door, l10n("GUI_HUD_LEAVE"));
        door.Click += (_, _) => LeaveGame();
        Content = door;
    }

    void LeaveGame()
    {
        if (Match.CurrentPhase == GameState.Phase.EndGame)
        {
            Game.LeaveGame();
            return;
        }
        var isFree = Match.Me is { IsAlive: false, CurrentRole.Faction: not Factions.Town };
        var question = l10n(isFree ? "GUI_LEAVE_EARLY_ALLOWED" : "GUI_LEAVE_EARLY_NOT_ALLOWED");
        this.Ask(l10n("GUI_HUD_LEAVE"), question, () =>
        {
            ShowPopup(new LeavingOverlayController());
            Game.LeaveGame();
        });
    }
}
