using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The little shows that a player can put on at another's house.</summary>
public abstract class ITauntService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    /// <summary>The id must be valid.</summary>
    public abstract TauntData GetTauntData(int id);

    public abstract List<TauntData> GetTauntData();

    public abstract bool IsValidTaunt(int id);
}
