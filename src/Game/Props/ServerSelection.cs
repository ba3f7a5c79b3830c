/*
 * Turns the stored number into a profile, read from JSON for the two remote servers or supplied by
 * the machine for the local one, and maps a profile back to its number and to the name of its
 * environment. Choose loads in the background, and a profile that cannot be read or parsed ends in
 * a StartException.
 */
using System.Text.Json;

namespace Hollowmere.Game;

/// <summary>
/// Which server the stored setting "server_selection" chooses: 0 live, 1 the test realm, 2 (and by default) the practice town.
/// </summary>
public static class ServerSelection
{
    public const string Key = "server_selection";
    public const int Live = 0, PTR = 1, Local = 2;

    public static int Of(SharedInfoProfile profile) => profile.IsPractice ? Local : profile.Name == "PTRSharedInfoProfile" ? PTR : Live;

    public static string EnvironmentName(SharedInfoProfile profile) => profile.Name switch
    {
        "OpenBetaSharedInfoProfile" => "Open Beta (Live)",
        "LiveSharedInfoProfile" => "Live",
        "PTRSharedInfoProfile" => "PTR",
        _ => "Local",
    };

    /// <summary>
    /// An unset key reads as -1, which is neither 0 nor 1, so it counts as local, as would 7.
    /// </summary>
    public static bool IsLocal(StoredSettings settings) => settings.GetInt(Key, -1) is not (Live or PTR);

    public static Task<SharedInfoProfile> Choose(Machine machine, ServiceLogger logger)
    {
        var choice = machine.Settings.GetInt(Key, -1);
        logger.Log(choice switch
        {
            Live => "Setting profile to Live!",
            PTR => "Setting profile to PTR!",
            Local => "Setting profile to Local!",
            _ => "Leaving profile at Default!",
        });
        return machine.Clock.InBackground(() => IsLocal(machine.Settings)
            ? machine.LocalProfile()
            : Task.FromResult(Read(choice == Live ? "LiveSharedInfoProfile" : "PTRSharedInfoProfile", machine.Config.DataDirectory)));
    }

    /// <summary>A profile in the player's folder takes the place of the shipped one of the same name.</summary>
    static SharedInfoProfile Read(string name, string folder)
    {
        var path = Path.Combine(folder, name + ".json");
        try
        {
            var json = File.Exists(path) ? File.ReadAllText(path) : Shipped.Text(name + ".json");
            // JSON that is just the word null deserializes to null; throwing here sends it down
            // the same path as broken JSON.
            var profile = JsonSerializer.Deserialize(json, ProfileJson.Default.SharedInfoProfile) ?? throw new JsonException();
            // The name asked for replaces any name in the file, because Of and EnvironmentName
            // tell profiles apart by Name.
            return profile with { Name = name };
        }
        catch (Exception failure) when (failure is JsonException or IOException or UnauthorizedAccessException)
        {
            throw new StartException("GUI_START_PROFILE", path, failure);
        }
    }
}
