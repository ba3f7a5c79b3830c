namespace Hollowmere.Baker;

/// <summary>
/// The samples of a sound font differ in loudness: single notes would jump out of a tune. So each key is first heard alone, and then
/// struck as hard as it takes for all to come out alike.
/// </summary>
static class EvenTouch
{
    const double SecondsAKey = 2, Held = 0.6;
    const int Force = 68, Hardest = 127;

    public static List<Note> Of(Instrument instrument, List<Note> notes)
    {
        int[] keys = [.. notes.Select(note => note.Key).Distinct()];
        var scale = Studio.Perform(instrument,
            [.. keys.Select((key, place) => new Note(key, place * SecondsAKey, place * SecondsAKey + Held, Force))]);
        var loudness = keys.Index().ToDictionary(key => key.Item, key => Loudness.Of(scale.Part(key.Index * SecondsAKey, Held)));
        var usual = loudness.Values.Average();
        return notes.ConvertAll(note => note with { Force = Evened(note.Force, usual - loudness[note.Key]) });
    }

    /// <summary>The force that is louder by so many decibels: twice the force is four times the amplitude.</summary>
    static int Evened(int force, double decibels) => Math.Clamp((int)Math.Round(force * Math.Pow(10, decibels / 40)), 1, Hardest);
}
