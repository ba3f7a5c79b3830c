using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The landscapes that the town can stand in.</summary>
public abstract class IBackgroundService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    /// <summary>An unknown id gives background 0.</summary>
    public abstract BackgroundData GetBackground(int id);
}
