using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>One piece of the cauldron's screen, which the view picks by id and filter.</summary>
public sealed record CauldronTileDefinition(string id, string filter, CauldronTile CauldronTile);

public sealed class CauldronTile(XElement tile)
{
    public string Type { get; } = tile.TextOf("Type");
    public string X { get; } = tile.TextOf("X");
    public string Y { get; } = tile.TextOf("Y");
    public string ScaleX { get; } = tile.TextOf("ScaleX");
    public string ScaleY { get; } = tile.TextOf("ScaleY");

    /// <summary>The "Assets" element: the page that the tile shows.</summary>
    public XElement? Assets { get; } = tile.Element("Assets");
}
