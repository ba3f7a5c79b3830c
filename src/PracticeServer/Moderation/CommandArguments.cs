namespace Hollowmere.PracticeServer;

/// <summary>
/// What a moderator has typed after a command's keyword: perhaps an account's name, then the rest. Asking for what is not there throws
/// a <see cref="FormatException"/>, and the moderator is told that the command has failed.
/// </summary>
sealed class CommandArguments(AccountBook accounts, Account from, string text)
{
    const int LargestNumber = 1_000_000;

    public Account From => from;

    /// <summary>All that was typed.</summary>
    public string Text => text != "" ? text : throw new FormatException("Words are missing.");

    /// <summary>The account that is named first; the moderator's own if none is.</summary>
    public Account Whom => NamesAnAccount ? Named : from;

    /// <summary>The account that is named first. Commands that nobody should give against themselves by mistake ask for this one.</summary>
    public Account Named => accounts.Find(FirstWord) ?? throw new FormatException($"There is no account '{FirstWord}'.");

    /// <summary>What follows the name, if there is one.</summary>
    public string Rest => NamesAnAccount ? text[FirstWord.Length..].Trim() : text;

    public int Number => int.TryParse(Rest, out var number) && number is >= 0 and <= LargestNumber
        ? number : throw new FormatException($"'{Rest}' is no number from 0 to {LargestNumber}.");

    /// <summary>What the moderator is told in place of the plain "done".</summary>
    public ModeratorMessageInfo? Answer { get; set; }

    string FirstWord => text.Split(' ')[0];

    bool NamesAnAccount => Checked.IsAccountName(FirstWord);

    public int NumberOr(int usual) => Rest == "" ? usual : Number;

    public static void Require(bool condition, string otherwise)
    {
        if (!condition) throw new FormatException(otherwise);
    }
}
