/*
 * Plays the abilities of night and day through the match screen and compares what the server
 * receives with what the player reads. HudRig supplies the rehearsal r and the helpers: a test
 * takes a seat, moves the match on with calls such as Dawn and Night or feeds it messages with
 * Hear, and works the buttons with Click. Sent returns the messages since it was last asked, so
 * where a test calls it decides what the next call will see. LastLine is the newest chat line and
 * Advice the text on the player's own card.
 */
using Avalonia.Controls.Primitives;
using Hollowmere.Protocol.Server;
using static Hollowmere.Protocol.RoleIds;
using static Hollowmere.Gallery.MatchStates;

namespace Hollowmere.Game.Tests;

public sealed class AbilityTests : HudRig
{
    /// <summary>
    /// One case a row: role, clicks, expected messages, last chat line. A bare number presses
    /// Ability beside that seat, "4:CancelAbility" another button in the same row, and "#1" picks
    /// from the open card, counting from zero. Position 29 takes a choice back, and 2 is the
    /// player's own seat. A Witch's "4 #1 Confirm" thus sends 4 as the first target and 2, her own
    /// door, as the second. The order of rows counts: the second Hypnotist case confirms with no
    /// pick what the one before it had chosen.
    /// </summary>
    static readonly (int Role, string Clicks, string Messages, string Line)[] Nights =
    [
        (Sheriff, "4 6", "NightTarget 4, NightTarget 6", "You will question Jost instead."),
        (Sheriff, "4 4:CancelAbility", "NightTarget 4, NightTarget 29", "You have changed your mind."),
        (Veteran, "SingleTarget SingleTarget", "NightTarget 2, NightTarget 29", "You have changed your mind."),
        (Arsonist, "4 SingleTarget", "NightTarget 4, NightTarget 2", "You will strike the match instead."),
        (SerialKiller, "SingleTarget", "SendSpecialAbility True", "You will lie low, and spare whoever distracts you."),
        (SerialKiller, "SingleTarget SingleTarget", "SendSpecialAbility True, SendSpecialAbility False", "You will no longer lie low."),
        (Jailor, "SingleTarget", "NightTarget 5", "You will execute Korbin tonight."),
        (Disguiser, "2 6 7", "NightTarget 2, NightTargetSecond 6, NightTargetSecond 7", "You will dress Oda as Greta instead."),
        (Witch, "4 4", "NightTarget 4, NightTarget 4", "You mean to bewitch Maren tonight."),
        (Witch, "4 #1 Confirm", "NightTarget 4, NightTargetSecond 2", "You will call Maren to your own door tonight."),
        (Transporter, "4 #3 Confirm", "NightTarget 4, NightTargetSecond 5", "Is tonight the night? Then press Fetch beside a name."),
        (Disguiser, "2 2:CancelAbility", "NightTarget 2, NightTarget 29", "You have changed your mind."),
        (Retributionist, "0 #6 Confirm", "NightTarget 0, NightTargetSecond 6", "You will send Anselm to Jost tonight (watch)."),
        (Necromancer, "0 6", "NightTarget 0, NightTargetSecond 6", "You will send your revenant to Jost tonight (watch)."),
        (Hypnotist, "4 Confirm", "NightTarget 29", "You have changed your mind."),
        (Hypnotist, "4 #2 Confirm", "HypnotistChoice 11, NightTarget 4", "You will give Maren a false memory tonight."),
        (Hypnotist, "6 Confirm", "HypnotistChoice 11, NightTarget 6", "You will give Jost a false memory tonight."),
        (PotionMaster, "4 #0 Confirm", "PotionChosen Attack, NightTarget 4", "You will hand Maren the deadly bottle tonight."),
    ];

