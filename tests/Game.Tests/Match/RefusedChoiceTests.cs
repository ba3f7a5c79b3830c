/*
 * Plays a rehearsed match up to a choice, lets a server message overtake or refuse it, and checks
 * that advice, chat, cancel buttons and marks agree afterwards. A test first seats the match and
 * picks a role, then clicks through steps parted by blanks, and only then hears the message,
 * because a refusal falls back on the choice made before it. The helpers work on the shared
 * rehearsal r, so the order of these calls matters.
 */
using Avalonia.Controls.Primitives;
using Hollowmere.Protocol.Server;
using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Game.Tests;

/// <summary>What card, chat and marks say once a choice has been refused, or can no longer be changed.</summary>
public sealed class RefusedChoiceTests : HudRig
{
    /// <summary>
    /// A refusal takes back one step. "4 6" needs one to return to seat 4; with a cancel in
    /// between, the first only undoes 6 and leaves nothing chosen (null), and the second undoes the
    /// cancel.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("4 6", 1, 4), InlineData("4 4:CancelAbility 6", 2, 4), InlineData("4 4:CancelAbility 6", 1, null)]
    public void What_comes_too_late_leaves_the_choice_before_it(string clicks, int refusals, int? left)
    {
        SecondNight(HexMaster);
        Click(clicks);
        for (var refusal = 0; refusal < refusals; refusal++)
            r.Hear(new StringTableMessage { StringTableId = (int)Notice.ChoiceTooLate });
        // Two refusals must still leave a single line in the chat.
        Assert.Single(r.Find<MatchChat>().Box.Messages, line => line.PlainText == "Too late: the deeds of this night are done.");
        int[] seats = left is { } seat ? [seat] : [];
        Assert.Equal(seats, SeatsOffering("CancelAbility"));
        r.Pass(2, 0.5).Dawn();
        Assert.Equal(seats, Match.Players.Where(player => player.Tags.IsSet(PlayerTag.Hexed)).Select(player => player.Position));
    }

    [AvaloniaFact]
    public void Nothing_is_said_to_come_of_what_was_completed_too_late()
    {
        (int Role, string Clicks)[] choices =
            [(Forger, "4"), (Forger, "4 Confirm"), (Witch, "4 #1 Confirm"), (Disguiser, "2 6"), (SerialKiller, "SingleTarget")];
        r.SeatWithoutTown();
        // The cases share one seating, so a choice that survived its refusal would also disturb
        // the next role.
        Assert.All(choices, choice =>
        {
            Become(choice.Role);
            Click(choice.Clicks);
            r.Hear(new StringTableMessage { StringTableId = (int)Notice.ChoiceTooLate });
            Assert.Equal("Too late: the deeds of this night are done.", Advice);
            Assert.DoesNotContain(r.All<ToggleButton>(), button => button is { Name: "SingleTargetButton", IsChecked: true });
        });
    }

    [AvaloniaFact]
    public void Until_a_bottle_is_chosen_findings_and_card_are_about_whoever_was_promised_one_before()
    {
        SecondNight(PotionMaster);
        Click("4 #2 Confirm 6");
        r.Pass(2, 0.5).Hear(new StringTableMessage { StringTableId = (int)Notice.TargetInJail });
        Assert.Equal("Your target Maren was not at home, but in jail.", LastLine);

        // Seat 6 has no bottle yet, so the finding above was about seat 4. This bottle is refused,
        // and the card must return to seat 4 as well.
        Click("#1 Confirm");
        r.Hear(new StringTableMessage { StringTableId = (int)Notice.ChoiceTooLate });
        Assert.Equal("You will learn the role of Maren tonight.", Advice);
    }

    [AvaloniaFact]
    public void Whoever_cannot_be_locked_up_any_more_leaves_the_prisoner_chosen_before()
    {
        r.SeatWithoutTown(Jailor).FirstDay();
        Click("4 6");
        r.Hear(new StringTableMessage { StringTableId = (int)Notice.ChoiceRefused });
        Assert.Equal([4], SeatsOffering("CancelAbility"));
    }

    [AvaloniaFact]
    public void Once_the_chosen_deed_is_done_nobody_is_pressed_to_choose_another()
    {
        SecondNight(Plaguebearer);
        Click("4");
        Assert.Equal("You will infect Maren tonight.", Advice);
        r.Hear(new PlagueSpreadMessage { Position = 4 });
        Assert.StartsWith("Nothing to choose tonight.", Advice);
    }
}
