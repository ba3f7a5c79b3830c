namespace Hollowmere.Protocol;

public enum GameOptionEnum { SilentVoting, HideLastWillsAndRoles }

public enum PotionMasterPotionType { None, Heal, Attack, Investigate }

public enum PirateDuelAttack { Rapier = 1, Scimitar, Pistol }

public enum PirateDuelDefense { SideStep = 1, Backpedal, Chainmail }

public enum TrapStatus { Building = 1, Ready, Set }

public sealed class RoleLotInfo(int roleId, int totalLots, int lots)
{
    public int RoleId = roleId;
    public int TotalLots = totalLots;
    public int Lots = lots;

    public RoleLotInfo() : this(0, 0, 0) { }
}

public enum Verdict { Guilty = 1, Innocent, Abstained }

/// <summary>What a teammate has just chosen, dropped or changed.</summary>
public enum TargetPlan
{
    Chose = 1, Dropped, Changed, ChoseSecond, DroppedSecond, ChangedSecond,
    AwaitsCallers, AwaitsCallersInstead, Sends, SendsInstead, RaisesGhoul, RaisesGhoulInstead,
}

/// <summary>Whom a teammate of the local player targets tonight.</summary>
public sealed class FactionTargetInfo
{
    public int Position;
    public int Role = -1;
    public int Target;

    /// <summary>A <see cref="TargetPlan"/>.</summary>
    public int TargetBehavior;

    /// <summary>What else the action needs, such as the kind of potion.</summary>
    public int Info;
    public int AdditionalInfo = -1;
}
