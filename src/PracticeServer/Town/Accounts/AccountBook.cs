namespace Hollowmere.PracticeServer;

/// <summary>What the players should know of the accounts. The numbers are those of the general notifications that say it.</summary>
public enum AccountTrouble { None, BegunAnew = 2, NotWritten = 3 }

/// <summary>All accounts. They are written to accounts.json whenever they are found changed, so nobody has to ask for that.</summary>
public sealed class AccountBook
{
    const int FirstId = 1001;

    readonly TownOptions options;
    readonly ServiceLogger logger;
    readonly AccountFile? file;
    bool isBehind;

    internal AccountBook(TownOptions options, ServiceLogger logger)
    {
        (this.options, this.logger) = (options, logger);
        if (options.DataFolder is { } folder) file = new(Path.Combine(folder, "accounts.json"), logger);
    }

    public IReadOnlyList<Account> All => Accounts;

    /// <summary>A new account exists, and is still empty.</summary>
    public Signal<Account> OnOpened { get; } = new();

    /// <summary>From now on the accounts cannot be written. The town goes on, and tries again and again.</summary>
    public Signal OnFallenBehind { get; } = new();

    public AccountTrouble Trouble =>
        isBehind ? AccountTrouble.NotWritten : file is { HasBegunAnew: true } ? AccountTrouble.BegunAnew : AccountTrouble.None;

    /// <summary>Read at the first need, so that the town opens sooner.</summary>
    List<Account> Accounts => field ??= file?.Read() ?? [];

    /// <summary>Upper and lower case are the same.</summary>
    public Account? Find(string name) => Accounts.Find(account => account.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    public Account? Find(int id) => Accounts.Find(account => account.Id == id);

    /// <summary>The name must be checked, and free.</summary>
    public Account Open(string name, PasswordHash password)
    {
        var account = Open(name);
        account.Password = password;
        Save();
        return account;
    }

    /// <summary>Nobody can log in to an account without a password.</summary>
    public Account Open(string name)
    {
        var lastId = Accounts.Select(other => other.Id).Append(FirstId - 1).Max();
        var account = new Account { Id = Math.Max(lastId, file?.HighestUnreadId ?? 0) + 1, Name = name };
        Accounts.Add(account);
        OnOpened.Raise(account);
        return account;
    }

    /// <summary>Hashes on the caller's thread: for setting a town up, not for its visitors.</summary>
    public Account Open(string name, string password) => Open(name, PasswordHash.Of(password, options.HashRounds));

    /// <summary>Takes back an account that has only just been opened.</summary>
    internal void Forget(Account account) => Accounts.Remove(account);

    /// <returns>False if it could not be written: then the old one stays good, as it would be after the next start.</returns>
    internal bool ChangePassword(Account account, PasswordHash password)
    {
        var before = (account.Password, account.MustChangePassword);
        (account.Password, account.MustChangePassword) = (password, false);
        if (Save()) return true;
        (account.Password, account.MustChangePassword) = before;
        return false;
    }

    /// <summary>
    /// Does what a player must be able to rely on: it is written before they hear of it. If it cannot be, it has not happened, and the
    /// player has heard nothing.
    /// </summary>
    internal bool Book(Visitor visitor, Action deed)
    {
        var undo = AccountFile.Snapshot(visitor.Account);
        var isWritten = false;
        try
        {
            var news = visitor.HoldBack(deed);
            isWritten = Save();
            if (isWritten) news.ForEach(visitor.Send);
            return isWritten;
        }
        // A deed that failed half way is undone too: a receipt that had been noted by then would never be honoured.
        finally { if (!isWritten) undo(); }
    }

    /// <returns>Whether all that has happened is written.</returns>
    internal bool Save()
    {
        if (file is null || Accounts.Count == 0) return true;
        try
        {
            if (!options.HoldsDataFolder()) throw new IOException($"{options.DataFolder} has been moved or deleted.");
            file.Write(Accounts);
            if (isBehind) logger.Log("The accounts are written again.");
            isBehind = false;
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            if (isBehind) return false;
            isBehind = true;
            logger.LogError($"The accounts cannot be written: {failure.Message}");
            OnFallenBehind.Raise();
            return false;
        }
    }
}
