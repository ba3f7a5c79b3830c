namespace Hollowmere.Gallery;

/// <summary>The roles of a custom game, as <see cref="RoleIds"/>.</summary>
public sealed record CustomGameSetup(int PlayerRole, int[] AdditionalRoles);

/// <summary>Lays a setup's roles out, the player's first. It starts no game.</summary>
public sealed class DebugCustomGameController(CustomGameSetup setup) : TestScene
{
    protected override void Start()
    {
        var coins = new WrapPanel { ItemSpacing = 12, HorizontalAlignment = HorizontalAlignment.Center };
        foreach (var (index, id) in setup.AdditionalRoles.Prepend(setup.PlayerRole).Index())
        {
            var role = Services.GameRulesService.GetGameRules().Roles[id];
            var coin = new Coin { Size = index == 0 ? 128 : 80, [ToolTip.TipProperty] = role.Name };
            role.ShowOn(coin);
            coins.Children.Add(coin);
        }
        (Content, VerticalAlignment) = (coins, VerticalAlignment.Center);
    }
}
