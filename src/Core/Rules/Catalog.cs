using System.Drawing;

namespace Hollowmere.Core;

/// <summary>The roles from which the host of a custom lobby picks, in groups.</summary>
public sealed record Catalog(string Id, List<Catalog.Entry> Entries)
{
    public sealed record Entry(int Id, string Label, Factions Faction, Color Color, int Limit, List<RoleConfig> RoleConfigs);
}

/// <summary>A role on offer, and how many copies of it and how many of its faction a list may hold. A limit of 0 is no limit.</summary>
public sealed record RoleConfig(Role Role, int Limit, Factions Faction, int FactionLimit);
