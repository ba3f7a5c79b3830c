using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>
/// accounts.json. Each account is read by itself. What this version cannot read, because a newer or older one wrote it, is passed over
/// and written back as it stood.
/// </summary>
sealed partial class AccountFile
{
    static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    readonly string path;
    readonly ServiceLogger logger;
    readonly Dictionary<Account, List<Unread>> unread = [];
    readonly List<JsonNode?> unreadAccounts = [];
    string? saved;

    /// <summary>Throws if the file is there and may not be read: the town must not open without its accounts.</summary>
    public AccountFile(string path, ServiceLogger logger)
    {
        this.path = path;
        this.logger = logger;
        PrivateFile.RemoveOldDrafts(path);
        if (Path.Exists(path)) PrivateFile.CheckReadable(path, "The accounts of the practice town");
    }

    [GeneratedRegex(@"\.(?<key>[^.\[]+)|\['(?<key>.*?)'\]|\[(?<index>\d+)\]")]
    private static partial Regex StepPattern { get; }

    public List<Account> Read()
    {
        if (!File.Exists(path)) return [];
        JsonArray entries;
        try
        {
            saved = File.ReadAllText(path);
            entries = JsonNode.Parse(saved) as JsonArray ?? throw new JsonException("It holds no list.");
        }
        catch (Exception failure) when (failure is JsonException or ArgumentException)
        {
            saved = null;
            logger.LogWarning($"The accounts cannot be read ({failure.Message}). They are kept as {PrivateFile.PutAside(path)}.");
            return [];
        }
        return [.. entries.Select(Read).OfType<Account>()];
    }

    /// <summary>Does nothing if nothing has changed.</summary>
    public void Write(IEnumerable<Account> accounts)
    {
        var entries = new JsonArray([.. accounts.Select(Written), .. unreadAccounts.Select(entry => entry?.DeepClone())]);
        var json = entries.ToJsonString(Indented);
        if (json != saved) PrivateFile.Write(path, json);
        saved = json;
    }

    Account? Read(JsonNode? entry)
    {
        var rest = entry?.DeepClone();
        List<Unread> passedOver = [];
        while (true)
        {
            try
            {
                if (rest.Deserialize(AccountJson.Default.Account) is not { } account) throw new JsonException("It is empty.");
                if (passedOver.Count == 0) return account;
                var written = JsonSerializer.SerializeToNode(account, AccountJson.Default.Account);
                unread[account] = passedOver.ConvertAll(part => part with { StandIn = Follow(written, part.Steps) });
                return account;
            }
            catch (JsonException failure)
            {
                if (TakeOut(rest, failure.Path) is { } part)
                {
                    logger.LogWarning($"Passing over what this version does not know of {entry!["Name"]}'s account: {failure.Path}");
                    passedOver.Add(part);
                    continue;
                }
                logger.LogWarning($"An account cannot be read, and is kept as it is: {failure.Message}");
                unreadAccounts.Add(entry);
                return null;
            }
        }
    }

    JsonNode? Written(Account account)
    {
        var entry = JsonSerializer.SerializeToNode(account, AccountJson.Default.Account);
        foreach (var (steps, value, standIn) in unread.GetValueOrDefault(account, []))
        {
            var parent = Follow(entry, steps[..^1]);
            if (parent is JsonArray list) list.Add(value?.DeepClone());
            // What the game has changed since then counts.
            else if (parent is JsonObject members && JsonNode.DeepEquals(members[steps[^1]], standIn))
                members[steps[^1]] = value?.DeepClone();
        }
        return entry;
    }

    static Unread? TakeOut(JsonNode? entry, string? place)
    {
        string[] steps = [.. StepPattern.Matches(place ?? "").Select(step => step.Groups["key"].Value + step.Groups["index"].Value)];
        // Of plain values the whole list is taken out: some have a length that counts.
        if (steps.Length > 1 && Follow(entry, steps[..^1]) is JsonArray && Follow(entry, steps) is not JsonObject) steps = steps[..^1];
        if (steps.Length == 0) return null;
        var parent = Follow(entry, steps[..^1]);
        var value = Follow(parent, steps[^1]);
        var isTaken = parent is JsonObject members ? members.Remove(steps[^1])
            : parent is JsonArray list && int.TryParse(steps[^1], out var index) && index < list.Count && RemoveAt(list, index);
        return isTaken ? new(steps, value, StandIn: null) : null;
    }

    static bool RemoveAt(JsonArray list, int index)
    {
        list.RemoveAt(index);
        return true;
    }

    static JsonNode? Follow(JsonNode? node, string[] steps) => steps.Aggregate(node, Follow);

    static JsonNode? Follow(JsonNode? node, string step) => node switch
    {
        JsonObject members => members[step],
        JsonArray list when int.TryParse(step, out var index) && index < list.Count => list[index],
        _ => null,
    };

    /// <param name="StandIn">What the account has in its place.</param>
    sealed record Unread(string[] Steps, JsonNode? Value, JsonNode? StandIn);
}

[JsonSourceGenerationOptions(
    IncludeFields = true, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, RespectNullableAnnotations = true)]
[JsonSerializable(typeof(Account))]
sealed partial class AccountJson : JsonSerializerContext;
