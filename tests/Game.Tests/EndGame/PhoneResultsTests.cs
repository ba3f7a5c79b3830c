/*
 * Checks on the phone layout that a tap on a row of the results unfolds it with its earlier roles
 * and the buttons for reporting and befriending.
 */
using static Hollowmere.Gallery.EndGameStates;

namespace Hollowmere.Game.Tests;

public sealed class PhoneResultsTests
{
    [AvaloniaFact]
    public void A_tap_unfolds_one_row_with_what_is_left_to_do()
    {
        using var r = new Rehearsal(layout: ScreenLayout.Phone).WithoutScenery();
        r.Begin().Finish(Results()).Stay();
        Assert.False(r.Keyboard is TextBox || r.Offers("ReportButton") || r.Offers("WideReportButton"));

        Assert.True(r.Unfold(10).Sees("Hangman, Fool"));
        // Unfolding my own row closes row 10, hence the missing roles, and nobody can report
        // himself.
        Assert.False(r.Unfold(MatchScript.MySeat).Sees("Hangman, Fool") || r.Offers("WideReportButton"));

        r.Unfold(14).Click("WideReportButton").Settle();
        Assert.IsNotType<TextBox>(r.Keyboard);
        r.Click("SubmitButton").Settle();
        Assert.Equal(14, Assert.Single(r.Services.GameService.ReportedPlayers).Position);
        Assert.False(r.Offers("WideReportButton"));
        Assert.Single(r.Click("WideAddFriendButton").Settle().All<AddFriendPopupController>());
    }
}
