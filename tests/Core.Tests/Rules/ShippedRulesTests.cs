using System.Reflection;

namespace Hollowmere.Core.Tests;

public class ShippedRulesTests
{
    readonly List<LogLine> complaints = [];
    readonly GameRules rules;

    public ShippedRulesTests()
    {
        var log = new Log(new Clock());
        log.OnLine.Listen(complaints.Add);
        rules = GameRulesService.ReadShipped(log.For("Rules"));
    }

    static IEnumerable<T> Constants<T>(Type table) =>
        table.GetFields(BindingFlags.Public | BindingFlags.Static).Select(it => (T)it.GetValue(null)!);

    [Fact]
    public void The_file_loads_without_complaint_and_holds_exactly_what_the_code_names()
    {
        Assert.Empty(complaints);
        Assert.Equal(Constants<int>(typeof(RoleIds)).Where(id => id >= 0).Order(), rules.Roles.Keys.Order());
        Assert.Equal(Constants<int>(typeof(GameModeIds)).Order(), rules.GameModes.Keys.Order());
        Assert.Equal(Constants<int>(typeof(KillerIds)), rules.Killers.Keys);
        Assert.Equal(Constants<int>(typeof(WinningGroupIds)), rules.WinningGroups.Select(group => group.Id));
        Assert.All(rules.TimingProfiles.Values, profile => Assert.Empty(Constants<string>(typeof(Timings)).Except(profile.Keys)));
    }

    [Fact]
    public void Every_mode_can_be_found_and_filled() => Assert.All(rules.GameModes.Values, mode =>
    {
        Assert.Single(rules.GameTypes, type => type.GameModes.Contains(mode));
        if (mode.LobbyType != LobbyType.Custom) Assert.Equal(mode.MaximumPlayers, mode.RoleList!.Count);
        var places = mode.RoleList ?? mode.Catalog!.Entries.SelectMany(entry => entry.RoleConfigs).Select(offer => offer.Role);
        Assert.All(places, place => Assert.NotEmpty(rules.RolesBehind(place)));
        Assert.All(places.SelectMany(rules.RolesBehind), role => Assert.NotNull(role.Type));
    });
}
