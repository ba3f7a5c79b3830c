/*
 * Checks how the audio controller fetches, starts, stops and levels sounds, using a device without
 * sound and a clock that the tests move by hand. A test sets answer to choose a pending, failed or
 * finished download, asks for sounds, passes time and then reads the device's voices. The fetch
 * function records each file name in fetched, and log lines land in logged. xUnit builds a new
 * instance for each test, so none of this carries over.
 */
using static Hollowmere.Game.AudioController;

namespace Hollowmere.Game.Tests;

public class AudioControllerTests
{
    readonly Clock clock = new();
    readonly SilentSoundDevice device = new();
    readonly List<string> fetched = [];
    readonly List<LogLine> logged = [];
    readonly AudioController audio;
    /// <summary>
    /// Read when a fetch happens, not when the controller is built, so a test can change it between
    /// requests.
    /// </summary>
    Task<byte[]> answer = Task.FromResult<byte[]>([]);

    public AudioControllerTests()
    {
        var log = new Log(clock);
        log.OnLine.Listen(logged.Add);
        audio = new(device, clock, file => { fetched.Add(file); return answer; }, log.For("Audio"));
    }

    /// <summary>
    /// A lazy query: each assertion sees the voices that are playing at that moment.
    /// </summary>
    IEnumerable<string> Sounding => device.Voices.Where(voice => voice.IsPlaying).Select(voice => voice.Name);

    [Fact]
    public void A_sound_is_fetched_once_and_plays_as_often_as_asked_but_once_a_frame()
    {
        // Stays unfinished until SetResult, so that the first requests meet a download still on
        // its way.
        var download = new TaskCompletionSource<byte[]>();
        answer = download.Task;
        audio.PlaySoundEffect("click");
        audio.PlaySoundEffect("click");
        // PlaySoundEffect has already begun the download, and null says that there is no new one
        // to wait for.
        Assert.Null(audio.CacheSound("click"));
        clock.Pass(1);
        Assert.Empty(device.Played);

        audio.PlaySoundEffect("click");
        download.SetResult([]);
        clock.Pass(1);
        audio.PlaySoundEffect("click");

        // Four requests give two voices and one fetch. Those made during the download do not each
        // start a voice of their own.
        Assert.Equal(["click", "click"], Sounding);
        Assert.Equal(["click"], fetched);
    }

    [Fact]
    public void A_failed_download_is_logged_and_tried_again_next_time()
    {
        answer = Task.FromException<byte[]>(new IOException("404"));
        audio.PlaySoundEffect("click");
        audio.PlayMusic("click", loop: true);
        clock.Pass(1);
        Assert.Empty(device.Played);
        // An effect and a track wanted the same file, yet the failure is logged once.
        Assert.Contains("click", Assert.Single(logged).Text);

        answer = Task.FromResult<byte[]>([]);
        // A task rather than null shows that the failure was not kept as the final answer for this
        // file.
        Assert.NotNull(clock.Finish(audio.CacheSound("click")!));
    }

    [Fact]
    public void A_track_that_is_stopped_or_replaced_on_its_way_never_starts()
    {
        audio.PlayMusic("day", loop: true);
        audio.StopMusic("day");
        audio.PlayMusic("night", loop: true);
        audio.PlayMusic("night", loop: false);
        clock.Pass(1);

        // Reads Voices rather than Sounding, since the device also lists stopped voices: a track
        // that started briefly would show up. The second request for "night" wins, hence no loop.
        Assert.Equal([("night", false)], device.Voices.Select(voice => (voice.Name, voice.Loops)));
        Assert.False(audio.IsMusicPlaying("day"));
    }

    [Fact]
    public void Playing_a_track_again_restarts_it()
    {
        audio.PlayMusic("day", loop: true);
        clock.Pass(1);
        audio.PlayMusic("day", loop: true);

        // The first voice stays in the list, stopped, and the new one follows it.
        Assert.Equal([false, true], device.Voices.Select(voice => voice.IsPlaying));
        Assert.True(audio.IsMusicPlaying("day"));
        Assert.False(audio.IsMusicPlaying(""));
    }

    [Fact]
    public void Stopping_all_music_spares_effects_that_end_by_themselves()
    {
        audio.PlayMusic("tune", loop: false, AudioChannel.Music);
        audio.PlayMusic("bubbles", loop: true, AudioChannel.Effect);
        audio.PlayMusic("pouring", loop: false, AudioChannel.Effect);
        audio.PlaySoundEffect("bell");
        clock.Pass(1);

        audio.StopMusic("");
        // "tune" stops for its channel and "bubbles" for its loop, though it is on the effect
        // channel. "pouring" is neither music nor looped and plays on.
        Assert.Equal(["bell", "pouring"], Sounding.Order());
        audio.StopEffects();
        Assert.Equal(["pouring"], Sounding);
    }

    [Fact]
    public void Levels_reach_what_plays_on_their_channel()
    {
        (audio.MusicVolume, audio.EffectsVolume) = (0.5f, 0.8f);
        audio.PlaySoundEffect("bell");
        audio.PlayMusic("bubbles", loop: true, AudioChannel.Effect);
        audio.PlayMusic("tune", loop: true, AudioChannel.Music);
        clock.Pass(1);
        // Lazy, so each assertion below reads the volumes afresh, in the order bell, bubbles,
        // tune.
        var levels = device.Voices.OrderBy(voice => voice.Name).Select(voice => voice.Volume);
        Assert.Equal([0.8f, 0.8f, 0.5f], levels);

        audio.EffectsMuted = true;
        Assert.Equal([0, 0, 0.5f], levels);

        (audio.EffectsMuted, audio.MusicVolume) = (false, 0.005f);
        // Muting has not overwritten the 0.8, which returns. A volume as low as 0.005 counts as 0,
        // also when read back.
        Assert.Equal([0.8f, 0.8f, 0], levels);
        Assert.Equal(0, audio.MusicVolume);
    }

    [Fact]
    public void Levels_follow_the_players_settings()
    {
        var logger = new Log(clock).For("User");
        var network = new VYXNetworkService(new(), clock, logger);
        var game = new GameService(network, clock, logger);
        var user = new UserService(network, game, new() { DataDirectory = "" }, new(), clock, logger);
        // Set before the listeners exist, to show that InitializeListeners takes over current
        // values and not only later changes.
        user.Preferences.SoundEffectsVolume.Set(0.7f);

        audio.InitializeListeners(user, TestContext.Current.CancellationToken);
        Assert.Equal(0.7f, audio.EffectsVolume);

        user.Preferences.MusicVolume.Set(0.2f);
        user.Preferences.SoundEffectsMuted.Set(true);
        Assert.Equal(0.2f, audio.MusicVolume);
        Assert.False(audio.MusicMuted);
        Assert.True(audio.EffectsMuted);
    }
}
