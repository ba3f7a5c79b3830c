/*
 * Bakes recipes into MP3 files. For each recipe, Render goes through the lines in order, since a
 * line of chords changes the score for those after it. Every other line becomes a layer, brought
 * to a common loudness and added to the mix. The whole mix then gets its room, its ending and its
 * final loudness, and is encoded.
 */
namespace Hollowmere.Baker;

/// <summary>Plays each recipe of content/sounds (its README tells how they are written) into an MP3.</summary>
static class SoundStep
{
    /// <summary>Layers are mixed far below full scale, where no sum of them can clip.</summary>
    const double MixingLoudness = -44;

    const double HighestPeak = 0.7;

    public static void Bake(Oven oven)
    {
        var recipes = oven.Sources("sounds", "*.txt")
            .SelectMany(source => Recipe.ReadAll(source, File.ReadAllLines(oven.PathOf(source))))
            .ToDictionary(recipe => recipe.Name);
        oven.BakeEach(recipes.Keys, name => oven.Write(name + ".mp3", Mp3File.Of(Render(recipes[name]), recipes[name].Loops)));
    }

    static Tape Render(Recipe recipe)
    {
        var score = new Score(recipe);
        var mix = new Tape();
        foreach (var line in recipe.Lines)
        {
            try
            {
                if (Play(line, score, recipe.IsTune) is not { } layer) continue;
                layer.Amplify(MixingLoudness + line.Level - Loudness.Of(layer));
                // The squares of both side gains add up to 2 wherever the seat is, so a layer with
                // equal sides keeps its power.
                mix.Add(layer, pan: Instrument.All.GetValueOrDefault(line.Word)?.Seat ?? 0);
            }
            catch (Exception fault) when (fault is FormatException or InvalidDataException)
            {
                throw new InvalidDataException($"{line.Place}: {fault.Message}");
            }
        }
        return Master(Studio.PutInRoom(mix, recipe.Room), recipe, score);
    }

    /// <summary>
    /// Null means that the line only set chords and made no sound.
    /// </summary>
    static Tape? Play(RecipeLine line, Score score, bool isTune)
    {
        if (line.Word == "chords") score.BeginSection(line.Body);
        else if (Instrument.All.TryGetValue(line.Word, out var instrument))
        {
            var notes = score.Read(line, instrument);
            return Studio.Perform(instrument, isTune && !instrument.IsDrums ? EvenTouch.Of(instrument, notes) : notes);
        }
        else return new Synth(line, score.SecondsABeat).Play();
        return null;
    }

    static Tape Master(Tape mix, Recipe recipe, Score score)
    {
        // The ending comes before the gain, because wrapping or cutting changes both loudness and
        // peak.
        if (recipe.Loops) mix.WrapAround(recipe.Seconds ?? score.Seconds);
        else mix.EndSoftly(recipe.Seconds);
        // The smaller gain wins: if loudness asks for 9 dB but the peak is 0.35, only the 6 dB up
        // to 0.7 are given.
        mix.Amplify(Math.Min(recipe.Loudness - Loudness.Of(mix), 20 * Math.Log10(HighestPeak / mix.Peak)));
        return mix;
    }
}
