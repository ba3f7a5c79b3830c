using Hollowmere.Protocol.Server;
using static Hollowmere.Gallery.MatchChatStates;

namespace Hollowmere.Game.Tests;

public sealed class MatchChatTests : RehearsedTests
{
    readonly MatchChat chat;
    readonly List<string> sent = [];

    public MatchChatTests()
    {
        r = new();
        chat = r.SeatWithoutTown().FirstDay().Find<MatchChat>();
        // The first day's advice.
        chat.Box.Clear();
        r.Services.NetworkService.OnMessageSent.Listen(message =>
        {
            if (message is Client.ChatMessage line) sent.Add(line.Message);
            if (message is Client.PrivateMessage whisper) sent.Add($"to {whisper.ToPosition}: {whisper.Message}");
        });
    }

    GameState Match => r.Services.GameService.ActiveGameState;

    string[] Box => [.. chat.Box.Messages.Select(Plain)];

    string[] Log => [.. chat.Log.Lines.Messages.Select(Plain)];

    [AvaloniaFact]
    public void A_speakers_colour_says_that_one_knows_their_role()
    {
        r.Hear(MatchStates.Mafia, Says(0, "Good morning."), Says(8, "Good morning."), Says(6, "Good morning."), Says(11, "Good morning."));
        string[] inks = [.. chat.Box.Lines.HandsInSight.TakeLast(4).Select(row => $"{row.Hands.ElementAt(1).Ink}")];
        Assert.Equal(inks[0], inks[1]);
        Assert.Equal(inks[2], inks[3]);
        Assert.NotEqual(inks[0], inks[2]);
    }

    [AvaloniaFact]
    public void The_gate_lets_through_only_what_may_be_said()
    {
        (GameState.Phase Phase, bool IsBlackmailed, string Typed, string? Sent, string? Answer)[] cases =
        [
            (GameState.Phase.Discussion, false, " hello ", "hello", null),
            (GameState.Phase.PickNames, false, "hello", null, "Take a name first"),
            (GameState.Phase.Day, false, "/w 5 hello", null, "Hush"),
            (GameState.Phase.Day, false, "  ", null, "Hush"),
            (GameState.Phase.Discussion, false, "see www.example.org", null, "Links"),
            (GameState.Phase.Discussion, true, "hello", null, "dare not speak"),
            (GameState.Phase.Defense, true, "hello", "hello", null),
            (GameState.Phase.Discussion, false, "/w 5 psst", "to 4: psst", null),
            (GameState.Phase.Discussion, false, "/w Old Bartholomew psst", "to 10: psst", null),
            (GameState.Phase.Discussion, true, "/w 5 psst", null, "not even whisper"),
            (GameState.Phase.Discussion, false, "/w 3 psst", null, "to yourself"),
            (GameState.Phase.Discussion, false, "/w 16 psst", null, "/unignore"),
            (GameState.Phase.Discussion, false, "/w 256 psst", null, "/unignore"),
        ];
        foreach (var one in cases)
        {
            sent.Clear();
            chat.Box.Clear();
            Match.CurrentPhase = one.Phase;
            Match.Me!.Tags.Set(PlayerTag.Blackmailed, one.IsBlackmailed);
            chat.Box.OnChatInput.Raise(one.Typed);
            Assert.Equal(one.Sent, sent.SingleOrDefault());
            if (one.Answer is null) Assert.Empty(Box);
            else Assert.Contains(one.Answer, Box[^1]);
        }
    }

    [AvaloniaFact]
    public void The_ignored_are_not_heard_aloud_or_in_whispers()
    {
        chat.Typed.Say("/ignore 5");
        chat.Box.Clear();
        r.Hear(Says(4, "Aloud"), Whisper(4, "Softly"), new NotifyPrivateMessage { FromPosition = 4, ToPosition = 0 });
        r.Hear(Whisper(5, "<b>Psst"));
        Assert.Equal(["Korbin whispers to you: «b>Psst"], Box);
    }

