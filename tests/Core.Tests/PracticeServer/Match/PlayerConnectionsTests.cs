using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public class PlayerConnectionsTests
{
    [Fact]
    public void A_welcome_at_dusk_waits_until_the_chat_has_been_emptied()
    {
        using var rig = MatchRig.Cast([Godfather, Sheriff, Doctor]);
        rig.Until<Server.StartNightTransitionMessage>();
        rig.Match.LoseLine(rig[0]);
        var back = new Guest(rig[0].AccountName, hasClient: false);
        back.Enter(rig);
        Assert.True(rig.Match.Rejoin(back));

        rig.Pass(10);

        Assert.Contains(back.Heard.SkipWhile(message => message is not Server.StartNightMessage),
            message => message is Server.StringTableMessage { StringTableId: (int)Notice.WelcomeBack });
    }

    [Fact]
    public void Whoever_rejoins_knows_what_they_knew_and_plays_on()
    {
        using var rig = MatchRig.Cast([Godfather, Framer, Sheriff, Doctor, Lookout, Escort]);
        rig.Hang(rig[2]);
        rig.Match.LoseLine(rig[0]);
        rig.Until<Server.StartVotingMessage>();
        rig[3].Game.VoteForPlayer(rig[4].Position);

        var back = new Guest(rig[0].AccountName);
        back.Enter(rig);
        rig.Guests.Add(back);
        Assert.False(rig.Match.Rejoin(new Guest("stranger")));
        Assert.True(rig.Match.Rejoin(back));
        back.Game.VoteForPlayer(rig[4].Position);
        rig.Pass(1);

        Assert.Equal((Godfather, GameState.Phase.Voting, 3),
            (back.State.Me!.CurrentRole!.Id, back.State.CurrentPhase, back.State.DayNumber));
        Assert.Equal(Seen(rig[1]), Seen(back));
        Assert.Equal(2, back.State.Players[rig[4].Position].VoteCount);

        static IEnumerable<string> Seen(Guest guest) =>
            guest.State.Players.Select(player =>
                $"{player.Name} {player.CurrentRole} {player.IsAlive} {player.IsConnected} {player.VoteCount}");
    }

    [Fact]
    public void Whoever_rejoins_pays_nothing_twice()
    {
        var eve = new Guest { Scrolls = [.. Enumerable.Repeat(Sheriff, 1000)], Taunts = 1 };
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, eve);
        rig.Until<Server.StartDiscussionMessage>();
        eve.Game.Taunt((eve.Position + 1) % 15, tauntId: 2);
        Assert.Equal((1, 1), Spent(eve));

        Assert.Equal((0, 0), Spent(Rejoin(rig, eve)));

        static (int, int) Spent(Guest guest) =>
            (guest.All<Server.ScrollConsumedMessage>().Count(), guest.All<Server.TauntConsumedMessage>().Count());
    }

    /// <summary>Their new client shows no choice, and the same verdict a second time would take the first one back.</summary>
    [Fact]
    public void Whoever_rejoins_has_yet_to_choose()
    {
        using var rig = MatchRig.Cast([Witch, Sheriff, Doctor, Lookout, SerialKiller]);
        rig.Until<Server.StartNightMessage>();
        var (own, second) = (rig.Match.Village.Seats[rig[0].Position], rig.Match.Village.Seats[rig[2].Position]);
        rig[0].Do(new Client.NightTargetMessage(rig[1].Position));
        rig[0].Do(new Client.NightTargetSecondMessage(second.Position));
        rig[0].Game.SendSpecialAbility(true);
        rig[0].Game.PirateSelection(3);
        Assert.Equal((second, true, 3), (own.Tonight.Second, own.Tonight.IsCautious, own.Tonight.DuelMove));
        var back = Rejoin(rig, rig[0]);
        Assert.Equal((null, false, 1), (own.Tonight.Second, own.Tonight.IsCautious, own.Tonight.DuelMove));

        rig.Until<Server.StartVotingMessage>();
        foreach (var guest in rig.Guests.Skip(1)) guest.Do(new Client.VoteTargetMessage(rig[1].Position));
        rig.Until<Server.StartJudgementMessage>();
        back.Game.JudgeGuilty();
        Rejoin(rig, back).Game.JudgeGuilty();
        Assert.Equal(1, rig.Until<Server.TrialGuiltyMessage>().GuiltyVoteCount);
    }

    [Fact]
    public void Only_the_living_are_asked_to_choose_again()
    {
        using var rig = MatchRig.Cast([Godfather, Framer, Sheriff, Doctor, Lookout, Escort]);
        rig.Hang(rig[2]);
        rig.Until<Server.StartDiscussionMessage>();
        var (alive, dead) = (Rejoin(rig, rig[3]), Rejoin(rig, rig[2]));
        rig.Pass(5);
        Assert.Equal((true, false), (IsAskedToChoose(alive), IsAskedToChoose(dead)));

        static bool IsAskedToChoose(Guest guest) =>
            guest.All<Server.SystemMessage>().Any(line => line.Message == "Your vote and your target must be chosen again.");
    }

    [Fact]
    public void Whoever_rejoins_before_the_roles_are_dealt_is_welcomed_too()
    {
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, new Guest());
        var back = Rejoin(rig, rig[0]);
        rig.Pass(5);
        Assert.Contains(back.All<Server.SystemMessage>(), line => line.Message!.StartsWith("Your clock has started over"));
        Assert.DoesNotContain(back.All<Server.SystemMessage>(), line => line.Message!.Contains("chosen again"));

        back.Game.PickName("Hazel");
        var again = Rejoin(rig, back);
        rig.Pass(5);
        Assert.Contains(again.All<Server.SystemMessage>(), line => line.Message!.Contains("knows you as Hazel"));
    }

    [Fact]
    public void Whoever_is_back_before_the_results_sees_them()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Lookout, Godfather, Escort]);
        rig.Hang(rig[3]);
        rig.Until<Server.SomeoneHasWonMessage>();
        var back = Rejoin(rig, rig[0]);
        rig.Until<Server.AfterGameScreenDataMessage>(back);
        Assert.DoesNotContain(back.All<Server.SystemMessage>(), line => line.Message!.Contains("chosen again"));
    }

    [Fact]
    public void Nobody_waits_for_the_defence_of_somebody_who_has_gone()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Lookout, Godfather, Escort]);
        rig.Until<Server.StartVotingMessage>();
        foreach (var guest in rig.Guests.Skip(1)) guest.Do(new Client.VoteTargetMessage(rig[0].Position));
        rig.Until<Server.StartDefenseTransitionMessage>();
        rig.Match.Leave(rig[0]);
        rig.Until<Server.StartJudgementMessage>();
        Assert.Empty(rig[1].All<Server.StartDefenseMessage>());
    }

    /// <summary>No message tells of these, so a client that has come back cannot show them.</summary>
    [Fact]
    public void Whoever_rejoins_holds_the_trap_again_and_is_told_whom_they_had_hexed()
    {
        using var rig = MatchRig.Cast([HexMaster, Trapper, Doctor, Lookout, Escort]);
        var (trapper, victim) = (rig.Match.Village.Seats[rig[1].Position], rig.Match.Village.Seats[rig[2].Position]);
        (trapper.Memory.Trap, trapper.Memory.TrappedHouse) = (TrapStatus.Set, victim);
        victim.Set(Mark.Hexed);

        Assert.True(Rejoin(rig, rig[1]).State.Me!.Tags.IsSet(PlayerTag.TrapReady));
        Assert.Equal((TrapStatus.Ready, null), (trapper.Memory.Trap, trapper.Memory.TrappedHouse));
        var back = Rejoin(rig, rig[0]);
        rig.Pass(5);
        Assert.Contains(back.All<Server.SystemMessage>(), line => line.Message!.EndsWith($": {victim.Name}."));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_stays_away_is_found_dead_and_loses(bool isOnPurpose)
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Lookout, Godfather, Escort]);

        if (isOnPurpose) rig.Match.Leave(rig[0]);
        else rig.Match.LoseLine(rig[0]);
        var death = rig.Until<Server.WhoDiedAndHowMessage>();

        Assert.Equal([KillerIds.LeftTown], death.How);
        Assert.False(rig[1].State.Players[rig[0].Position].IsConnected);
        Assert.False(rig.Match.Rejoin(new Guest(rig[0].AccountName)));
        rig.Hang(rig[3]);
        rig.Until<Server.AfterGameScreenDataMessage>();
        Assert.Equal([EndGameResult.Loss, EndGameResult.Win], [.. rig[0].Results, .. rig[1].Results]);
    }

    [Fact]
    public void A_town_that_stops_in_mid_match_takes_the_match_with_it_and_says_so()
    {
        using var rig = new TownRig();
        var eve = rig.LogIn("Eve");
        eve.Services.LobbyService.JoinGame(GameModeIds.Classic);
        rig.Clock.PassUntil(() => eve.Services.GameService.ActiveGameState.CurrentPhase == GameState.Phase.Night, 120, frameSeconds: 0.25);
        var match = rig.Town.Matches.Of(rig.AccountOf("Eve"))!;
        var taunts = rig.AccountOf("Eve").CountOf(ItemType.Taunt, 0);
        match.Village.Seats.Single(seat => seat.Human is not null).Human!.SpendTaunt(0);

        rig.Town.Backstage.Stop();
        rig.Clock.PassUntil(() => !eve.Network.IsConnected);
        rig.Clock.Pass(3600, frameSeconds: 1);

        Assert.Null(match.Winner);
        Assert.Equal(Backstage.KeeperHasGone, eve.Last<Server.DisconnectMessage>().Reason);
        Assert.Equal((0, taunts), (rig.AccountOf("Eve").Matches.Played, rig.AccountOf("Eve").CountOf(ItemType.Taunt, 0)));
    }

    [Fact]
    public void Two_humans_play_among_bots_and_the_match_closes_behind_the_last()
    {
        Guest eve = new("eve") { GoesAlong = true }, bob = new("bob") { GoesAlong = true };
        using var rig = new MatchRig(GameModeIds.Ranked, seed: 2, eve, bob);
        var isClosed = false;
        rig.Match.OnClosed.Listen(() => isClosed = true);
        rig.Until<Server.AfterGameScreenDataMessage>();

        eve.Say("Well played.");
        rig.Match.Leave(eve);
        Assert.False(isClosed);
        rig.Match.Leave(bob);

        Assert.True(isClosed);
        Assert.Contains(bob.All<Server.AfterGameScreenChatMessage>(), line =>
            (line.Position, line.Message) == (eve.Position, "Well played."));
        Assert.Equal(EndGamePartyMemberStatus.Left, bob.Game.ActiveEndGameData.PartyMemberList[eve.Position].UserStatus);
    }

    static Guest Rejoin(MatchRig rig, Guest lost)
    {
        rig.Match.LoseLine(lost);
        var back = new Guest(lost.AccountName);
        back.Enter(rig);
        rig.Guests.Add(back);
        Assert.True(rig.Match.Rejoin(back));
        return back;
    }
}
