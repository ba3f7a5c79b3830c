namespace Hollowmere.Core;

/// <summary>One seat of a match, as far as this client knows it. <see cref="GameState.GetOrCreatePlayerAt"/> makes them.</summary>
public sealed partial class Player
{
    /// <summary>The value of <see cref="AbilitiesRemaining"/> for a role whose ability never runs out.</summary>
    public const int NotCounted = -1;

    public const int DiedByDay = 0, DiedByNight = 1;

    const int LongestPaper = 4000;

    readonly GameState match;

    internal Player(GameState match, int position) => (this.match, Position) = (match, position);

    /// <summary>The seat, counted from 0.</summary>
    public int Position { get; }

    /// <summary>Empty until a name is chosen.</summary>
    public string Name { get; set; } = "";
    public int CharacterId { get; set; }
    public int PetId { get; set; } = UserSelections.NO_PET;
    public int HouseId { get; set; }
    public DeathAnimation DeathAnimation { get; set; }
    public TagSet<PlayerTag> Tags { get; } = new();

    /// <summary>The local player does not want to read this player's chat.</summary>
    public bool Ignored { get; set; }

    public int VoteCount { get; set; }
    public Player? VoteTarget { get; set; }

    /// <summary>The will that was found on this player.</summary>
    public string LastWill { get; set => field = Readable(value); } = "";
    public bool LastWillCoveredInBlood { get; set; }

    /// <summary>The note that the killer left on this player; a jailor's is the number of the reason.</summary>
    public string DeathNote { get; set => field = Readable(value); } = "";
    public DeathNoteType DeathNoteType { get; set; }

    /// <summary>The will that the local player is writing.</summary>
    public string MyLastWill { get; set; } = "";

    /// <summary>The note that the local player leaves on its victims.</summary>
    public string MurderNote { get; set; } = "";

    /// <summary>Known of all at the end; of the local player as soon as a goal of their own is reached.</summary>
    public bool HasWon { get; set; }

    /// <summary>Set this before <see cref="IsAlive"/>: the date of death depends on it.</summary>
    public bool WasLynched { get; set; }
    public PlayerDeathInfo? DeathInfo { get; set; }

    /// <summary>0 for the first death of the match, -1 while alive.</summary>
    public int DeathOrder { get; private set; } = -1;

    /// <summary>The number of the day or night of the death; <see cref="DeathPhase"/> says which.</summary>
    public int DeathDate { get; private set; } = -1;
    public int DeathPhase { get; private set; } = -1;

    public bool IsConnected
    {
        get => !Tags.IsSet(PlayerTag.Disconnected);
        set => Tags.Set(PlayerTag.Disconnected, !value);
    }

    public bool IsAlive
    {
        get => !Tags.IsSet(PlayerTag.Dead);
        set
        {
            if (value) Revive();
            else Die();
        }
    }

    public bool CanVoteFor(GameState gameState, Player player) =>
        player != this && player.IsAlive && player.IsConnected && !player.Tags.IsSet(PlayerTag.GuardianAngelProtection);

    void Die()
    {
        Tags.Set(PlayerTag.Dead);
        if (DeathOrder >= 0) return;
        DeathOrder = ++match.LatestDeathOrder;
        (DeathDate, DeathPhase) = WasLynched ? (match.DayNumber, DiedByDay) : (match.DawningDayNumber - 1, DiedByNight);
    }

    void Revive()
    {
        Tags.Unset(PlayerTag.Dead, PlayerTag.Buried, PlayerTag.Graveyard);
        DeathOrder = DeathDate = DeathPhase = -1;
        WasLynched = false;
        DeathInfo = null;
        DeathNote = "";
        DeathNoteType = DeathNoteType.Default;
    }

    /// <summary>Cuts what is far longer than anybody may write: an endless text would hold up the window that shows it.</summary>
    static string Readable(string paper) => paper.Length > LongestPaper ? paper[..LongestPaper] + '…' : paper;
}