    [AvaloniaFact]
    public void Clicks_at_night_reach_the_server_and_are_confirmed()
    {
        r.SeatWithoutTown();
        // Assert.All runs through the whole table and reports all failing rows together. The match
        // is seated once, and Become only changes the role.
        Assert.All(Nights, night =>
        {
            Become(night.Role);
            Click(night.Clicks);
            Assert.Equal((night.Messages, night.Line), (Sent(), LastLine));
        });
    }

    [AvaloniaFact]
    public void Whoever_was_killed_this_night_is_offered_no_deed_any_more()
    {
        SecondNight(Doctor);
        Assert.NotEmpty(SeatsOffering("Ability"));
        r.Hear(new UserDiedMessage()).Settle();
        Assert.Empty(SeatsOffering("Ability"));
        Assert.False(r.Find<Button>("SingleTargetButton").IsEnabled);

        // The same rehearsal goes on with a new role, this time to see that a question already
        // open on the card is withdrawn by the death too.
        r.Pass(11, frameSeconds: 0.5);
        SecondNight(Hypnotist);
        Click("4");
        Assert.True(r.Settle().Find<AbilityController>().IsAsking);
        Assert.False(r.Hear(new UserDiedMessage()).Pass(11, frameSeconds: 0.5).Find<AbilityController>().IsAsking);
    }

    [AvaloniaFact]
    public void Seat_numbers_that_are_switched_off_stay_out_of_the_nights_questions_and_the_own_card()
    {
        SecondNight(PotionMaster);
        var setting = r.Services.UserService.Preferences.ExtendedPlayerNumbersEnabled;
        foreach (var isOn in new[] { true, false })
        {
            setting.Set(isOn);
            // Another seat in the second round makes the card ask afresh, now with the setting
            // off. The loop has to end on false, because the advice checked below must be free of
            // number sprites as well.
            Click(isOn ? "4" : "6");
            foreach (var label in new[] { "Question", "Remark" })
                Assert.Equal(isOn, r.Find<RichText>(label).Text!.Contains("<sprite"));
        }
        Click("Confirm");
        Assert.DoesNotContain("<sprite", r.Settle().Find<HotLink>("AdviceLabel").Text);
    }

    [AvaloniaFact]
    public void Every_role_of_the_night_can_act_and_has_words_for_it()
    {
        var game = r.SeatWithoutTown().Services.GameService;
        int[] notAtNight = [Mayor, Medium, Pirate, Psychic, Executioner, Jester];
        foreach (var role in game.ActiveGameRules.Roles.Values.Where(role => role.Type is not null)
            .Select(role => role.Id).Except(notAtNight))
        {
            Become(role);
            // Up to two targets are taken, for roles that need a pair. The list pattern picks the
            // first seat on offer and ends the loop when there is none; it is asked again each
            // round, as the first click may change the offers.
            for (var choice = 0; choice < 2 && SeatsOffering("Ability") is [var seat, ..]; choice++)
            {
                Click($"{seat}");
                // A chat line that still contains "GUI_" shows the key of a text instead of its
                // words.
                Assert.Empty(r.Blemishes()
                    .Concat(r.Find<MatchChat>().Box.Messages.Select(line => line.Text).Where(text => text.Contains("GUI_"))));
            }
            // A card still open wants an answer. The first choice can mean doing nothing, as the
            // Hypnotist's does in Nights, where "4 Confirm" sends 29; so the second is picked. The
            // Forger's desk has no such list and is just confirmed.
            if (r.All<AbilityMenu>().Any(menu => menu.IsShown)) Click(role == Forger ? "Confirm" : "#1 Confirm");
            Assert.True(Sent().Contains("NightTarget "), $"Role {role} could not act.");
        }
    }

