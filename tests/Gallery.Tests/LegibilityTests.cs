/*
 * Checks what Rehearsal.Blemishes reports against a table of labels whose verdict is known. Each
 * label is shown on a sheet of its own in the one rehearsal that the test uses throughout, and the
 * blemishes are joined into one string for comparison. A case names a part of the expected
 * complaint, or null for a label that must pass without any.
 */
using Avalonia.Controls;
using Avalonia.Media;

namespace Hollowmere.Gallery.Tests;

/// <summary>The gallery's eyes are as good as a player's.</summary>
public sealed class LegibilityTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for a test and disposes it afterwards, which ends
    /// the rehearsal even if a case fails.
    /// </summary>
    readonly Rehearsal r = new();

    public void Dispose() => r.Dispose();

    [AvaloniaFact]
    public void Pale_tiny_and_broken_words_are_blemishes_unless_they_are_switched_off_or_covered()
    {
        (string? Fault, Control Label)[] cases =
        [
            (null, new TextBlock { Text = "Doctor" }),
            ("too pale", new TextBlock { Text = "Doctor", Foreground = Brushes.Tan }),
            ("too pale", new TextBlock { Text = "Doctor", Opacity = 0.4 }),
            ("too pale", new RichText { Text = "Doctor", Gradient = new(Colors.Black, Colors.Black, Colors.Tan, Colors.Tan) }),
            ("breaks a word", new RichText { Text = "Bartholomewthorn", Width = 60 }),
            ("breaks a word", new TextBlock { Text = "Bartholomewthorn", Width = 60, TextWrapping = TextWrapping.Wrap }),
            (null, new RichText { Text = "Bartholomewthorn", Width = 110, MinFontSize = 12 }),
            (null, new RichText { Text = "Bartholomewthorn", Width = 60, IsName = true }),
            (null, new TextBlock { Text = "Doctor", Foreground = Brushes.Tan, IsEnabled = false }),
            ("only 10 px", new TextBlock { Text = "Doctor", FontSize = 10 }),
            ("only 8", new Viewbox { Height = 10, Child = new TextBlock { Text = "Doctor" } }),
            // Whatever a text asks for, it stays readable.
            (null, new RichText { Text = "<color=white>Doctor</color> <color=yellow>Doctor</color> <color=#b5d9b0>Doctor</color>" }),
            (null, new RichText { Text = "Doctor", MinFontSize = 6, MaxHeight = 16 }),
            (null, new Panel
            {
                Children = { new TextBlock { Text = "Doctor", Foreground = Brushes.Tan }, new Border { Background = Brushes.White } },
            }),
        ];
        foreach (var (fault, label) in cases)
        {
            r.Show(new Sheet { Width = 300, Height = 200, Child = new Panel { Children = { label } } });
            var blemishes = string.Join(", ", r.Blemishes());
            // With null, a blemish of any kind fails the case; with a fault, others may stand
            // beside it. The Viewbox case shows that the size as drawn counts: its text is shrunk
            // to a height of 10 and must be reported as "only 8".
            Assert.True(fault is null ? blemishes == "" : blemishes.Contains(fault), $"{fault ?? "nothing"} expected: {blemishes}");
        }
    }
}
