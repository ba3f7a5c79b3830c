/*
 * Hands sound to command line programs and takes back what they make. Perform turns notes into a
 * tape, PutInRoom a tape into another, and Encode a tape into the bytes of an MP3. All three go
 * through Run, which passes data only by files, so the arguments must name "in" and "out" and
 * describe raw samples exactly as Tape holds them.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Hollowmere.Baker;

/// <summary>The three programs that do the playing, the echo and the encoding.</summary>
static class Studio
{
    const string Install = "apt-get install fluidsynth fluid-soundfont-gm sox lame";
    const string SoundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
    /// <summary>
    /// 32-bit floats in stereo, at the rate of Tape.Rate; the two must change together.
    /// </summary>
    const string Raw = "-t f32 -r 48000 -c 2";

    public static Tape Perform(Instrument instrument, List<Note> notes) => File.Exists(SoundFont)
        ? TapeOf(Run("fluidsynth", $"-niq -R0 -C0 -o synth.dynamic-sample-loading=1 -r 48000 -T raw -O float -F out {SoundFont} in",
            MidiFile.Of(instrument, notes)))
        : throw new FileNotFoundException($"{SoundFont} is missing: {Install}");

    /// <summary>Adds the echo of a room from 0 (none) to 100, and takes off rumble and the sharpest highs.</summary>
    public static Tape PutInRoom(Tape tape, double room)
    {
        var echo = room > 0 ? $"reverb {room} 60 {room + 20} 80 12 {room / 10 - 9}" : "";
        // The four seconds of silence added at the end give the echo time to die away; without
        // them it would be cut off with the last sample. A room of 25 gives "reverb 25 60 45 80 12
        // -6.5".
        var arguments = $"-R -D {Raw} in {Raw} out pad 0 4 highpass 45 lowpass 9000 {echo}";
        return TapeOf(Run("sox", arguments, MemoryMarshal.AsBytes(tape.Samples.AsSpan())));
    }

    public static byte[] Encode(Tape tape)
    {
        // Samples must lie between -1 and 1 to fit 16 bits: 0.7 becomes 22937.
        var samples = Array.ConvertAll(tape.Samples, sample => (short)Math.Round(sample * short.MaxValue));
        return Run("lame", "--quiet -r -s 48 --resample 48 -V 6 --lowpass 13 --noreplaygain in out",
            MemoryMarshal.AsBytes(samples.AsSpan()));
    }

    static Tape TapeOf(byte[] raw) => new(MemoryMarshal.Cast<byte, float>(raw.AsSpan()).ToArray());

    /// <summary>Runs a program in a folder of its own, where it finds the file "in" and leaves the file "out".</summary>
    static byte[] Run(string program, string arguments, ReadOnlySpan<byte> input)
    {
        var folder = Directory.CreateTempSubdirectory("hollowmere-sound-").FullName;
        try
        {
            File.WriteAllBytes(Path.Combine(folder, "in"), input);
            var start = new ProcessStartInfo(program, arguments) { WorkingDirectory = folder, RedirectStandardError = true };
            using var process = Process.Start(start)!;
            // Read to the end before waiting: a program that fills the pipe would otherwise stop,
            // and both would wait for each other.
            var complaints = process.StandardError.ReadToEnd();
            process.WaitForExit();
            return process.ExitCode == 0
                ? File.ReadAllBytes(Path.Combine(folder, "out"))
                : throw new IOException($"{program}: {complaints}");
        }
        catch (Win32Exception)
        {
            // Process.Start throws this when the program cannot be started.
            throw new IOException($"{program} is missing: {Install}");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
