using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The daily reward: potions go into the cauldron until it is full, and a prize comes out. The server keeps the count.</summary>
public abstract class ICauldronService : ILoaded<XDocument>
{
    public Signal<Cauldron> OnCauldronStatus { get; } = new();

    /// <summary>One object for each account; every status overwrites it.</summary>
    public Cauldron CurrentCauldron { get; private set; } = new();

    /// <summary>The layout of its screen.</summary>
    public IReadOnlyList<CauldronTileDefinition> CauldronXml { get; protected set; } = [];

    /// <summary>Seconds until the next free potion; 0 when it is there.</summary>
    public abstract float CooldownTimeRemaining { get; set; }

    public abstract void Load(XDocument data);

    /// <summary>Forgets the last status, before somebody else logs in.</summary>
    public void ResetCauldron() => CurrentCauldron = new();

    /// <summary>Claims the prize.</summary>
    public abstract void CauldronComplete();

    public abstract void RequestCauldronStatus(bool isCooldownRequest);

    public abstract void PurchasePotion(string productId);
}
