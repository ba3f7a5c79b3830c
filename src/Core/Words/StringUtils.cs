/*
 * Formats money and percentages, and tests what players type. Amounts go through Exact into
 * decimal before any arithmetic, and are written in the invariant culture, so the system's
 * language does not change them. The tests on typed text answer false for null instead of
 * throwing. Links are found by searching for signs, a list built once from fixed entries and a
 * shipped file of hosts.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Hollowmere.Core;

/// <summary>Prices, seat numbers, and the tests on what players type.</summary>
public static partial class StringUtils
{
    /// <summary>
    /// A password needs at least one of these, and the two parentheses count as well. Other symbols
    /// are let through but do not meet the demand.
    /// </summary>
    const string PasswordSymbols = "(!#$%=?@.-;_)";

    /// <summary>
    /// Each host gets a slash at its end, so a host's bare name is no sign of a link. Lines that
    /// start with # are left out.
    /// </summary>
    static readonly string[] LinkSigns =
    [
        "http:/", "https:/", "pop3:/", "smtp:/", "imap:/", "mailto:/", "ftp:/", "sftp:/", "ssh:/", "ws:/", "wss:/", "file:/",
        "www.", ".com",
        .. Shipped.Text("LinkHosts.txt").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Where(line => !line.StartsWith('#')).Select(host => host + "/"),
    ];

    public static string GetCurrencyString(float usdAmount) => Dollars(Exact(usdAmount));

    /// <summary>Rounds down to whole cents; in decimals, because single precision makes $4.98 of $4.99.</summary>
    public static string GetCurrencyString(float usdAmount, float discount) =>
        Dollars(Math.Floor(Exact(usdAmount) * (1 - Exact(discount)) * 100) / 100);

    /// <summary>
    /// Rounds down, so 0.999 gives "99%" and "100%" appears only when the whole is reached.
    /// </summary>
    public static string ToPercent(float percent) => FormattableString.Invariant($"{Math.Floor(Exact(percent) * 100):0}%");

    /// <summary>
    /// Positions count from 0 and the sprites used here from 1: position 0 gives index=1.
    /// </summary>
    public static string GetPlayerSpriteTag(int position) => $"<sprite=\"PlayerNumbers\" index={position + 1}>";

    public static string GetPlayerSpriteTagIfEnabled(int position, bool extendedPlayerNumbersEnabled) =>
        extendedPlayerNumbersEnabled ? GetPlayerSpriteTag(position) : "";

    /// <summary>
    /// Null, text that is no whole number, and a number too large for an int give null.
    /// </summary>
    public static int? TryParseNullable(string? val) => int.TryParse(val, CultureInfo.InvariantCulture, out var number) ? number : null;

    public static bool IsValidEmail(string? email)
    {
        // The @ must not come first; the pattern also turns away null and keeps the position for
        // the next step.
        if (email?.IndexOf('@') is not (int at and > 0)) return false;
        // Only the part behind the @ is turned into its ASCII form, so a domain with accented
        // letters meets the same pattern. GetAscii throws on a malformed domain and the pattern on
        // a timeout; both mean false.
        try { return EmailShape().IsMatch(email[..(at + 1)] + new IdnMapping().GetAscii(email[(at + 1)..])); }
        catch (Exception failure) when (failure is ArgumentException or RegexMatchTimeoutException) { return false; }
    }

    /// <summary>
    /// Trim only measures the length. A space anywhere, even at the ends, still fails the password.
    /// </summary>
    public static bool IsPasswordValidFormat(string? password) =>
        password?.Trim().Length is >= 10 and <= 32 && !password.AsSpan().ContainsAny(' ', '&')
        && password.Any(char.IsUpper) && password.Any(char.IsLower) && password.Any(char.IsDigit) && password.Any(PasswordSymbols.Contains);

    public static bool IsPasswordValidOldFormat(string? password) => password?.Trim().Length is >= 8 and <= 32;

    public static bool ContainsLink(string? textToCheck) =>
        textToCheck is not null && LinkSigns.Any(sign => textToCheck.Contains(sign, StringComparison.OrdinalIgnoreCase));

    public static string RemoveBadCharacters(string text) => text.Replace('\t', ' ').Replace('\v', ' ');

    /// <summary>Scrambles and unscrambles. It keeps a text from a passing glance, not from anyone who wants it.</summary>
    public static string SimpleEncryptDecrypt(string szText, int szEncryptionKey) =>
        new([.. szText.Select(unit => (char)(unit ^ (szEncryptionKey & 0xFFFF)))]);

    /// <summary>Prices and discounts come from the server; what is no sensible number counts as 0.</summary>
    static decimal Exact(float number) => Math.Abs(number) < 1e9 ? (decimal)number : 0;

    static string Dollars(decimal amount) => FormattableString.Invariant($"${amount:0.00}");

    /// <summary>
    /// \z stands for the very end, where $ would also accept a line break behind the address.
    /// </summary>
    [GeneratedRegex(@"^[^@\s]+@[^@\s]+\.[^@\s]+\z", RegexOptions.None, matchTimeoutMilliseconds: 250)]
    private static partial Regex EmailShape();
}