    [AvaloniaFact]
    public void News_name_the_right_people_and_the_right_way_round()
    {
        (BaseMessage News, string Line)[] day =
        [
            (new UserVotedMessage { SourcePosition = 4, TargetPosition = 5, VoteCount = 1 }, "Maren accuses Korbin."),
            (new UserChangedVoteMessage { SourcePosition = 4, PreviousTargetPosition = 5, TargetPosition = 6, VoteCount = 1 },
                "Maren now accuses Jost."),
            (new TellJudgementVotesMessage { Position = 4, Vote = (int)Verdict.Guilty }, "Maren says Guilty."),
            (new TellJudgementVotesMessage { Position = 5, Vote = (int)Verdict.Innocent }, "Korbin says Innocent."),
            (new TrialNotGuiltyMessage { InnocentVoteCount = 8, GuiltyVoteCount = 5 }, "The town pardons Jost, by 8\u00A0to\u00A05."),
            (new TrialGuiltyMessage { InnocentVoteCount = 4, GuiltyVoteCount = 9 }, "The town condemns Jost, by 9\u00A0to\u00A04."),
            (new PrivateMessage { SourceType = PrivateMessage.Overheard, Position = 4, Position2 = 5, Message = "psst" },
                "Maren whispers to Korbin: psst"),
            (new VethraGotNecronomiconMessage { LostPosition = 4, GainedPosition = 5 }, "Korbin holds it now."),
        ];
        r.Dawn().Discussion().Hear(new StartDefenseTransitionMessage { Position = 6 });
        Assert.All(day, one =>
        {
            r.Hear(one.News);
            Assert.Equal(one.Line, Log[^1]);
        });
        r.Night(new MediumTalkingToUsMessage(), new VampiresCanConvertMessage { CanConvert = true });
        Assert.Equal(
            ["The candle flickers. A dead Medium is with you tonight.", "The Vampires are thirsty tonight."], Box[..2]);
    }

    [AvaloniaFact]
    public void A_seance_lasts_for_one_night()
    {
        r.Night(new MediumTalkingToUsMessage());
        Assert.Equal("By candlelight", chat.Title.Text);
        r.Dawn().Night();
        Assert.Equal("The town sleeps", chat.Title.Text);
    }

    [AvaloniaFact]
    public void What_is_told_at_dusk_survives_the_nights_empty_page()
    {
        r.Hear(Says(4, "Good night"), new StartNightTransitionMessage(), new MafiaWasJailedMessage { Position = 9 });
        Assert.Equal(["Maren: Good night"], Box);
        r.Hear(new StartNightMessage());
        Assert.Equal("Lene has been hauled off to jail.", Box[0]);
        r.Dawn().Night();
        Assert.Equal(["Day 1", "Maren: Good night", "Night 1", "Lene has been hauled off to jail.", "Day 2", "Night 2"], Log);
    }

    [AvaloniaFact]
    public void Dusk_says_that_a_duel_is_off_so_that_it_can_be_read()
    {
        r.Hear(new StartNightTransitionMessage(), Tells(Notice.DuelCalledOff), new StartNightMessage());
        Assert.Equal("Your duel cannot take place tonight.", Box[0]);
    }

    [AvaloniaFact]
    public void The_moon_calls_nobody_out_of_jail_or_out_of_a_duel()
    {
        BaseMessage[][] dusks = [[], [new BeingJailedMessage()], [new PirateDuelMessage()]];
        r.Hear(new RoleAndPositionMessage { Position = Match.Me!.Position, RoleId = RoleIds.Werewolf });
        Assert.Equal([true, false, false], dusks.Select(dusk =>
        {
            r.Dawn().Night(dusk).Hear(new FullMoonNightMessage());
            return Box.Contains("Your coat grows tight. Tonight you hunt.");
        }));
    }

    [AvaloniaTheory, InlineData(true), InlineData(false)]
    public void A_huntsman_who_has_shot_one_of_the_town_reads_at_nightfall_how_it_ends(bool isBitten)
    {
        BaseMessage[] bite = isBitten ? [new VampirePromotedMessage()] : [];
        r.Hear(new RoleAndPositionMessage { Position = Match.Me!.Position, RoleId = RoleIds.Vigilante }, MatchStates.Uses(2));
        r.Night().Hear([new VigilanteKilledTownMessage(), .. bite]).Dawn().Night();
        Assert.Equal(!isBitten, Box.Contains("You shot one of the Town. You will not outlive this night."));
        Assert.DoesNotContain(Box, line => line.Contains("You can shoot"));
    }

    [AvaloniaFact]
    public void What_the_night_has_taught_opens_the_morning_whoever_has_spoken_since()
    {
        r.Night().Hear(Tells(Notice.Healed), Says(4, "Whom next?"), new PlagueSpreadMessage { Position = 5 });
        r.Hear(Tells(Notice.NobodyHears), new PestilenceConversionMessage()).Dawn();
        Assert.Equal(["You were attacked, but a healer saved your life.", "Korbin has caught the plague.",
            "The whole town is coughing. You have become Pestilence."], Box);
        r.Night();
        Assert.DoesNotContain(Box, line => line.Contains("healer"));
    }