    [AvaloniaFact]
    public void Only_who_can_do_nothing_more_is_told_that_the_ability_is_used_up()
    {
        r.SeatWithoutTown();
        // The chat box is searched as a whole, so the four roles that must not be told stand
        // before the four that must. Keep that order when adding a role.
        foreach (var role in new[] { Bodyguard, Doctor, Jailor, Medusa, Vigilante, Veteran, Janitor, Survivor })
        {
            r.Hear(new RoleAndPositionMessage { Position = Me, RoleId = role }, Uses(0)).Dawn().Night();
            var isUsedUp = r.Find<MatchChat>().Box.Messages.Any(line => line.Text.Contains("Your ability has no uses left."));
            Assert.Equal((role, role is Vigilante or Veteran or Janitor or Survivor), (role, isUsedUp));
        }
    }

    [AvaloniaTheory]
    [InlineData(Mayor, "SingleTarget", "DayTarget 2")]
    [InlineData(Jailor, "4", "DayTarget 4")]
    [InlineData(Pirate, "4 4:CancelAbility", "DayTarget 4, DayTarget 29")]
    public void Clicks_by_day_reach_the_server(int role, string clicks, string messages)
    {
        r.SeatWithoutTown(role).FirstDay();

        Click(clicks);

        Assert.Equal(messages, Sent());
        Assert.Empty(r.Blemishes());
        Assert.DoesNotContain(Me, SeatsOffering("CancelAbility"));
        // Once the day's deed is done, the big button must not invite a second press.
        Assert.DoesNotContain(r.All<SingleTargetMenuController>(), big => big.FindControl<Button>("SingleTargetButton")!.IsEnabled);
    }

    [AvaloniaFact]
    public void The_dead_medium_and_the_hanged_fool_still_choose()
    {
        // Sent is not asked until the end, so the Medium's message is still waiting when the
        // Jester's joins it, and one comparison covers both matches.
        r.SeatWithoutTown(Medium).Hear(Uses(1), Death(Me, Medium)).Discussion();
        Click("4");
        // The positions named here are the only seats that may be offered for haunting once night
        // falls.
        r.SeatWithoutTown(Jester).Hear(new UserDiedMessage(), new JesterCompletedGoalMessage { NonInnocentPositions = [4, 6] });
        Assert.Equal("You have won. Stay, and talk with the dead.", Advice);
        r.Hear(Death(Me, Jester)).Night();
        Assert.Equal([4, 6], SeatsOffering("Ability"));
        Assert.Equal("You have won. Press Haunt beside a name before the night is over.",
            r.Settle().Find<MatchChat>().Box.Messages[^1].PlainText);
        Click("6");

        Assert.Equal("DayTarget 4, NightTarget 6", Sent());
    }

    [AvaloniaFact]
    public void The_card_says_whatever_the_chat_has_confirmed()
    {
        (int Role, string Clicks, string Line)[] choices =
        [
            (PotionMaster, "4 #1 Confirm", "You will hand Maren the deadly bottle tonight."),
            (Necromancer, "SingleTarget 6", "You will send your ghoul to Jost tonight (attack)."),
            (Pirate, "#2 Confirm", "You will aim your pistol at Maren."),
        ];
        r.SeatWithoutTown();
        foreach (var (role, clicks, line) in choices)
        {
            Become(role);
            // Two roles need news before their case can arise: holding the Necronomicon turns the
            // Necromancer's revenant into an attacking ghoul, and the Pirate has nobody to aim at
            // until a night brings a duel target.
            if (role == Necromancer) r.Hear(new VethraGotNecronomiconMessage { IsFirstPossession = true, GainedPosition = Me });
            if (role == Pirate) r.Dawn().Night(new DuelTargetMessage { Position = 4 });
            Click(clicks);
            Assert.Equal((line, line), (LastLine, Advice));
        }
    }

    [AvaloniaFact]
    public void The_day_says_that_a_vote_comes_and_nobody_is_pressed_to_use_up_what_is_counted()
    {
        r.SeatWithoutTown(Vigilante).Hear(Uses(2)).FirstDay().Night().Dawn().Discussion();
        Assert.Equal("Whom do you suspect? Soon the town votes.", Advice);
        r.Night();
        Assert.Equal("Is tonight the night? Then press Shoot beside a name.", Advice);
    }

