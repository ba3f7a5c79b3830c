using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

/// <summary>Walks every playable role through all that must know it, and says what has been forgotten, and where it goes.</summary>
public sealed class RoleTests : IDisposable
{
    /// <summary>A notice travels as one byte that holds its number plus one.</summary>
    const int LargestNotice = 254;

    const string Rules = "content/shipped/GameRules.xml", Catalogues = "content/data/XMLData";

    readonly ContentFolder content = ContentFolder.Find();
    readonly ServiceRig rig = new();
    readonly GameRules rules = GameRulesService.ReadShipped(new Log(new Clock()).For("Rules"));
    readonly List<string> missing = [];

    public RoleTests()
    {
        rig.Services.CustomizationService.Load(Served("Customization"));
        rig.Services.AchievementService.Load(Served("Achievements"));
        rig.Services.PlayerStatisticsService.Load(Served("PlayerStatistics"));
    }

    IEnumerable<Role> Playable => rules.Roles.Values.Where(role => role.Type is not null);

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Every_role_has_its_ability_its_looks_and_its_place_in_the_rules()
    {
        var files = content.List();
        foreach (var role in Playable)
        {
            var icon = $"icons/{role.Icons.GetValueOrDefault("main")}.svg";
            Require(role, Abilities.Knows(role.Id), "an ability", "src/PracticeServer/Match/Night/Abilities.cs");
            Require(role, File.Exists(Path.Combine(content.Root, icon)), "an icon", $"content/{icon} (tools/add-icon)");
            Require(role, files.ContainsKey($"{role.File}/TopIdle.json"), "a figure", "content/puppets/cast.xml, then bake it");
            Require(role, IsDealt(role) || rules.RoleConversions.ContainsValue(role), "a CatalogEntryRole", Rules);
            Require(role, !IsDealt(role) || rules.RandomRoles.Values.Any(list => list.Contains(role)), "a RandomListRole", Rules);
            Require(role, role.Clue != 0, "a clue", Rules);
            Require(role, !Dealer.IsUnique(rules, role.Id) || role.Tags.IsSet(RoleTag.Forgettable), "the tag Forgettable", Rules);

            var isTaken = Playable.Count(other => other.TrueRole == role.TrueRole) > 1
                || (Enum.IsDefined(role.TrueRole) && role.TrueRole != Notice.FirstTrueRole);
            Require(role, (int)role.TrueRole <= LargestNotice && !isTaken,
                $"a trueRole of at most {LargestNotice} that nothing else has, in place of {(int)role.TrueRole}", Rules);
        }
        Report();
    }

    [Fact]
    public void Every_role_has_its_scroll_its_trophy_and_its_record()
    {
        var forSale = new ShopCatalogue(Served("Shop")).Items[Shop.CategoryType.Scroll];
        foreach (var role in Playable)
        {
            var record = rig.Services.PlayerStatisticsService.GetPlayerStatistic(PlayerStatistics.WinsWith(role.Id));
            var hasScroll = rig.Services.CustomizationService.GetScrollData(role.Id)?.id == role.Id;
            Require(role, hasScroll || !IsDealt(role), "a scroll", $"{Catalogues}/Customization.xml");
            Require(role, forSale.ContainsKey(role.Id) || !IsDealt(role), "a scroll for sale", $"{Catalogues}/Shop.xml");
            Require(role, TrophiesOf(role).Count > 0, "a trophy", $"{Catalogues}/Achievements.xml");
            Require(role, record?.role == role.Id, "a record", $"{Catalogues}/PlayerStatistics.xml");
        }
        Report();
    }

    [Theory, InlineData("en"), InlineData("de")]
    public void Every_role_has_its_words(string language)
    {
        var texts = StringTable.Read(content.Read($"XMLData/StringTable.{language}.xml")!).Texts;
        var file = $"content/words/{language}/roles.xml";
        foreach (var role in Playable)
        {
            var (id, clue, name) = (role.Id, (int)role.Clue, texts.GetValueOrDefault($"GUI_ROLE_{role.Id}"));
            List<string> keys =
            [
                $"GUI_ROLE_{id}", $"GUI_LOBBY_{id}_DESCRIPTION", $"GUI_LOBBY_{id}_ABILITY", $"GUI_ROLE_SELECTED_DESC_{id}",
                $"GUI_ROLE_CARD_ALIGNMENT_{id}", $"GUI_ROLE_CARD_ABILITY_{id}", $"GUI_ROLE_CARD_ATTRIBUTE_{id}", $"GUI_ROLE_CARD_GOAL_{id}",
                .. TrophiesOf(role).Select(trophy => $"GUI_ACHIEVEMENT_TITLE{trophy.id}"),
            ];
            if (Abilities.Of(id).Abroad is not null)
                keys.AddRange([$"GUI_ROLE_ABILITY_VERB_{id}", $"GUI_ROLE_{id}_TARGETING_X1", $"GUI_ROLE_{id}_TARGETING_X2"]);
            foreach (var key in keys) Require(role, texts.ContainsKey(key), key, file);

            List<string> news = [$"GAME_VETHRA{clue}"];
            // Made by itself for each role that has a name.
            if (name is not null) news.Add($"GAME_{(int)role.TrueRole}");
            if (IsOffered(role, rules.Catalogs["classic"])) news.Add($"GAME_{clue}");
            foreach (var key in news)
                Require(role, texts.GetValueOrDefault(key, "").Contains(name ?? "?"), $"its name in {key}", file);
        }
        Report();
    }

    static bool IsOffered(Role role, Catalog catalog) =>
        catalog.Entries.Exists(entry => entry.RoleConfigs.Exists(offer => offer.Role.Id == role.Id));

    /// <summary>Whether some list of roles can bring it. Only Pestilence is never dealt: somebody becomes it.</summary>
    bool IsDealt(Role role) => rules.Catalogs.Values.Any(catalog => IsOffered(role, catalog));

    XDocument Served(string name) => XDocument.Load(new MemoryStream(content.Read($"XMLData/{name}.xml")!));

    List<Achievements.Achievement> TrophiesOf(Role role) => rig.Services.AchievementService.GetAchievements(role);

    void Require(Role role, bool condition, string what, string where)
    {
        if (!condition) missing.Add($"{role} needs {what}: {where}");
    }

    void Report() => Assert.True(missing.Count == 0, string.Join('\n', missing));
}
