/*
 * Checks how captcha questions and server notifications appear over the lobby, a bare stage, the
 * way into a match and its end. The questions come from the practice town or are fed in with Hear,
 * and the tests then count the open modals and see which field has the keyboard. A CaptchaResult
 * with a true status is followed by Enter, which closes the popup before the next step.
 */
namespace Hollowmere.Game.Tests;

public class ServerPopupsTests
{
    [AvaloniaFact]
    public void The_captcha_stays_until_it_is_answered_and_a_later_one_starts_afresh()
    {
        using var r = new Rehearsal().WithoutScenery();
        LobbyStates.Enter(r, GameModeIds.Classic, players: 2).Town.Notices.AskCaptcha(r.Town.Visitors.Single());
        r.Until(() => r.Sees("Who goes there?")).Settle().Press(Key.Escape);
        r.Type("99").Press(Key.Enter).Until(() => r.Sees("Try again"));
        r.Type("98").Press(Key.Enter).Until(() => r.Sees("One more try"));
        // Solves the question by adding up its digits, so "3 + 4" gives 7. This holds only for
        // single-digit numbers: "12 + 3" would give 6.
        var sum = r.Find<RichText>("QuestionLabel").PlainText.Where(char.IsDigit).Sum(digit => digit - '0');
        r.Type($" {sum} ").Click("SubmitButton").Until(() => r.Sees("Pass, friend"));

        // A new question arrives while the solved popup is still open, and must replace its
        // closing words with a fresh start.
        Assert.True(r.Hear(new Server.CaptchaQuestion { Question = "1 + 1" }).Sees("flesh and blood"));
        r.Hear(new Server.CaptchaResult { Status = true }).Settle().Press(Key.Enter);
        Assert.Empty(r.All<CaptchaPopupController>());
        Assert.True(r.Hear(new Server.CaptchaQuestion { Question = "2 + 2" }).Sees("2 + 2"));
    }

    [AvaloniaFact]
    public void A_scene_that_begins_to_listen_shows_the_open_question_and_one_notification_at_a_time()
    {
        using var r = new Rehearsal().WithoutScenery();
        var scene = r.OpenUnseen().Show(new BareStage());
        // Listening is off before Start, so the question and the notification below arrive
        // unheard. Turning it on brings up the question, which is still open, but not the missed
        // notification.
        var popups = new ServerPopups(scene) { IsListening = false };
        popups.Start(scene.Lifetime);
        r.Hear(new Server.CaptchaQuestion { Question = "1 + 1" }, Notification("Unheard")).Settle();
        Assert.Empty(r.All<Modal>());

        popups.IsListening = true;
        r.Settle().Hear(Notification("First"), Notification("Second"), Notification(""));
        Assert.Single(r.All<CaptchaPopupController>());
        // The second notification takes the place of the first instead of stacking on it, while
        // the captcha stays open beside it.
        Assert.Equal("Second", r.All<DialogController>().Single().Details.message);
    }

    [AvaloniaFact]
    public void Only_the_scene_in_front_asks_and_an_open_question_passes_to_the_match()
    {
        using var r = new Rehearsal().WithoutScenery().OpenUnseen();
        r.Hear(MatchScript.Seats()).UntilScene(Scene.Game).Hear(Notification("Hark")).Settle();
        Assert.Single(r.All<Modal>());
        r.Press(Key.Enter).Hear(new Server.CaptchaQuestion { Question = "1 + 1" }).Settle();
        Assert.Equal("AnswerField", r.Keyboard.Name);
        Assert.Single(r.All<Modal>());

        r.Hear(new Server.RoleAndPositionMessage { RoleId = RoleIds.Doctor }, new Server.FirstDayTransitionMessage()).Settle();
        // The question was asked before the match and has no answer yet, so it must survive the
        // change of scene exactly once and keep the keyboard in its field.
        Assert.Single(r.All<CaptchaPopupController>());
        r.Until(() => !r.IsShowing(Scene.PreGame), frameSeconds: 0.25).Settle();
        Assert.Equal("AnswerField", r.Keyboard.Name);
        Assert.Single(r.All<Modal>());
    }

    [AvaloniaFact]
    public void The_curtain_call_goes_on_behind_a_question_and_leaves_it_the_keyboard()
    {
        using var r = new Rehearsal().WithoutScenery();
        // The question comes in before the splash is over, so the end scene plays on behind it and
        // must not take the focus from the answer field.
        r.Begin().Finish(EndGameStates.Results()).Hear(new Server.CaptchaQuestion { Question = "1 + 1" }).AfterSplash();
        Assert.Equal("AnswerField", r.Keyboard.Name);

        r.Hear(new Server.CaptchaResult { Status = true }).Settle().Press(Key.Enter).Hear(Notification("Hark")).Settle();
        Assert.True(r.Sees("Hark"));
        Assert.Empty(r.Press(Key.Enter).All<Modal>());
    }

    static Server.GeneralNotificationMessage Notification(string text) => new() { PopupType = 1, MessageCode = 1, DirectMessage = text };
}
