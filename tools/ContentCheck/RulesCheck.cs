/*
 * Looks within each rules file for references that lead nowhere. Run first gathers the pairs of
 * element name and id that the file defines, adds the fixed words from Words, and then reports
 * each pair from NamedBy that is not among them. Elements that NamedBy does not list refer to
 * nothing and pass.
 */
using System.Xml.Linq;

namespace Hollowmere.ContentCheck;

/// <summary>
/// Every id that one part of the rules names is defined in another, and every word that stands for a choice is one that the loader knows.
/// It passes over others in silence, since rules of a newer version still have to load.
/// </summary>
static class RulesCheck
{
    const string Folder = "content/shipped";

    /// <summary>
    /// The keys are the very kinds that NamedBy returns. "Icon id" must not be shortened to "Icon":
    /// an Icon element enters its own id among the defined pairs, so each would vouch for itself.
    /// </summary>
    static readonly Dictionary<string, string[]> Words = new()
    {
        ["Icon id"] = ["main", "target1", "target2", "targetself", "targetfixed", "targetsingle"],
        ["SingleTargetMenu mode"] = ["toggle", "instant"],
        ["SingleTargetMenu target"] = ["self", "fixed", "special_ability"],
        ["DeathNote type"] = ["default", "jailor"],
        ["Flag"] = [GameMode.RESTRICTION_NoParty, GameMode.RESTRICTION_RankedPlay],
    };

    public static void Run(Checkout checkout)
    {
        foreach (var file in checkout.Files(Folder, GameRulesService.FileName))
        {
            // Kept as a list because it is gone through twice: a reference may stand before its
            // definition, so all definitions are gathered first.
            var elements = checkout.Elements(file).ToList();
            // Role with the id 5 becomes ("Role", "5"). The set is made anew for each file, so an
            // id defined only in another rules file does not count.
            var defined = elements.Select(one => (one.Element.Name.LocalName, one.Element.AttributeText("id")))
                .Concat(Words.SelectMany(choice => choice.Value.Select(word => (choice.Key, word)))).ToHashSet();
            // An empty id names nothing and is skipped, which leaves attributes free to be blank.
            foreach (var (element, line) in elements)
                foreach (var (kind, id) in NamedBy(element).Where(named => named.Id != "" && !defined.Contains(named)))
                    checkout.Report(file, line, $"There is no {kind} {id}.");
        }
    }

    /// <summary>
    /// The kind is the name of the element that defines the id, not of the one that refers to it:
    /// RandomListRole points to a Role. A few elements carry the id as their text instead of an
    /// attribute. A new sort of reference goes unchecked until it has an arm here.
    /// </summary>
    static (string Kind, string Id)[] NamedBy(XElement xml) => xml.Name.LocalName switch
    {
        "RoleListRole" or "RuleRole" or "RandomList" => [("Role", xml.AttributeText("id"))],
        "RandomListRole" => [("Role", xml.AttributeText("role"))],
        "RoleConversion" => [("Role", xml.AttributeText("to"))],
        "CatalogEntryRole" => [("Role", xml.AttributeText("id")), ("Faction", xml.AttributeText("faction"))],
        "Limit" => [("Role", xml.AttributeText("role")), ("Faction", xml.AttributeText("faction"))],
        "CatalogEntry" => [("Faction", xml.AttributeText("faction"))],
        "RuleFaction" => [("Faction", xml.AttributeText("id"))],
        "RoleFaction" => [("Faction", xml.Value)],
        "RoleListRuleSet" => [("RuleSet", xml.Value)],
        "GameRuleMode" => [("Mode", xml.AttributeText("id"))],
        "Mode" =>
        [
            ("TimingProfile", xml.AttributeText("timingProfile")), ("Catalog", xml.AttributeText("catalog")),
            ("RoleList", xml.AttributeText("roleList")),
        ],
        "Icon" => [("Icon id", xml.AttributeText("id"))],
        "SingleTargetMenu" => [("SingleTargetMenu mode", xml.AttributeText("mode")), ("SingleTargetMenu target", xml.AttributeText("target"))],
        "DeathNote" => [("DeathNote type", xml.AttributeText("type"))],
        "Flag" => [("Flag", xml.Value)],
        _ => [],
    };
}
