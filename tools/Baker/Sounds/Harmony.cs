using System.Text.RegularExpressions;

namespace Hollowmere.Baker;

/// <summary>Turns the names of notes and the steps of chords into MIDI keys.</summary>
static partial class Harmony
{
    /// <summary>"c4" is middle C, "f#5" and "bb3" are sharp and flat.</summary>
    public static int Key(string note) => NoteName().Match(note) is { Success: true } name
        ? Semitone(name) + 12 * (int.Parse(name.Groups["octave"].Value) + 1)
        : throw new FormatException($"\"{note}\" is no note.");

    /// <summary>Step 1 is the root nearest to the octave's C, 3 its third, 8 its octave, 10 the third above that.</summary>
    public static int Key(string chord, int step, int octave)
    {
        if (ChordName().Match(chord) is not { Success: true } name) throw new FormatException($"\"{chord}\" is no chord.");
        var kind = name.Groups["kind"].Value;
        int[] scale = [0, 2, kind is "" or "7" ? 4 : 3, 5, kind == "dim" ? 6 : 7, 9, 10];
        var root = (Semitone(name) + 17) % 12 - 5;
        return 12 * (octave + 1) + root + 12 * ((step - 1) / 7) + scale[(step - 1) % 7];
    }

    static int Semitone(Match name) =>
        "c d ef g a b".IndexOf(char.ToLowerInvariant(name.Value[0])) + name.Groups["sign"].Value switch { "#" => 1, "b" => -1, _ => 0 };

    [GeneratedRegex("^[a-g](?<sign>[#b]?)(?<octave>[0-8])$")]
    private static partial Regex NoteName();

    [GeneratedRegex("^[A-G](?<sign>[#b]?)(?<kind>m|7|dim|)$")]
    private static partial Regex ChordName();
}
