/*
 * Reads what the design mode player wears and owns from an XML resource inside the assembly. Load
 * finds the resource, checks the root's name and constructs the object, whose initializers read
 * all values at once, so a bad number fails there and not at a later use.
 */
using System.Xml;
using System.Xml.Linq;

namespace Hollowmere.Gallery;

/// <summary>The contents of DesignUserAttributes.xml.</summary>
public sealed class DesignModeUserAttributes(XElement asset)
{
    const string ResourceName = "Design/DesignUserAttributes";

    /// <summary>
    /// The property's own name is the name looked up in the XML, so renaming a property changes
    /// what the file must contain.
    /// </summary>
    public int selectedCharacter { get; } = asset.IntOf(nameof(selectedCharacter));
    public int[] charactersOwned { get; } = Ids(asset, nameof(charactersOwned));
    public int selectedPet { get; } = asset.IntOf(nameof(selectedPet));
    public int[] petsOwned { get; } = Ids(asset, nameof(petsOwned));
    public int selectedLobbyIcon { get; } = asset.IntOf(nameof(selectedLobbyIcon));
    public int[] lobbyIconsOwned { get; } = Ids(asset, nameof(lobbyIconsOwned));
    public int selectedBackground { get; } = asset.IntOf(nameof(selectedBackground));
    public int[] backgroundsOwned { get; } = Ids(asset, nameof(backgroundsOwned));
    public int selectedHouse { get; } = asset.IntOf(nameof(selectedHouse));
    public int[] housesOwned { get; } = Ids(asset, nameof(housesOwned));
    public int selectedDeathAnimation { get; } = asset.IntOf(nameof(selectedDeathAnimation));
    public int[] deathAnimationsOwned { get; } = Ids(asset, nameof(deathAnimationsOwned));

    public static DesignModeUserAttributes Load()
    {
        using var file = typeof(DesignModeUserAttributes).Assembly.GetManifestResourceStream(ResourceName)
            ?? throw new FileNotFoundException($"Design mode needs {ResourceName}.xml in tools/Gallery/Workshop.");
        // A malformed file, a number such as "12a" and one too large for an int all end as
        // InvalidDataException, with the cause kept inside.
        try { return new(XDocument.Load(file).RootNamed("DesignUserAttributes")); }
        catch (Exception failure) when (failure is XmlException or FormatException or OverflowException)
        {
            throw new InvalidDataException($"{ResourceName}.xml cannot be read: {failure.Message}", failure);
        }
    }

    /// <summary>
    /// "3 5", a line break and "8" give 3, 5 and 8. Repeated blanks are skipped, and a blank text
    /// gives an empty array.
    /// </summary>
    static int[] Ids(XElement asset, string name) =>
        Array.ConvertAll(asset.TextOf(name).Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries), int.Parse);
}
