using static Hollowmere.Game.HomeSceneController;

namespace Hollowmere.Game.Tests;

public sealed class MapTests : RehearsedTests
{
    readonly List<string> missing = [];

    [AvaloniaFact]
    public void The_maps_in_the_markup_have_an_entry_for_every_key_that_is_looked_up()
    {
        var services = r.AtHome().Services;
        var (clock, match) = (new TimerPanelController(), new GameState());
        var row = new TargetMenuItemController(new(match, match.GetOrCreatePlayerAt(0)), new(), hasButtons: false);
        var roles = services.GameRulesService.GetGameRules().Roles.Values;

        LookUp(clock.PhaseIcons, TimerPanelController.PhaseTimings.Keys);
        LookUp(clock.PhaseTooltips, TimerPanelController.PhaseTimings.Keys);
        LookUp(row.TagIcons,
            Enum.GetValues<PlayerTag>().Where(tag => services.LocalizationService.StringExists($"GUI_HUD_TAG_{(int)tag}")));
        LookUp(new ChatController().ChatStyles, ["", ChatStyle.Vital, ChatStyle.Moderator]);
        LookUp(new AbilityController(new(new())).AuxAbilityMenus,
            roles.Select(role => role.AuxAbilityMenu).OfType<string>().Where(menu => menu != ""));
        LookUp(new GameSceneUIController().DeathNotePrefabs, Enum.GetValues<DeathNoteType>());
        LookUp(new HomeSceneController().ViewStates, Enum.GetValues<View>().Except([View.None]));
        LookUp(new ShopController().CategoryControllers, services.ShopService.GetCategory().Select(category => category.Type));
        LookUp(new PurchaseProductController().PurchaseButtons, Enum.GetValues<CurrencyType>());
        Assert.Empty(missing);
        r.Settle();
    }

    void LookUp<TKey, TValue>(SerializableDictionary<TKey, TValue> map, IEnumerable<TKey> keys) where TKey : notnull =>
        missing.AddRange(keys.Where(key => !map.ContainsKey(key)).Select(key => $"{map.GetType().Name} has no {key}"));
}
