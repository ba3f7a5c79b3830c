namespace Hollowmere.Game;

/// <summary>Fetches and decodes each sound once. One that fails is logged, gives null, and is tried afresh when next asked for.</summary>
sealed class SoundCache(ISoundDevice device, Clock clock, Func<string, Task<byte[]>> fetch, ServiceLogger logger)
{
    readonly Dictionary<string, Task<ISoundClip?>> clips = [];

    /// <summary>A sound's file has come, and the device cannot play it.</summary>
    public Signal<string> OnUnreadable { get; } = new();

    public bool Has(string sound) => clips.ContainsKey(sound);

    public Task<ISoundClip?> Get(string sound)
    {
        if (clips.TryGetValue(sound, out var known)) return known;
        var file = fetch(sound);
        var clip = new TaskCompletionSource<ISoundClip?>();
        clips[sound] = clip.Task;
        clock.Run(Load(sound, file, clip));
        return clip.Task;
    }

    IEnumerable<Wait> Load(string sound, Task<byte[]> file, TaskCompletionSource<ISoundClip?> clip)
    {
        yield return Wait.For(file);
        var decoding = clock.InBackground(async () => await device.Decode(sound, await file));
        yield return Wait.For(decoding);
        if (decoding.Exception is { } failure) logger.LogException(new IOException($"Cannot play \"{sound}\".", failure.InnerException));
        if (!decoding.IsCompletedSuccessfully) clips.Remove(sound);
        if (decoding.IsFaulted && file.IsCompletedSuccessfully) OnUnreadable.Raise(sound);
        clip.SetResult(decoding.IsCompletedSuccessfully ? decoding.Result : null);
    }
}
