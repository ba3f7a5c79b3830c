using Avalonia.VisualTree;
using Hollowmere.Protocol.Server;
using static Hollowmere.Gallery.MatchStates;

namespace Hollowmere.Game.Tests;

public sealed class HudTests : HudRig
{
    [AvaloniaFact]
    public void A_vote_is_cast_moved_and_withdrawn_and_the_scales_take_the_verdict()
    {
        r.SeatWithoutTown().Hear(Death(0, RoleIds.Doctor)).Voting().Votes(against: 4, 1, 3);
        Assert.Equal(Enumerable.Range(0, 15).Except([0, Me]), SeatsOffering("Vote").Order());
        Assert.Equal("2", r.Row(4).FindControl<Coin>("CounterLabel")!.Text);

        r.ClickInRow(4, "VoteButton");
        Click("6:Vote 6:CancelVote");
        r.Defense().Judgement();
        Click("Guilty Innocent");
        Assert.True(r.Sees("You say Innocent"));

        Assert.Equal("VoteTarget 4, VoteTarget 6, VoteTarget 6, VoteGuilty, VoteInnocent", Sent());
        Assert.True(r.Sees("on trial"));
        Assert.Empty(r.Hear(new TrialNotGuiltyMessage()).All<JudgementPanel>());
        Assert.False(r.Sees("on trial"));
    }

    [AvaloniaFact]
    public void A_night_a_vote_and_a_verdict_need_no_mouse()
    {
        r.SeatWithoutTown(RoleIds.Doctor).FirstDay().Night().Pass(1, 0.5);
        Assert.Contains("beside a name", LastLine);
        var rows = (Panel)r.Row(0).Parent!;
        r.Steer(Key.Tab, rows).Press(Key.Right).Press(Key.Down).Press(Key.Enter);

        r.Dawn().Voting();
        r.Steer(Key.Tab, rows).Press(Key.Right).Press(Key.Enter);
        r.Steer(Key.Tab, rows).Press(Key.Left).Press(Key.Enter);
        Assert.Equal("WhisperAction", r.Keyboard.Name);
        Assert.Empty(r.Defense().Judgement().Settle().All<ActionPanelController>());
        r.Press(Key.Tab).Press(Key.Tab).Press(Key.Enter);

        Assert.Matches(@"^NightTarget 1, VoteTarget \d, VoteGuilty$", Sent());
    }

    [AvaloniaFact]
    public void Neither_the_accused_nor_the_dead_judge()
    {
        Assert.Empty(r.SeatWithoutTown().Defense(Me).Judgement().All<JudgementPanel>());
        Assert.Empty(r.Hear(Death(Me, RoleIds.Investigator)).Defense().Judgement().All<JudgementPanel>());
    }

    [AvaloniaFact]
    public void The_question_about_leaving_stays_true_while_it_is_open()
    {
        r.SeatWithoutTown().Night().OpenMenu().Click("LeaveGameEntry").Settle();
        Assert.True(r.Sees("counts as left early"));
        r.Hear(Death(Me, RoleIds.Investigator)).Settle();
        Assert.True(r.Sees("costs you nothing"));

        r.Hear(new SomeoneHasWonMessage { WinningFaction = WinningGroupIds.Town }).Settle();
        Assert.Empty(r.All<DialogController>());
        Assert.Equal("", Sent());
    }

    [AvaloniaFact]
    public void The_list_keeps_a_dead_role_secret_until_the_morning_has_told_it()
    {
        r.SeatWithoutTown().Night().Dawn(4).Hear(Death(4, RoleIds.Doctor));
        Assert.Equal("Maren", RowText(4));

        r.Discussion();

        Assert.Equal("Maren (Doctor)", RowText(4));
        Assert.Contains(r.Row(4), r.Find<GraveyardTargetMenuListController>().GetVisualDescendants());
    }

    [AvaloniaFact]
    public void A_neighbour_can_be_whispered_to_ignored_and_reported_once()
    {
        r.SeatWithoutTown().FirstDay();
        Click("4:Whisper");
        r.Type("psst\n");
        Click("5:Whisper");
        Assert.Equal("/whisper 6 ".Length, r.Find<Avalonia.Controls.Presenters.TextPresenter>().CaretIndex);
        r.Type("you too\n");
        Assert.Equal("Private 4 psst, Private 5 you too", Sent());

        Click("4:Activation IgnoreAction");
        Assert.True(Match.Players[4].Ignored);
        Click("4:Activation UnignoreAction 4:Activation ReportAction");
        Assert.False(Match.Players[4].Ignored);
        r.Settle().Type("rude").Click("SubmitButton");
        Click("4:Activation ReportAction");

        Assert.Equal("SendReport 4 0 rude", Sent());
        Assert.True(r.Sees("You have reported Maren already."));
    }

    [AvaloniaFact]
    public void A_whisper_that_night_or_death_cuts_short_reaches_nobody()
    {
        foreach (var end in (Action[])[() => r.Hear(new StartNightTransitionMessage()), () => r.Hear(Death(Me, RoleIds.Doctor))])
        {
            r.SeatWithoutTown().FirstDay();
            Click("4:Whisper");
            r.Type("I am the");
            end();
            r.Type(" doctor\n").Pass(3, 0.5).Type("hello\n");
            Assert.Equal("Chat hello", Sent());
        }
    }

