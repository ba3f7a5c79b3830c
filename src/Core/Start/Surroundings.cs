namespace Hollowmere.Core;

/// <summary>All that the services get from outside. The locator hands each of them only the parts it needs.</summary>
public sealed record Surroundings(
    SharedInfoProfile Profile, PlatformConfig Config, Clock Clock, Log Log, StoredSettings Settings, Random Random, ISceneLoader Scenes)
{
    /// <summary>Takes the place of the real connection, for tests and the gallery.</summary>
    public ISocketService? Socket { get; init; }
}
