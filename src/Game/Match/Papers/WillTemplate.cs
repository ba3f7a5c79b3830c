namespace Hollowmere.Game;

/// <summary>The will that a player has prepared in the settings for a role, or for its whole side.</summary>
public static class WillTemplate
{
    static readonly int[] Buckets =
    [
        RoleIds.VethraRandomTown, RoleIds.VethraRandomNeutral, RoleIds.VethraRandomMafia, RoleIds.VethraRandomVethra, RoleIds.VethraAny,
    ];

    /// <summary>Makes it the player's will, unless they have written one already.</summary>
    public static void Apply(IGameService game, StoredSettings settings, ServiceLogger logger)
    {
        if (game.ActiveGameState.Me is not { CurrentRole: { } role, MyLastWill: "" } me) return;
        if (For(me.Name, role, game.ActiveGameRules, settings) is { } will) game.SetLastWill(will);
        else logger.Log("No valid will templates found!");
    }

    public static string? For(string name, Role role, GameRules rules, StoredSettings settings) =>
        Buckets.Where(bucket => rules.RandomRoles.GetValueOrDefault(bucket, []).SelectMany(rules.RolesBehind).Any(one => one.Id == role.Id))
            .Prepend(role.Id)
            .Select(id => settings.GetString(UserSettings.WILL_TEMPLATE_KEY_PREFIX + id))
            .FirstOrDefault(template => template != "")
            ?.Replace("%name%", name).Replace("%role%", role.Name);
}
