namespace Hollowmere.PracticeServer;

/// <summary>One of the townsfolk, with all their secrets. A human or a bot sits here.</summary>
sealed class Seat(int position, string accountName, Outfit outfit)
{
    public const int Uncounted = -1;

    public int Position => position;
    public string AccountName => accountName;
    public Outfit Outfit => outfit;
    public string Name { get; set; } = "";

    public IParticipant? Human { get; set; }
    public Presence Presence { get; set; }

    /// <summary>Has walked out alive, before the end, and with something left to win.</summary>
    public bool HasDeserted { get; set; }

    /// <summary>Has gone for good by losing the line, not by choice.</summary>
    public bool WasCutOff { get; set; }

    public SpamFilter SpamFilter { get; } = new();

    /// <summary>What this seat is told. <see cref="PlayerConnections"/> sends it to a human, and a <see cref="Bot"/> hears it.</summary>
    public Signal<Server.BaseMessage> OnTold { get; } = new();

    public List<Role> Roles { get; } = [];
    public Role Role => Roles[^1];
    public Ability Ability => Abilities.Of(Role.Id);
    public Side Side => TraitorTo ?? Sides.Of(Role);
    public Side? TraitorTo { get; set; }
    public Seat? Lover { get; set; }
    public Seat? Rival { get; set; }
    public DefenseType Defense { get; set; }
    public int Uses { get; private set; } = Uncounted;

    /// <summary>Whom an executioner wants hanged, or an angel alive.</summary>
    public Seat? Goal { get; set; }

    public bool HasReachedGoal { get; set; }
    public int Kills { get; set; }
    public Mark Marks { get; private set; }
    public RoleMemory Memory { get; private set; } = new();
    public Tonight Tonight { get; set; } = new();

    /// <summary>Whom they chose by day for the coming night: a prisoner, a foe to duel, a host for a séance.</summary>
    public Seat? DayTarget { get; set; }

    public string Will { get; set; } = "";
    public string DeathNote { get; set; } = "";
    public int ExecutionReason { get; set; }

    public Death? Death { get; set; }
    public bool IsAlive => Death is null;

    /// <summary>False for every role until the roles are dealt.</summary>
    public bool Is(int roleId) => Roles.LastOrDefault()?.Id == roleId;

    public bool Can(RoleTag tag) => Role.Tags.IsSet(tag);

    public bool Has(Mark mark) => (Marks & mark) != 0;

    public void Set(Mark mark) => Marks |= mark;

    public void Clear(Mark mark) => Marks &= ~mark;

    /// <summary>The Mafia, the Vethra and the vampires know their own; nobody else does.</summary>
    public bool IsInLeagueWith(Seat other) => Side.IsLeague() && other.Side == Side;

    public void Become(Role role, int? uses = null)
    {
        Roles.Add(role);
        Defense = role.InitialDefenseType;
        Uses = uses ?? Ability.Uses;
        Memory = new();
        Kills = 0;
        DayTarget = null;
        Clear(Mark.Revealed | Mark.Guilt);
    }

    public void SetUses(int uses)
    {
        Uses = uses;
        Tell(new Server.HowManyAbilitiesLeftMessage { AbilityCount = uses });
    }

    public void SpendUse()
    {
        if (Uses > 0) SetUses(Uses - 1);
    }

    public void Tell(Server.BaseMessage message) => OnTold.Raise(message);

    public void Tell(Notice notice)
    {
        Tonight.Notices.Add(notice);
        Tell(new Server.StringTableMessage { StringTableId = (int)notice });
    }
}

enum Presence { Here, LineLost, Gone }

/// <summary>What has been done to a seat and stays on it from one day to the next.</summary>
[Flags]
enum Mark
{
    Doused = 1, Hexed = 2, Infected = 4, Silenced = 8, Revealed = 16, Rotten = 32, Guilt = 64, Book = 128, Blessed = 256,
}

/// <summary>What a role remembers from night to night. A new role begins without.</summary>
sealed class RoleMemory
{
    public TrapStatus Trap { get; set; } = TrapStatus.Building;
    public Seat? TrappedHouse { get; set; }
    public Seat? LastDuelled { get; set; }
    public bool HasExecutedTown { get; set; }
    public List<Seat> Hauntable { get; } = [];

    /// <summary>The first night in which each potion can be used again.</summary>
    public Dictionary<PotionMasterPotionType, int> PotionReady { get; } = [];
}
