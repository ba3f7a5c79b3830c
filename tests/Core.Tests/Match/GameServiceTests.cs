using Hollowmere.Protocol.Server;
using static Hollowmere.Protocol.PirateDuelDefense;

namespace Hollowmere.Core.Tests;

public sealed class GameServiceTests : IDisposable
{
    readonly GameServiceRig rig = new();

    public void Dispose() => rig.Dispose();

    [Fact]
    public void A_message_of_a_running_match_is_reported_as_stray_before_the_roles_are_dealt()
    {
        rig.Hear(new PickNamesMessage { GameMode = GameModeIds.Classic },
            new NamesAndPositionsMessage { Position = 1, PlayerName = "Bram" });

        Assert.StartsWith("NonCrashingBugReport OnServerStartNight: Exception: Error in OnServerStartNight. " +
            "Possible stray message from previous game?  Raw data (dec): 93 ", rig.Hear(new StartNightMessage()));
        Assert.Equal(GameState.Phase.PickNames, rig.Match.CurrentPhase);
    }

    [Fact]
    public void A_message_that_changes_nothing_is_passed_on_too_but_only_in_its_own_match()
    {
        var message = new MafiaTargetingMessage { TargetInfo = { Position = 2, Role = RoleIds.Framer, Target = 3, TargetBehavior = 1 } };
        Assert.StartsWith("NonCrashingBugReport OnServerFactionTargeting: ", rig.Hear(message));
        rig.ListenFor<MafiaTargetingMessage>();
        Assert.Equal("MafiaTargetingMessage", rig.Deal(RoleIds.Mafioso).Hear(message));
    }

