/*
 * Fills the service's one GameRules object from the XML, section by section, with a reader method
 * for each kind of element. Role lists, catalogs, conversions and random lists look up roles;
 * modes look up rule sets, timings, catalogs and role lists; game types look up modes. A reference
 * that leads nowhere is treated in one of two ways. Role lists, game types and a mode's catalog or
 * role list log it and go on, while timing profiles, rule sets and conversion targets are read
 * with an indexer, which throws.
 */
using System.Drawing;
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed partial class GameRulesService
{
    /// <summary>The order counts: later sections refer to earlier ones.</summary>
    public override void Load(XDocument data)
    {
        // The tables are filled with Add, which throws on a key that is already there. Without
        // clearing, a second load would fail at the first repeated id, and so does a file that
        // uses an id twice in one section.
        rules.ClearRules();
        foreach (var xml in All("RuleSets", "RuleSet")) rules.RuleSets.Add(xml.Text("id"), RuleSet.FromXML(xml));
        foreach (var xml in All("Roles", "Role")) rules.Roles.Add(xml.Number("id"), ReadRole(xml));
        foreach (var xml in All("RoleLists", "RoleList")) rules.RoleLists.Add(xml.Text("id"), ReadRoles(xml, "id", "Role List"));
        foreach (var xml in All("Catalogs", "Catalog")) rules.Catalogs.Add(xml.Text("id"), ReadCatalog(xml));
        foreach (var xml in All("GameTimingProfiles", "TimingProfile")) rules.TimingProfiles.Add(xml.Text("id"), ReadTimings(xml));
        foreach (var xml in All("Modes", "Mode")) rules.GameModes.Add(xml.Number("id"), ReadMode(xml));
        foreach (var xml in All("GameRuleTypes", "GameRuleType")) rules.GameTypes.Add(ReadGameType(xml));
        foreach (var xml in All("RatingTiers", "RatingTier")) rules.RatingTiers.Add(xml.Number("id"), ReadTier(xml));
        foreach (var xml in All("WinningGroups", "WinningGroup")) rules.WinningGroups.Add(ReadWinningGroup(xml));
        foreach (var xml in All("Factions", "Faction")) rules.Factions.Add(xml.Number("id"), ReadFaction(xml));
        foreach (var xml in All("Killers", "Killer")) rules.Killers.Add(xml.Number("id"), ReadKiller(xml));
        foreach (var xml in All("RoleConversions", "RoleConversion"))
            rules.RoleConversions.Add(xml.Number("id"), rules.Roles[xml.Number("to")]);
        foreach (var xml in All("RandomLists", "RandomList"))
            rules.RandomRoles.Add(xml.Number("id"), ReadRoles(xml, "role", "Random Role List"));

        // A missing section yields no elements, so its table just stays empty.
        IEnumerable<XElement> All(string section, string item) => data.Elements("GameRules").Elements(section).Elements(item);
    }

    /// <summary>
    /// Unknown roles are logged and left out, so the result can be shorter than the list in the
    /// file. A role named twice is kept twice.
    /// </summary>
    List<Role> ReadRoles(XElement list, string idAttribute, string kindOfList)
    {
        List<Role> roles = [];
        // The child's name is built from the list's own: RoleList holds RoleListRole elements with
        // the role in "id", and RandomList holds RandomListRole elements with it in "role".
        foreach (var id in list.Elements($"{list.Name}Role").Select(xml => xml.Number(idAttribute)))
        {
            if (rules.Roles.TryGetValue(id, out var role)) roles.Add(role);
            else logger.LogError($"GameRules Data Error. {kindOfList} {list.Text("id")} references undefined role {id}");
        }
        return roles;
    }

    Catalog ReadCatalog(XElement xml) => new(xml.Text("id"), [.. xml.Elements("CatalogEntry").Select(ReadCatalogEntry)]);

    Catalog.Entry ReadCatalogEntry(XElement xml)
    {
        // These two are also the defaults for the roles in the entry. The entry's limit stands in
        // for a role's faction limit, not for its own limit: with an entry limit of 3, a role
        // without attributes gets Limit 0 and FactionLimit 3. Roles that are not defined are
        // dropped without a log line.
        var (faction, limit) = (xml.OptionalNumber("faction") ?? 0, xml.OptionalNumber("limit") ?? 0);
        var configs =
            from offer in xml.Elements("CatalogEntryRole")
            let role = rules.Roles.GetValueOrDefault(offer.Number("id"))
            where role is not null
            select new RoleConfig(role, offer.OptionalNumber("limit") ?? 0,
                (Factions)(offer.OptionalNumber("faction") ?? faction), offer.OptionalNumber("factionlimit") ?? limit);
        return new(xml.Number("id"), xml.ChildText("Name") ?? xml.Text("name"), (Factions)faction, ReadColor(xml.Text("color")), limit,
            [.. configs]);
    }

    /// <summary>
    /// Divides by the pace and rounds up, so that a positive time never becomes 0. At pace 10 a
    /// value of 25 gives 34 / 10 = 3, and a value of 1 gives 10 / 10 = 1. At pace 1 the values stay
    /// as they are.
    /// </summary>
    Dictionary<string, int> ReadTimings(XElement xml) =>
        xml.Elements("Timing").ToDictionary(timing => timing.Text("id"), timing => (timing.Number("value") + pace - 1) / pace);

    /// <summary>
    /// Whatever the file says, the minimum is at least 2 players and the maximum at most
    /// GameState.MostSeats. RoleListRuleSets stays null when its element is absent, which differs
    /// from an empty list.
    /// </summary>
    GameMode ReadMode(XElement xml) => new()
    {
        Id = xml.Number("id"),
        Name = xml.Text("name"),
        Label = xml.Required("Label").Value,
        Summary = xml.Required("Summary").Value,
        PermissionLevel = (PermissionLevel)xml.Number("permissionLevel"),
        LobbyType = Enum.Parse<LobbyType>(xml.Text("lobbyType")),
        MinimumPlayers = Math.Max(xml.Number("minimumPlayers"), 2),
        MaximumPlayers = Math.Min(xml.OptionalNumber("maximumPlayers") ?? GameState.MostSeats, GameState.MostSeats),
        TimingProfile = rules.TimingProfiles[xml.Text("timingProfile")],
        DefaultForBrand = xml.OptionalNumber("defaultForBrand") ?? 0,
        RoleListRuleSets = xml.Element("RoleListRuleSets")?.Elements().Select(key => rules.RuleSets[key.Value]).ToList(),
        Catalog = Find(rules.Catalogs, xml.OptionalText("catalog"), "Catalog"),
        RoleList = Find(rules.RoleLists, xml.OptionalText("roleList"), "RoleList"),
        Flags = [.. xml.Elements("Flags").Elements().Select(flag => flag.Value)],
        TrialCount = xml.OptionalNumber("trialCount") ?? 0,
        Rotating = xml.Flag("rotating"),
    };

    /// <summary>
    /// Null comes back both for an absent id and for an unknown one, but only the unknown one is
    /// logged, since a mode may well do without a catalog or a role list.
    /// </summary>
    T? Find<T>(Dictionary<string, T> table, string? id, string kind) where T : class
    {
        if (id is null) return null;
        if (!table.TryGetValue(id, out var found)) logger.LogError($"Unknown {kind} {id}");
        return found;
    }

    GameType ReadGameType(XElement xml)
    {
        var type = new GameType(xml.Required("Name").Value, xml.Required("Summary").Value, []);
        // The modes keep the order of the file, and unknown ones are skipped with a warning.
        foreach (var id in xml.Elements("GameRuleModes").Elements("GameRuleMode").Select(mode => mode.Number("id")))
        {
            if (rules.GameModes.TryGetValue(id, out var mode)) type.GameModes.Add(mode);
            else logger.LogWarning($"Unknown GameMode {id}");
        }
        return type;
    }

    static RatingTier ReadTier(XElement xml) => new(
        xml.Number("id"), xml.Required("Name").Value, xml.Text("icon"), xml.Number("minimumRating"), xml.Number("maximumRating"),
        xml.Text("color"), xml.Text("gradientColorTL"), xml.Text("gradientColorTR"), xml.Text("gradientColorBL"),
        xml.Text("gradientColorBR"));

    static WinningGroup ReadWinningGroup(XElement xml) =>
        new(xml.Number("id"), xml.Text("name"), xml.Flag("isDraw"), xml.Attribute("color")?.Value ?? "#FFFFFF");

    static GameRules.Faction ReadFaction(XElement xml) =>
        new(xml.Number("id"), xml.ChildText("Name") ?? xml.OptionalText("name"), xml.OptionalText("icon"));

    Killer ReadKiller(XElement xml) =>
        new(xml.Element("Name")?.Value ?? "", ReadColor(xml.OptionalText("color") ?? "#FFFFFF"), xml.OptionalText("icon"));

    /// <summary>
    /// A colour with alpha 0 counts as unreadable too, so the result is always visible.
    /// </summary>
    Color ReadColor(string text)
    {
        if (text.ParseColor() is { A: > 0 } color) return color;
        logger.LogWarning($"\"{text}\" is not a colour. Using white.");
        return Color.White;
    }
}
