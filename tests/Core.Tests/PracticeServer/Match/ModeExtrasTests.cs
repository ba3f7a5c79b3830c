using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public class ModeExtrasTests
{
    [Fact]
    public void Only_the_town_knows_its_guest_and_falls_with_them()
    {
        using var rig = Cast(GameModeIds.GuestOfHonour, Sheriff, Doctor, Lookout, Escort, Godfather);
        var guest = rig[0].All<Server.VIPPlayerMessage>().Single().Position;
        Assert.Empty(rig[4].All<Server.VIPPlayerMessage>());

        rig.Hang(rig.Guests.Single(player => player.Position == guest));
        Assert.Equal(WinningGroupIds.Mafia, rig.Until<Server.SomeoneHasWonMessage>().WinningFaction);
        Assert.Contains(rig[4].All<Server.SystemMessage>(), line => line.Message.Contains("was the guest of honour"));
    }

    [Fact]
    public void A_lover_dies_of_a_broken_heart_and_the_last_couple_wins_across_the_sides()
    {
        using var rig = Cast(GameModeIds.Lovers, Sheriff, Doctor, Lookout, Godfather);
        var beloved = rig[3].All<Server.LoverTargetMessage>().Single().Position;

        rig.Hang(rig.Guests.First(player => player.Position != beloved));
        Assert.Equal([KillerIds.Heartbreak], rig.Until<Server.WhoDiedAndHowMessage>().How);
        var end = rig.Until<Server.SomeoneHasWonMessage>();
        Assert.Equal(WinningGroupIds.Lovers, end.WinningFaction);
        Assert.Equal(new[] { beloved, rig[3].Position }.Order(), end.WinningPositions);
    }

    [Fact]
    public void A_last_couple_of_one_side_wins_with_all_of_that_side()
    {
        using var rig = Cast(GameModeIds.Lovers, Sheriff, Doctor, Lookout, Godfather);
        var seats = rig.Guests.Select(guest => rig.Match.Village.Seats[guest.Position]).ToList();
        (seats[0].Lover, seats[1].Lover, seats[2].Lover, seats[3].Lover) = (seats[1], seats[0], null, null);
        rig.Until<Server.StartNightMessage>();
        rig[3].Game.SetNightTarget(rig[2].Position);

        rig.Hang(rig[3]);
        var end = rig.Until<Server.SomeoneHasWonMessage>();
        Assert.Equal(WinningGroupIds.Town, end.WinningFaction);
        Assert.Contains(rig[2].Position, end.WinningPositions);
    }

    [Fact]
    public void A_lone_turncoat_wins_in_time_and_nobody_is_warned_of_a_draw()
    {
        using var rig = Cast(GameModeIds.MafiaTraitor, Sheriff, Doctor, Lookout, Escort, Godfather);

        rig.Hang(rig[4]);

        Assert.Equal(WinningGroupIds.Mafia, rig.Until<Server.SomeoneHasWonMessage>().WinningFaction);
        Assert.Empty(rig[0].All<Server.OneDayBeforeStalemateMessage>());
    }

    [Fact]
    public void A_dead_turncoat_is_unmasked_shortly_before_the_stone_shows_the_role()
    {
        using var rig = Cast(GameModeIds.MafiaTraitor, Sheriff, Doctor, Lookout, Escort, Godfather);
        var turncoat = rig.Guests.Single(guest => rig.Match.Village.Seats[guest.Position].TraitorTo is not null);
        turncoat.Game.SetLastWill("I was one of you.");

        rig.Hang(turncoat);
        var timings = rig.Match.Village.Setup.Mode.TimingProfile;
        var untilRole = timings[Timings.Execute] + Server.TellLastWillMessage.HeadlineSeconds + timings[Timings.NoticeLastWill];
        rig.Until<Server.TraitorMessage>(rig[0]);
        var hanging = rig[0].Heard.FindLastIndex(message => message is Server.LynchUserMessage);
        Assert.Equal(untilRole - 2, rig[0].Times[^1] - rig[0].Times[hanging], 0.3);
    }

    [Fact]
    public void The_dead_see_the_book_pass_on_and_a_lone_turncoat_is_told_of_none()
    {
        using var rig = Cast(GameModeIds.VethraTraitor, Sheriff, Doctor, HexMaster, Poisoner, Medusa);
        var village = rig.Match.Village;
        village.Day = RoleSuccession.NightOfTheBook;
        RoleSuccession.PassTheBook(village);
        Die(rig[3], rig[2]);
        RoleSuccession.PassTheBook(village);
        Assert.Equal(rig[4].Position, rig[3].All<Server.VethraGotNecronomiconMessage>().Last().GainedPosition);

        var turncoat = rig.Guests.Single(guest => village.Seats[guest.Position].TraitorTo is not null);
        var heard = turncoat.Heard.Count;
        Die(rig[4]);
        RoleSuccession.PassTheBook(village);
        Assert.Equal(heard, turncoat.Heard.Count);

        void Die(params Guest[] guests)
        {
            foreach (var guest in guests) DeathReport.Die(village, village.Seats[guest.Position], new());
        }
    }

    [Fact]
    public void Whoever_outlives_their_rival_wins_without_their_side()
    {
        using var rig = Cast(GameModeIds.Rivals, Sheriff, Doctor, Lookout, Godfather);
        var rival = rig[3].All<Server.RivalTargetMessage>().Single().Position;
        rig.Until<Server.StartNightMessage>();
        rig[3].Game.SetNightTarget(rival);

        rig.Hang(rig[3]);
        var end = rig.Until<Server.SomeoneHasWonMessage>();
        Assert.Equal(WinningGroupIds.Town, end.WinningFaction);
        Assert.Contains(rig[3].Position, end.WinningPositions);
        Assert.Equal([WinningGroupIds.Town, WinningGroupIds.Neutrals], [CelebratedBy(rig[0]), CelebratedBy(rig[3])]);

        int CelebratedBy(Guest winner) => rig.Match.GroupToCelebrate(winner);
    }

    [Fact]
    public void Who_has_outlived_their_rival_wins_after_a_draw_too()
    {
        using var rig = Cast(GameModeIds.Rivals, Doctor, Sheriff, Lookout, Godfather);
        Pair(rig, 0, 2);

        rig.Hang(rig[2]);
        rig.Until<Server.AfterGameScreenDataMessage>();
        Assert.Equal([EndGameResult.Win, EndGameResult.Draw, EndGameResult.Draw],
            rig.Guests.Take(3).Select(guest => guest.Game.ActiveEndGameData.GameResult));
        Assert.Equal([true, false], [rig[0].State.HasOutlivedRival, rig[2].State.HasOutlivedRival]);
    }

    [Fact]
    public void Of_rivals_who_fall_in_one_night_neither_has_outlived_the_other()
    {
        using var rig = Cast(GameModeIds.Rivals, Doctor, Sheriff, Lookout, Escort, Godfather, SerialKiller);
        Pair(rig, 0, 1);
        rig.Until<Server.StartNightMessage>();
        rig[4].Game.SetNightTarget(rig[0].Position);
        rig[5].Game.SetNightTarget(rig[1].Position);

        for (var death = 0; death < 2; death++)
        {
            rig.Until<Server.WhoDiedAndHowMessage>();
            Assert.DoesNotContain(rig.Guests.Take(2), guest => guest.State.HasOutlivedRival);
        }
    }

    [Fact]
    public void The_days_to_find_a_turncoat_are_counted_anew_if_they_were_not_alone_meanwhile()
    {
        using var rig = Cast(GameModeIds.MafiaTraitor, Sheriff, Doctor, Lookout, Escort, Spy, Investigator, Godfather);
        rig.Hang(rig[6]);
        Assert.Equal(3, rig.Until<Server.DaysLeftToFindTraitorMessage>().DaysLeft);

        var recruit = rig.Guests.First(guest => rig.Match.Village.Seats[guest.Position].TraitorTo is null);
        rig.Match.Village.Seats[recruit.Position].Become(MatchRig.Rules.Roles[Consort]);
        rig.Until<Server.StartDiscussionMessage>();
        rig.Hang(recruit);
        Assert.Equal(3, rig.Until<Server.DaysLeftToFindTraitorMessage>().DaysLeft);
    }

    [Fact]
    public void A_mayor_who_is_left_alone_with_the_turncoat_has_one_day_to_find_them()
    {
        using var rig = Cast(GameModeIds.MafiaTraitor, Mayor, Sheriff, Godfather);
        var village = rig.Match.Village;
        (village.Seats[rig[0].Position].TraitorTo, village.Seats[rig[1].Position].TraitorTo) = (null, Side.Mafia);
        rig.Until<Server.StartNightMessage>();
        DeathReport.Die(village, village.Seats[rig[2].Position], new());

        Assert.Equal(1, rig.Until<Server.DaysLeftToFindTraitorMessage>().DaysLeft);
        Assert.Equal(WinningGroupIds.Mafia, rig.Until<Server.SomeoneHasWonMessage>().WinningFaction);
        Assert.Equal(2, village.Day);
    }

    [Fact]
    public void No_bot_votes_to_hang_its_own_love()
    {
        var verdicts = new List<Verdict>();
        for (var seed = 0; seed < 20; seed++)
        {
            using var rig = new MatchRig(GameModeIds.Lovers, seed);
            var village = rig.Match.Village;
            village.Seats[0].OnTold.Listen(message =>
            {
                if (message is Server.TellJudgementVotesMessage vote && village.Seats[vote.Position].Lover == village.OnTrial)
                    verdicts.Add((Verdict)vote.Vote);
            });
            rig.Clock.PassUntil(() => rig.Match.Winner is not null, within: 7200, frameSeconds: 0.5);
        }
        Assert.Contains(Verdict.Innocent, verdicts);
        Assert.DoesNotContain(Verdict.Guilty, verdicts);
    }

    [Fact]
    public void The_odds_are_those_of_the_list_and_of_the_scrolls_and_no_hunter_comes_without_vampires()
    {
        Guest eve = new("eve", hasClient: false), bob = new("bob", hasClient: false) { Scrolls = [Godfather] };
        using var alone = new MatchRig(GameModeIds.Classic, seed: 1, eve);
        using var beside = new MatchRig(GameModeIds.Classic, seed: 1, bob);
        var odds = OddsOf(eve);

        Assert.Equal(1, odds.Values.Sum(), 0.01);
        Assert.Equal(1 / 15.0, odds[Godfather], 0.001);
        Assert.InRange(odds[Mayor], 0.002, 0.01);
        Assert.DoesNotContain(VampireHunter, odds.Keys);
        // Ten lots among twenty-four.
        Assert.Equal(10 / 24.0, OddsOf(bob)[Godfather], 0.05);

        static Dictionary<int, double> OddsOf(Guest guest) => guest.All<Server.RoleLotsInfoMessage>().Single().RoleLots
            .ToDictionary(lot => lot.RoleId, lot => 1.0 * lot.Lots / lot.TotalLots);
    }

    static void Pair(MatchRig rig, int one, int other)
    {
        var seats = rig.Match.Village.Seats;
        foreach (var seat in seats) seat.Rival = null;
        foreach (var (guest, rival) in ((int, int)[])[(one, other), (other, one)])
        {
            seats[rig[guest].Position].Rival = seats[rig[rival].Position];
            seats[rig[guest].Position].Tell(new Server.RivalTargetMessage { Position = rig[rival].Position });
        }
    }

    static MatchRig Cast(int mode, params int[] roles) =>
        MatchRig.Cast(roles, setup => setup with { Mode = MatchRig.Rules.GameModes[mode] });
}
