/*
 * Describes what an account owns, with one message for each kind of thing. Most carry a plain list
 * of ids; scrolls and taunts carry a dictionary instead, since they are counted. The layouts
 * within each group are the same, so the message type alone tells one kind from another.
 */
namespace Hollowmere.Protocol.Server;

// None of these has an empty form: for a kind of which the account owns nothing, the server sends no message.

public sealed class PurchasedCharactersMessage() : BaseMessage(MessageType.PurchasedCharacters)
{
    public List<int> characters = [];

    /// <summary>
    /// The list is passed without ref, so reading fills this very object and cannot replace it; a
    /// reference taken to it earlier sees the ids too. The same holds for the other lists and
    /// dictionaries below.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Numbers(characters);
}

public sealed class PurchasedHousesMessage() : BaseMessage(MessageType.PurchasedHouses)
{
    public List<int> houses = [];

    protected override void Fields(ref Wire wire) => wire.Numbers(houses);
}

public sealed class PurchasedBackgroundsMessage() : BaseMessage(MessageType.PurchasedBackgrounds)
{
    public List<int> backgrounds = [];

    protected override void Fields(ref Wire wire) => wire.Numbers(backgrounds);
}

public sealed class PurchasedPacksMessage() : BaseMessage(MessageType.PurchasedPacks)
{
    public List<int> packs = [];

    /// <summary>
    /// These are the ids of the packs themselves; the message has no field for what a pack
    /// contains.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Numbers(packs);
}

public sealed class PurchasedPetsMessage() : BaseMessage(MessageType.PurchasedPets)
{
    public List<int> pets = [];

    protected override void Fields(ref Wire wire) => wire.Numbers(pets);
}

public sealed class PurchasedLobbyIconsMessage() : BaseMessage(MessageType.PurchasedLobbyIcons)
{
    public List<int> lobbyIcons = [];

    protected override void Fields(ref Wire wire) => wire.Numbers(lobbyIcons);
}

public sealed class PurchasedDeathAnimationsMessage() : BaseMessage(MessageType.PurchasedDeathAnimations)
{
    public List<int> deathAnimations = [];

    protected override void Fields(ref Wire wire) => wire.Numbers(deathAnimations);
}

public sealed class PurchasedAccountItemsMessage() : BaseMessage(MessageType.PurchasedAccountItems)
{
    public List<int> items = [];

    /// <summary>
    /// Ids only: unlike the scrolls and taunts below, this form has no place for how many of an
    /// item are owned.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Numbers(items);
}

public sealed class PurchasedThemesMessage() : BaseMessage(MessageType.PurchasedThemes)
{
    public List<int> themes = [];

    protected override void Fields(ref Wire wire) => wire.Numbers(themes);
}

public sealed class PurchasedScrollsMessage() : BaseMessage(MessageType.PurchasedScrolls)
{
    /// <summary>
    /// The key is the scroll's id and the value how many are owned, so an id can appear only once.
    /// </summary>
    public Dictionary<int, int> scrolls = [];

    protected override void Fields(ref Wire wire) => wire.Counts(scrolls);
}

public sealed class PurchasedTauntsMessage() : BaseMessage(MessageType.PurchasedTaunts)
{
    public Dictionary<int, int> taunts = [];

    /// <summary>
    /// Counted like the scrolls, so it must go through Counts; Numbers has no place for the second
    /// value of a pair.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Counts(taunts);
}