    [AvaloniaFact]
    public void Nobody_tells_a_fool_to_plead_for_mercy()
    {
        r.SeatWithoutTown(Jester).FirstDay().Night().Dawn().Voting().Defense(Me);
        Assert.StartsWith("On trial at last!", Advice);
        r.Judgement();
        Assert.StartsWith("On trial at last!", Advice);
    }

    [AvaloniaFact]
    public void The_gatekeeper_is_told_that_the_chosen_prisoner_has_died()
    {
        r.SeatWithoutTown(Jailor).FirstDay();
        Click("4");
        // The prisoner was chosen by day and dies before nightfall. The card must say so for that
        // one night and have forgotten the choice by the next.
        r.Hear(Death(4, Doctor)).Night();
        Assert.Equal("Maren, whom you had chosen for tonight, is dead.", Advice);
        Assert.StartsWith("Your cell is empty tonight.", r.Dawn().Night().Settle().Find<HotLink>("AdviceLabel").PlainText);
    }

    [AvaloniaTheory]
    [InlineData(GuardianAngel, GameModeIds.Classic, "That is Maren."), InlineData(Executioner, GameModeIds.Classic, "That is Maren.")]
    [InlineData(Witch, GameModeIds.Rivals, "Maren is your rival."), InlineData(Doctor, GameModeIds.Lovers, "You love Maren.")]
    [InlineData(Framer, GameModeIds.MafiaTraitor, "Maren is the turncoat")]
    [InlineData(Doctor, GameModeIds.MafiaTraitor, "One of the Town is a turncoat.")]
    public void The_cards_goal_names_whoever_matters_to_it(int role, int mode, string words)
    {
        // Only these two roles learn their goal with the role itself; the others hear of it in a
        // message of their own below. The Doctor among traitors hears none, and so gets the
        // general sentence without a name.
        int? goal = role is GuardianAngel or Executioner ? 4 : null;
        r.Seat(role, mode).Hear(new RoleAndPositionMessage { Position = Me, RoleId = role, TargetPosition = goal }).FirstDay();
        if (mode == GameModeIds.Rivals) r.Hear(new RivalTargetMessage { Position = 4 });
        if (mode == GameModeIds.Lovers) r.Hear(new LoverTargetMessage { Position = 4 });
        if (role == Framer) r.Hear(new TraitorMessage { Position = 4 });
        // Narrow no-break spaces in the advice would keep a plain search from matching, so they
        // are taken out first.
        Assert.Contains(words, r.Night().Settle().Find<HotLink>("AdviceLabel").PlainText.Replace("\u202F", ""));
    }

    [AvaloniaFact]
    public void A_forgery_is_kept_when_the_game_closes_the_desk_and_sent_when_the_player_does()
    {
        SecondNight(Forger);
        Click("4");
        r.Settle().Type("I am the\u0007 doctor").Find<ComboBox>("RoleDropdown").SelectedIndex = 1;
        // Dawn closes the desk, not the player, so nothing but the target has been sent. The text
        // is kept, and the next night's typing is added to it.
        r.Dawn().Night();
        Assert.Equal("NightTarget 4", Sent());

        Click("6");
        r.Settle().Type("\n!").Press(Key.Escape);
        Assert.Equal("NightTarget 6", Sent());
        // The first Escape sent nothing beyond the target; this second one closes the desk and
        // sends the will.
        r.Press(Key.Escape);

        // The dropdown holds names while the message carries an id, so the id is looked up by the
        // name at the index chosen above.
        var second = r.Find<ComboBox>("RoleDropdown").Items[1];
        var role = r.Services.GameService.ActiveGameRules.Roles.Values.First(each => each.Name.Equals(second));
        Assert.Equal($"SendForgedWill {role.Id} I am the doctor\n!", Sent());
    }

