using System.Xml.Linq;

namespace Hollowmere.ContentCheck;

/// <summary>Every id that one part of the rules names is defined in another. The loader passes over some that are not.</summary>
static class RulesCheck
{
    const string Folder = "content/shipped";

    public static void Run(Checkout checkout)
    {
        foreach (var file in checkout.Files(Folder, GameRulesService.FileName))
        {
            var elements = checkout.Elements(file).ToList();
            var defined = elements.Select(one => (one.Element.Name.LocalName, one.Element.AttributeText("id"))).ToHashSet();
            foreach (var (element, line) in elements)
                foreach (var (kind, id) in NamedBy(element).Where(named => named.Id != "" && !defined.Contains(named)))
                    checkout.Report(file, line, $"There is no {kind} {id}.");
        }
    }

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
        _ => [],
    };
}
