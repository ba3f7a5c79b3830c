/*
 * Reads the carousels of news tiles and hands out copies of their lists.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class LiveTilesService : ILiveTilesService
{
    List<LiveTileDefinition> definitions = [];

    public override void Load(XDocument data) => definitions = [.. data.RootNamed("LiveTiles").Elements("LiveTileDefinition")
        .Select(one => new LiveTileDefinition(one.AttributeText("id"), [.. one.Elements("LiveTile").Select(tile => new LiveTile(tile))]))];

    /// <summary>
    /// Both levels of lists are copied, but the LiveTile objects in them are shared between calls.
    /// </summary>
    public override LiveTilesData GetLiveTilesData() => new(definitions.ConvertAll(one => one with { liveTiles = [.. one.liveTiles] }));
}