    [AvaloniaFact]
    public void The_rest_of_a_forgery_never_reaches_the_chat_when_the_role_changes()
    {
        SecondNight(Forger);
        Click("4");

        // The promotion takes the desk away in the middle of a sentence. Were the remaining keys
        // to land in the chat, the line break would send them, and Sent would show a Chat entry.
        r.Settle().Type("I am").Hear(new MafiaPromotedMessage()).Pass(0.1).Type(" the doctor\n");

        Assert.Equal(("NightTarget 4", "I am"), (Sent(), Match.ForgedWill));
    }

    [AvaloniaFact]
    public void Escape_in_the_chat_warns_before_it_costs_the_target()
    {
        SecondNight(Witch);
        Click("4");

        r.Settle().Type("never mind").Press(Key.Escape).Settle();
        Assert.Equal("NightTarget 4", Sent());
        Assert.True(r.Sees("Press Escape again to give up tonight’s choice."));
        // A new target must bring the warning back: the next Escape again costs nothing, and only
        // the one after it sends 29.
        Click("6");
        r.Settle().Press(Key.Escape);
        Assert.Equal("NightTarget 6", Sent());

        r.Press(Key.Escape);
        Assert.Equal(("NightTarget 29", "You have changed your mind."), (Sent(), LastLine));
    }

    [AvaloniaFact]
    public void Enter_in_the_chat_confirms_what_was_picked_by_hand_but_not_right_after_a_line()
    {
        SecondNight(PotionMaster);
        Click("4");
        // Nothing has been picked by hand yet, so this Enter must do nothing. Nor may the one
        // straight after "good night", which could be a slip; hence the next Sent holds the chat
        // line alone. After 1.5 seconds Enter confirms, and once confirmed it has nothing more to
        // send.
        r.Settle().Press(Key.Enter);
        Click("#2");
        r.Type("good night\n").Press(Key.Enter);
        Assert.Equal("Chat good night", Sent());
        r.Pass(1.5, 0.5).Press(Key.Enter);
        Assert.Equal("PotionChosen Investigate, NightTarget 4", Sent());
        r.Pass(1.5, 0.5).Press(Key.Enter);
        Assert.Equal("", Sent());

        // That one was offered, and is picked by hand none the less.
        Click("6 #1");
        r.Press(Key.Enter);
        Assert.Equal("PotionChosen Attack, NightTarget 6", Sent());
    }

    [AvaloniaFact]
    public void Tab_leads_from_the_chat_to_the_choices_then_to_the_button_and_last_to_the_cross()
    {
        SecondNight(Witch);
        Click("4 #1");
        r.Settle().Press(Key.Tab);
        Assert.IsType<ListBoxItem>(r.Keyboard);
        Assert.Equal("ConfirmButton", r.Press(Key.Tab).Keyboard.Name);
        Assert.Equal("CloseButton", r.Press(Key.Tab).Keyboard.Name);
        // Shift and Tab step back from the cross to the confirm button, where Enter sends the
        // choice instead of closing the card.
        r.Press(Key.Tab, KeyModifiers.Shift).Press(Key.Enter);
        Assert.Equal("NightTarget 4, NightTargetSecond 2", Sent());
    }

    [AvaloniaFact]
    public void Enter_on_a_choice_confirms_that_one_and_not_its_neighbour()
    {
        SecondNight(Witch);
        Click("4 #1");
        // Tab lands on the choice already picked, seat 2, and Right moves on to seat 3. Enter must
        // take the one with the focus, not the one picked before.
        r.Settle().Press(Key.Tab).Press(Key.Right).Press(Key.Enter);
        Assert.Equal("NightTarget 4, NightTargetSecond 3", Sent());
    }

