namespace Hollowmere.PracticeServer;

/// <summary>A player's way to try a role out: "role Doctor", typed in the lobby or while names are picked.</summary>
public static class RoleWish
{
    static readonly string[] Openers = ["role", "rolle"];

    /// <param name="role">Null if the line is a wish, but for no playable role.</param>
    public static bool IsIn(string line, GameRules rules, out Role? role)
    {
        role = null;
        if (line.Trim().Split(' ', 2) is not [var opener, var wanted] || !Openers.Contains(opener.ToLowerInvariant())) return false;
        var german = BotLines.Load("de");
        role = Abilities.Roles.Select(id => rules.Roles[id]).FirstOrDefault(candidate =>
            new[] { candidate.Name, candidate.Identifier, german.RoleName(candidate.Id) }.Any(name => Letters(name) == Letters(wanted)));
        return true;
    }

    static string Letters(string text) => string.Concat(text.Where(char.IsLetter)).ToLowerInvariant();
}
