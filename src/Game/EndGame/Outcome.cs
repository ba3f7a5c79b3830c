namespace Hollowmere.Game;

/// <summary>What the finished match means for this player. The mode, the roles and the seats may all be unknown to us.</summary>
sealed class Outcome(IServiceLocator services)
{
    public EndGameData Data { get; } = services.GameService.ActiveEndGameData;

    public GameMode? Mode => Rules.GameModes.GetValueOrDefault(Data.GameModeId);

    public bool IsRanked => Mode?.LobbyType == LobbyType.Ranked;

    /// <summary>The player's standing in the queue of this match, if it was a ranked one.</summary>
    public RankedInformation? Season => IsRanked ? services.UserService.RankedInfoMap.GetValueOrDefault(Data.GameModeId) : null;

    /// <summary>A rank is shown only from the match after the last placement on.</summary>
    public bool IsPlaced => Season is { } season && !season.InPlacementMatches() && !season.FinishedPlacementMatchesThisGame();

    /// <summary>A rank, once reached, is kept for the season.</summary>
    public RatingTier? Tier => Season is { } season ? TierOf(season.SeasonHighRating) : null;

    public int? RankUpAt => Tier is { } tier && tier.Id != services.GameRulesService.GetHighestPossibleRatingTier()?.Id
        ? tier.MaximumRating + 1 : null;

    /// <summary>The rating before this match and its change, where both are known; else the rating alone.</summary>
    public (int Before, int Change) Rating => Data.ELOChange != 0 && Season is { PreviousSeasonRating: >= 0 and var before }
        ? (before, Data.ELOChange) : (Season?.SeasonRating ?? 0, 0);

    public (RatingTier Before, RatingTier Now)? RankUp => Season is { IsOffseason: false, SeasonHighRating: > 0 } season
        && TierOf(season.PreviousSeasonHigh) is { } before && Tier is { } now && now.Id > before.Id ? (before, now) : null;

    public (string Word, IBrush Cloth) Result => Data.GameResult switch
    {
        EndGameResult.Win => (l10n("GUI_VICTORY"), Palette.Brush("Pine")),
        EndGameResult.Draw => (l10n("GUI_DRAW"), Palette.Brush("River")),
        _ => (l10n("GUI_DEFEAT"), Palette.Brush("Brick")),
    };

    public string ModeLine
    {
        get
        {
            var type = Rules.GameTypes.FindLast(type => type.GameModes.Contains(Mode!))?.Name;
            var line = string.Join(" · ", new[] { type, Mode?.Label }.OfType<string>().Distinct());
            return Season is { IsOffseason: true } ? $"{line} ({l10n("GUI_OFFSEASON")})" : line;
        }
    }

    /// <summary>How the match has ended, and what else has won it for this player.</summary>
    public string Verdict => Match.HasOutlivedRival
        ? $"{Victors} {l10n("GUI_GOAL_RIVAL_OUTLIVED", ("name", Markup.Defuse(Match.Rival!.Name)))}" : Victors;

    /// <summary>Who has won, and why: a side by its name, anybody else by theirs. Some modes end in a way of their own.</summary>
    string Victors
    {
        get
        {
            var key = FirstKnown($"GUI_END_GAME_WON_{Data.WinningGroup}_{Data.GameModeId}", $"GUI_END_GAME_WON_{Data.WinningGroup}");
            if (services.LocalizationService.StringExists(key)) return l10n(key);
            // Whoever has outlived a rival has won too, and that can be half the town.
            if (Data.GameModeId == GameModeIds.Rivals)
                return $"{l10n(FirstKnown($"GUI_FACTION_WINS_{Data.WinningGroup}", "GUI_GAMEOVER"))}.";
            var names = Data.PartyMemberList.Where(HasWon).Select(member => Markup.Defuse(member.OriginalName)).ToList();
            return names switch
            {
                [] => "",
                [var name] => l10n("GUI_XHAS_WON_SINGULAR", ("name", name)),
                _ => l10n("GUI_XHAS_WON_PLURAL", ("names", string.Join(", ", names))),
            };
        }
    }

    public EndGamePartyMemberInfo? Me => Data.PartyMemberList.FindLast(IsMe);

    GameRules Rules => services.GameRulesService.GetGameRules();

    GameState Match => services.GameService.ActiveGameState;

    public bool IsMe(EndGamePartyMemberInfo member) => UserName.Same(member.AccountName, services.UserService.UserInfo.Username);

    public bool HasWon(EndGamePartyMemberInfo member) => PlayerOf(member)?.HasWon == true;

    public Player? PlayerOf(EndGamePartyMemberInfo member) => Match.PlayerAt(member.Position);

    public Role? RoleOf(int id) => Rules.Roles.GetValueOrDefault(id);

    /// <summary>The role whose colour a seat wears: the dealt one, but for a traitor that of the side they served.</summary>
    public Role? ColorRoleOf(EndGamePartyMemberInfo member) => PlayerOf(member) is { IsRoleKnown: true } player
        && player.Tags.IsSet(PlayerTag.Traitor) ? Match.GetTraitorColorRole(Rules) : RoleOf(member.BeginningRoleId);

    /// <summary>The role that they began with and the one that they ended with, or the one they kept.</summary>
    public string ColoredRoles(EndGamePartyMemberInfo member) => member.BeginningRoleId == member.FinalRoleId
        ? ColoredName(member.FinalRoleId)
        : l10n("GUI_END_GAME_ROLES", ("first", ColoredName(member.BeginningRoleId)), ("last", ColoredName(member.FinalRoleId)));

    public string ColoredName(int roleId) => RoleOf(roleId) is { } role ? MatchMarkup.Coloured(role.Name, role.Color) : "?";

    RatingTier? TierOf(int rating) => services.GameRulesService.GetRatingTierForRating(rating);
}
