/*
 * Holds the taunts of the last loaded catalogue in a dictionary by id, from which the look-ups are
 * answered.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class TauntService : ITauntService
{
    readonly ServiceLogger logger;
    Dictionary<int, TauntData> taunts = [];

    public TauntService(ServiceLogger logger)
    {
        this.logger = logger;
        logger.Log("Constructing TauntService...");
    }

    public override void Load(XDocument data)
    {
        // A repeated id makes ToDictionary throw before the field is assigned, so the earlier
        // taunts stay.
        taunts = data.RootNamed("Taunts").Elements("Taunt").Select(one => new TauntData(one)).ToDictionary(one => one.Id);
        foreach (var id in taunts.Keys) logger.Log($"Adding taunt id {id}");
        logger.Log($"{taunts.Count} Taunts Loaded");
    }

    public override TauntData GetTauntData(int id) => taunts[id];

    public override List<TauntData> GetTauntData() => [.. taunts.Values];

    public override bool IsValidTaunt(int id) => taunts.ContainsKey(id);
}