    [Fact]
    public void Whoever_hears_a_message_finds_the_match_changed_by_it()
    {
        var mayor = rig.Deal(RoleIds.Sheriff).Match.Players[3];
        var wasRevealed = false;
        rig.Game.Heard<MayorRevealedMessage>().Listen(_ => wasRevealed = mayor.Tags.IsSet(PlayerTag.Revealed));
        rig.Hear(new MayorRevealedMessage { Position = 3 });
        Assert.True(wasRevealed);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_morning_has_the_right_number_whichever_of_its_two_messages_comes_first(bool isDayFirst)
    {
        rig.Deal(RoleIds.Sheriff).Hear(new FirstDayTransitionMessage(), new StartNightTransitionMessage(), new StartNightMessage());
        BaseMessage day = new StartDayMessage(), dawn = new StartDayTransitionMessage { DeadPositions = [2] };

        Assert.Contains("DayTransition 2", isDayFirst ? rig.Hear(day, dawn) : rig.Hear(dawn, day));
        Assert.Equal(2, rig.Match.DayNumber);
        Assert.Equal(1, rig.Match.Players[2].DeathDate);
    }

    [Fact]
    public void An_endless_will_or_note_is_cut()
    {
        var endless = new string('x', 500_000);
        rig.Deal(RoleIds.Sheriff).Hear(new TellLastWillMessage { Position = 2, HasLastWill = true, WillText = endless },
            new DeathNoteMessage { Position = 2, HasLastWill = true, DeathNote = endless });

        Assert.All([rig.Match.Players[2].LastWill, rig.Match.Players[2].DeathNote], paper => Assert.InRange(paper.Length, 1000, 5000));
    }

    [Theory, InlineData(RoleIds.Jailor, 1), InlineData(RoleIds.Sheriff, 0)]
    public void Only_a_late_day_ability_keeps_its_target_while_night_falls(int role, int targetsAtDusk)
    {
        rig.Deal(role).Game.TargetPosition(1, 3);
        rig.Hear(new StartNightTransitionMessage());
        Assert.Equal(targetsAtDusk, rig.Me.AbilityTargets.Count);
        rig.Hear(new StartNightMessage());
        Assert.Empty(rig.Me.AbilityTargets);
    }

    [Fact]
    public void A_changed_vote_moves_its_whole_weight_even_if_the_voter_is_secret()
    {
        rig.Deal(RoleIds.Sheriff).Hear(new UserVotedMessage { SourcePosition = GameState.Anonymous, TargetPosition = 2, VoteCount = 3 },
            new UserChangedVoteMessage { SourcePosition = GameState.Anonymous, PreviousTargetPosition = 2, TargetPosition = 5,
                VoteCount = 3 });
        Assert.Equal([0, 0, 0, 0, 0, 3, 0], rig.Match.Players.Select(player => player.VoteCount));
    }

    [Fact]
    public void A_new_role_ends_the_old_goal_and_has_its_uses_when_it_is_announced()
    {
        var ward = rig.Deal(RoleIds.GuardianAngel, goal: 4).Match.Players[4];
        Assert.Equal((ward, ward), (rig.Me.GoalTarget, rig.Me.FixedTarget));
        int? usesShown = null;
        rig.Game.OnRoleChanged.Listen(me => usesShown = me.AbilitiesRemaining);

        rig.Hear(new GuardianAngelPromotedMessage());

        Assert.Equal((RoleIds.Survivor, 0, null, false),
            (rig.Me.CurrentRole!.Id, usesShown, rig.Me.GoalTarget, ward.Tags.IsSet(PlayerTag.GoalTarget)));
    }

    [Fact]
    public void A_pirate_must_skip_a_night_before_duelling_the_same_foe_again()
    {
        var foe = rig.Deal(RoleIds.Pirate).Match.Players[2];
        rig.Hear(new StartNightTransitionMessage(), new DuelTargetMessage { Position = 2 }, new StartNightMessage(),
            new StartDiscussionMessage());
        Assert.False(rig.Me.CanTarget(rig.Match, foe));
        rig.Hear(new StartNightTransitionMessage(), new StartNightMessage(), new StartDiscussionMessage());
        Assert.True(rig.Me.CanTarget(rig.Match, foe));
    }

    [Fact]
    public void A_pirate_knows_of_having_won_by_the_moves_of_two_duels()
    {
        rig.Deal(RoleIds.Pirate);
        foreach (var (defense, hasWon) in new[] { (Chainmail, false), (SideStep, false), (Chainmail, true) })
        {
            rig.Hear(new StartNightTransitionMessage(), new DuelTargetMessage { Position = 2 }, new StartNightMessage(),
                new PirateDuelOutcomeMessage { Attack = PirateDuelAttack.Rapier, Defense = defense });
            Assert.Equal(hasWon, rig.Me.HasWon);
        }
    }

    [Fact]
    public void A_traitor_is_a_teammate_at_the_start_and_only_unmasked_later()
    {
        Assert.Equal("TraitorPlayer 2", rig.Deal(RoleIds.Medusa, GameModeIds.VethraTraitor).Hear(new TraitorMessage { Position = 2 }));
        rig.Hear(new FirstDayTransitionMessage(), new StartDayMessage());
        Assert.Equal("", rig.Hear(new TraitorMessage { Position = 3 }));

        Assert.Equal(2, Assert.Single(rig.Match.FactionMembers).Position);
        Assert.Equal(Factions.Vethra, rig.Match.Players[2].CurrentFaction);
        Assert.Null(rig.Match.GetPlayerColorRole(2, rig.Game.ActiveGameRules));
        Assert.Equal(RoleIds.VethraLeader, rig.Match.GetPlayerColorRole(3, rig.Game.ActiveGameRules)!.Id);
    }

    [Theory, InlineData(false, "UserLeftGame #2"), InlineData(true, "")]
    public void Leaving_the_match_is_told_but_leaving_a_lobby_is_not(bool fromLobby, string events)
    {
        rig.Deal(RoleIds.Sheriff).Hear(new StartFirstDayMessage());
        Assert.Equal(events, rig.Hear(new UserLeftGameMessage { Position = 2, ShouldRemoveFromLobby = fromLobby }));
        Assert.Equal(fromLobby, rig.Match.Players[2].IsConnected);
    }

    [Theory]
    [InlineData(WinningGroupIds.Draw, new[] { RoleIds.Sheriff }, EndGameResult.Draw)]
    [InlineData(WinningGroupIds.Draw, new[] { RoleIds.Executioner, RoleIds.Jester }, EndGameResult.Win)]
    [InlineData(WinningGroupIds.Draw, new int[0], EndGameResult.Win)]
    [InlineData(WinningGroupIds.Town, new[] { RoleIds.Sheriff }, EndGameResult.Win)]
    public void The_rules_decide_whether_the_result_is_a_draw(int group, int[] myRoles, EndGameResult result)
    {
        rig.Deal(RoleIds.Sheriff).Hear(new AfterGameScreenDataMessage
        {
            GameMode = GameModeIds.Classic, WinningGroup = group, GameResult = EndGameResult.Win, EndGameTimeSeconds = 60,
            PlayerList = [new("Wilma", "wilma", 0, default) { Roles = [.. myRoles] }],
        });
        Assert.Equal(result, rig.Game.ActiveEndGameData.GameResult);
        Assert.Equal(EndGamePartyMemberStatus.Joined, rig.Game.ActiveEndGameData.PartyMemberList[0].UserStatus);
    }
}
