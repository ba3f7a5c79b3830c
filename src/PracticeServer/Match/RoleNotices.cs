namespace Hollowmere.PracticeServer;

/// <summary>The notices that tell a target's true role.</summary>
public static class RoleNotices
{
    public static Notice TrueRole(int roleId) => roleId == RoleIds.Pestilence ? Notice.TruePestilence : Notice.FirstTrueRole + roleId;
}
