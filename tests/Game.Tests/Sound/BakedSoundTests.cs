using System.Runtime.CompilerServices;

namespace Hollowmere.Game.Tests;

public class BakedSoundTests
{
    /// <summary>Fails if the baker or the decoder lets an MP3's padding or blurred ends into the loop.</summary>
    [Fact]
    public async Task A_baked_loop_comes_round_on_time_and_without_a_tick()
    {
        const int Length = 7 * 48000 * 2;
        var mixer = new SoundMixer();
        (await mixer.Decode("", File.ReadAllBytes(Baked("Sound/Cauldron/CauldronBubbling.mp3")))).Play(1, loop: true);
        var heard = new float[Length + 9600];

        mixer.Mix(heard);

        Assert.Equal(heard[..9600], heard[Length..]);
        Assert.All(Enumerable.Range(Length - 20, 40), i => Assert.InRange(heard[i - 2] - 2 * heard[i] + heard[i + 2], -0.004, 0.004));
    }

    static string Baked(string name, [CallerFilePath] string here = "") =>
        Path.Combine(Path.GetDirectoryName(here)!, "../../../content/baked", name);
}
