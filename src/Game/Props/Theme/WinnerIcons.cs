namespace Hollowmere.Game;

/// <summary>The sign of each group that can win a match.</summary>
static class WinnerIcons
{
    /// <summary>In the order of <see cref="WinningGroupIds"/>, which count from 1.</summary>
    static readonly string[] Glyphs =
    [
        "faction-town", "faction-mafia", "role-serialkiller", "role-arsonist", "role-witch", "role-amnesiac", "role-executioner",
        "role-survivor", "faction-neutral", "role-jester", "role-werewolf", "faction-vampire", "faction-vethra", "role-plaguebearer",
        "role-pestilence", "role-juggernaut", "role-guardian-angel", "role-pirate", "tag-lover", "phase-judgement",
    ];

    public static string? Of(int groupId) => Glyphs.ElementAtOrDefault(groupId - 1);
}
