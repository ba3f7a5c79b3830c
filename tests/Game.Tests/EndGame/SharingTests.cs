/*
 * Checks when an invitation to share a win or a feat opens a popup, and what the client tells the
 * server afterwards. The tests send Win and Feat as the server would, step past the delay, count
 * the open popups and look in sent for the reports. Sharing goes to a practice client whose answer
 * is read from the settings.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.PracticeFacebookClient;
using static Hollowmere.Gallery.EndGameStates;

namespace Hollowmere.Game.Tests;

public sealed class SharingTests : IDisposable
{
    static readonly FacebookShareWinMessage Win = new() { WinningGroupId = WinningGroupIds.Town };
    static readonly FacebookShareAchievementMessage Feat = new() { AchievementId = 2 };

    readonly Rehearsal r = new Rehearsal().WithoutScenery();
    readonly List<Client.BaseMessage> sent;

    public SharingTests() => sent = r.Overhear();

    int Popups => r.All<SharePopupController>().Count();

    public void Dispose() => r.Dispose();

    [AvaloniaTheory, InlineData(Answer.Agree), InlineData(Answer.Cancel), InlineData(Answer.Refuse)]
    public void A_win_is_offered_once_after_four_seconds_and_only_a_success_is_reported(Answer answer)
    {
        // The invitation comes twice but may open one popup only. After 3.5 seconds there is none
        // yet, after 4.5 there is.
        r.Begin().WithFacebook().Finish(Results()).Hear(Win, Win).Pass(3.5, 0.5);
        Assert.Equal(0, Popups);
        // The answer has to be stored before the button is clicked.
        r.Pass(1, 0.5).Settle().Settings.SetString(AnswerKey, $"{answer}");
        Assert.Equal(1, Popups);

        r.Click("ShareButton").Settle();

        Assert.Equal(0, Popups);
        Assert.Equal(answer == Answer.Agree ? 1 : 0, sent.OfType<Client.FBWinShareMessage>().Count());
        // A refusal is explained to the player, while a cancel closes the popup without a word or
        // a report.
        Assert.Equal(answer == Answer.Refuse, r.Sees("The card could not be shared. The practice client"));
    }

    [AvaloniaFact]
    public void Sharing_a_feat_does_not_pass_for_sharing_the_win_beneath_it()
    {
        // The feat comes second and lies on top, so the click shares it and the win stays open
        // beneath.
        r.Begin().WithFacebook().Finish(Results()).Hear(Win, Feat).Pass(5, 0.5).Click("ShareButton").Settle();
        Assert.Single(sent.OfType<Client.FBAchievementShareMessage>());
        Assert.Empty(sent.OfType<Client.FBWinShareMessage>());
        Assert.Single(r.All<ShareWinPopupController>());
    }

    [AvaloniaFact]
    public void An_invitation_that_comes_before_the_results_waits_for_them_but_not_for_the_next_match()
    {
        r.Begin().WithFacebook().Hear(Win, Feat).Finish(Results()).Pass(5, 0.5);
        Assert.IsType<ShareWinPopupController>(Assert.Single(r.All<SharePopupController>()));

        r.Hear(new ReturnToHomeMessage()).UntilScene(Scene.Home);
        // The second match gets no invitation of its own, so a popup here could only be a leftover
        // from the first.
        r.Hear(MatchScript.Seats()).Until(() => r.IsShowing(Scene.Game)).Finish(Results()).Pass(5, 0.5);
        Assert.Equal(0, Popups);
    }

    [AvaloniaFact]
    public void Nothing_opens_without_Facebook()
    {
        r.Begin().Finish(Results()).Hear(Win, Feat).Pass(5, 0.5);
        Assert.Equal(0, Popups);
    }
}
