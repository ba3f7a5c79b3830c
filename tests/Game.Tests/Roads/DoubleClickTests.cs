using Hollowmere.Protocol.Server;
using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Game.Tests;

/// <summary>Two quick presses on one spot: the second never does a second thing.</summary>
public abstract class DoubleClickTests(ScreenLayout layout) : HudRig(layout)
{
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
        r.SeatWithoutTown();
        foreach (var (role, button, sends) in Nights)
        {
            Become(role);
            Assert.Equal((role, sends), (role, DoublePress(button)));
            Assert.Equal(role == Witch, r.All<AbilityMenu>().Any(menu => menu.IsShown));
        }
        r.Dawn().Discussion().Voting();
        Assert.Equal("VoteTarget 4", DoublePress("4:Vote"));

        string DoublePress(string button)
        {
            var spot = r.Settle().PointAt(Named(button));
            for (var press = 0; press < 2; press++) (byFinger ? r.Tap(spot) : r.ClickAt(spot)).Pass(secondsApart);
            r.Settle();
            return Sent();
        }
    }

    [AvaloniaFact]
    public void A_vote_that_comes_too_late_is_no_whisper()
    {
        r.SeatWithoutTown().Voting();
        var spot = r.Settle().PointAt(Named("4:Vote"));
        r.Hear(new StartDefenseTransitionMessage { Position = 6 }).Pass(0.1).ClickAt(spot).Pass(0.25).ClickAt(spot).Settle();
        Assert.Equal(("", ""), (Sent(), r.Find<TextBox>("chatInput").Text ?? ""));
        Click("4:Whisper");
        Assert.StartsWith("/whisper 5", r.Find<TextBox>("chatInput").Text);
    }

    [AvaloniaFact]
    public void Enter_twice_takes_back_neither_a_vote_nor_the_nights_choice()
    {
        r.SeatWithoutTown().Voting().Settle().Steer(Key.Tab, Named("0:Vote")).Press(Key.Enter).Pass(0.2).Press(Key.Enter).Settle();
        Assert.Equal("VoteTarget 0", Sent());

        Become(Veteran);
        r.Settle().Steer(Key.Tab, Named("SingleTarget")).Press(Key.Enter).Pass(0.2).Press(Key.Enter).Settle();
        Assert.Equal($"NightTarget {Me}", Sent());
        r.Press(Key.Enter);
        Assert.Equal("NightTarget 29", Sent());
    }

    [AvaloniaTheory]
    [InlineData("MenuButton", "Menu"), InlineData("ShopButton", "Shop"), InlineData("CustomizationButton", "Customization")]
    [InlineData("PlayButton", "GameModeSelect"), InlineData("ShopButton BackButton", "Square")]
    [InlineData("PlayButton type1", "GameModeSelect"), InlineData("CustomizationButton CharacterButton CloseButton", "CustomizationView")]
    public void At_home_a_double_click_goes_one_way_only(string way, string leadsTo)
    {
        foreach (var name in way.Split(' ')) r.DoubleClick(r.Find<Button>(name), secondsApart: 0.4);
        var inFront = r.All<Modal>().Select(popup => popup.Children[0]).DefaultIfEmpty(r.Find<HomeViewController>());
        Assert.Contains(leadsTo, Assert.Single(inFront).GetType().Name);
        // The rows of this type have moved up under the pointer.
        if (way.EndsWith("type1")) Assert.Contains(r.All<Button>(), row => row.Name == $"mode{GameModeIds.Ranked}");
    }
}
