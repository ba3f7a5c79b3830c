/*
 * Compares the length of tunes that do not loop with the time that the rules give their phases.
 * Run reads the seconds of each phase at the usual pace and passes such tunes to FaultOf, which
 * returns the first fault as the end of a sentence, or null.
 */
using Hollowmere.Baker;

namespace Hollowmere.ContentCheck;

/// <summary>A tune loops, or it reaches its last bar before the phases are over that it plays through.</summary>
static class TuneCheck
{
    const string UsualPace = "standard";

    public static void Run(Checkout checkout)
    {
        // An id that occurs twice under this pace, or a value that is no whole number, ends the
        // run with an exception instead of a finding.
        var seconds = checkout.Files("content/shipped", GameRulesService.FileName).SelectMany(checkout.Elements)
            .Where(one => one.Element.Name == "Timing" && one.Element.Parent?.AttributeText("id") == UsualPace)
            .ToDictionary(one => one.Element.AttributeText("id"), one => int.Parse(one.Element.AttributeText("value")));
        foreach (var source in checkout.Files("content/sounds", "*.txt"))
            foreach (var recipe in Recipe.ReadAll(source, File.ReadAllLines(checkout.PathOf(source))))
                if (recipe is { IsTune: true, Loops: false } && FaultOf(recipe, seconds) is { } fault)
                    checkout.Report(source, recipe.Heading.Number, $"{recipe.Name} {fault}");
    }

    static string? FaultOf(Recipe tune, Dictionary<string, int> seconds)
    {
        // The phases are all words of the heading after "during". One that is named twice counts
        // twice in the sum below.
        var phases = tune.Heading.Head.SkipWhile(word => word != "during").Skip(1).ToList();
        if (phases.Count == 0) return "neither loops nor says during which phases it plays.";
        if (phases.Find(phase => !seconds.ContainsKey(phase)) is { } unknown)
            return $"plays during {unknown}, for which the rules have no time.";
        var bars = tune.Lines.Where(line => line.Word == "chords").Sum(line => line.Body.Length);
        // Only the start of the last bar matters, hence one bar less: 9 bars of 4 beats at tempo
        // 120 give 8 * 4 * 60 / 120 = 16 seconds. Phases of exactly 16 seconds still pass.
        var lastBar = Math.Ceiling((bars - 1) * tune.BeatsABar!.Value * 60 / tune.Tempo);
        var end = phases.Sum(phase => seconds[phase]);
        return lastBar > end ? $"comes to its last bar after {lastBar} seconds, but its phases are over after {end}." : null;
    }
}
