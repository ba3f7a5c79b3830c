using Avalonia.Headless;
using Avalonia.Input.Platform;
using Hollowmere.Protocol.Server;

namespace Hollowmere.Game.Tests;

public sealed class AnnouncementTests : HudRig
{
    [AvaloniaFact]
    public void A_death_is_told_in_turn_each_paper_after_its_headline()
    {
        var timings = r.SeatWithoutTown().Night().Dawn(0).Services.GameService.ActiveGameState.GameMode!.TimingProfile;
        var began = r.Clock.Time;
        r.Hear(
            MatchStates.Death(0, RoleIds.Lookout), new TellLastWillMessage { Position = 0, HasLastWill = true, WillText = "Ask Korbin." },
            new DeathNoteMessage { Position = 0, HasLastWill = true, DeathNote = "Not sorry." });

        var will = timings[Timings.NoticeWhoDied] + 3;
        var note = will + timings[Timings.NoticeLastWill] - 0.75 + 3;
        Assert.Equal(will, When(() => r.Sees("Ask Korbin.")), 0.3);
        Assert.Equal(note, When(() => r.Sees("Not sorry.")), 0.3);
        Assert.Equal(note + timings[Timings.NoticeDeathNote] - 3, When(() => r.Find<RichText>("RoleLabel").PlainText == "Watchman"), 0.3);
        Assert.All(r.Services.GameService.ActiveGameRules.GameModes.Values, mode =>
            Assert.True(mode.TimingProfile[Timings.NoticeDeathNote] - 3 >= 2, "The note must hang long enough to be read."));

        double When(Func<bool> seen) => r.Until(seen).Clock.Time - began;
    }

    [AvaloniaFact]
    public void A_stone_counts_the_killers_that_it_has_no_room_to_name()
    {
        var death = MatchStates.Death(0, RoleIds.Lookout);
        death.How = [KillerIds.Mafia, KillerIds.SerialKiller, KillerIds.Vampire, KillerIds.Arsonist];
        r.SeatWithoutTown().Night().Dawn(0).Hear(death).Until(() => r.Sees("He had 3 more such callers."));
    }

    [AvaloniaFact]
    public void The_header_tells_a_verdict_with_the_votes_for_it_first()
    {
        r.SeatWithoutTown().FirstDay().Voting().Defense().Judgement();
        r.Hear(new TrialNotGuiltyMessage { InnocentVoteCount = 5, GuiltyVoteCount = 2 });
        Assert.Contains("by 5\u00A0to\u00A02", r.Find<RichText>("MessageText").PlainText);
        r.Voting().Defense().Judgement().Hear(new TrialGuiltyMessage { GuiltyVoteCount = 9, InnocentVoteCount = 2 });
        Assert.Contains("by 9\u00A0to\u00A02", r.Find<RichText>("MessageText").PlainText);
    }

    /// <summary>At dawn all of the night's dead are known, but the town looks at one after another.</summary>
    [AvaloniaFact]
    public async Task A_will_is_offered_once_it_has_been_looked_for_and_can_be_copied()
    {
        r.SeatWithoutTown().Night().Dawn(0, 4).Hear(
            MatchStates.Death(0, RoleIds.Lookout), new TellLastWillMessage { Position = 0, HasLastWill = true, WillText = "Geprüft: Müller." });
        Click("4:Activation");
        Assert.DoesNotContain(r.All<Button>(), button => button.Name == "LastWillAction");
        // It is refused, and comes back marked.
        r.Type("chatInput", "What does it say?\n");
        Click("0:Activation LastWillAction");
        var page = r.Settle().Find<LastWillController>().FindControl<TextBox>("Input")!;
        await r.Window.Clipboard!.SetTextAsync("before");
        var (left, right) = (page.TranslatePoint(new(2, 12), r.Window)!.Value, page.TranslatePoint(new(page.Bounds.Width - 4, 12), r.Window)!.Value);
        r.Window.MouseDown(left, MouseButton.Left);
        r.Window.MouseMove(right, RawInputModifiers.LeftMouseButton);
        r.Window.MouseUp(right, MouseButton.Left);
        r.Settle().Press(Key.C, KeyModifiers.Control).Settle();
        Assert.Equal("Geprüft: Müller.", await r.Window.Clipboard!.TryGetTextAsync());
        // Of their own line they copy what they have marked in it themselves.
        r.Press(Key.End).Press(Key.Home, KeyModifiers.Shift).Press(Key.C, KeyModifiers.Control).Settle();
        Assert.Equal("What does it say?", await r.Window.Clipboard!.TryGetTextAsync());
    }

    [AvaloniaFact]
    public void A_death_that_is_told_too_late_does_not_end_the_music_of_the_vote()
    {
        r.SeatWithoutTown().Night().Dawn(0, 4).Hear(MatchStates.Death(0, RoleIds.Lookout)).Pass(2)
            .Hear(MatchStates.Death(4, RoleIds.Doctor)).Pass(1).Discussion().Pass(1).Voting().Pass(2);
        var audio = ApplicationController.ApplicationContext.AudioController;
        Assert.True(audio.IsMusicPlaying("Sound/Game/VotingMusic"));
        Assert.False(audio.IsMusicPlaying("Sound/Game/DayMusic"));
    }

    [AvaloniaTheory, InlineData(true), InlineData(false)]
    public void A_trial_has_one_tune_whether_or_not_the_accused_is_there_to_defend_themselves(bool isThere)
    {
        r.SeatWithoutTown().FirstDay().Hear(new StartDefenseTransitionMessage { Position = 4 }).Pass(1);
        if (isThere) r.Hear(new StartDefenseMessage()).Pass(3);
        r.Judgement().Pass(3);
        Assert.True(Assert.Single(r.Sound.Voices, voice => voice.Name.Contains("Game/Judgement")).IsPlaying);
    }

    [AvaloniaFact]
    public void A_window_that_has_stood_still_does_not_tell_the_missed_deaths_one_after_another()
    {
        r.SeatWithoutTown().Night().Dawn(0, 4, 5).Hear(MatchStates.Death(0, RoleIds.Lookout)).Pass(1);
        var late = new CancellationTokenSource();
        r.Clock.OnPoll.Listen(() =>
        {
            late.Cancel();
            r.Services.NetworkService.Hear(MatchStates.Death(4, RoleIds.Doctor));
        }, late.Token);
        r.Pass(15, frameSeconds: 15).Pass(8, frameSeconds: 0.5).Hear(MatchStates.Death(5, RoleIds.Sheriff)).Discussion().Pass(16, frameSeconds: 0.5);
        Assert.Empty(r.All<WhoDiedAndHowController>());
    }

    [AvaloniaFact]
    public void Three_achievements_join_a_popup_that_shows_fewer()
    {
        var ids = Enumerable.Range(0, 400).Where(id => r.Services.AchievementService.GetAchievement(id) is { isShadowAchievement: false })
            .Except(r.Services.UserService.EarnedAchievements).Take(6).ToList();
        r.SeatWithoutTown().FirstDay();

        foreach (var batch in (List<int>[])[ids[..2], ids[2..]]) r.Hear(new EarnedAchievementsMessage { achievements = batch });

        Assert.Equal(5, r.All<AchievementGameContentItem>().Count());
        Assert.Single(r.Pass(6, 0.5).All<AchievementGameContentItem>());
    }
}
