using System.Drawing;

namespace Hollowmere.Core;

public enum GameTag { FullMoon }

/// <summary>One match as this client knows it. The game service keeps it current; screens and target rules read it.</summary>
public sealed class GameState
{
    /// <summary>
    /// Day is only the morning, in which the dead are found. A client is never in Innocent: after a pardon it stays in Judgement, and
    /// <see cref="IsAccusedPardoned"/> is set.
    /// </summary>
    public enum Phase
    {
        PickNames, RoleInfo, FirstDayTransition, FirstDay, NightTransition, Night, Day, DayTransition,
        Discussion, Voting, DefenseTransition, Defense, Judgement, Innocent, LastWords, EndGame,
    }

    public const int MostSeats = 15;

    /// <summary>Sent in a seat's place: the first for a withdrawn target, the second for a secret voter or for several visitors.</summary>
    public const int NoTarget = 29, Anonymous = 100;

    readonly List<Player> players = [];

    public GameMode? GameMode { get; set; }

    /// <summary>The match is one of the expansion.</summary>
    public bool IsVethraGame => GameMode?.PermissionLevel == PermissionLevel.Vethra;

    /// <summary>Whether the mode has a dusk. Without one, nobody goes home at nightfall, and the dead stay where they lie.</summary>
    public bool HasDusk => GameMode?.TimingProfile.ContainsKey(Timings.NightTransition) == true;

    public Phase CurrentPhase { get; set; }

    /// <summary>By seat, without gaps.</summary>
    public IReadOnlyList<Player> Players => players;

    /// <summary>The local player; unknown until the roles are dealt.</summary>
    public Player? Me { get; set; }

    /// <summary>The teammates whom the local player has been told of.</summary>
    public List<Player> FactionMembers { get; } = [];
    public List<Role> RoleList { get; } = [];
    public List<RoleLotInfo> CachedRoleLotInfo { get; set; } = [];
    public List<int> LeftDuringSelection { get; } = [];

    /// <summary>The last invitations to share a win and a feat, for a results scene that was not there to hear them.</summary>
    public int? WinToShare { get; set; }
    public int? AchievementToShare { get; set; }

    /// <summary>Whom the local poisoner has poisoned, and at which dawn.</summary>
    internal List<(int Seat, int Day)> PoisonerPendingDeaths { get; } = [];
    public TagSet<GameTag> Tags { get; } = new();
    public int NightNumber { get; set; }
    public int DayNumber { get; set; }
    public int TrialPosition { get; set; } = -1;

    /// <summary>A pardon ends the trial, but not its phase.</summary>
    public bool IsAccusedPardoned { get; set; }

    /// <summary>The last words are over, and so is the accused. Their phase goes on until nightfall.</summary>
    public bool IsAccusedHanged { get; set; }

    /// <summary>The town stands at a stone: in the morning from the first death that is told, and after an execution.</summary>
    public bool IsMourning { get; set; }

    /// <summary>Each has cost the town one of the day's trials.</summary>
    public int PardonsToday { get; set; }
    public int TrialsRemaining => (GameMode?.TrialCount ?? 0) - PardonsToday;

    /// <summary>Whom the local player wins by outliving, in a mode that has rivals.</summary>
    public Player? Rival { get; set; }

    /// <summary>
    /// Whether the local player has outlived their rival. Who fell in the same night has not, whichever of the two is told first.
    /// </summary>
    public bool HasOutlivedRival => Rival is { IsAlive: false } rival && Me is { } me
        && (me.IsAlive ? !(HasJustDied && CurrentPhase == Phase.Day)
            : (me.DeathDate, me.DeathPhase).CompareTo((rival.DeathDate, rival.DeathPhase)) > 0);

    /// <summary>Whom the local player had chosen by day for this night, and who did not live to see it.</summary>
    public Player? LostTarget { get; set; }

    /// <summary>
    /// One entry for each message of today's or tonight's choice that the server may refuse; the practice town lists them in
    /// NightOrders.Take. The last one holds; if it is refused, the one before it does again.
    /// </summary>
    internal List<SentTargets> SentTargets { get; } = [];

    /// <summary>The server has refused something as too late: nothing can be chosen any more tonight.</summary>
    public bool AreDeedsDone { get; set; }

    /// <summary>The local player has been killed or hanged since the last discussion.</summary>
    public bool HasJustDied { get; set; }

    /// <summary>The local player was killed tonight, and talks among the dead. The match counts them only when they are found.</summary>
    public bool IsYetToBeFound => HasJustDied && Me is { IsAlive: true };

    /// <summary>The local player is dead, found or not.</summary>
    public bool HasDied => HasJustDied || Me is { IsAlive: false };

    /// <summary>The local player is somebody's prisoner tonight.</summary>
    public bool IsJailed { get; set; }