    [AvaloniaFact]
    public void Lines_without_a_seat_and_seats_that_do_not_exist_do_no_harm()
    {
        r.Hear(new ChatBoxMessage { Position = -1, Source = 60, Text = "Boo" }, Says(20, "Who?"));
        r.Hear(new ChatBoxMessage { Position = 4, UseAccountName = true, Text = "Me" });
        r.Hear(new MafiaTargetingMessage { TargetInfo = { Position = 5, Role = RoleIds.Mafioso, Target = 29, TargetBehavior = 1 } });
        Assert.Equal(["A voice: Boo", "A voice: Who?", "Maren: Me", "Korbin will kill ?."], Box);
    }

    [AvaloniaFact]
    public void A_turncoats_errand_is_told_as_what_it_is()
    {
        foreach (var (role, target) in new[] { (RoleIds.Doctor, 4), (RoleIds.Veteran, 5), (RoleIds.Retributionist, 0) })
            r.Hear(new MafiaTargetingMessage { TargetInfo = { Position = 5, Role = role, Target = target, TargetBehavior = 1 } });
        Assert.Equal(["Korbin will call on Maren.", "Korbin has plans at home.", "Korbin will wake Anselm."], Box);
    }

    [AvaloniaFact]
    public void Only_the_own_number_as_a_word_of_the_living_is_a_mention()
    {
        Match.Players[0].IsAlive = false;
        r.Hear(Says(4, "3, speak"), Says(4, "13 and 3rd"), Says(0, "3 did it"));
        Assert.Equal([true, false, false], chat.Box.Messages.Select(line => line.IsMention));
    }

    [AvaloniaFact]
    public void The_log_shows_one_seat_alone_under_its_headings()
    {
        r.Hear(Says(4, "One"), Says(5, "Two")).Night().Click("ChatLogButton");
        chat.Log.PositionFilter = 5;
        r.Click("FilterToggle").Dawn();
        Assert.Equal(["Day 1", "Maren: One", "Night 1", "Day 2"],
            chat.Log.Lines.Messages.Where(chat.Log.Lines.Filter!.Invoke).Select(Plain));
        Assert.False(r.Press(Key.Escape).All<ChatLogController>().Any());
    }

    [AvaloniaFact]
    public void A_cleared_chat_is_cleared_in_its_log_too()
    {
        r.Hear(Says(4, "One")).Services.ChatService.OnClearChat.Raise();
        Assert.Empty(Box.Concat(Log));
    }

    [AvaloniaFact]
    public void A_will_is_kept_by_the_seal_or_by_escape_and_not_otherwise()
    {
        Write("One").Click("SealButton");
        Assert.Equal("One", Match.Me!.MyLastWill);
        Write("Two").Click(r.Find<PaperController>().FindControl<Button>("CloseButton")!);
        Assert.Equal("One", Match.Me.MyLastWill);
        Write("Three").Press(Key.Enter).Type("four ").Press(Key.Escape);
        Assert.Equal("Three\nfour", Match.Me.MyLastWill);
        r.Click("LastWillButton").Settle().Click("SealButton");
        Assert.Equal(2, Box.Length);
    }

    [AvaloniaFact]
    public void A_will_that_is_sealed_after_death_is_sent_and_said_to_come_late()
    {
        Write("It was Korbin").Hear(new UserDiedMessage()).Click("SealButton");
        Assert.Equal("It was Korbin", Match.Me!.MyLastWill);
        Assert.Equal(["Your last will is saved.", "It may come too late to be read."], Box[^2..]);
    }

    [AvaloniaFact]
    public void A_paper_is_read_out_in_lines_and_never_by_the_blackmailed()
    {
        var line = new string('a', 130);
        Assert.Equal([line, line, line, line], PasteTextController.Lines(new('a', 600)));
        Assert.Equal(["a b"], PasteTextController.Lines("a\r\n\r\nb\n"));
        Assert.Equal([" /w 5 is what I typed"], PasteTextController.Lines("/w 5 is what I typed"));

        r.Click("LastWillButton").Settle().Find<TextBox>("Input").Text = line + "/w 5 b";
        r.Hear(Tells(Notice.Silenced)).Click("SendToChatButton");
        Assert.Empty(sent);
        Match.Me!.Tags.Unset(PlayerTag.Blackmailed);
        r.Click("SendToChatButton").Click("SendToChatButton");
        Assert.Equal([line, " /w 5 b"], sent);
    }

