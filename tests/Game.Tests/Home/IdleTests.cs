/*
 * Lets the clock of a rehearsed client run and checks when the idle warning shows, what wakes the
 * player and what a logout leaves behind. IsWarnedAfter first passes the time and then looks for a
 * warning, so calls within one test add up and their order matters. AsTheTownSeesIt gives the
 * other side, the status that the town holds for the account.
 */
using static Hollowmere.Game.UIController;

namespace Hollowmere.Game.Tests;

public sealed class IdleTests : RehearsedTests
{
    ActivityStatus AsTheTownSeesIt => r.Town.Activities.Of(r.Account());

    bool IsWarnedAfter(int seconds) => r.Pass(seconds, frameSeconds: 5).All<IdleWarning>().Any();

    [AvaloniaFact]
    public void Five_still_minutes_warn_and_five_more_lead_to_the_gate()
    {
        r.AtHome();
        // The waits add up to 290, 305, 590 and 605 seconds, which brackets the limits of 300 and
        // 600 from both sides.
        Assert.False(IsWarnedAfter(290));
        Assert.True(IsWarnedAfter(15));
        Assert.True(IsWarnedAfter(285));
        r.Pass(15, 1).UntilScene(Scene.Login).Until(() => r.Sees(l10n("GUI_YOU_HAVE_BEEN_LOGGED_OUT")));
    }

    [AvaloniaFact]
    public void Who_is_led_to_the_gate_from_the_wardrobe_keeps_what_was_chosen_there()
    {
        r.AtHome().InWardrobe().Click("HouseButton").Settle().Click(r.Cell(1)).Click("CloseButton").Settle().Type("NameInput", "Oda");
        // 620 seconds lie past the ten minutes, so LogIn begins a new session and the house and
        // name compared below must have outlived the old one.
        r.Pass(620, frameSeconds: 5).UntilScene(Scene.Login).LogIn();
        Assert.Equal((1, "Oda"), (r.Services.UserService.Selections.house, r.Services.UserService.Selections.inGameName));
    }

    [AvaloniaTheory, InlineData(true), InlineData(false)]
    public void A_key_or_a_click_wakes_the_player_and_does_nothing_else(bool byKey)
    {
        r.AtHome();
        Assert.True(IsWarnedAfter(305));
        Assert.Equal(ActivityStatus.AFK, AsTheTownSeesIt);
        r.Until(() => !r.Clock.IsBusy);
        // The click must not do its usual work as well: the square checked below would be gone if
        // PlayButton had opened its view.
        _ = byKey ? r.Press(Key.Enter) : r.Click("PlayButton");
        Assert.False(IsWarnedAfter(290));
        Assert.Equal(ActivityStatus.Online, AsTheTownSeesIt);
        Assert.Single(r.All<SquareController>());
        Assert.True(IsWarnedAfter(15));
    }

    [AvaloniaFact]
    public void Enter_takes_the_seat_that_was_found_over_the_warning()
    {
        HomeStates.RankedQueue(r);
        Assert.True(IsWarnedAfter(305));
        // Listening starts before the key is pressed, so the accept message that is caught comes
        // from Enter, although the warning is showing too.
        var sent = r.Hear(new Protocol.Server.AcceptRankedPopupMessage()).Settle().Overhear();
        r.Press(Key.Enter);
        Assert.Single(sent.OfType<Protocol.Client.RankedQueueAcceptMessage>());
    }

    [AvaloniaFact]
    public void A_finger_that_has_scrolled_is_no_longer_there()
    {
        r.AtHome().Click("RoleLibraryButton").Settle().Swipe(r.Find<ScrollViewer>(), down: -200);
        // Without a real scroll the rest would prove nothing about a touch that has ended.
        Assert.NotEqual(0, r.Find<ScrollViewer>().Offset.Y);
        Assert.True(IsWarnedAfter(305));
    }

    [AvaloniaFact]
    public void An_extension_adds_an_hour_from_the_next_key_on()
    {
        r.AtHome().Services.ChatService.SendMessage("/system extendafk");
        r.Press(Key.A);
        // 3600 and 300 seconds make a limit of 3900, counted from the key above: 3890 is still
        // quiet, 3905 is not.
        Assert.False(IsWarnedAfter(3890));
        Assert.True(IsWarnedAfter(15));
    }

    [AvaloniaFact]
    public void The_lobby_is_watched_too()
    {
        HomeStates.Choose(r.AtHome().Click("PlayButton"), GameModeIds.Custom).Click("PlayModeButton").UntilScene(Scene.Lobby);
        Assert.True(IsWarnedAfter(305));
    }
}
