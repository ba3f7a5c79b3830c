using SoundFlow.Abstracts;
using SoundFlow.Backends.MiniAudio;

namespace Hollowmere.Stage;

/// <summary>The machine's sound card, opened in the background. Without one, all is silent and nothing is decoded or mixed.</summary>
public sealed class Loudspeaker : ISoundDevice, IDisposable
{
    readonly SoundMixer mixer = new();
    readonly Task<AudioEngine?> opening;

    public Loudspeaker(Clock clock, ServiceLogger logger)
    {
        opening = Task.Run(Open);
        clock.After(Wait.For(opening), () =>
        {
            if (Engine is not null) return;
            logger.Log($"Playing without sound: {opening.Exception?.GetBaseException().Message ?? "this machine has no sound card."}");
        });
    }

    AudioEngine? Engine => opening.IsCompletedSuccessfully ? opening.Result : null;

    public async Task<ISoundClip> Decode(string name, byte[] file)
    {
        await ((Task)opening).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        return Engine is not null ? await mixer.Decode(name, file) : new UnheardClip();
    }

    public void Dispose() => Engine?.Dispose();

    AudioEngine? Open()
    {
        if (OperatingSystem.IsLinux() && !LinuxHasSound()) return null;
        var engine = new MiniAudioEngine();
        try
        {
            var device = engine.InitializePlaybackDevice(null, SoundFile.Format);
            // The engine's panning takes 3 dB off a centred sound, in the feed and again in its own mixer.
            device.MasterMixer.AddComponent(new Feed(engine, mixer) { Volume = 2 });
            device.Start();
            return engine;
        }
        catch
        {
            engine.Dispose();
            throw;
        }
    }

    // Asking ALSA itself would fill the terminal with its complaints.
    static bool LinuxHasSound() =>
        (Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*p").Any())
        || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
        || (Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } session && Path.Exists(Path.Combine(session, "pulse", "native")));

    sealed class Feed(AudioEngine engine, SoundMixer mixer) : SoundComponent(engine, SoundFile.Format)
    {
        protected override void GenerateAudio(Span<float> buffer, int channels) => mixer.Mix(buffer);
    }

    sealed class UnheardClip : ISoundClip
    {
        public IVoice Play(float volume, bool loop)
        {
            var voice = new SilentVoice("", loop) { Volume = volume };
            if (!loop) voice.Stop(0);
            return voice;
        }
    }
}