    [AvaloniaFact]
    public void A_role_is_told_in_the_log_when_the_stone_shows_it()
    {
        r.Night().Dawn(0).Hear(Death(0), new TellLastWillMessage { Position = 0, HasLastWill = true, WillText = "Feed the cat" });
        r.Until(() => r.Sees("Feed the cat"), frameSeconds: 0.5);
        Assert.Equal("Done away with by the Mafia.", Log[^1]);
        r.Until(() => Log[^1] == "Anselm’s role was Doctor.", frameSeconds: 0.5);
        Assert.Contains("Doctor", r.Find<WhoDiedAndHowController>().FindControl<RichText>("RoleLabel")!.PlainText);
        r.Until(() => Match.Players[0].Tags.IsSet(PlayerTag.Graveyard), frameSeconds: 0.5);
        Assert.Equal(["Anselm died last night."], Box);
    }

    [AvaloniaFact]
    public void Deaths_that_come_all_at_once_are_all_told_and_buried()
    {
        r.Night().Dawn(0, 1).Hear(Death(0), Death(1), new StartDiscussionMessage());
        Assert.Equal(2, Log.Count(line => line.EndsWith("’s role was Doctor.")));
        Assert.Equal(2, Match.Players.Count(player => player.Tags.IsSet(PlayerTag.Graveyard)));
        Assert.Empty(r.All<WhoDiedAndHowController>());
    }

    [AvaloniaFact]
    public void Deaths_that_come_faster_than_their_telling_wait_for_one_another()
    {
        r.Night().Dawn(0, 1).Hear(Death(0), Will(0, "Feed the cat")).Pass(3, 0.5).Hear(Death(1), Will(1, "Feed the dog")).Pass(3, 0.5);
        r.Discussion();
        foreach (var will in (string[])["Feed the cat", "Feed the dog"]) r.Until(() => r.Sees(will), frameSeconds: 0.5);
        Assert.Equal(["Anselm died last night.", "Wilma died last night."], Box);

        r.Voting();
        Assert.Equal(2, Match.Players.Count(player => player.Tags.IsSet(PlayerTag.Graveyard)));
        Assert.Empty(r.All<WhoDiedAndHowController>());

        static TellLastWillMessage Will(int seat, string text) => new() { Position = seat, HasLastWill = true, WillText = text };
    }

    [AvaloniaFact]
    public void A_finding_names_whom_it_is_about_unless_another_chose_them()
    {
        r.Night().ClickInRow(5, "AbilityButton").Pass(2, 0.5)
            .Hear(Tells(Notice.Suspicious), Tells(Notice.Controlled), Tells(Notice.Innocent)).Dawn();
        Assert.Equal(
            ["Your target Korbin seems suspicious!", "A Witch took hold of your will.", "Your target seems innocent."], Box);

        r.Night().ClickInRow(5, "AbilityButton").Pass(2, 0.5).Hear(Tells(Notice.Innocent)).Dawn();
        Assert.Equal(["Your target Korbin seems innocent."], Box);

        // Whoever is chosen in the last moment may have been chosen too late.
        r.Night().ClickInRow(5, "AbilityButton").Hear(Tells(Notice.Innocent)).Dawn();
        Assert.Equal(["Your target seems innocent."], Box);
    }

    [AvaloniaFact]
    public void A_will_template_falls_back_from_the_role_to_its_side()
    {
        var rules = r.Services.GameService.ActiveGameRules;
        r.Settings.SetString("WillTemplate.Role.71", "%name%, %role%");
        Assert.Equal("Oda, Fool", WillTemplate.For("Oda", rules.Roles[RoleIds.Jester], rules, r.Settings));
        Assert.Null(WillTemplate.For("Oda", rules.Roles[RoleIds.Doctor], rules, r.Settings));
    }

    static string Plain(ChatMessage line) => line.PlainText.Replace("\u202F", "");

    static StringTableMessage Tells(Notice notice) => new() { StringTableId = (int)notice };

    static PrivateMessage Whisper(int from, string text) => new() { SourceType = 2, Position = from, Message = text };

    static WhoDiedAndHowMessage Death(int seat) => new() { Position = seat, Role = RoleIds.Doctor, How = [KillerIds.Mafia] };

    Rehearsal Write(string will) => r.Click("LastWillButton").Settle().Type("Input", will);
}
