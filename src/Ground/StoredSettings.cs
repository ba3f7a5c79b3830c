using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Hollowmere.Ground;

/// <summary>Numbers and texts by key that outlast a run. Without a path they live in memory only.</summary>
public sealed class StoredSettings
{
    readonly SortedDictionary<string, string> values = new(StringComparer.Ordinal);
    readonly string? path;
    readonly ServiceLogger? logger;
    bool isChanged;

    public StoredSettings() { }

    /// <summary>A missing or broken file gives the defaults; a broken one is kept beside the new one.</summary>
    public StoredSettings(string path, ServiceLogger logger)
    {
        (this.path, this.logger) = (path, logger);
        if (!File.Exists(path)) return;
        try
        {
            foreach (var (key, value) in JsonNode.Parse(File.ReadAllText(path)) as JsonObject ?? throw new JsonException("Not an object."))
                values[key] = value?.ToString() ?? "";
        }
        catch (Exception failure) when (failure is JsonException or ArgumentException or IOException or UnauthorizedAccessException)
        {
            values.Clear();
            logger.LogWarning($"The settings in {path} cannot be read ({failure.Message}). Starting with the defaults.");
            Try(() => File.Move(path, path + ".broken", overwrite: true));
        }
    }

    public bool HasKey(string key) => values.ContainsKey(key);

    public string GetString(string key, string otherwise = "") => values.GetValueOrDefault(key, otherwise);

    public int GetInt(string key, int otherwise = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public void SetString(string key, string value)
    {
        isChanged |= values.GetValueOrDefault(key) != value;
        values[key] = value;
    }

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void DeleteKey(string key) => isChanged |= values.Remove(key);

    public void DeleteAll()
    {
        values.Clear();
        isChanged = true;
    }

    /// <summary>Writes what has changed. The program also does so when it ends.</summary>
    public void Save()
    {
        if (path is null || !isChanged) return;
        var json = new JsonObject(values.Select(pair => KeyValuePair.Create(pair.Key, (JsonNode?)pair.Value)));
        isChanged = !Try(() => PrivateFile.Write(path, json.ToJsonString(new() { WriteIndented = true })));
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
