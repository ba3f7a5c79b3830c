using System.Text.Json;
using System.Text.Json.Serialization;

namespace Hollowmere.PracticeServer;

/// <summary>All accounts. They are written to accounts.json whenever they are found changed, so nobody has to ask for that.</summary>
public sealed class AccountBook
{
    const int FirstId = 1001, SecondsBetweenSaves = 5;

    readonly TownOptions options;
    readonly ServiceLogger logger;
    readonly string? path;
    string? saved;

    internal AccountBook(TownOptions options, ServiceLogger logger)
    {
        (this.options, this.logger) = (options, logger);
        path = options.DataFolder is null ? null : Path.Combine(options.DataFolder, "accounts.json");
    }

    public IReadOnlyList<Account> All => Accounts;

    /// <summary>A new account exists, and is still empty.</summary>
    public Signal<Account> OnOpened { get; } = new();

    /// <summary>Read at the first need, so that the town opens sooner.</summary>
    List<Account> Accounts => field ??= Read();

    /// <summary>Upper and lower case are the same.</summary>
    public Account? Find(string name) => Accounts.Find(account => account.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    public Account? Find(int id) => Accounts.Find(account => account.Id == id);

    /// <summary>The name must be checked, and free.</summary>
    public Account Open(string name, PasswordHash password)
    {
        var account = Open(name);
        SetPassword(account, password);
        return account;
    }

    /// <summary>Nobody can log in to an account without a password.</summary>
    public Account Open(string name)
    {
        var account = new Account { Id = Accounts.Count == 0 ? FirstId : Accounts.Max(other => other.Id) + 1, Name = name };
        Accounts.Add(account);
        OnOpened.Raise(account);
        return account;
    }

    /// <summary>Hashes on the caller's thread: for setting a town up, not for its visitors.</summary>
    public Account Open(string name, string password) => Open(name, PasswordHash.Of(password, options.HashRounds));

    public void SetPassword(Account account, PasswordHash password)
    {
        account.Password = password;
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
        if (path is null || Accounts.Count == 0) return;
        var json = JsonSerializer.Serialize(Accounts, AccountJson.Default.ListAccount);
        try
        {
            if (json != saved) PrivateFile.Write(path, json);
            saved = json;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            logger.LogError($"The accounts cannot be written to {path}: {failure.Message}");
        }
    }

    List<Account> Read()
    {
        if (!File.Exists(path)) return [];
        try { return JsonSerializer.Deserialize(saved = File.ReadAllText(path), AccountJson.Default.ListAccount) ?? []; }
        catch (JsonException failure)
        {
            logger.LogWarning($"The accounts cannot be read at line {failure.LineNumber + 1}. They are kept as {path}.broken.");
            File.Move(path, path + ".broken", overwrite: true);
            saved = null;
            return [];
        }
    }
}

[JsonSourceGenerationOptions(IncludeFields = true, WriteIndented = true)]
[JsonSerializable(typeof(List<Account>))]
sealed partial class AccountJson : JsonSerializerContext;
