using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>How each pet stands, walks and mourns at each seat.</summary>
public abstract class IPetService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    /// <summary>An unknown id gives pet 0; a seat that the catalogue lacks gives null.</summary>
    public abstract PetData? GetPetData(int id, int position);

    public abstract bool IsValidPet(int id);
}

public sealed class PetData : ActorData
{
    /// <summary>The folder of its movies.</summary>
    public string LWFName { get; init; } = "";

    /// <summary>The frame that its mourning loops back to; negative for no loop.</summary>
    public int HangingLoopFrom { get; init; }
}