    [AvaloniaTheory]
    [InlineData(Doctor, "NightTarget 4, NightTarget 29", "Maren has left. You may choose somebody else.")]
    [InlineData(Sheriff, "NightTarget 4", "Maren has left town.")]
    public void Whoever_leaves_stays_chosen_only_where_the_role_does_not_need_them_there(int role, string messages, string line)
    {
        SecondNight(role);
        Click("4");
        // The Doctor's target is withdrawn without a click, which is why a 29 appears; the
        // Sheriff's stands, and only the chat mentions the departure.
        r.Hear(new UserDisconnectedMessage { Position = 4 });
        Assert.Equal((messages, line), (Sent(), LastLine.Trim()));
        Assert.Equal(role == Sheriff, Match.Me!.AbilityTargets.Count > 0);
    }

    [AvaloniaFact]
    public void A_second_passenger_who_leaves_while_the_card_is_open_cannot_be_confirmed()
    {
        SecondNight(Transporter);
        Click("4 @6");
        // Seat 6 is picked and seat 7 is not when both leave. Neither may be confirmed, so the
        // only second target that reaches the server is 8.
        r.Hear(new UserDisconnectedMessage { Position = 6 }, new UserDisconnectedMessage { Position = 7 }).Click("ConfirmButton");
        r.Steer(Key.Tab, r.Find<ListBox>("Choices"));
        Click("@7 Confirm @8 Confirm");
        Assert.Equal("NightTarget 4, NightTargetSecond 8", Sent());
    }

    [AvaloniaFact]
    public void A_house_whose_owner_leaves_while_the_card_is_open_can_still_be_called_to()
    {
        SecondNight(Witch);
        Click("4 @6");
        // Unlike the Transporter, the Witch needs only the house and not its owner, so the pick
        // stays valid.
        r.Hear(new UserDisconnectedMessage { Position = 6 });
        Click("Confirm");
        Assert.Equal("NightTarget 4, NightTargetSecond 6", Sent());
    }

    [AvaloniaFact]
    public void A_taunt_leaves_an_open_menu_and_its_target_alone()
    {
        var taunt = r.Services.TauntService.GetTauntData().First(each => each.IsNightTaunt());
        // Emptying the shelf first leaves one taunt to choose from, so "#0" is certain to be this
        // one.
        r.Services.UserService.Inventory[ItemType.Taunt].Clear();
        r.Services.UserService.Inventory.AddItem(ItemType.Taunt, taunt.Id, 1);
        SecondNight(Hypnotist);

        // The taunt goes to seat 6 while the question about seat 4 is open; "#2 Confirm" then has
        // to answer that question, still with 4 as its target.
        Click("4 6:Activation TauntAction #0 #2 Confirm");

        Assert.Equal($"TauntTarget 6 1 {taunt.Id}, HypnotistChoice 11, NightTarget 4", Sent());
    }

    [AvaloniaFact]
    public void A_potion_is_chosen_by_keys_and_only_if_it_is_ready_and_fit_for_the_target()
    {
        SecondNight(PotionMaster);
        r.Steer(Key.Tab, (Control)r.Row(4).Parent!).Steer(Key.Down, r.Row(4));
        r.Press(Key.Right).Press(Key.Enter).Settle().Press(Key.Down).Press(Key.Enter);
        Assert.Equal("PotionChosen Investigate, NightTarget 4", Sent());

        // Seat 6 now belongs to the player's own side, so the potion offered first is refused.
        // Then all three potions are made to wait. Neither attempt may send anything, and the
        // empty Sent below covers both.
        r.Hear(new OtherWitchesMessage { Positions = [Me, 6], Roles = [PotionMaster, Medusa] });
        Click("6 Confirm");
        Assert.True(r.Sees("Not for one of the Vethra."));

        r.Hear(new PotionMasterPotionsMessage
        {
            NightsUntilHealAvailable = 1, NightsUntilAttackAvailable = 2, NightsUntilInvestigateAvailable = 3,
        });
        Click("4 #1 Confirm");
        Assert.Equal("", Sent());
        Assert.Contains(CommonSound.Error, r.Sound.Played);
    }

