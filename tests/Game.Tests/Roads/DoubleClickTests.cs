/*
 * Presses one spot or one button twice, or presses where a button has just gone, and compares what
 * Sent() returns with the single command, or none, that may result. The match tests seat the
 * player, lead the rehearsal to a phase, and then press without looking for the button again. The
 * home test follows a path of buttons and checks which view ends up in front. The tests stand in
 * an abstract class, so they run through its two nested classes, once for each screen layout.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Game.Tests;

/// <summary>Two quick presses on one spot: the second never does a second thing.</summary>
public abstract class DoubleClickTests(ScreenLayout layout) : HudRig(layout)
{
    /// <summary>
    /// Sends is the one command that both presses together may cause. The button's name carries the
    /// seat, so "4" belongs to NightTarget 4.
    /// </summary>
    static readonly (int Role, string Button, string Sends)[] Nights =
    [
        // The list turns to the living under the pointer.
        (Necromancer, "0", "NightTarget 0"),
        (Disguiser, "2", "NightTarget 2"),
        // The button gives way to the one that takes the choice back.
        (Sheriff, "4", "NightTarget 4"),
        (Veteran, "SingleTarget", $"NightTarget {Me}"),
        // A menu opens, and must stay.
        (Witch, "4", "NightTarget 4"),
    ];

    public sealed class OnTheLargeScreen() : DoubleClickTests(ScreenLayout.Desktop);

    public sealed class OnThePhone() : DoubleClickTests(ScreenLayout.Phone);

    [AvaloniaTheory]
    [InlineData(0.1, false), InlineData(0.3, false), InlineData(0.2, true)]
    public void In_a_match_a_double_click_is_one_deed(double secondsApart, bool byFinger)
    {
        // The nights come first and the vote last, all in one rehearsal, so a command left over
        // from one role would spoil the next comparison.
        r.SeatWithoutTown();
        foreach (var (role, button, sends) in Nights)
        {
            Become(role);
            // The role stands on both sides only so that a failure names it.
            Assert.Equal((role, sends), (role, DoublePress(button)));
            // The Witch's menu must have survived the second press, and no other role may have one
            // open.
            Assert.Equal(role == Witch, r.All<AbilityMenu>().Any(menu => menu.IsShown));
        }
        r.Dawn().Discussion().Voting();
        Assert.Equal("VoteTarget 4", DoublePress("4:Vote"));

        string DoublePress(string button)
        {
            // The spot is measured once, before the first press. The second press therefore hits
            // whatever has moved there since.
            var spot = r.Settle().PointAt(Named(button));
            for (var press = 0; press < 2; press++) (byFinger ? r.Tap(spot) : r.ClickAt(spot)).Pass(secondsApart);
            r.Settle();
            return Sent();
        }
    }

    /// <summary>"Vote" and "Whisper" stand in one place, and a trial changes them under the hand.</summary>
    [AvaloniaFact]
    public void A_vote_that_comes_too_late_is_no_whisper_and_a_whisper_no_vote()
    {
        r.SeatWithoutTown();
        var chat = r.Find<TextBox>("chatInput");
        // The second round starts after an acquittal, so the vote button is tried again where
        // "Whisper" stood a moment ago.
        for (var trial = 0; trial < 2; trial++)
        {
            var vote = r.Voting().Settle().PointAt(Named("4:Vote"));
            r.Hear(new StartDefenseTransitionMessage { Position = 6 });
            PressLate(vote);
            // Once the defence has begun, a fresh press must work again. Seats count from 0 in
            // button names and from 1 in chat commands, so "4:Whisper" writes "/whisper 5".
            r.Hear(new StartDefenseMessage());
            Click("4:Whisper");
            Assert.StartsWith("/whisper 5", chat.Text);
            // PressLate expects an empty chat box.
            chat.Text = "";

            var whisper = r.Judgement().Settle().PointAt(Named("4:Whisper"));
            r.Hear(new TrialNotGuiltyMessage());
            PressLate(whisper);
        }

        void PressLate(Point spot)
        {
            // The pauses add up: the presses fall about 0.1, 0.35, 0.95 and 1.95 seconds after the
            // message.
            foreach (var pause in (double[])[0.1, 0.25, 0.6, 1]) r.Pass(pause).ClickAt(spot);
            Assert.Equal(("", ""), (Sent(), chat.Text ?? ""));
            Assert.Empty(r.All<ActionPanelController>());
        }
    }

    [AvaloniaFact]
    public void An_Enter_that_comes_too_late_for_a_vote_says_no_half_written_line()
    {
        // The line stays unsent in the chat box while the keyboard moves on to the vote button.
        r.SeatWithoutTown().Voting().Type("chatInput", "I am the Doctor").Steer(Key.Tab, Named("0:Vote")).Settle();
        r.Hear(new StartDefenseTransitionMessage { Position = 6 }).Pass(0.1).Press(Key.Enter);
        Assert.Equal(("", "I am the Doctor"), (Sent(), r.Find<TextBox>("chatInput").Text));
        if (r.IsPhone) return;
        // No box is named here: the keyboard must have gone back to the chat line by itself, with
        // the old text still before the new.
        r.Type(", and\n");
        Assert.Equal("Chat I am the Doctor, and", Sent());
    }

    [AvaloniaFact]
    public void Enter_twice_takes_back_neither_a_vote_nor_the_nights_choice()
    {
        r.SeatWithoutTown().Voting().Settle().Steer(Key.Tab, Named("0:Vote")).Press(Key.Enter).Pass(0.2).Press(Key.Enter).Settle();
        Assert.Equal("VoteTarget 0", Sent());

        Become(Veteran);
        r.Settle().Steer(Key.Tab, Named("SingleTarget")).Press(Key.Enter).Pass(0.2).Press(Key.Enter).Settle();
        Assert.Equal($"NightTarget {Me}", Sent());
        // This third Enter comes after the screen has settled and must count, so repeats may be
        // ignored only for a short time.
        r.Press(Key.Enter);
        Assert.Equal("NightTarget 29", Sent());
    }

    [AvaloniaTheory]
    [InlineData("MenuButton", "Menu"), InlineData("ShopButton", "Shop"), InlineData("CustomizationButton", "Customization")]
    [InlineData("PlayButton", "GameModeSelect"), InlineData("ShopButton BackButton", "Square")]
    [InlineData("PlayButton type1", "GameModeSelect"), InlineData("CustomizationButton CharacterButton CloseButton", "CustomizationView")]
    public void At_home_a_double_click_goes_one_way_only(string way, string leadsTo)
    {
        // Each name in the way is double-clicked in turn, so a later button must be there once the
        // earlier ones have done their work.
        foreach (var name in way.Split(' ')) r.DoubleClick(r.Find<Button>(name), secondsApart: 0.4);
        // With no popup open, the home view itself counts as the front. Two popups at once fail at
        // Assert.Single.
        var inFront = r.All<Modal>().Select(popup => popup.Children[0]).DefaultIfEmpty(r.Find<HomeViewController>());
        Assert.Contains(leadsTo, Assert.Single(inFront).GetType().Name);
        // The rows of this type have moved up under the pointer.
        if (way.EndsWith("type1")) Assert.Contains(r.All<Button>(), row => row.Name == $"mode{GameModeIds.Ranked}");
    }
}
