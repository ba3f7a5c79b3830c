using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Hollowmere.PracticeServer;

/// <summary>
/// accounts.json. Each account is read by itself, without the values that this version cannot read. All that the game has not changed since
/// is written back as it stood, so that the version which wrote it, a newer or an older one, finds it again.
/// </summary>
sealed class AccountFile
{
    static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    readonly string path;
    readonly ServiceLogger logger;
    readonly List<JsonNode?> unreadable = [];

    /// <summary>What stood in the file and what was read of it, for accounts that would not be written just as they stood.</summary>
    readonly Dictionary<Account, (JsonObject Stood, JsonObject Read)> origins = [];

    string? saved;
    bool isInTheWay;

    /// <summary>The file could not be read at all, and the accounts begin anew. It is put aside before anything else is written.</summary>
    public bool HasBegunAnew { get; private set; }

    /// <summary>
    /// The highest id of the accounts that cannot be read. No new one gets such an id: friends know the old account by it, and another
    /// version may read it again.
    /// </summary>
    public int HighestUnreadId { get; private set; }

    /// <summary>Throws if the file is there and may not be read: the town must not open without its accounts.</summary>
    public AccountFile(string path, ServiceLogger logger)
    {
        this.path = path;
        this.logger = logger;
        PrivateFile.CheckReadable(path);
    }

    public List<Account> Read()
    {
        if (!File.Exists(path)) return [];
        try
        {
            saved = File.ReadAllText(path);
            var entries = JsonNode.Parse(saved) as JsonArray ?? throw new JsonException("It holds no list.");
            return [.. entries.Select(Read).OfType<Account>()];
        }
        catch (JsonException failure)
        {
            saved = null;
            HasBegunAnew = isInTheWay = true;
            logger.LogWarning($"The accounts cannot be read: {failure.Message}");
            return [];
        }
    }

    /// <summary>Remembers all that is stored of an account, and returns how to put it back.</summary>
    public static Action Snapshot(Account account)
    {
        var before = ToJson(account).Deserialize(AccountJson.Default.Account)!;
        return () =>
        {
            foreach (var part in AccountJson.Default.Account.Properties) part.Set?.Invoke(account, part.Get?.Invoke(before));
        };
    }

    /// <summary>Does nothing if nothing has changed. But after a failure it always writes, which shows whether it can again.</summary>
    public void Write(IEnumerable<Account> accounts)
    {
        var entries = new JsonArray([.. accounts.Select(Written).OfType<JsonNode>(), .. unreadable.Select(entry => entry?.DeepClone())]);
        var json = entries.ToJsonString(Indented);
        if (json == saved) return;
        saved = null;
        if (isInTheWay) logger.LogWarning($"The accounts that could not be read are kept as {PrivateFile.PutAside(path)}.");
        isInTheWay = false;
        PrivateFile.Write(path, json);
        saved = json;
    }

    Account? Read(JsonNode? entry)
    {
        try
        {
            var stood = entry as JsonObject ?? throw new JsonException("It is no object.");
            var account = ReadWhatCanBeRead(stood);
            if (account is { Name: "" } or { Id: 0 }) throw new JsonException("It has no name or no number.");
            var read = ToJson(account);
            if (!JsonNode.DeepEquals(stood, read)) origins[account] = (stood, read);
            return account;
        }
        // An ArgumentException means that a name stands there twice.
        catch (Exception failure) when (failure is JsonException or ArgumentException)
        {
            logger.LogWarning($"An account cannot be read, and is kept as it is: {failure.Message}");
            unreadable.Add(entry);
            HighestUnreadId = Math.Max(HighestUnreadId, IdIn(entry));
            return null;
        }
    }

    /// <returns>0 if it has none. The node itself cannot be asked, because it throws if a name stands there twice.</returns>
    static int IdIn(JsonNode? entry)
    {
        using var account = JsonDocument.Parse(entry?.ToJsonString() ?? "null");
        return account.RootElement is { ValueKind: JsonValueKind.Object } root && root.TryGetProperty(nameof(Account.Id), out var id)
            && id.ValueKind == JsonValueKind.Number && id.TryGetInt32(out var number) ? number : 0;
    }

    /// <summary>Takes out what cannot be read, one value after the other, until the rest can be.</summary>
    Account ReadWhatCanBeRead(JsonObject stood)
    {
        for (var rest = stood.DeepClone().AsObject(); ;)
        {
            try { return rest.Deserialize(AccountJson.Default.Account)!; }
            catch (JsonException failure)
            {
                if (!TakeOut(rest, failure.Path ?? "")) throw;
                logger.LogWarning($"Passing over {failure.Path} in the account of {stood["Name"]}, which this version cannot read.");
            }
        }
    }

    /// <param name="place">Such as "$.Knows.Letters[0].From". Of a list the whole is taken out: some have a length that counts.</param>
    static bool TakeOut(JsonNode? node, string place)
    {
        JsonObject? owner = null;
        var name = "";
        foreach (var step in place.Split(['.', '[', ']', '\''], StringSplitOptions.RemoveEmptyEntries))
        {
            if (node is JsonObject members && members.ContainsKey(step))
            {
                owner = members;
                name = step;
                node = members[step];
            }
            else if (node is JsonArray list && int.TryParse(step, out var index)) node = list[index];
        }
        return owner?.Remove(name) == true;
    }

    /// <summary>An account that the game has spoilt keeps no other from being written, and stays as it was when it last could be.</summary>
    JsonNode? Written(Account account)
    {
        try
        {
            var entry = ToJson(account);
            if (origins.TryGetValue(account, out var origin)) PutBack(entry, origin.Read, origin.Stood);
            return entry;
        }
        catch (Exception failure) when (failure is JsonException or ArgumentException)
        {
            logger.LogException(failure);
            if (isInTheWay || !File.Exists(path)) return null;
            var stored = JsonNode.Parse(File.ReadAllText(path))!.AsArray();
            return stored.FirstOrDefault(entry => entry is JsonObject && $"{entry["Id"]}" == $"{account.Id}")?.DeepClone();
        }
    }

    /// <summary>Whatever the game has not changed since it was read stands again as it stood.</summary>
    static void PutBack(JsonObject now, JsonObject read, JsonObject stood)
    {
        foreach (var (name, value) in stood)
        {
            if (JsonNode.DeepEquals(now[name], read[name])) now[name] = value?.DeepClone();
            else if ((now[name], read[name], value) is (JsonObject nowInner, JsonObject readInner, JsonObject stoodInner))
                PutBack(nowInner, readInner, stoodInner);
        }
    }

    static JsonObject ToJson(Account account) => JsonSerializer.SerializeToNode(account, AccountJson.Default.Account)!.AsObject();
}

[JsonSourceGenerationOptions(IncludeFields = true, RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(Account))]
sealed partial class AccountJson : JsonSerializerContext;
