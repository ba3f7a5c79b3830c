using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Hollowmere.Ground;

/// <summary>
/// Numbers and texts by key that outlast a run. Without a path they live in memory only. Several windows may share the file: each
/// writes only its own changes into it.
/// </summary>
public sealed class StoredSettings
{
    readonly SortedDictionary<string, string> values = new(StringComparer.Ordinal);
    readonly string? path;
    readonly ServiceLogger? logger;

    // Since the last save; null for a deleted key.
    readonly Dictionary<string, string?> changes = [];
    bool isAllDeleted, isOpen;

    public StoredSettings() { }

    /// <summary>A missing or broken file gives the defaults; a broken one is kept beside the new one.</summary>
    public StoredSettings(string path, ServiceLogger logger)
    {
        (this.path, this.logger) = (path, logger);
        try { Open(); }
        catch (StartException) { /* The program goes on to where it can say so: its start opens them again. */ }
    }

    /// <summary>
    /// Reads the file, unless that is done. It fails rather than go on with the defaults, which would pass for the player's choice.
    /// </summary>
    /// <exception cref="StartException">The file is there, and may not be read.</exception>
    public void Open()
    {
        if (path is null || isOpen) return;
        PrivateFile.CheckReadable(path);
        isOpen = true;
        foreach (var (key, value) in Read() ?? []) values.TryAdd(key, value?.ToString() ?? "");
    }

    public bool HasKey(string key) => values.ContainsKey(key);

    public string GetString(string key, string otherwise = "") => values.GetValueOrDefault(key, otherwise);

    public int GetInt(string key, int otherwise = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public void SetString(string key, string value)
    {
        if (values.GetValueOrDefault(key) != value) changes[key] = values[key] = value;
    }

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Deletes the key at the next <see cref="Save"/>, even if only another window has written it.</summary>
    public void DeleteKey(string key)
    {
        values.Remove(key);
        changes[key] = null;
    }

    public void DeleteAll()
    {
        values.Clear();
        changes.Clear();
        isAllDeleted = true;
    }

    /// <summary>Writes what has changed. The program also does so when it ends.</summary>
    public void Save()
    {
        if (path is null || !isOpen || (changes.Count == 0 && !isAllDeleted) || !Try(() => WriteChanges(path))) return;
        changes.Clear();
        isAllDeleted = false;
    }

    void WriteChanges(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        // At the end of a desktop session all windows save at once. One whose turn does not come writes all the same: the others' latest
        // changes may then be lost, but not its own. So does one that may not touch the lock, because another user has left it there.
        FileStream? claim = null;
        try { SpinWait.SpinUntil(() => (claim = PrivateFile.Claim(file + ".lock")) is not null, millisecondsTimeout: 250); }
        catch (UnauthorizedAccessException) { }
        using var turn = claim;
        // A new file gets all that is known here.
        var stored = (isAllDeleted ? null : Read()) ?? new(values.Select(pair => KeyValuePair.Create(pair.Key, (JsonNode?)pair.Value)));
        foreach (var (key, value) in changes)
        {
            if (value is null) stored.Remove(key);
            else stored[key] = value;
        }
        PrivateFile.Write(file, stored.ToJsonString(new() { WriteIndented = true }));
    }

    /// <summary>The file as it stands, and not only its texts: a newer version may keep more in it.</summary>
    JsonObject? Read()
    {
        if (!File.Exists(path)) return null;
        try
        {
            // Shared: Windows would refuse the file while another window is putting it in place.
            using var file = new StreamReader(File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
            var stored = JsonNode.Parse(file.ReadToEnd()) as JsonObject ?? throw new JsonException("Not an object.");
            // Whether a key stands there twice is noticed only when somebody looks for the keys.
            _ = stored.Count;
            return stored;
        }
        catch (Exception failure) when (failure is JsonException or ArgumentException)
        {
            Try(() => logger?.LogWarning(
                $"The settings cannot be read ({failure.Message}). They are kept as {PrivateFile.PutAside(path)}."));
            return null;
        }
    }

    bool Try(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            logger?.LogError($"The settings cannot be written to {path}: {failure.Message}");
            return false;
        }
    }
}
