namespace Hollowmere.Baker;

/// <summary>Writes one instrument's notes as a standard MIDI file, in which a tick is a millisecond.</summary>
static class MidiFile
{
    const int TailMilliseconds = 3000;

    public static byte[] Of(Instrument instrument, List<Note> notes)
    {
        var channel = instrument.IsDrums ? 9 : 0;
        List<byte> track = [0, (byte)(0xC0 | channel), instrument.Program];
        var now = 0;
        foreach (var (time, key, force) in Presses(notes).OrderBy(press => press.Time).ThenBy(press => press.Force))
        {
            track.AddRange([.. Delay(time - now), (byte)(0x90 | channel), (byte)key, (byte)force]);
            now = time;
        }
        track.AddRange([.. Delay(TailMilliseconds), 0xFF, 0x2F, 0]);
        // 500 ticks a beat, at the format's usual two beats a second.
        return [.. "MThd"u8, 0, 0, 0, 6, 0, 0, 0, 1, 0x01, 0xF4, .. "MTrk"u8, 0, 0, (byte)(track.Count >> 8), (byte)track.Count, .. track];
    }

    /// <summary>A force of 0 lets the key go: at the latest when it is struck again, or the new note would be cut short.</summary>
    static IEnumerable<(int Time, int Key, int Force)> Presses(List<Note> notes)
    {
        foreach (var note in notes)
        {
            var end = notes.Where(next => next.Key == note.Key && next.Start > note.Start).Select(next => next.Start)
                .Append(note.End).Min();
            yield return ((int)(note.Start * 1000), note.Key, note.Force);
            yield return ((int)(end * 1000), note.Key, 0);
        }
    }

    static byte[] Delay(int ticks) => [(byte)(0x80 | ticks >> 14), (byte)(0x80 | ticks >> 7), (byte)(ticks & 0x7F)];
}
