/*
 * Holds the tables that turn words of a recipe into sound: SoundStep looks up a line's first word
 * in All, and Score looks up the names of notes in Strokes.
 */
namespace Hollowmere.Baker;

/// <summary>A General MIDI program, where it sits from left (-1) to right (1), and how many seconds a struck note rings on.</summary>
sealed record Instrument(byte Program, double Seat, double Rings = 0, bool IsDrums = false)
{
    /// <summary>
    /// A word that is missing here goes to Synth, so an entry named like one of its sources would
    /// hide that source. Programs count from 0, as MIDI sends them.
    /// </summary>
    public static readonly Dictionary<string, Instrument> All = new()
    {
        ["celesta"] = new(8, 0.25, Rings: 0.9),
        ["musicbox"] = new(10, 0.15, Rings: 1.2),
        ["marimba"] = new(12, 0.1, Rings: 0.5),
        ["bells"] = new(14, 0, Rings: 3),
        ["lute"] = new(24, -0.35, Rings: 0.5),
        ["cello"] = new(42, 0.2),
        ["tremolo"] = new(44, -0.2),
        ["pizzicato"] = new(45, 0.3, Rings: 0.4),
        ["harp"] = new(46, -0.3, Rings: 0.9),
        ["timpani"] = new(47, 0, Rings: 1.5),
        ["strings"] = new(49, 0),
        ["horn"] = new(60, -0.15),
        ["oboe"] = new(68, 0.1),
        ["bassoon"] = new(70, -0.1),
        ["clarinet"] = new(71, -0.15),
        ["recorder"] = new(74, 0.1),
        ["drum"] = new(0, 0, Rings: 1, IsDrums: true),
    };

    public static readonly Dictionary<string, int> Strokes =
        new() { ["dum"] = 64, ["tak"] = 63, ["tip"] = 62, ["jingle"] = 54, ["wood"] = 77 };
}
