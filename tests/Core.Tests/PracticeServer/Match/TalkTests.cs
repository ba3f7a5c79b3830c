using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public class TalkTests
{
    [Theory]
    [InlineData(0, "0 1")] // The Mafia among themselves.
    [InlineData(2, "2:30 3:30")] // The jailor, without a name.
    [InlineData(3, "2 3")] // The prisoner, cut off from the Mafia.
    [InlineData(4, "4:45 5:45")] // The medium, to the dead.
    [InlineData(5, "4 5")] // The dead, to the medium.
    [InlineData(5, "5", 4)] // The dead, to nobody while the medium is the prisoner.
    [InlineData(6, "6 7:75")] // A vampire, overheard by the hunter.
    [InlineData(7, "")]
    public void At_night_a_line_reaches_only_its_circle(int speaker, string listeners, int prisoner = 3)
    {
        using var rig = MatchRig.Cast([Godfather, Framer, Jailor, Consort, Medium, Sheriff, Vampire, VampireHunter]);
        rig.Hang(rig[5]);
        rig[2].Do(new Client.DayTargetMessage(rig[prisoner].Position));
        rig.Until<Server.StartNightMessage>();

        rig[speaker].Say("Hello?");

        Assert.Equal(listeners, string.Join(' ', rig.Guests.SelectMany((guest, index) =>
            guest.All<Server.ChatBoxMessage>().Select(line => line.Position < 0 ? $"{index}:{line.Source}" : $"{index}"))));
    }

    [Fact]
    public void A_silence_and_a_blessing_last_for_one_day()
    {
        using var rig = MatchRig.Cast([Blackmailer, GuardianAngel, Sheriff, Mayor, Godfather]);
        var (silenced, blessed) = (rig[2], rig[1].State.Me!.GoalTarget!.Position);
        rig.Until<Server.StartNightMessage>();
        rig[0].Game.TargetPosition(1, silenced.Position);
        rig[1].Game.TargetPosition(1, blessed);

        foreach (var day in (string[])["one", "two"])
        {
            rig.Until<Server.StartVotingMessage>();
            silenced.Say(day);
            rig.Guests.First(guest => guest.Position != blessed).Do(new Client.VoteTargetMessage(blessed));
            Assert.Equal(day == "one" ? 0 : 1, rig[3].State.Players[blessed].VoteCount);
            rig.Until<Server.StartNightMessage>();
        }
        Assert.Equal(["two"], rig[3].Lines);
    }

    [Fact]
    public void A_line_that_was_refused_during_the_defence_does_not_count_as_said()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Godfather]);
        rig.Until<Server.StartVotingMessage>();
        foreach (var voter in rig.Guests[..2]) voter.Game.VoteForPlayer(rig[2].Position);
        rig.Until<Server.StartDefenseMessage>();

        for (var tries = 0; tries < 3; tries++) rig[0].Say("He was with me");

        Assert.Equal(3, rig[0].Notices.Count(notice => notice == Notice.OnlyTheAccusedSpeaks));
    }

    [Fact]
    public void What_the_mafia_says_in_the_moment_of_dawn_is_not_heard_by_the_town()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Framer, Godfather]);
        rig.Until<Server.StartDayTransitionMessage>();

        rig[2].Say("Next is Ida");
        rig.Pass(0.5);
        rig[2].Say("Good morning");

        Assert.Equal(["Good morning"], rig[0].All<Server.ChatBoxMessage>().Select(line => line.Text));
    }

    [Fact]
    public void A_whisper_is_seen_by_all_and_heard_by_two_and_the_blackmailer()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Blackmailer, Godfather]);

        rig[0].Do(new Client.PrivateMessage(rig[1].Position, "<b>\u202Epsst\u2028"));

        Assert.Equal([1, 2, 3], rig.Guests.SelectMany(guest => guest.All<Server.PrivateMessage>()).Select(whisper => whisper.SourceType));
        Assert.Equal("«b>psst", rig[1].All<Server.PrivateMessage>().Single().Message);
        var news = rig[3].All<Server.NotifyPrivateMessage>().Single();
        Assert.Equal((rig[0].Position, rig[1].Position), (news.FromPosition, news.ToPosition));
    }

    [Fact]
    public void A_taunt_is_shown_only_if_it_is_owned_and_the_hour_is_right()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Godfather]);
        rig[0].Taunts = 1;

        rig[0].Game.Taunt(rig[1].Position, tauntId: 2);
        rig.Until<Server.StartDiscussionMessage>();
        rig[0].Game.Taunt(rig[1].Position, tauntId: 2);
        rig[0].Game.Taunt(rig[1].Position, tauntId: 2);

        Assert.Equal([2, 1, 3], rig[0].All<Server.TauntResultMessage>().Select(taunt => taunt.Result));
        Assert.Single(rig[2].All<Server.TauntActivatedMessage>());
    }

    [Theory]
    [InlineData("en", "hello {0}!", "greet.back")]
    [InlineData("en", "{0}, what is your role?", "claim claim.refused")]
    [InlineData("en", "{1} is sus", "deny fool")]
    [InlineData("en", "I am the Constable and {0} is suspicious", "deny.proof fool")]
    [InlineData("en", "{0} is not evil", "thanks")]
    [InlineData("de", "{0} lügt", "deny fool")]
    public void A_bot_answers_the_human_who_names_it(string language, string line, string topics)
    {
        var (eve, lines) = (new Guest { UsualName = "Eve" }, BotLines.Load(language));
        using var rig = new MatchRig(MatchRig.SetupOf(GameModeIds.Classic, eve) with { BotLines = lines });
        rig.Until<Server.StartFirstDayMessage>();
        var bot = eve.State.Players.First(player => player != eve.State.Me);

        eve.Say(string.Format(line, bot.Name!.Split(' ')[0], bot.Position + 1));
        rig.Pass(2);

        var answer = eve.All<Server.ChatBoxMessage>().First(said => said.Position == bot.Position).Text;
        Assert.Contains(topics.Split(' ').SelectMany(topic => lines[topic]),
            wording => wording.Replace("{name}", "Eve").Split("{role}").All(answer.Contains));
    }

    [Fact]
    public void A_bot_whispers_back()
    {
        var eve = new Guest();
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, eve);
        rig.Until<Server.StartFirstDayMessage>();
        var bot = (eve.Position + 1) % 15;

        eve.Do(new Client.PrivateMessage(bot, "what is your role?"));
        var answer = rig.Until<Server.PrivateMessage>();

        Assert.Equal(2, answer.SourceType);
        Assert.Equal(bot, answer.Position);

        var other = rig.Match.Village.Seats[(bot + 1) % 15];
        eve.Do(new Client.PrivateMessage(bot, $"{other.Position + 1} is evil"));
        Assert.Contains(BotSpeech.CallName(other), rig.Until<Server.PrivateMessage>().Message);
    }

    [Fact]
    public void Bots_mostly_follow_a_human_who_brings_proof()
    {
        var trials = Enumerable.Range(0, 20).Count(seed =>
        {
            var eve = new Guest(hasClient: false) { WishedRole = Sheriff };
            using var rig = new MatchRig(GameModeIds.Classic, seed, eve);
            var dead = rig.Until<Server.StartDayTransitionMessage>().DeadPositions;
            var suspect = Enumerable.Range(0, 15).First(seat => seat != eve.Position && !dead.Contains(seat));
            rig.Until<Server.StartDiscussionMessage>();
            eve.Say($"Constable here, {suspect + 1} is suspicious");
            rig.Until<Server.StartVotingMessage>();
            eve.Do(new Client.VoteTargetMessage(suspect));
            rig.Pass(30);
            return eve.All<Server.StartDefenseTransitionMessage>().FirstOrDefault()?.Position == suspect;
        });

        Assert.InRange(trials, 10, 20);
    }

    [Fact]
    public void The_mafias_bots_kill_whom_their_human_names()
    {
        var eve = new Guest { WishedRole = Framer };
        int[] roles = [Framer, Godfather, .. Enumerable.Repeat(Sheriff, 8)];
        using var rig = new MatchRig(MatchRig.SetupOf(GameModeIds.Custom, eve) with { RoleList = roles });
        rig.Until<Server.StartNightMessage>();
        var victim = eve.State.Players.Last(player => player.CurrentRole is null);

        eve.Say($"let us take {victim.Name}");

        Assert.Equal([victim.Position], rig.Until<Server.StartDayTransitionMessage>().DeadPositions);
    }

    [Fact]
    public void Bots_have_the_same_topics_in_every_language() =>
        Assert.Equal(BotLines.Load("en").Topics.Order(), BotLines.Load("de").Topics.Order());

    [Theory, InlineData("en"), InlineData("de")]
    public void Every_notice_has_its_text(string language)
    {
        var texts = StringTable.Read(ContentFolder.Find().Read($"XMLData/StringTable.{language}.xml")!).Texts;

        Assert.All(Enum.GetValues<Notice>().Except([Notice.QuietNight]), notice =>
            Assert.Contains($"GAME_{(int)notice}", texts));
        Assert.All(Notices.Overheard, notice => Assert.Contains($"GAME_SPY_RESULT_{(int)notice}", texts));
    }
}
