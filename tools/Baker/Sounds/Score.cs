/*
 * Turns the lines of a recipe into notes timed in seconds. It keeps the current section's start
 * and chords, so lines must come in their written order: BeginSection for a line of chords, then
 * Read for each line that plays over them. Read lets Place lay the words out in beats, then finds
 * each key and force. Seconds is the length of the whole only after the last section has begun.
 */
namespace Hollowmere.Baker;

/// <summary>A key that is held from one second to another, with a force from 1 to 127.</summary>
readonly record struct Note(int Key, double Start, double End, int Force);

/// <summary>Reads the notes of one recipe. Each line of chords begins a section, in which all lines start together.</summary>
sealed class Score(Recipe recipe)
{
    /// <summary>
    /// In beats. Lengths such as 0.333 do not add up exactly, so places are compared with this much
    /// play.
    /// </summary>
    const double Rounding = 0.01;

    readonly double beatsABar = recipe.BeatsABar ?? 1;
    string[] chords = [];
    double sectionStart;

    public double SecondsABeat => 60 / recipe.Tempo;

    public double Seconds => (sectionStart + SectionBeats) * SecondsABeat;

    double SectionBeats => chords.Length * beatsABar;

    /// <summary>
    /// The right side is worked out first, so the new start still counts the length of the old
    /// chords.
    /// </summary>
    public void BeginSection(string[] chordOfEachBar) => (sectionStart, chords) = (sectionStart + SectionBeats, chordOfEachBar);

    public List<Note> Read(RecipeLine line, Instrument instrument)
    {
        var random = line.NewRandom();
        return
        [
            .. from placed in Place(line.Body)
               where placed.Name != "-"
               let start = (sectionStart + placed.Beat) * SecondsABeat + random.NextDouble() * 0.008
               let held = Math.Max(placed.Beats * SecondsABeat * (placed.Name.EndsWith('\'') ? 0.45 : 0.97), instrument.Rings)
               from name in placed.Name.TrimEnd('\'').Split('+')
               select new Note(KeyOf(name, placed.Beat, line), start, start + held, ForceAt(placed.Beat) + random.Next(-4, 5)),
        ];
    }

    IEnumerable<(string Name, double Beat, double Beats)> Place(string[] words)
    {
        var isFigure = !words.Contains("|");
        // A length holds until another is given: "1:0.5 3 5:1" starts at beats 0, 0.5 and 1.
        double beat = 0, beats = 1;
        var bars = 0;
        do
        {
            foreach (var word in words)
            {
                if (word == "|")
                {
                    if (Math.Abs(beat - ++bars * beatsABar) > Rounding) throw new FormatException($"Bar {bars} has not {beatsABar} beats.");
                    continue;
                }
                var parts = word.Split(':');
                if (parts.Length > 1) beats = double.Parse(parts[1]);
                if (beats <= 0) throw new FormatException($"\"{word}\" takes no time.");
                yield return (parts[0], beat, beats);
                beat += beats;
            }
        }
        while (isFigure && beat > 0 && beat < SectionBeats - Rounding);
        // A line without bar lines is repeated until the section is full, so its length must
        // divide the section's: over 8 beats a figure of 2 is played four times, but one of 3
        // reaches 9 and is refused. Without chords it is played once, at any length.
        if (chords.Length > 0 && Math.Abs(beat - SectionBeats) > Rounding)
            throw new FormatException("The line does not end with its chords.");
    }

    int KeyOf(string name, double beat, RecipeLine line)
    {
        if (Instrument.Strokes.TryGetValue(name, out var stroke)) return stroke;
        if (!int.TryParse(name, out var step)) return Harmony.Key(name);
        // Chords joined by commas share their bar equally. With 4 beats a bar, beat 6 gives
        // 1.5025: bar 1, and in "C,G" the place 1.005, which is G. Without the rounding, a beat
        // summed to 5.999 would still get C.
        var bar = (beat + Rounding) / beatsABar;
        var inBar = chords.ElementAtOrDefault((int)bar)?.Split(',') ?? throw new FormatException($"No chord lies under step {step}.");
        return Harmony.Key(inBar[(int)(bar % 1 * inBar.Length)], step, (int)(line.Option("on") ?? 4));
    }

    /// <summary>How hard a note is struck: like a player it leans on the first beat, and swells towards the middle of four bars.</summary>
    int ForceAt(double beat)
    {
        // Beat 8 in bars of 4 gets 68 + 8 + 8 = 84, beat 2 gets 68 + 2 + 3 = 73.
        var accent = beat % beatsABar < Rounding ? 8 : beat % 1 < Rounding ? 2 : -4;
        return 68 + accent + (int)(8 * Math.Sin(Math.PI * (beat / beatsABar / 4 % 1)));
    }
}
