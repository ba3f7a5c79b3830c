/*
 * Brings named screen states about in a Rehearsal and fails with the list of faults found on the
 * way. Rows turns the chosen states into theory rows that carry only a name, Named finds the state
 * again from it, and Rehearse tries keys, taps and typing on it. What SlipOfAKey finds there is
 * replayed afterwards, each slip in a rehearsal of its own. The numbered refusals go another way:
 * one rehearsal for each series asks once and then hears the answers one after another.
 */
namespace Hollowmere.Gallery.Tests;

/// <summary>Every state of the gallery can be brought about in both languages, logs no error, and has room for its words.</summary>
public class GalleryTests
{
    /// <summary>
    /// These are compared with what stands before the first slash of a state's name, so a new group
    /// of match screens must be added here to be tried with the wide chat.
    /// </summary>
    static readonly string[] ScreensOfAMatch = ["Ability", "Death", "Hud", "Match", "MatchChat", "Paper", "Trial"];

    public static IEnumerable<TheoryDataRow<string>> States => Rows(state => !state.IsOneOfASeries);

    public static IEnumerable<TheoryDataRow<string>> PhoneStates => Rows(state => state.DiffersOnThePhone);

    public static IEnumerable<TheoryDataRow<string>> MatchStates => Rows(state => ScreensOfAMatch.Contains(state.Name.Split('/')[0]));

    /// <summary>In German, whose words are the longer.</summary>
    [AvaloniaTheory, MemberData(nameof(PhoneStates))]
    public void On_the_phone(string state) => Rehearse(state, languageId: 2, ScreenLayout.Phone);

    [AvaloniaTheory, MemberData(nameof(States))]
    public void In_English(string state) => Rehearse(state, languageId: 1);

    [AvaloniaTheory, MemberData(nameof(States))]
    public void In_German(string state) => Rehearse(state, languageId: 2);

    [AvaloniaTheory, MemberData(nameof(MatchStates))]
    public void With_a_wide_chat_large_letters_and_no_numbers(string state) => AssertNone(Named(state).Rehearse(settings:
        ["BigChatEnabled=true", "FontSize=2", "PlayerNumbersEnabled=false", "ExtendedPlayerNumbersEnabled=false"]));

    [AvaloniaTheory, InlineData(1), InlineData(2)]
    public void Each_numbered_refusal_has_words_of_its_own(int languageId)
    {
        foreach (var series in RefusalStates.AllSeries)
        {
            using var r = new Rehearsal(languageId: languageId).WithoutScenery();
            series.Ask(r);
            r.Settle();
            // The empty string counts as said already, so a refusal without words fails just like
            // one that repeats an earlier number's.
            HashSet<string> said = [""];
            foreach (var number in series.Numbers)
            {
                var dialog = r.Hear(series.Answer(number)).Settle().Find<DialogController>();
                Assert.True(said.Add(dialog.Details.message), $"{series.Name}{number} says \"{dialog.Details.message}\".");
                Assert.Empty(r.Blemishes());
                if (dialog.OnButtonActivated.HasListeners) r.Press(Avalonia.Input.Key.Escape);
            }
            Assert.Empty(r.Errors);
        }
    }

    /// <summary>The states, given out in turns to the parts in which these tests are run, so that all parts take equally long.</summary>
    static IEnumerable<TheoryDataRow<string>> Rows(Func<ScreenState, bool> isWanted) => ScreenState.All.Where(isWanted)
        .Select((state, index) => new TheoryDataRow<string>(state.Name).WithTrait("Turn", $"{index % 6}"));

    static void Rehearse(string name, int languageId, ScreenLayout layout = ScreenLayout.Desktop)
    {
        var state = Named(name);
        List<SlipOfAKey> slips = [];
        AssertNone(state.Rehearse(languageId, layout, tryOut: r =>
        {
            // Slips are looked for while the state is still as it was brought about.
            // CarelessTypist comes last, because its clicks may lead to another scene.
            slips = SlipOfAKey.Find(r);
            return [.. ArrowKeys.Faults(r), .. SoftKeyboard.Faults(r), .. CarelessTypist.Faults(r)];
        }));
        // This is reached only if the first run had no faults, since AssertNone throws.
        AssertNone([.. slips.SelectMany(slip => slip.Faults(state, layout))]);
    }

    static ScreenState Named(string name) => ScreenState.All.Single(state => state.Name == name);

    static void AssertNone(List<string> faults) => Assert.True(faults.Count == 0, string.Join('\n', faults));
}
