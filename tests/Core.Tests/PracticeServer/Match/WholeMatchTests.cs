using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public class WholeMatchTests
{
    public static TheoryData<int> Modes => [.. MatchRig.Rules.GameModes.Keys];

    [Fact]
    public void A_real_client_follows_a_whole_match_and_its_seed_repeats_it_to_the_letter()
    {
        var match = Play(seed: 7);

        Assert.Equal(match, Play(seed: 7));
        Assert.NotEqual(match, Play(seed: 8));

        static List<string> Play(int seed)
        {
            var eve = new Guest { UsualName = "Eve", GoesAlong = true };
            using var rig = new MatchRig(GameModeIds.Classic, seed, eve);
            var results = rig.Until<Server.AfterGameScreenDataMessage>();

            Assert.Equal("Eve", eve.State.Me!.Name);
            Assert.Equal(15, eve.State.Players.Select(player => player.Name).Distinct().Count());
            Assert.All(eve.State.Players.Where(player => !player.IsAlive),
                dead => Assert.Equal(results.PlayerList[dead.Position].Roles[^1], dead.DeadRole!.Id));
            Assert.Equal(eve.Results.Single(), eve.Game.ActiveEndGameData.GameResult);
            return [.. eve.Heard.Zip(eve.Times, (message, time) => $"{time} {message}")];
        }
    }

    [Theory, MemberData(nameof(Modes))]
    public void Every_mode_is_dealt_by_its_list_and_comes_to_an_end_that_either_side_can_win(int mode)
    {
        var winners = new List<int>();
        var days = new List<int>();
        for (var seed = 0; seed < 25; seed++)
        {
            using var rig = new MatchRig(mode, seed, new Guest(hasClient: seed < 5) { GoesAlong = true });
            var results = rig.Until<Server.AfterGameScreenDataMessage>();
            var dealt = results.PlayerList.Select(row => row.Roles[0]).ToList();
            Assert.All((int[])[Jailor, Mayor, Godfather, Mafioso, VethraLeader], unique =>
                Assert.InRange(dealt.Count(role => role == unique), 0, 1));
            Assert.All(dealt.Select(role => MatchRig.Rules.Roles[role]).CountBy(role => role.Faction), league =>
                Assert.InRange(league.Value, 1, league.Key is Factions.Mafia or Factions.Vethra or Factions.Vampire ? 4 : 15));
            Assert.All(rig[0].All<Server.RoleListMessage>().Single().Roles.Where(slot => MatchRig.Rules.Roles[slot].Type is not null),
                role => Assert.Contains(role, dealt));
            winners.Add(results.WinningGroup);
            days.Add(rig[0].All<Server.StartDiscussionMessage>().Count() + 1);
        }

        Assert.Contains(WinningGroupIds.Town, winners);
        Assert.Contains(winners, group => group is not (WinningGroupIds.Town or WinningGroupIds.Draw));
        Assert.InRange(days.Average(), 4, 9.5);
    }

    [Fact]
    public void Each_death_gets_the_time_that_the_client_needs_to_show_it()
    {
        var eve = new Guest(hasClient: false) { GoesAlong = true };
        using var rig = new MatchRig(GameModeIds.Classic, seed: 3, eve);
        rig.Until<Server.SomeoneHasWonMessage>();
        var seconds = MatchRig.Rules.GameModes[GameModeIds.Classic].TimingProfile;

        foreach (var (index, _) in eve.Heard.Index().Where(heard => heard.Item is Server.WhoDiedAndHowMessage { WasLynched: false }))
        {
            var next = eve.Heard.FindIndex(index + 1, message =>
                message is Server.WhoDiedAndHowMessage or Server.StartDiscussionMessage or Server.SomeoneHasWonMessage);
            var shown = eve.Heard[index..next];
            var needed = seconds[Timings.NoticeWhoDied] + 3 + seconds[Timings.NoticeRoleReveal]
                + (shown.OfType<Server.TellLastWillMessage>().Single().HasLastWill ? seconds[Timings.NoticeLastWill] : 0)
                + (shown.OfType<Server.DeathNoteMessage>().Any() ? seconds[Timings.NoticeDeathNote] : 0);
            Assert.InRange(eve.Times[next] - eve.Times[index], needed, needed + 10);
        }
        Assert.All(eve.Heard.Index().Where(heard => heard.Item is Server.StartDayTransitionMessage),
            dawn => Assert.IsType<Server.StartDayMessage>(eve.Heard[dawn.Index + 1]));
    }

    [Fact]
    public void A_role_can_be_asked_for_in_the_chat_and_names_are_checked()
    {
        Guest eve = new("eve"), bob = new("bob");
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, eve, bob);

        eve.Game.PickName("Eve");
        foreach (var name in (string[])["eve", "<b>Bob</b>", "Bob,by", " ", new('b', 17)]) bob.Game.PickName(name);
        eve.Say("role river pirate");
        bob.Say("role nobody");
        // Whoever asks too fast has an answer as well.
        for (var again = 0; again < 5; again++) bob.Game.PickName("eve");
        rig.Until<Server.StartFirstDayMessage>();

        Assert.Equal([2, 1, 1, 1, 1, 2, 2, 2, 2, 3], bob.All<Server.InvalidNameMessage>().Select(refusal => refusal.Reason));
        Assert.Equal(("Eve", Pirate), (eve.State.Me!.Name, eve.State.Me.CurrentRole!.Id));
        Assert.Empty(bob.Notices);
        Assert.DoesNotContain(bob.Lines, line => line.Contains("pirate"));
    }

    [Fact]
    public void A_scroll_makes_its_role_likelier_and_is_used_up_only_when_it_works()
    {
        var doctors = Enumerable.Range(0, 30).Count(seed =>
        {
            var eve = new Guest(hasClient: false) { Scrolls = [Doctor] };
            using var rig = new MatchRig(GameModeIds.Classic, seed, eve);
            var isDoctor = rig.Until<Server.RoleAndPositionMessage>().RoleId == Doctor;
            Assert.Equal(isDoctor ? [Doctor] : [], eve.SpentScrolls);
            Assert.Equal(eve.SpentScrolls, eve.All<Server.ScrollConsumedMessage>().Select(scroll => scroll.ScrollId));
            return isDoctor;
        });

        Assert.InRange(doctors, 6, 25);
    }

    [Fact]
    public void Who_asks_for_a_role_keeps_the_scroll_for_it()
    {
        var eve = new Guest(hasClient: false) { Scrolls = [Doctor], WishedRole = Doctor };
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, eve);

        Assert.Equal(Doctor, rig.Until<Server.RoleAndPositionMessage>().RoleId);
        Assert.Empty(eve.SpentScrolls);
    }

    [Fact]
    public void Of_several_who_ask_for_a_role_that_exists_only_once_one_gets_it()
    {
        var guests = Enumerable.Range(0, 6).Select(number =>
            new Guest($"guest{number}", hasClient: false) { WishedRole = number < 3 ? Jailor : Doctor }).ToArray();
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, guests);
        // The first of them goes home before the roles are dealt.
        var first = rig.Match.Village.Seats.First(seat => seat.Human is Guest { WishedRole: Jailor });
        rig.Match.Leave(first.Human!);
        rig.Until<Server.RoleAndPositionMessage>();

        var seats = rig.Match.Village.Seats;
        Assert.Contains(Assert.Single(seats, seat => seat.Is(Jailor)).Human, guests[..3].Except([first.Human]));
        Assert.All(guests[3..], guest => Assert.Equal(Doctor, guest.All<Server.RoleAndPositionMessage>().Single().RoleId));
    }

    [Theory]
    [InlineData(new[] { Any, Any, Any, Any, Any, Any, Any }, Doctor)]
    [InlineData(new[] { Sheriff, Doctor, Lookout, Escort, Spy, Bodyguard, Godfather }, Survivor)]
    [InlineData(new[] { Sheriff, Doctor, Lookout, Escort, Spy, Bodyguard, SerialKiller }, Jester)]
    public void Nobody_is_dealt_a_match_without_an_enemy(int[] list, int wish)
    {
        for (var seed = 0; seed < 40; seed++)
        {
            var setup = MatchRig.SetupOf(GameModeIds.Custom, new Guest(hasClient: false) { WishedRole = wish }) with { RoleList = list };
            using var rig = new MatchRig(setup, seed);
            rig.Clock.PassUntil(() => rig.Match.Village.Phase == GameState.Phase.RoleInfo, within: 100, frameSeconds: 0.5);
            Assert.NotInRange(rig.Match.Village.Seats.Select(seat => seat.Side).Where(side => side != Side.None).Distinct().Count(), 0, 1);
        }
    }

    [Fact]
    public void The_town_has_won_only_when_the_witch_is_gone_too_and_a_hunter_who_outlives_his_prey_wins_as_one()
    {
        using var rig = MatchRig.Cast([VampireHunter, Sheriff, Doctor, Lookout, Vampire, Witch]);

        rig.Hang(rig[4]);
        rig.Hang(rig[5]);

        Assert.Equal(WinningGroupIds.Town, rig.Until<Server.SomeoneHasWonMessage>().WinningFaction);
        Assert.Equal([VampireHunter, Vigilante], rig[0].RolesPlayed);
        Assert.Equal([Witch], rig[5].RolesPlayed);
    }

    [Fact]
    public void A_town_where_nobody_dies_is_warned_and_then_ends_in_a_draw()
    {
        using var rig = MatchRig.Cast([Doctor, Sheriff, Godfather, Survivor]);

        rig.Until<Server.OneDayBeforeStalemateMessage>();
        rig.Until<Server.StartNightMessage>();
        var end = rig.Until<Server.SomeoneHasWonMessage>();

        Assert.Equal(WinningGroupIds.Draw, end.WinningFaction);
        Assert.Equal([EndGameResult.Draw, EndGameResult.Win], [.. rig[0].Results, .. rig[3].Results]);
    }

    [Fact]
    public void Whatever_clients_send_and_whenever_the_match_goes_on_to_its_end()
    {
        for (var seed = 0; seed < 20; seed++)
        {
            var random = new Random(seed);
            var guests = Enumerable.Range(0, 8).Select(index => new Guest($"guest{index}", hasClient: index == 0)).ToArray();
            using var rig = new MatchRig(GameModeIds.VethraAllAny, seed, guests);
            rig.Clock.OnUpdate.Listen(() => guests[random.Next(guests.Length)].Do(Anything(random)));
            rig.Until<Server.AfterGameScreenDataMessage>();
            rig.Pass(10);
        }
    }

    static Client.BaseMessage Anything(Random random)
    {
        var (number, text) =
            (random.Next(-1, 18), new[] { "", "3 is evil", "I am the Mayor", "a\0<b>\n", new('x', 5000), "role x" }[random.Next(6)]);
        Client.BaseMessage[] messages =
        [
            new Client.NightTargetMessage(number), new Client.NightTargetSecondMessage(number), new Client.DayTargetMessage(number),
            new Client.VoteTargetMessage(number), new Client.VoteGuiltyMessage(), new Client.VoteInnocentMessage(),
            new Client.ChatMessage(text),
            new Client.PrivateMessage(number, text), new Client.RequestNameMessage(text), new Client.SendLastWillMessage(text),
            new Client.SendDeathNoteMessage(text), new Client.SendJailorDeathNoteMessage($"{number * 20}"),
            new Client.SendForgedWillMessage(number * 9, text), new Client.TauntTargetMessage(number, number, number * 15),
            new Client.PirateDuelSelectionMessage(number), new Client.PotionChosenMessage((PotionMasterPotionType)number),
            new Client.HypnotistChoiceMessage(number), new Client.SendSpecialAbilityMessage(number > 8),
        ];
        return messages[random.Next(messages.Length)];
    }
}
