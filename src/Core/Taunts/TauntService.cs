/*
 * Keeps the taunts of the last loaded document by id and answers lookups from them.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class TauntService(ServiceLogger logger) : ITauntService
{
    Dictionary<int, TauntData> taunts = [];

    public override void Load(XDocument data)
    {
        // A duplicate id throws before the assignment, so the earlier taunts stay.
        taunts = data.RootNamed("Taunts").Elements("Taunt").Select(one => new TauntData(one)).ToDictionary(one => one.Id);
        logger.Log($"{taunts.Count} Taunts Loaded");
    }

    public override TauntData GetTauntData(int id) => taunts[id];

    public override List<TauntData> GetTauntData() => [.. taunts.Values];

    public override bool IsValidTaunt(int id) => taunts.ContainsKey(id);
}
