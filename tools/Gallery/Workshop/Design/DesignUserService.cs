/*
 * Exchanges the user service for one that starts out with the look and belongings of the design
 * file. The locator hands the factories for the game and user services to its base, and
 * DesignUserService loads the file in its constructor, so a missing or unreadable file stops it
 * from being created.
 */
namespace Hollowmere.Gallery;

/// <summary>All services as usual, but the player wears and owns what a file says.</summary>
public sealed class DesignModeServiceLocator(Surroundings around) : IServiceLocator(around,
    (network, logger) => new GameService(network, around.Clock, logger), (network, game) => new DesignUserService(network, game, around));

/// <summary>The server learns nothing of these belongings, and each list that it sends takes the place of one.</summary>
public sealed class DesignUserService : UserService
{
    public DesignUserService(INetworkService network, IGameService game, Surroundings around)
        : base(network, game, around.Config, around.Settings, around.Clock, around.Log.For("User"))
    {
        var design = DesignModeUserAttributes.Load();
        // Selections and RemoteSelections get the same ids, so the two do not differ over these
        // six choices. Other selections keep what the base constructor gave them.
        foreach (var selections in (UserSelections[])[Selections, RemoteSelections])
        {
            selections.character = design.selectedCharacter;
            selections.pet = design.selectedPet;
            selections.house = design.selectedHouse;
            selections.deathAnimation = design.selectedDeathAnimation;
            selections.lobbyIcon = design.selectedLobbyIcon;
            selections.background = design.selectedBackground;
        }
        CopyOwnedAttributes(ItemType.Character, design.charactersOwned);
        CopyOwnedAttributes(ItemType.Pet, design.petsOwned);
        CopyOwnedAttributes(ItemType.House, design.housesOwned);
        CopyOwnedAttributes(ItemType.DeathAnimation, design.deathAnimationsOwned);
        CopyOwnedAttributes(ItemType.LobbyIcon, design.lobbyIconsOwned);
        CopyOwnedAttributes(ItemType.Background, design.backgroundsOwned);
    }

    void CopyOwnedAttributes(ItemType type, int[] ids)
    {
        // Sets the count to 1 instead of adding to it, so an id listed twice is still owned once.
        foreach (var id in ids) Inventory[type][id] = 1;
    }
}