    [AvaloniaTheory]
    [InlineData(Veteran, "SingleTarget", "NightTarget 2")]
    [InlineData(Hypnotist, "4 #2 Confirm", "HypnotistChoice 11, NightTarget 4")]
    [InlineData(Sheriff, "BallotGuilty", "VoteGuilty")]
    public void What_must_be_answered_lies_over_an_open_will_which_keeps_the_keyboard(int role, string clicks, string messages)
    {
        SecondNight(role);
        // The trial is brought up to the defense before the will is opened, and judgement falls
        // only afterwards, so the ballot has to appear over a will that is already open.
        if (role == Sheriff) r.Dawn().Voting().Defense();
        r.Click("LastWillButton").Settle().Type("I was");
        if (role == Sheriff) r.Judgement();

        Click(clicks);
        // These keys must go on filling the will although a button was clicked in between; in the
        // chat, the line break would have sent them.
        r.Type(" at home\n");

        Assert.Equal((messages, "I was at home"), (Sent(), Assert.IsType<TextBox>(r.Keyboard).Text!.Trim()));
    }

    [AvaloniaFact]
    public void A_duel_is_fought_at_night_and_forgotten_at_dawn()
    {
        // The target is heard while night is still falling, and the duel must wait until the night
        // has begun.
        r.SeatWithoutTown(Pirate).Hear(new StartNightTransitionMessage(), new DuelTargetMessage { Position = 4 });
        Assert.False(r.Find<AbilityController>().IsDuelling);
        // By keys, nothing is nearer to the chat than the duel.
        r.Hear(new StartNightMessage()).Settle().Press(Key.Tab).Press(Key.Right).Press(Key.Right).Press(Key.Enter).Settle();
        Assert.Equal(("PirateDuelSelection 3", "You will aim your pistol at Maren."), (Sent(), LastLine));

        // Heard by day, the challenge is kept for the coming night. The three rounds after it end
        // a duel in different ways: by its outcome, by a dawn without an answer, and by a notice
        // that calls it off.
        r.Dawn().Hear(new PirateDuelMessage()).Night();
        Click("Confirm");
        Assert.Equal("PirateDuelSelection 1", Sent());

        r.Dawn().Night(new PirateDuelMessage()).Hear(
            new PirateDuelOutcomeMessage { Attack = PirateDuelAttack.Rapier, Defense = PirateDuelDefense.SideStep });
        Assert.False(r.Find<AbilityController>().IsDuelling);
        r.Dawn().Night(new PirateDuelMessage()).Dawn().Night();
        Assert.False(r.Find<AbilityController>().IsDuelling);
        r.Dawn().Night(new DuelTargetMessage { Position = 4 }, new StringTableMessage { StringTableId = (int)Notice.DuelCalledOff });
        Assert.False(r.Find<AbilityController>().IsDuelling);
    }

    [AvaloniaTheory]
    [InlineData(HexMaster, PlayerTag.Hexed, true)]
    [InlineData(Trapper, PlayerTag.TrapSet, true)]
    [InlineData(Poisoner, PlayerTag.Poisoned, false)]
    public void An_own_mark_is_set_at_dawn_unless_the_deed_was_hindered(int role, PlayerTag mark, bool lasts)
    {
        SecondNight(role);
        Click("6");
        // The notice of being hindered arrives before dawn, so the deed on seat 6 leaves no mark.
        // The next night's deed on 4 goes through, and the list of marked seats must then be 4
        // alone.
        r.Hear(new StringTableMessage { StringTableId = (int)Notice.Blocked }).Dawn().Discussion().Night();
        Click("4");
        r.Pass(2, 0.5).Dawn().Discussion();
        Assert.Equal([4], Match.Players.Where(player => player.Tags.IsSet(mark)).Select(player => player.Position));

        // One more night without a deed separates marks that stay from poison, which is gone by
        // the following day.
        r.Night().Dawn().Discussion();
        Assert.Equal(lasts, Match.Players[4].Tags.IsSet(mark));
    }
}