    [AvaloniaFact]
    public void An_owned_taunt_is_offered_at_its_hour_only()
    {
        var taunt = r.Services.TauntService.GetTauntData().First(each => each.IsDayTaunt());
        r.Services.UserService.Inventory[ItemType.Taunt].Clear();
        r.Services.UserService.Inventory.AddItem(ItemType.Taunt, taunt.Id, 2);
        r.SeatWithoutTown().Discussion();

        Click("4:Activation TauntAction #0 4:Activation TauntAction");

        Assert.Equal($"TauntTarget 4 1 {taunt.Id}", Sent());
        Assert.False(r.Voting().Find<TauntMenuController>().IsShown);
    }

    [AvaloniaFact]
    public void The_clock_and_the_header_follow_the_day()
    {
        r.SeatWithoutTown().Night().Hear(new StartDayTransitionMessage { DeadPositions = [0] });
        Assert.Equal("Day 2", r.Find<Banner>().Title);

        r.Voting(seconds: 21);
        Assert.Equal(21, r.Find<RingTimer>().TotalTime);
        Assert.True(r.Sees("The town may now accuse."));
        Assert.True(r.Pass(3.5, 0.25).Sees("8 votes send someone to trial."));

        r.Defense().Judgement().Hear(new TrialNotGuiltyMessage());
        Assert.Equal(("Day 2", "Pardoned"), (r.Find<Banner>().Title, r.Find<Banner>().Subtitle));
        Assert.True(r.Walk().Voting().Sees("8 votes send someone to trial."));
    }

    [AvaloniaTheory]
    [InlineData(Me, "Sound/Game/VictoryMusic"), InlineData(4, "Sound/Game/DefeatMusic")]
    public void The_end_sounds_as_it_went_and_lets_one_go_unasked(int winner, string music)
    {
        r.SeatWithoutTown().FirstDay()
            .Hear(new SomeoneHasWonMessage { WinningFaction = WinningGroupIds.Town, WinningPositions = [winner] });
        r.Until(() => ApplicationController.ApplicationContext.AudioController.IsMusicPlaying(music));

        r.OpenMenu().Click("LeaveGameEntry").Settle();

        Assert.StartsWith("ReturnHome", Sent());
    }

    [AvaloniaTheory]
    [InlineData(RoleIds.Doctor, false, "can still win. If you go now, the match counts as left early")]
    [InlineData(RoleIds.Doctor, true, "is still yours. Leave now?")]
    [InlineData(RoleIds.Mafioso, true, "is still yours. Leave the match?")]
    [InlineData(RoleIds.GuardianAngel, true, "If you can still act from the grave, you cannot once you have gone. Leave the match?")]
    public void Leaving_early_asks_first_and_names_the_cost(int role, bool isDead, string warning)
    {
        r.SeatWithoutTown(role).Hear(Death(isDead ? Me : 4, role)).Discussion();
        r.OpenMenu().Click("LeaveGameEntry").Settle();
        Assert.True(r.Sees(warning));
        r.Settle().Click("Button2");
        Assert.Equal("", Sent());

        r.OpenMenu().Click("LeaveGameEntry").Settle();
        r.Settle().Click("Button1");

        Assert.StartsWith("ReturnHome", Sent());
    }

    [AvaloniaFact]
    public void A_hud_that_loads_in_the_middle_of_the_night_is_complete()
    {
        var loads = 0;
        r.Services.GameService.OnLoadComplete.Listen(() => loads++);
        r.Hear([.. MatchScript.Opening(), new RoleAndPositionMessage { Position = Me, RoleId = RoleIds.Doctor },
            new FirstDayTransitionMessage(), new StartFirstDayMessage(), new StartNightTransitionMessage(), new StartNightMessage()]);
        r.Until(() => r.IsShowing(Scene.Game) && !r.IsShowing(Scene.PreGame)).Settle();

        Click("4");
        r.Click("AllToggle");

        Assert.Equal("Night 1", r.Find<Banner>().Title);
        Assert.Equal("Oda (Doctor)", RowText(Me));
        Assert.Equal("NightTarget 4", Sent());
        Assert.Equal(1, loads);
    }

    [AvaloniaFact]
    public void Messages_in_any_order_and_for_any_seat_leave_the_match_standing()
    {
        var random = new Random(7);
        var kinds = BaseMessage.Classes.OfType<Type>().Distinct()
            .Where(type => type.Name != nameof(PickNamesMessage) && IsOfTheMatch(type)).ToArray();
        foreach (var role in new[] { RoleIds.Trapper, RoleIds.Necromancer, RoleIds.Jailor })
        {
            r.SeatWithoutTown(role);
            foreach (var few in random.GetItems(kinds, 200).Chunk(20)) r.Hear([.. few.Select(Garbled)]);
        }

        Assert.True(r.IsShowing(Scene.Game) && r.Services.NetworkService.IsConnected);

        static bool IsOfTheMatch(Type type) => ((BaseMessage)Activator.CreateInstance(type)!).MessageType
            is (>= MessageType.PickNames and <= (MessageType)167) or (>= (MessageType)193 and <= (MessageType)217)
                && type.GetFields().All(IsPlain);

        static bool IsPlain(System.Reflection.FieldInfo field) =>
            field.FieldType.IsValueType || field.FieldType.IsArray || field.FieldType.IsGenericType;

        BaseMessage Garbled(Type type)
        {
            var message = (BaseMessage)Activator.CreateInstance(type)!;
            foreach (var field in type.GetFields().Where(field => field.FieldType == typeof(int) && !field.IsLiteral))
                field.SetValue(message, random.Next(1, 20));
            foreach (var field in type.GetFields().Where(field => field.FieldType.IsEnum && !field.IsInitOnly))
                field.SetValue(message, Enum.ToObject(field.FieldType, random.Next(1, 5)));
            return message;
        }
    }
}
