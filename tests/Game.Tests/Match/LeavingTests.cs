using static Hollowmere.Core.GameState;

namespace Hollowmere.Game.Tests;

public sealed class LeavingTests : RehearsedTests
{
    /// <summary>The will is half written: it still comes to the town, and before the player goes.</summary>
    [AvaloniaTheory]
    [InlineData("LeaveGameEntry", "ReturnHome", 1), InlineData("QuitEntry", "ReturnHome", 1), InlineData("cross", "ReturnHome", 1)]
    [InlineData("QuitEntry, cross", "ReturnHome", 1), InlineData("system", "", 0)]
    [InlineData("LogoutEntry", "", 0), InlineData("ReloadButton", "", 0)]
    public void However_one_goes_the_will_is_saved_first_and_only_leaving_on_purpose_is_booked(string wayOut, string lastWord, int left)
    {
        r.LogInUnseen().Services.LobbyService.JoinGame(GameModeIds.Classic);
        r.Until(() => r.Services.GameService.ActiveGameState.CurrentPhase == Phase.FirstDay, within: 240, frameSeconds: 0.5).Pass(4, 0.25);
        List<string> said = [];
        r.Services.NetworkService.OnMessageSent.Listen(message => said.Add(message.GetType().Name[..^"Message".Length]));
        r.Click("LastWillButton").Settle().Type("Input", "It was the bak");
        if (wayOut == "system") Assert.False(StaysOpen(WindowCloseReason.ApplicationShutdown));
        else if (wayOut == "cross")
        {
            Assert.True(StaysOpen());
            Assert.True(r.Settle().Sees("counts as left early"));
            r.Click("Button2").Settle();
            // A double click.
            Assert.True(StaysOpen() && StaysOpen());
            r.Settle();
            Assert.False(StaysOpen());
        }
        else
        {
            (wayOut == "ReloadButton" ? r.OpenSettings("Help") : r.OpenMenu()).Click(wayOut.Split(',')[0]).Settle();
            Assert.True(r.Sees("counts as left early"));
            if (wayOut.EndsWith("cross")) Assert.False(StaysOpen());
            else r.Settle().Click("Button1");
        }
        r.Settle();
        if (!r.Window.IsVisible) ApplicationRoot.ApplicationContext.Dispose();
        r.Pass(1, 0.1);

        Assert.Equal($"SendLastWill {lastWord}".Trim(), string.Join(' ', said.Where(word => word is "SendLastWill" or "ReturnHome")));
        Assert.Equal(left, r.Account().Matches.Left);
    }

    [AvaloniaFact]
    public void The_windows_cross_asks_in_front_of_all_else()
    {
        r.LogInUnseen().SeatWithoutTown().FirstDay().Command("captcha");
        Assert.True(StaysOpen());
        r.Settle().Press(Key.Enter).Settle();
        Assert.Empty(r.All<DialogController>());
        Assert.Single(r.All<CaptchaPopupController>());
    }

    [AvaloniaFact]
    public void Whoever_is_leaving_already_is_not_asked_again()
    {
        r.SeatWithoutTown().FirstDay().OpenMenu().Click("LeaveGameEntry").Settle().Click("Button1").Settle();
        Assert.False(StaysOpen());
    }

    [AvaloniaFact]
    public void The_windows_cross_asks_only_where_there_is_a_match_to_leave()
    {
        r.SeatWithoutTown().FirstDay();
        (r.Window.WindowState, r.Window.WindowState) = (WindowState.FullScreen, WindowState.Minimized);
        Assert.True(StaysOpen());
        Assert.Equal(WindowState.FullScreen, r.Window.WindowState);
        Assert.True(r.Settle().Sees("counts as left early"));
        r.Hear(new Server.SomeoneHasWonMessage { WinningFaction = WinningGroupIds.Town }).Settle();
        Assert.False(r.Sees("counts as left early"));
        r.Click("Button2").Settle();
        Assert.False(StaysOpen());
    }

    /// <summary>Presses the window's own cross, or ends the program as the system does.</summary>
    bool StaysOpen(WindowCloseReason reason = WindowCloseReason.WindowClosing)
    {
        var system = r.Window.PlatformImpl!;
        var closing = (Func<WindowCloseReason, bool>)system.GetType().GetProperty("Closing")!.GetValue(system)!;
        if (closing(reason)) return true;
        ((IDisposable)system).Dispose();
        return false;
    }
}
