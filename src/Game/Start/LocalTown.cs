namespace Hollowmere.Game;

/// <summary>The practice town behind the local profile. It outlives reloads, unless it is another program's or failed to open.</summary>
sealed class LocalTown(string folder, Log log) : IDisposable
{
    EmbeddedTown? town;

    public Task<SharedInfoProfile> Open()
    {
        if (town is { Profile.IsFaulted: true } or { HasJoinedAnother: true }) Dispose();
        town ??= new(new() { DataFolder = folder }, log.OnLine.Raise);
        return town.Profile;
    }

    public void Dispose()
    {
        town?.Dispose();
        town = null;
    }
}
