namespace Hollowmere.PracticeServer;

/// <summary>What one seat has chosen for this night and what befalls it. Forgotten at the next dusk.</summary>
sealed class Tonight
{
    /// <summary>The move of whoever chooses none.</summary>
    public const int UsualDuelMove = 1;

    public Seat? Target { get; set; }

    /// <summary>Higher for a target that was chosen later; 0 while there is none.</summary>
    public int ChosenAs { get; set; }

    public Seat? Second { get; set; }
    public bool IsCautious { get; set; }
    public PotionMasterPotionType Potion { get; set; }
    public Notice? Illusion { get; set; }
    public int DuelMove { get; set; } = UsualDuelMove;
    public (int RoleId, string Will)? Forgery { get; set; }

    public Seat? Jailor { get; set; }
    public Seat? Foe { get; set; }
    public Seat? SeanceHost { get; set; }

    public bool IsBlocked { get; set; }
    public bool IsControlled { get; set; }
    public bool IsFramed { get; set; }
    public Seat? Disguise { get; set; }
    public List<Shield> Shields { get; } = [];

    /// <summary>Each guard stops one attack at the door, and deals with it.</summary>
    public Queue<Action<Visit>> Guards { get; } = [];

    public List<Notice> Notices { get; } = [];

    /// <summary>The death that awaits this seat at dawn; null if it lives. Its own deeds of the night still happen.</summary>
    public Death? Fate { get; set; }
}

/// <param name="Held">What the shielded one is told when it has stopped an attack.</param>
sealed record Shield(DefenseType Strength, Notice Held, Seat? Giver = null);
