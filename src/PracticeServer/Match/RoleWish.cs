namespace Hollowmere.PracticeServer;

/// <summary>A player's way to try a role out: "role Doctor", typed in the lobby or while names are picked.</summary>
public static class RoleWish
{
    static readonly string[] Openers = ["role", "rolle"];

    /// <summary>Null for any other line, which is ordinary talk.</summary>
    public static Role? In(string line, GameRules rules) =>
        line.Trim().Split(' ', 2) is [var opener, var wanted] && Openers.Contains(opener.ToLowerInvariant()) ? Named(wanted, rules) : null;

    public static Role? Named(string wanted, GameRules rules) => Abilities.Roles.Select(id => rules.Roles[id]).FirstOrDefault(role =>
        new[] { role.Name, role.Identifier, BotLines.Load("de").RoleName(role.Id) }.Any(name => Letters(name) == Letters(wanted)));

    static string Letters(string text) => string.Concat(text.Where(char.IsLetter)).ToLowerInvariant();
}