    /// <summary>The local player has a duel's move to choose. Once its outcome is told, the night is over but for the news.</summary>
    public bool IsInDuel { get; set; }

    /// <summary>Somebody bent the local player's will tonight, so that they did another deed than they had chosen.</summary>
    public bool IsControlled { get; set; }

    /// <summary>Whom tonight's findings are about, if the local player can know.</summary>
    public Player? ObservedPlayer
    {
        get
        {
            // What was chosen in the last moment may yet be refused, and then the findings are about the choice before it.
            if (IsControlled || Me is not { CurrentRole: { } role } me || SentTargets is not [.., { AreSettled: true } sent]) return null;
            // A Mafioso may have gone where another sent him. A transporter is not told which of the two passengers is meant.
            if (role.Id is RoleIds.Mafioso or RoleIds.Transporter) return null;
            // The raised report of the house that they were sent to.
            return sent.Targets.ElementAtOrDefault(me.IsRetributionist || me.IsNecromancer ? 1 : 0);
        }
    }

    /// <summary>The local player hears a medium tonight, or has been called by one.</summary>
    public bool IsInSeance { get; set; }
    public int LatestDeathOrder { get; set; } = -1;

    /// <summary>An ability count that came before the local role did.</summary>
    public int CachedAbilitiesRemaining { get; set; } = Player.NotCounted;
    public string ForgedWill { get; set; } = "";

    /// <summary>The day that follows the latest night: right at dawn too, whether or not the server has counted it yet.</summary>
    public int DawningDayNumber => Math.Max(DayNumber, NightNumber + 1);

    public Player? PlayerOnTrial => PlayerAt(TrialPosition);

    public Player? PlayerAt(int position) => position >= 0 && position < players.Count ? players[position] : null;

    public Player GetOrCreatePlayerAt(int position)
    {
        while (players.Count <= position) players.Add(new Player(this, players.Count));
        return players[position];
    }

    public void ResetVoting()
    {
        foreach (var player in players) player.VoteCount = 0;
        Me?.VoteTarget = null;
    }

    /// <summary>Hands on a tag that at most one player wears. Null takes it from everybody.</summary>
    public void MoveTag(PlayerTag tag, Player? wearer)
    {
        foreach (var player in players) player.Tags.Set(tag, player == wearer);
    }

    public bool InDayAbilityPhase() => CurrentPhase is Phase.FirstDay or (>= Phase.Discussion and <= Phase.LastWords);

    public bool InDayExpandedAbilityPhase() => InDayAbilityPhase() || CurrentPhase == Phase.NightTransition;

    public bool InNightAbilityPhase() => CurrentPhase == Phase.Night;

    public bool IsInTauntableDayPhase() => CurrentPhase == Phase.Discussion;

    public bool IsInTauntableNightPhase() => CurrentPhase == Phase.Night;

    public bool IsInTauntablePhase() => IsInTauntableDayPhase() || IsInTauntableNightPhase();

    public Color GetPlayerRoleColor(int position, GameRules rules) => GetPlayerColorRole(position, rules)?.Color ?? Color.White;

    /// <summary>The role whose colours the seat wears: a traitor wears those of the side it has joined, a stranger none.</summary>
    public Role? GetPlayerColorRole(int position, GameRules rules)
    {
        var player = players[position];
        if (!player.Tags.IsSet(PlayerTag.Traitor)) return player.IsRoleKnown ? player.CurrentRole : null;
        return GetTraitorColorRole(rules);
    }

    /// <summary>Somebody in this mode plays for another side than their role's.</summary>
    public bool HasTraitor => GameMode?.Id is GameModeIds.MafiaTraitor or GameModeIds.VethraTraitor;

    /// <summary>Unknown until the server has first counted them.</summary>
    public int? DaysLeftToFindTraitor { get; set; }

    /// <summary>Whether the traitor has died. Everybody knows, since dead traitors are unmasked.</summary>
    public bool IsTraitorDead => players.Exists(player => !player.IsAlive && player.Tags.IsSet(PlayerTag.Traitor));

    /// <summary>
    /// One of the local player's own side plays for another, and they have yet to learn who. Before the first day, when the traitor is
    /// told, it may be themselves.
    /// </summary>
    public bool HasHiddenTraitor => HasTraitor && CurrentPhase >= Phase.FirstDay
        && Me?.CurrentRole?.Faction == Factions.Town && !players.Exists(player => player.Tags.IsSet(PlayerTag.Traitor));

    /// <summary>The role whose colours the mode's traitor wears.</summary>
    public Role GetTraitorColorRole(GameRules rules) =>
        rules.Roles[GameMode?.Id == GameModeIds.VethraTraitor ? RoleIds.VethraLeader : RoleIds.Blackmailer];
}
