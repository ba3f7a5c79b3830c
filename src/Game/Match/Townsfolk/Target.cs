using static Hollowmere.Game.TargetEventType;

namespace Hollowmere.Game;

/// <summary>One seat as the local player sees it: what is known of it, and what may be done to it right now.</summary>
public sealed record Target(GameState GameState, Player Player)
{
    Player Me => GameState.Me!;

    public bool IsSelectedForAbility => Me.AbilityTargets.Contains(Player);

    public bool IsVotedAgainst => Me.VoteTarget == Player;

    public bool IsInGraveyard => Player.Tags.IsSet(PlayerTag.Graveyard);

    /// <summary>Whether the player can be sure of them. Even whose role is known can be the traitor, until their grave tells.</summary>
    public bool IsTeammate => GameState.FactionMembers.Contains(Player)
        || (SideOf(Player) is { } side && side == SideOf(Me) && !(GameState.HasHiddenTraitor && !IsInGraveyard && Player != Me));

    /// <summary>The role of the newly dead stays a secret until the morning has told it.</summary>
    public Role? KnownRole =>
        Player.IsAlive ? Player.CurrentRole
        : IsInGraveyard ? Player.DeadRole ?? Player.CurrentRole
        : Player == Me || GameState.FactionMembers.Contains(Player) || Player.Tags.IsSet(PlayerTag.Revealed) ? Player.CurrentRole : null;

    /// <summary>Where both targets are chosen in the list, every choice after the first goes by the second's rule.</summary>
    bool CanBeChosen =>
        Me is { CurrentRole: { SecondTargetingMenuInPlace: true, TargetBehaviors: [_, { } second] }, AbilityTargets.Count: > 0 }
        ? second.IsValidAbilityTarget(GameState, Me, Player)
        : Me.CurrentRole!.TargetBehaviors.FirstOrDefault()?.IsValidAbilityTarget(GameState, Me, Player) == true;

    /// <summary>
    /// Whether this player's will can be known. At dawn the dead are looked at one after another, but the Sweeper has read the victim's
    /// will by night.
    /// </summary>
    bool HasBeenSearched => Player.DeathInfo is not null || Player.LastWill != "";

    bool CanBeAccused => Me.IsAlive && GameState.CurrentPhase == GameState.Phase.Voting && Me.CanVoteFor(GameState, Player);

    public bool Offers(TargetEventType action) => action switch
    {
        Ability or CancelAbility when GameState.IsYetToBeFound => false,
        Ability when GameState.AreDeedsDone => false,
        Vote => CanBeAccused && !IsVotedAgainst,
        CancelVote => CanBeAccused && IsVotedAgainst,
        Ability => CanBeChosen && (!IsSelectedForAbility || (Me.AbilityTargets.Count == 1 && Me.RoleHas(RoleTag.TargetCanTargetSelf))),
        // A reveal has happened, even before the server has said so.
        CancelAbility when Me.CurrentRole!.SingleTargetMode == Role.SingleTargetMenuMode.Instant => false,
        CancelAbility => IsSelectedForAbility
            && (CanBeChosen || (Me.CurrentRole!.TargetBehaviors.Count > 1 && GameState.InNightAbilityPhase())),
        Taunt => GameState.IsInTauntablePhase() && (Player.IsAlive || !Player.Tags.IsSet(PlayerTag.Buried)),
        LastWill => HasBeenSearched && !Player.IsAlive && !Player.IsStoned && !Player.IsHidden && (!Player.IsCleaned || Me.IsJanitor),
        DeathNote => !Player.IsAlive && Player.DeathNote.Length > 0,
        Whisper => GameState.InDayAbilityPhase() && Player != Me && CanWhisper(Me) && CanWhisper(Player),
        Report => Player != Me,
        Ignore => Player != Me && !Player.Ignored,
        Unignore => Player != Me && Player.Ignored,
        _ => false,
    };

    /// <summary>Whether choosing this seat is the role's deed on its bound target, such as the execution of the prisoner.</summary>
    public bool IsFixedTarget => Player == Me.FixedTarget && GameState.InNightAbilityPhase();

    /// <summary>The key of the word on the ability button.</summary>
    public string VerbKey
    {
        get
        {
            var verb = $"GUI_ROLE_ABILITY_VERB_{Me.CurrentRole!.Id}";
            if (!Me.CurrentRole.SecondTargetingMenuInPlace || Me.AbilityTargets is not [{ } first, ..])
                return FirstKnown(verb + (Me.FixedTarget is not null ? "_FIXED" : Player == Me ? "_SELF" : ""), verb);
            return Me.IsNecromancer || Me.IsRetributionist
                ? FirstKnown($"GUI_ZOMBIE_ACTION_VERB{first.CurrentRole?.Id}", "GUI_ZOMBIE_ACTION_VERB")
                : FirstKnown(verb + "_SECONDARY", verb);
        }
    }

    public string? AbilityIcon =>
        Me.CurrentRole!.Icons.GetValueOrDefault(Me.FixedTarget is not null ? "targetfixed" : Player == Me ? "targetself" : "target1")
        ?? Me.CurrentRole.Icons.GetValueOrDefault("target1");

    static Factions? SideOf(Player player) => player.Tags.IsSet(PlayerTag.Traitor) ? player.CurrentFaction
        : player.CurrentRole is { Faction: not Factions.None } role ? role.Faction : null;

    static bool CanWhisper(Player player) => player.IsAlive && !player.Tags.IsSet(PlayerTag.Revealed);
}
