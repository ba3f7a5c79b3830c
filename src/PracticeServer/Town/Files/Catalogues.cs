using System.Xml.Linq;
using static Hollowmere.Core.Shop;

namespace Hollowmere.PracticeServer;

/// <summary>
/// The town reads the same catalogues that it serves, each when it is first needed, so client and server cannot disagree.
/// </summary>
public sealed class Catalogues(ContentFolder content)
{
    public ShopCatalogue Shop => field ??= new(Read("Shop.xml"));

    public List<int> Themes => field ??= Ids("Customization.xml", "UITheme");

    public List<int> Promotions => field ??= Ids("Promotions/Promotions.xml", "Promotion");

    /// <summary>In the catalogue's order, which is the order in which their values travel.</summary>
    public List<CatalogueGoal> Statistics => field ??= GoalsIn("PlayerStatistics.xml", "PlayerStatistic");

    public List<CatalogueGoal> Achievements => field ??= GoalsIn("Achievements.xml", "Achievement");

    /// <summary>The characters that are women.</summary>
    public HashSet<int> Women => field ??=
        [.. Read("Characters.xml").Descendants("Character").Where(one => !one.BoolOf("IsMale")).Select(one => one.IntOf("id"))];

    /// <summary>What anybody can have. The gifts for bringing friends are for those who did.</summary>
    public List<int> Wearable(CategoryType kind) =>
        [.. Shop.Items[kind].Values.Where(ware => !ware.IsReferAFriend).Select(ware => ware.id)];

    /// <summary>Whether the account owns the ware, or each part of the pack.</summary>
    public bool HasNothingNewFor(Account account, CommonItemData ware) => account.Owns(ware.Kind.Type, ware.id)
        || (Shop.PartsOf(ware).ToList() is { Count: > 0 } parts && parts.TrueForAll(part => account.Owns(part.Kind.Type, part.id)));

    List<int> Ids(string file, string entry) => [.. Read(file).Descendants(entry).Select(one => one.IntOf("id"))];

    List<CatalogueGoal> GoalsIn(string file, string entry) => [.. Read(file).Descendants(entry).Select(one => new CatalogueGoal(one))];

    XDocument Read(string file) => XDocument.Load(new MemoryStream(
        content.Read($"XMLData/{file}") ?? throw new FileNotFoundException($"{content.Root} has no data/XMLData/{file}.")));
}
