namespace Hollowmere.Game;

/// <summary>Lays cards, random places and the conditions of victory on the desk. The match goes on around them.</summary>
public sealed class RolePopups(Panel desk)
{
    const double Left = 406, CardBesideList = 608;

    /// <summary>What lies at the right begins under the big ability button.</summary>
    const double Lower = 200;

    DeskPiece? card, list, victoryConditions;

    /// <summary>Opens what a row of the role list stands for: a card, or the roles that can come up.</summary>
    public void Open(Role role)
    {
        CloseRoles();
        OpenWithin(role);
    }

    public void ToggleOwnCard()
    {
        var wasOpen = card is RoleCardPopupController { IsOpen: true, IsOwn: true };
        CloseRoles();
        if (!wasOpen) card = new RoleCardPopupController(role: null).LayOn(desk, Left);
    }

    public void ToggleVictoryConditions()
    {
        if (victoryConditions is { IsOpen: true }) victoryConditions.PutAway();
        else victoryConditions = new VictoryConditionsPopupController { Margin = new(0, Lower, 0, 0) }.LayOn(desk, CardBesideList + 24);
    }

    public void CloseRoles()
    {
        card?.PutAway();
        list?.PutAway();
    }

    /// <summary>A card opens beside the list of a random place; another random place takes that list's place.</summary>
    void OpenWithin(Role role)
    {
        card?.PutAway();
        if (Services.GameService.ActiveGameRules.RandomRoles.TryGetValue(role.Id, out var entries))
        {
            list?.PutAway();
            list = new RoleListPopupController(role, entries, OpenWithin).LayOn(desk, Left);
        }
        else if (list is not { IsOpen: true }) card = new RoleCardPopupController(role).LayOn(desk, Left);
        else card = new RoleCardPopupController(role, sharesTheStage: true) { Margin = new(0, Lower, 0, 0), Height = 500 }
            .LayOn(desk, CardBesideList);
    }
}
