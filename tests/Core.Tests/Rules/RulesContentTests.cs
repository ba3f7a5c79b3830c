using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

/// <summary>Nothing that the rules name, or that the screens derive from their ids, is missing.</summary>
public class RulesContentTests
{
    readonly ContentFolder content = ContentFolder.Find();
    readonly XDocument document = XDocument.Parse(Shipped.Text(GameRulesService.FileName));
    readonly GameRules rules = GameRulesService.ReadShipped(new Log(new Clock()).For("Rules"));

    [Theory, InlineData("en"), InlineData("de")]
    public void Every_text_is_written(string language)
    {
        var texts = StringTable.Read(content.Read($"XMLData/StringTable.{language}.xml")!).Texts;
        var named = document.Descendants().Attributes().Where(it => it.Name == "l10n" || it.Name == "description").Select(it => it.Value);
        var links = texts.Values.SelectMany(text => Regex.Matches(text, "%(GUI_ROLE_CARD_[A-Z_]+)%")).Select(link => link.Groups[1].Value);
        string[] keys =
        [
            .. named, .. links, .. links.Select(key => $"{key}_TOOLTIP"),
            .. rules.Killers.Keys.SelectMany(id => new[] { $"GUI_XDIED_REASON{id}_1", $"GUI_XDIED_REASON{id}_2" }),
            .. rules.WinningGroups.Select(group => $"GUI_FACTION_WINS_{group.Id}"),
        ];

        Assert.Empty(keys.Except(texts.Keys));
        Assert.Contains("\n• ", texts[$"GUI_ROLE_CARD_ATTRIBUTE_{RoleIds.Doctor}"]);
    }

    /// <summary>The loader passes over a name that it does not know, since rules of a newer version still have to load.</summary>
    [Fact]
    public void The_program_knows_every_target_rule_and_tag() => Assert.All(document.Descendants("Role"), xml =>
    {
        var role = rules.Roles[(int)xml.Attribute("id")!];
        var written = xml.Descendants().Where(it => it.Name.LocalName is "TargetBehavior" or "Tag" or "PlayerTag").Select(it => it.Value);
        string[] known =
        [
            .. role.TargetBehaviors.Select(rule => rule!.GetType().Name.Replace(nameof(TargetBehavior), "")),
            .. Enum.GetValues<RoleTag>().Where(role.Tags.IsSet).Select(tag => $"{tag}"),
            .. role.InitialPlayerTags.Select(tag => $"{tag}"),
        ];
        Assert.Empty(written.Except(known, StringComparer.OrdinalIgnoreCase));
    });

    /// <summary>The list of games shows every type to everybody, and only the modes of the chosen brand.</summary>
    [Fact]
    public void No_type_of_game_is_empty_for_a_brand() => Assert.All(rules.GameTypes, type =>
        Assert.Equal([PermissionLevel.Classic, PermissionLevel.Vethra], type.GameModes.Select(mode => mode.PermissionLevel).Distinct()));

    [Fact]
    public void Every_icon_is_drawn()
    {
        var icons = document.Descendants("Icon").Select(icon => icon.Value)
            .Concat(document.Descendants().Attributes("icon").Select(it => it.Value));
        Assert.All(icons, name => Assert.True(File.Exists(Path.Combine(content.Root, "icons", $"{name}.svg")), name));
        Assert.All(rules.Roles.Values, role => Assert.Contains("main", role.Icons.Keys));
        Assert.All(rules.Roles.Values, role => Assert.Equal(role.SingleTargetMenuEnabled, role.Icons.ContainsKey("targetsingle")));
    }
}
