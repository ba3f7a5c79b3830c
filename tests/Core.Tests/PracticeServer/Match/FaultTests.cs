using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>A fault is put in on purpose: whatever tells a certain seat a certain thing fails over it. The match must go on.</summary>
public class FaultTests
{
    readonly List<Exception> failures = [];

    [Fact]
    public void A_deed_of_the_night_that_fails_keeps_nobody_else_from_theirs()
    {
        using var rig = Cast(Sheriff, Investigator, Framer, Mayor);
        FailOver<Server.StringTableMessage>(rig, 0);
        rig.Until<Server.StartNightMessage>();
        foreach (var guest in rig.Guests[..2]) guest.Do(new Client.NightTargetMessage(rig[3].Position));
        rig.Until<Server.StartDiscussionMessage>();

        Assert.Single(failures);
        Assert.Contains(MatchRig.Rules.Roles[Mayor].Clue, rig[1].Notices);
    }

    [Fact]
    public void A_deed_of_the_day_that_fails_keeps_neither_the_gallows_nor_the_night_waiting()
    {
        using var rig = Cast(Executioner, Godfather, Mafioso, Doctor, Mayor);
        rig.Match.Village.Seats[rig[0].Position].Goal = rig.Match.Village.Seats[rig[1].Position];
        FailOver<Server.ExecutionerCompletedGoalMessage>(rig, 0);
        FailOver<Server.MayorRevealedMessage>(rig, 0);
        rig.Until<Server.StartVotingMessage>();
        rig[4].Do(new Client.DayTargetMessage(rig[4].Position));
        rig.Hang(rig[1]);
        rig.Until<Server.StartNightMessage>();

        Assert.Equal(2, failures.Count);
        Assert.False(rig.Match.Village.Seats[rig[1].Position].IsAlive);
    }

    [Fact]
    public void A_bot_that_fails_keeps_no_other_from_its_vote()
    {
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, new Guest(hasClient: false));
        rig.Clock.OnFailure.Listen(failures.Add);
        int? clumsy = null;
        FailOver<Server.UserVotedMessage>(rig, 0, vote => vote.SourcePosition == (clumsy ??= vote.SourcePosition));
        rig.Until<Server.StartVotingMessage>();
        rig.Until<Server.StartNightTransitionMessage>();

        Assert.NotEmpty(failures);
        Assert.Contains(rig[0].All<Server.UserVotedMessage>(), vote => vote.SourcePosition != clumsy);
    }

    [Fact]
    public void A_bot_that_stumbles_over_a_line_costs_the_speaker_nothing()
    {
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, new Guest(hasClient: false));
        rig.Clock.OnFailure.Listen(failures.Add);
        rig.Until<Server.StartFirstDayMessage>();
        var bot = rig.Match.Village.Seats.First(seat => seat.Human is null);
        var name = bot.Name;
        bot.Name = null!;
        rig[0].Say("Who are you?");
        bot.Name = name;

        Assert.Single(failures);
        Assert.Contains("Who are you?", rig[0].Lines);
        rig.Until<Server.StartVotingMessage>();
    }

    [Fact]
    public void Results_that_one_player_cannot_be_told_reach_all_others_and_the_match_ends_as_it_should()
    {
        using var rig = Cast(Godfather, Mayor);
        var isOver = false;
        rig.Match.OnResults.Listen(() => isOver = true);
        FailOver<Server.AfterGameScreenDataMessage>(rig, 0);
        FailOver<Server.AfterGameScreenUserInfoMessage>(rig, 0);
        rig.Until<Server.AfterGameScreenUserInfoMessage>(rig[1]);

        Assert.True(isOver);
        Assert.Single(rig[1].All<Server.AfterGameScreenDataMessage>());
        Assert.Equal(2, failures.Count);
    }

    [Fact]
    public void A_match_that_breaks_after_all_have_gone_is_told_as_broken_before_it_closes()
    {
        using var rig = Cast(Godfather, Sheriff, Mayor);
        List<string> events = [];
        rig.Match.OnBroken.Listen(() => events.Add("broken"));
        rig.Match.OnClosed.Listen(() => events.Add("closed"));
        var seats = rig.Match.Village.Seats;
        // The dead player is still owed a result, so the match goes on without anybody.
        seats[rig[2].Position].Death = new();
        rig.Guests.ForEach(rig.Match.Leave);
        Assert.Empty(events);
        seats[rig[0].Position].Roles.Clear();
        rig.Pass(600);

        Assert.Equal(["broken", "closed"], events);
    }

    MatchRig Cast(params int[] roles)
    {
        var guests = roles.Select((role, index) => new Guest($"guest{index}", hasClient: false) { WishedRole = role }).ToArray();
        var rig = new MatchRig(MatchRig.SetupOf(GameModeIds.VethraCustom, guests) with { RoleList = roles });
        rig.Clock.OnFailure.Listen(failures.Add);
        rig.Until<Server.StartFirstDayMessage>();
        return rig;
    }

    static void FailOver<T>(MatchRig rig, int guest, Func<T, bool>? when = null) where T : Server.BaseMessage =>
        rig.Match.Village.Seats.Single(seat => seat.Human == rig[guest]).OnTold.Listen(message =>
        {
            if (message is T it && when?.Invoke(it) != false) throw new InvalidOperationException($"{message} on purpose");
        });
}
