namespace Hollowmere.PracticeServer;

/// <summary>How somebody died, and what the town will find on the body.</summary>
sealed class Death
{
    public bool WasLynched { get; init; }

    /// <summary>Counts evenings and nights: who fell later has the higher one.</summary>
    public int Hour { get; set; }

    public List<int> Causes { get; } = [];

    /// <summary>Whose note lies beside the body.</summary>
    public Seat? Killer { get; init; }

    /// <summary>What the killer was that night. By dawn, a bite may have made them another.</summary>
    public Role? KillersRole { get; init; }

    /// <summary>The role that the town is shown in place of the true one: cleaned, stoned, hidden or forged.</summary>
    public int? ShownRole { get; set; }

    public string? ForgedWill { get; set; }
    public bool IsBloody { get; set; }

    public bool IsConcealed => ShownRole is RoleIds.Cleaned or RoleIds.Stoned or RoleIds.Hidden;
}
