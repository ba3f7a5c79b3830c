namespace Hollowmere.Game;

/// <summary>The emblems of the groups that can win a match.</summary>
public static class WinnerIcons
{
    /// <summary>The group with id n stands at n - 1.</summary>
    static readonly string[] Glyphs =
    [
        "faction-town", "faction-mafia", "role-serialkiller", "role-arsonist", "role-witch", "role-amnesiac", "role-executioner",
        "role-survivor", "faction-neutral", "role-jester", "role-werewolf", "faction-vampire", "faction-vethra", "role-plaguebearer",
        "role-pestilence", "role-juggernaut", "role-guardian-angel", "role-pirate", "heart", "feat-draw",
    ];

    public static string? Of(int groupId) => Glyphs.ElementAtOrDefault(groupId - 1);
}
