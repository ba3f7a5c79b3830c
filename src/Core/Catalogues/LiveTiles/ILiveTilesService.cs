using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The news tiles of the home screen.</summary>
public abstract class ILiveTilesService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    /// <summary>New lists every time, which the caller may filter and reorder.</summary>
    public abstract LiveTilesData GetLiveTilesData();
}

public sealed record LiveTilesData(List<LiveTileDefinition> liveTileDefinitions);

/// <summary>The tiles of one carousel.</summary>
public sealed record LiveTileDefinition(string id, List<LiveTile> liveTiles);

public sealed class LiveTile(XElement tile)
{
    public string id { get; } = tile.AttributeText("id");
    public string ExternalBackground { get; } = tile.AttributeText("externalBackground");
    public string Title { get; } = tile.TextOf("Title");
    public string Type { get; } = tile.TextOf("Type");

    /// <summary>The special event during which it shows; empty for always.</summary>
    public string Filter { get; } = tile.TextOf("Filter");

    public string Maintain { get; } = tile.TextOf("Maintain");

    /// <summary>Seconds on screen.</summary>
    public float Duration { get; } = tile.FloatOf("Duration");

    /// <summary>The "Assets" element: the page that the tile shows.</summary>
    public XElement? Assets { get; } = tile.Element("Assets");
}
