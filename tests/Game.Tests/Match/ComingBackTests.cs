using Hollowmere.Protocol.Server;

namespace Hollowmere.Game.Tests;

/// <summary>Whoever comes back may hear the whole match in one piece, before there is a scene to listen.</summary>
public sealed class ComingBackTests : RehearsedTests
{
    public ComingBackTests() => r = new();

    MatchChat Chat => r.Find<MatchChat>();

    /// <summary>Three moments of a match with a traitor, each told from where the last one ended.</summary>
    static BaseMessage[][] Moments =>
    [
        // A duel has been fought, and the night is nearly over.
        [
            new FirstDayTransitionMessage(), new StartFirstDayMessage(), new DaysLeftToFindTraitorMessage { DaysLeft = 3 },
            new StartNightTransitionMessage(), new PirateDuelMessage(), new StartNightMessage(),
            new PirateDuelOutcomeMessage { Attack = PirateDuelAttack.Rapier, Defense = PirateDuelDefense.SideStep },
        ],
        // Somebody is being hanged.
        [
            new StartDayTransitionMessage { DeadPositions = [0] }, new StartDayMessage(),
            new WhoDiedAndHowMessage { Position = 0, Role = RoleIds.Sheriff, How = [] }, new StartDiscussionMessage(),
            new StartVotingMessage { TimeRemainingSeconds = 30 }, new StartDefenseTransitionMessage { Position = 4 },
            new StartDefenseMessage(), new StartJudgementMessage(), new TrialGuiltyMessage(), new LynchUserMessage(),
        ],
        // The dead are buried.
        [
            new WhoDiedAndHowMessage { Position = 4, Role = RoleIds.Jester, WasLynched = true, How = [] },
            new StartNightTransitionMessage(), new StartNightMessage(), new StartDayTransitionMessage(), new StartDayMessage(),
            new StartDiscussionMessage(),
        ],
    ];

    /// <summary>What stays hears each message in its time; what comes back hears them all in one breath.</summary>
    [AvaloniaFact]
    public void Whoever_comes_back_sees_what_those_see_who_stayed()
    {
        List<BaseMessage> told =
        [
            .. MatchScript.Opening(GameModeIds.MafiaTraitor),
            new RoleAndPositionMessage { Position = MatchScript.MySeat, RoleId = RoleIds.Doctor },
        ];
        r.WithoutScenery().LogInUnseen().Hear([.. told]).UntilScene(Scene.Game);
        foreach (var moment in Moments)
        {
            foreach (var message in moment) r.Hear(message).Pass(3, frameSeconds: 0.5);
            var stayed = Look();
            told.AddRange(moment);
            // A long story takes the line several frames, and may be cut anywhere.
            foreach (var piece in new[] { told.Count, 7 })
            {
                foreach (var part in told.Chunk(piece)) r.Hear(part).Pass(1, frameSeconds: 0.04);
                r.UntilScene(Scene.Game);
                Assert.Equal(stayed, Look());
            }
        }

        string[] Look()
        {
            // Notices, movements and the phase's clock run out, and old talk is gone for whoever comes back.
            r.Pass(60, frameSeconds: 1);
            var (town, chat) = (r.Find<GameSceneWorldController>(), Chat);
            chat.IsVisible = false;
            string[] seen =
            [
                .. r.Texts(), $"light: {town.Limelight!.IsOn}", $"gallows: {town.GameBackgroundController!.Gallows.Order}",
                .. from home in town.Households
                   let puppet = home.Character
                   where puppet.IsBodyVisible
                   select $"{home.Player.Name}: {puppet.CurrentAnimation} at {puppet.Position:0.0}, name {puppet.NameTag.Alpha:0.0}",
            ];
            chat.IsVisible = true;
            return seen;
        }
    }

    [AvaloniaFact]
    public void The_next_vote_knows_how_many_trials_the_day_has_left()
    {
        ComeBackToAPardon();
        r.Voting();
        Assert.Equal("There is time for 2 more trials today.", Chat.Box.Messages[^1].PlainText);
    }

    [AvaloniaFact]
    public void Whoever_has_been_pardoned_is_not_judged_again()
    {
        ComeBackToAPardon();
        Assert.Empty(r.All<JudgementPanel>());
        var pardoned = r.Find<GameSceneWorldController>().Households[4].Character;
        Assert.Equal(0, (pardoned.PlaceOf(ActorPositions.Town) - pardoned.Position).Length(), 0.01);
    }

    [AvaloniaFact]
    public void Whoever_has_been_challenged_can_still_choose_a_move()
    {
        ComeBack(new PirateDuelMessage(), new StartNightMessage());
        Assert.True(r.Find<AbilityController>().IsDuelling);
        Assert.False(r.Dawn().Night().Find<AbilityController>().IsDuelling);
    }

    [AvaloniaFact]
    public void The_night_sounds_like_one()
    {
        ComeBack(new StartNightMessage());
        var audio = ApplicationController.ApplicationContext.AudioController;
        r.Until(() => audio.IsMusicPlaying("Sound/Game/NightMusic"), within: 5);
        Assert.False(audio.IsMusicPlaying("Sound/Home/SelectionMusic"));
    }

    [AvaloniaFact]
    public void What_has_passed_is_not_heard_again()
    {
        r.Open().Pass(3, frameSeconds: 0.5);
        var before = r.Sound.Voices.Count;
        r.Hear(
            [.. MatchScript.Seats(), new RoleAndPositionMessage { Position = MatchScript.MySeat, RoleId = RoleIds.Doctor }, .. Moments[0]]);
        foreach (var part in Moments[1].Concat(Moments[2]).Chunk(7)) r.Hear(part).Pass(0.04);
        Assert.Equal(["DiscussionMusic"], Heard());
        r.Hear(new StartNightTransitionMessage());
        Assert.Equal(["DiscussionMusic", "Wolves"], Heard());

        IEnumerable<string> Heard() => r.Pass(2, frameSeconds: 0.1).Sound.Voices.Skip(before)
            .Where(voice => voice.Volume > 0).Select(voice => Path.GetFileName(voice.Name));
    }

    [AvaloniaFact]
    public void A_prisoner_finds_the_bars_and_speaks_to_the_jailor()
    {
        ComeBack(new BeingJailedMessage(), new StartNightMessage());
        Assert.Equal("Speak through the bars…", Chat.Box.Placeholder);
        Assert.True(r.Find<JailorOverlayController>().FindControl<Control>("Bars")!.IsVisible);
        r.Dawn();
        Assert.False(r.Find<JailorOverlayController>().FindControl<Control>("Bars")!.IsVisible);
    }

    void ComeBackToAPardon() => ComeBack(
        new StartNightMessage(), new StartDayTransitionMessage(), new StartDayMessage(), new StartDiscussionMessage(),
        new StartVotingMessage { TimeRemainingSeconds = 30 }, new StartDefenseTransitionMessage { Position = 4 },
        new StartJudgementMessage(), new TrialNotGuiltyMessage { InnocentVoteCount = 3, GuiltyVoteCount = 1 });

    void ComeBack(params BaseMessage[] sinceDusk)
    {
        r.Open().Hear([.. MatchScript.Seats(), new RoleAndPositionMessage { Position = MatchScript.MySeat, RoleId = RoleIds.Doctor },
            new FirstDayTransitionMessage(), new StartFirstDayMessage(), new StartNightTransitionMessage(), .. sinceDusk]);
        r.Until(() => r.IsShowing(Scene.Game)).Settle();
    }
}
