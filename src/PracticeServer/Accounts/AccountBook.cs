/*
 * Keeps the accounts in a list and finds changes by comparing its JSON with the text last read or
 * written, so code that alters an account need not report it. The constructor loads the file,
 * KeepSaved waits a few seconds before each Save, and a new password is saved at once. Without a
 * data folder the accounts live in memory only.
 */
using System.Text.Json;

namespace Hollowmere.PracticeServer;

/// <summary>All accounts. They are written to accounts.json whenever they are found changed, so nobody has to ask for that.</summary>
public sealed class AccountBook
{
    const int FirstId = 1001, SecondsBetweenSaves = 5;

    static readonly JsonSerializerOptions Json = new() { IncludeFields = true, WriteIndented = true };

    readonly List<Account> accounts = [];
    readonly TownOptions options;
    readonly ServiceLogger logger;
    readonly string? path;
    string? saved;

    internal AccountBook(TownOptions options, ServiceLogger logger)
    {
        (this.options, this.logger) = (options, logger);
        path = options.DataFolder is null ? null : Path.Combine(options.DataFolder, "accounts.json");
        if (!File.Exists(path)) return;
        try { accounts = JsonSerializer.Deserialize<List<Account>>(saved = File.ReadAllText(path), Json) ?? []; }
        catch (JsonException failure)
        {
            logger.LogWarning($"The accounts cannot be read at line {failure.LineNumber + 1}. They are kept as {path}.broken.");
            File.Move(path, path + ".broken", overwrite: true);
            // The text was stored before parsing failed, and the file that held it has just been
            // moved away.
            saved = null;
        }
    }

    public IReadOnlyList<Account> All => accounts;

    /// <summary>A new account exists, and is still empty.</summary>
    public Signal<Account> OnOpened { get; } = new();

    /// <summary>Upper and lower case are the same.</summary>
    public Account? Find(string name) => accounts.Find(account => account.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    public Account? Find(int id) => accounts.Find(account => account.Id == id);

    /// <summary>The name must be checked, and free.</summary>
    public Account Open(string name, string password)
    {
        // One above the highest number in use: 1001 and 1004 are followed by 1005, and the gap
        // stays.
        var account = new Account { Id = accounts.Count == 0 ? FirstId : accounts.Max(other => other.Id) + 1, Name = name };
        accounts.Add(account);
        // Raised before the password is set, so that the save in SetPassword also takes in what
        // listeners have put into the account.
        OnOpened.Raise(account);
        SetPassword(account, password);
        return account;
    }

    public void SetPassword(Account account, string password)
    {
        account.Password = PasswordHash.Of(password, options.HashRounds);
        Save();
    }

    internal IEnumerable<Wait> KeepSaved()
    {
        while (path is not null)
        {
            yield return Wait.Seconds(SecondsBetweenSaves);
            Save();
        }
    }

    internal void Save()
    {
        // An empty list is not written, so the file first appears with the first account.
        if (path is null || accounts.Count == 0) return;
        var json = JsonSerializer.Serialize(accounts, Json);
        try
        {
            if (json != saved) PrivateFile.Write(path, json);
            // Reached only if the write has not thrown. After a failure the older text stays, so
            // the next call finds a difference and tries again.
            saved = json;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            logger.LogError($"The accounts cannot be written to {path}: {failure.Message}");
        }
    }
}
