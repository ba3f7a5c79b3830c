/*
 * Reads the program's version from the Version.json that travels inside it, and formats it for
 * folder names and for display.
 */
using System.Text.Json;

namespace Hollowmere.Core;

public sealed record VersionInfo(int major, int minor, int patch, int build, string tag)
{
    /// <summary>"1.0.0": names this version's folder on the asset server.</summary>
    public string Number => $"{major}.{minor}.{patch}";

    /// <summary>
    /// A missing property throws, while a tag that is present but null becomes empty.
    /// </summary>
    public static VersionInfo ReadShipped()
    {
        using var json = JsonDocument.Parse(Shipped.Text("Version.json"));
        return new(Int("major"), Int("minor"), Int("patch"), Int("build"), json.RootElement.GetProperty("tag").GetString() ?? "");

        int Int(string name) => json.RootElement.GetProperty(name).GetInt32();
    }

    public override string ToString() => $"{Number} ({build} {tag})";
}
