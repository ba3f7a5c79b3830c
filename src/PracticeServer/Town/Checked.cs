namespace Hollowmere.PracticeServer;

/// <summary>What a client sends is checked here before the town keeps it or passes it on.</summary>
public static class Checked
{
    public const int LongestName = 20, LongestPassword = 128, LongestLine = 300, LongestPage = 1000;

    /// <summary>Letters and digits only, so that no name can hold one of the protocol's separators.</summary>
    public static RegistrationStatus AccountName(string name) => name switch
    {
        { Length: < 1 or > LongestName } => RegistrationStatus.InvalidUsername,
        _ when !name.All(char.IsLetterOrDigit) => RegistrationStatus.InvalidUsernameNotAlphanumeric,
        _ when name.All(char.IsDigit) => RegistrationStatus.InvalidUsernameNumericOnly,
        _ => RegistrationStatus.Success,
    };

    public static bool IsAccountName(string name) => AccountName(name) == RegistrationStatus.Success;

    /// <summary>A referral code has a hyphen, which no name has.</summary>
    public static bool IsReferralCode(string text) => text.Contains('-');

    public static bool IsPassword(string password) => password.Length is > 0 and <= LongestPassword;

    /// <summary>A name for a match, cut down to letters, digits, blanks, hyphens and apostrophes. May be empty.</summary>
    public static string NameInMatch(string name) => Keep(name, LongestName, one => char.IsLetterOrDigit(one) || one is ' ' or '-' or '\'');

    /// <summary>One line of chat, without control characters. May be empty.</summary>
    public static string Line(string text) => Keep(text, LongestLine, IsHarmless);

    /// <summary>A line of chat for those who read a "&lt;" as the beginning of a tag.</summary>
    public static string Speech(string text) => ChatService.ReplaceOpenCaret(Line(text));

    /// <summary>A will or a note: like speech, but longer and with line feeds.</summary>
    public static string Page(string text) => ChatService.ReplaceOpenCaret(
        Keep(text.ReplaceLineEndings("\n"), LongestPage, one => one == '\n' || IsHarmless(one)));

    /// <summary>Beside control characters, Unicode has some that break a line, or turn the rest of it round.</summary>
    static bool IsHarmless(char one) =>
        !char.IsControl(one) && one is not ((>= '\u2028' and <= '\u202E') or (>= '\u2066' and <= '\u2069'));

    static string Keep(string text, int longest, Func<char, bool> isAllowed) => string.Concat(text.Where(isAllowed).Take(longest)).Trim();
}
