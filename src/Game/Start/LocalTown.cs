namespace Hollowmere.Game;

/// <summary>The practice town behind the local profile. It outlives reloads, unless it is another program's or has failed.</summary>
sealed class LocalTown(string folder, Log log) : IDisposable
{
    /// <summary>The stored setting for <see cref="TownOptions.Pace"/>.</summary>
    const string PaceKey = "practice_pace";

    EmbeddedTown? town;

    public Task<SharedInfoProfile> Open(StoredSettings settings)
    {
        if (town is { Profile.IsFaulted: true } or { HasEnded: true } or { HasJoinedAnother: true }) Dispose();
        town ??= new(new() { DataFolder = folder, Pace = Math.Max(1, settings.GetInt(PaceKey)) }, log.OnLine.Raise);
        return town.Profile;
    }

    public void Dispose()
    {
        town?.Dispose();
        town = null;
    }
}
