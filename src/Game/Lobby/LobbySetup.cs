namespace Hollowmere.Game;

/// <summary>What a lobby's record amounts to: tonight's roles, and whether a game can be made of them.</summary>
sealed class LobbySetup(Lobby lobby, GameRules rules, ServiceLogger logger)
{
    readonly RoleListValidator? validator = lobby.GameMode.RoleListRuleSets is { } sets ? new(sets, key => l10n(key), rules, logger) : null;

    public Lobby Lobby => lobby;
    public GameMode Mode => lobby.GameMode;
    public bool IsCustom => Mode.LobbyType == LobbyType.Custom;
    public bool IsCustomHost => IsCustom && lobby.IAmHost;

    /// <summary>Tonight's roles. Of a fixed list, only as many are shown as there are players.</summary>
    public IReadOnlyList<Role> Roles => IsCustom ? lobby.CustomRoles : [.. (Mode.RoleList ?? []).Take(lobby.Users.Count)];

    public bool IsRoleListFull => Roles.Count >= Mode.MaximumPlayers;

    /// <summary>The first reason why the game cannot start, which may be several broken rules. Empty if it can.</summary>
    public List<string> ValidateGameSetup()
    {
        if (lobby.Users.Count < Mode.MinimumPlayers) return [l10n("GUI_MIN_PLAYERS_IN_GAME", ("number", Mode.MinimumPlayers))];
        return validator is not null && Roles.Count != lobby.Users.Count ? [l10n("GUI_CUSTOM_LOBBY_MUST_EQUAL_NUM_USERS")] : BrokenRules();
    }

    /// <summary>Which rules the role list breaks, in sentences. What an earlier sentence already says is left out.</summary>
    public List<string> BrokenRules()
    {
        List<string> told = [];
        if (validator?.Validate(Roles) != false) return told;
        foreach (var rule in validator.BrokenRules.Select(rule => rule.Trim()))
            if (rule != "" && !told.Exists(earlier => earlier.Contains(rule))) told.Add(rule);
        return told;
    }

    public bool IsOverFactionLimit(RoleConfig offer) =>
        offer.FactionLimit > 0 && Roles.Count(role => role.Faction == offer.Role.Faction) >= offer.FactionLimit;

    /// <summary>Why a role cannot be added; null if it can.</summary>
    public string? Refusal(RoleConfig offer)
    {
        if (offer.Limit > 0 && Roles.Count(role => role.Id == offer.Role.Id) >= offer.Limit)
            return l10n("GUI_CUSTOM_LOBBY_ROLE_LIMIT", ("role", offer.Role.Name), ("max", offer.Limit));
        if (!IsOverFactionLimit(offer)) return null;
        return l10n(offer.Faction switch
        {
            Factions.Vethra => "GUI_CUSTOM_LOBBY_VETHRA_LIMIT",
            Factions.Mafia => "GUI_CUSTOM_LOBBY_MAFIA_LIMIT",
            _ => "GUI_CUSTOM_LOBBY_ROLE_INVALID",
        }, ("max", offer.FactionLimit));
    }
}
