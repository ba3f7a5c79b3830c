using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public class CourtTests
{
    [Fact]
    public void A_majority_brings_a_trial_and_a_tie_pardons()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Lookout, Escort, Godfather, Survivor]);
        var accused = rig[4].Position;
        var seconds = rig.Until<Server.StartVotingMessage>().TimeRemainingSeconds;

        rig.Pass(5);
        rig[0].Game.VoteForPlayer(rig[1].Position);
        foreach (var voter in rig.Guests[..2]) voter.Game.VoteForPlayer(accused);
        rig[1].Game.CancelVoteForPlayer();
        Assert.Equal(1, rig[3].State.Players[accused].VoteCount);
        Assert.Equal(0, rig[3].State.Players[rig[1].Position].VoteCount);
        foreach (var voter in rig.Guests[1..3]) voter.Game.VoteForPlayer(accused);
        Assert.True(rig.Match.Village.OnTrial is null, "Half the town is no majority.");
        rig[3].Game.VoteForPlayer(accused);
        rig.Until<Server.StartJudgementMessage>();
        rig[0].Game.JudgeGuilty();
        rig[1].Game.JudgeInnocent();
        rig[2].Game.JudgeGuilty();
        rig[2].Game.JudgeGuilty();
        rig[4].Game.JudgeInnocent();

        var pardon = rig.Until<Server.TrialNotGuiltyMessage>();
        Assert.Equal(1, pardon.GuiltyVoteCount);
        Assert.Equal(1, pardon.InnocentVoteCount);
        Assert.Equal(seconds - 5, rig.Until<Server.StartVotingMessage>().TimeRemainingSeconds);
        Assert.Equal(1, rig[0].State.PardonsToday);
        rig.Until<Server.StartVotingMessage>();
        Assert.Equal(0, rig[0].State.PardonsToday);
    }

    [Fact]
    public void A_mayor_who_steps_forward_counts_for_three_and_whispers_no_more()
    {
        using var rig = MatchRig.Cast([Mayor, Doctor, Lookout, Escort, Godfather]);
        rig.Until<Server.StartVotingMessage>();

        rig[0].Game.VoteForPlayer(rig[4].Position);
        rig[0].Game.TargetPosition(1, rig[0].Position, preventServerTargetNotification: false);

        Assert.Equal(3, rig[1].State.Players[rig[4].Position].VoteCount);
        Assert.Equal(rig[4].Position, rig.Until<Server.StartDefenseTransitionMessage>().Position);
        rig[0].Do(new Client.PrivateMessage(rig[1].Position, "psst"));
        Assert.Contains(Notice.NoWhispersNow, rig[0].Notices);
        rig.Until<Server.StartJudgementMessage>();
        rig[0].Game.JudgeGuilty();
        foreach (var juror in rig.Guests[1..3]) juror.Game.JudgeInnocent();
        Assert.Equal(3, rig.Until<Server.TrialGuiltyMessage>().GuiltyVoteCount);
    }

    [Theory, InlineData(true, WinningGroupIds.Town), InlineData(false, WinningGroupIds.Mafia)]
    public void A_mayor_left_alone_with_the_last_enemy_has_a_day_to_hang_them(bool stepsForward, int winner)
    {
        using var rig = MatchRig.Cast([Mayor, Sheriff, Godfather]);
        rig.Until<Server.StartNightMessage>();
        rig[2].Game.SetNightTarget(rig[1].Position);
        rig.Until<Server.StartVotingMessage>();

        rig[0].Game.VoteForPlayer(rig[2].Position);
        if (stepsForward)
        {
            rig[0].Game.TargetPosition(1, rig[0].Position, preventServerTargetNotification: false);
            rig.Until<Server.StartJudgementMessage>();
            rig[0].Game.JudgeGuilty();
        }

        Assert.Equal(winner, rig.Until<Server.SomeoneHasWonMessage>().WinningFaction);
    }

    [Fact]
    public void A_hanged_jester_haunts_a_juror_and_wins_beside_the_town()
    {
        using var rig = MatchRig.Cast([Jester, Godfather, Doctor, Sheriff]);

        rig.Hang(rig[0], abstaining: rig[1]);
        Assert.Single(rig[0].All<Server.JesterCompletedGoalMessage>());
        rig.Until<Server.StartNightMessage>();
        rig[0].Game.TargetPosition(1, rig[1].Position, preventServerTargetNotification: false);
        var end = rig.Until<Server.SomeoneHasWonMessage>();

        Assert.Equal(WinningGroupIds.Town, end.WinningFaction);
        Assert.Equal(new[] { rig[0].Position, rig[2].Position, rig[3].Position }.Order(), end.WinningPositions);
    }

    /// <summary>The first of the cast has no side; the angel's ward is the Doctor.</summary>
    [Theory]
    [InlineData(GuardianAngel, "0 1", true)]
    [InlineData(Witch, "1", false)]
    [InlineData(Witch, "2 3 4", true)]
    [InlineData(Survivor, "0 1", false)]
    public void Who_has_no_side_wins_by_a_rule_of_their_own(int role, string hanged, bool wins)
    {
        using var rig = MatchRig.Cast([role, Godfather, Doctor, Sheriff, Lookout]);
        var seats = rig.Match.Village.Seats;
        if (role == GuardianAngel) seats[rig[0].Position].Goal = seats[rig[2].Position];

        foreach (var guest in hanged.Split(' ')) rig.Hang(rig[int.Parse(guest)]);

        Assert.Equal(wins, rig.Until<Server.SomeoneHasWonMessage>().WinningPositions.Contains(rig[0].Position));
    }

    [Fact]
    public void Hangings_fulfil_an_executioner_and_promote_in_the_Mafia()
    {
        using var rig = MatchRig.Cast([Executioner, Sheriff, Godfather, Framer, Mayor, Jailor]);
        var seats = rig.Match.Village.Seats;
        Assert.All(Enumerable.Range(0, 20), _ =>
            Assert.Equal(rig[1].Position, Dealer.GoalFor(rig.Match.Village, seats[rig[0].Position], Executioner)!.Position));

        rig.Hang(rig[1]);
        rig.Hang(rig[2]);
        rig.Until<Server.StartNightMessage>();

        Assert.Single(rig[0].All<Server.ExecutionerCompletedGoalMessage>());
        Assert.Equal((Executioner, Mafioso), (rig[0].State.Me!.CurrentRole!.Id, rig[3].State.Me!.CurrentRole!.Id));
    }

    [Fact]
    public void A_lobbys_options_hide_voters_roles_and_wills()
    {
        using var rig =
            MatchRig.Cast([Sheriff, Doctor, Godfather], setup => setup with { IsVotingSilent = true, HidesWillsAndRoles = true });
        rig[0].Game.SetLastWill("A secret.");

        rig.Hang(rig[0]);

        Assert.All(rig[1].All<Server.UserVotedMessage>(), vote => Assert.Equal(100, vote.SourcePosition));
        Assert.Equal((Hidden, ""), (rig[1].State.Players[rig[0].Position].DeadRole!.Id, rig[1].State.Players[rig[0].Position].LastWill));
    }

    [Fact]
    public void What_is_not_a_clients_to_do_is_ignored()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Lookout, Escort, Godfather]);
        var (dead, living, witness) = (rig[0], rig[1], rig[2]);
        rig.Hang(dead);
        rig.Until<Server.StartDiscussionMessage>();
        Unheard(living, new Client.VoteTargetMessage(witness.Position), new Client.VoteGuiltyMessage(),
            new Client.RequestNameMessage("Other"),
            new Client.DayTargetMessage(living.Position), new Client.ChatMessage(new('x', 5000)), new Client.PrivateMessage(99, "psst"));
        Unheard(rig[4], new Client.NightTargetMessage(witness.Position));
        rig.Until<Server.StartVotingMessage>();

        Unheard(dead, new Client.VoteTargetMessage(living.Position), new Client.ChatMessage("boo"),
            new Client.PrivateMessage(witness.Position, "boo"));
        Unheard(living, [.. new[] { -1, 29, dead.Position, living.Position }.Select(seat => new Client.VoteTargetMessage(seat))]);
        Assert.Empty(rig.Until<Server.StartDayTransitionMessage>().DeadPositions);

        void Unheard(Guest sender, params Client.BaseMessage[] messages)
        {
            var before = witness.Heard.Count;
            Array.ForEach(messages, sender.Do);
            Assert.Empty(witness.Heard[before..]);
        }
    }
}
