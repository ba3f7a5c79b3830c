using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public class BotTests(ITestOutputHelper output)
{
    [Theory]
    [InlineData("2 lies, I was not blocked. Guilty!", "Suspicion", null)]
    [InlineData("2 is evil and I am not", "Suspicion", null)]
    [InlineData("I don't think 2 is evil", "Vouch", null)]
    [InlineData("I do not trust 2", "Suspicion", null)]
    [InlineData("I am the Doctor, 2 is innocent", "Vouch", Doctor)]
    [InlineData("I am the Doctor and 2 is a liar", "Proof", Doctor)]
    [InlineData("I am not the Doctor", "Nothing", null)]
    [InlineData("what should I do?", "AsksAdvice", null)]
    [InlineData("who should we vote?", "AsksWhom", null)]
    [InlineData("2, who should we vote?", "AsksWhom", null)]
    [InlineData("2, why do you say that?", "AsksWhy", null)]
    [InlineData("2, did you see anybody?", "AsksSight", null)]
    [InlineData("Night 2: nobody came", "Nothing", null)]
    [InlineData("last night 2 tried to kill me", "Proof", null)]
    [InlineData("I am sure 2 is the Ringleader", "Suspicion", null)]
    [InlineData("hang the Cutthroat", "Nothing", null)]
    [InlineData("I'm mafia", "Nothing", Mafioso)]
    [InlineData("thanks, 2", "Nothing", null)]
    [InlineData("Why do you think I am evil?", "AsksWhy", null)]
    [InlineData("I am Mafia? Ridiculous!", "Question", null)]
    [InlineData("2 thinks I'm evil", "Mention", null)]
    [InlineData("dont hang me im doc", "Nothing", Doctor)]
    [InlineData("I am the Doctor, why do you vote for me?", "AsksWhy", Doctor)]
    [InlineData("2 is evil, isn't he?", "Suspicion", null)]
    [InlineData("Why do you all vote for 2?", "AsksOpinion", null)]
    [InlineData("If 2 is evil, so am I", "Mention", null)]
    [InlineData("There are 2 Mafia left", "Nothing", null)]
    [InlineData("We need 2 to answer", "Mention", null)]
    [InlineData("We shouldn't hang 2", "Vouch", null)]
    [InlineData("Stop lying, 2!", "Suspicion", null)]
    [InlineData("I checked 2 last night: nothing suspicious", "Vouch", null)]
    [InlineData("I saved 2 from the killer", "Vouch", null)]
    [InlineData("The killer attacked 2", "Mention", null)]
    [InlineData("I was attacked by 2", "Suspicion", null)]
    [InlineData("2: \"I am the killer\"", "Mention", null)]
    [InlineData("2 shot the killer", "Mention", null)]
    [InlineData("We are nine, 2 are evil", "Nothing", null)]
    [InlineData("2 are you mafia", "Question", null)]
    [InlineData("Hang anyone but 2", "Mention", null)]
    [InlineData("I thought 2 was evil but he is good", "Vouch", null)]
    [InlineData("I'm no killer", "Nothing", null)]
    [InlineData("Ich habe 2 befragt: verdächtig", "Proof", null, "de")]
    [InlineData("2 soll befragt werden, sie ist verdächtig", "Suspicion", null, "de")]
    [InlineData("Niemand sollte 2 hängen", "Vouch", null, "de")]
    [InlineData("Alle sagen, ich bin böse", "Nothing", null, "de")]
    [InlineData("Es sind noch 2 Mörder übrig", "Nothing", null, "de")]
    [InlineData("Ich bin böse auf 2", "Mention", null, "de")]
    [InlineData("Ich habe 2 im Verdacht", "Suspicion", null, "de")]
    [InlineData("Ich glaube nicht, dass 2 böse ist", "Vouch", null, "de")]
    [InlineData("ich stimme gegen 2", "Suspicion", null, "de")]
    [InlineData("Wie spielt man das?", "AsksAdvice", null, "de")]
    public void A_line_is_understood_clause_by_clause(string line, string gist, int? claim, string language = "en")
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Godfather], setup => setup with { BotLines = BotLines.Load(language) });
        var remark = Understanding.Of(line, rig.Match.Village.Seats[0], rig.Match.Village).Single();
        Assert.Equal((gist, claim), ($"{remark.Gist}", remark.Claim));
    }

    [Theory]
    [InlineData("Thank you, 2! 3 is evil, and 4 lies too: Obed was the Medium.", "3 Suspicion, 4 Suspicion")]
    [InlineData("I trust 2. Hang 3!", "3 Suspicion, 2 Vouch")]
    [InlineData("2 and 3 are evil", "2 Suspicion, 3 Suspicion")]
    [InlineData("kill 3 and 4", "3 Suspicion, 4 Suspicion")]
    [InlineData("2 and their friend are evil", "2 Suspicion")]
    [InlineData("2 and...", "2 Mention")]
    [InlineData("2 says 3 is lying", "3 Suspicion")]
    [InlineData("Hello 2, hello 3!", "2 Greeting")]
    [InlineData("2, what do you think of 3?", "3 AsksOpinion")]
    [InlineData("2, 3 and 4 are evil", "2 Suspicion, 3 Suspicion, 4 Suspicion")]
    [InlineData("Hang 3, not 2", "3 Suspicion, 2 Vouch")]
    [InlineData("3 instead of 2", "3 Suspicion, 2 Vouch")]
    [InlineData("2 wants to hang 3", "2 Mention")]
    [InlineData("2 accuses everybody", "2 Mention")]
    [InlineData("Trust nobody, 2", "2 Mention")]
    [InlineData("2 attacked 3. Hang him!", "2 Suspicion")]
    [InlineData("I saw 2 visit 3", "2 News")]
    [InlineData("3 cannot be the Doctor", "3 Suspicion")]
    [InlineData("Danke, 2! 3 ist böse", "3 Suspicion", "de")]
    [InlineData("2, was hältst du von 3?", "3 AsksOpinion", "de")]
    [InlineData("Ich würde eher 3 hängen als 2", "3 Suspicion", "de")]
    [InlineData("2 will, dass wir 3 hängen", "2 Mention", "de")]
    public void Each_name_in_a_line_gets_what_is_said_of_it(string line, string meaning, string language = "en")
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Godfather, Lookout], setup => setup with { BotLines = BotLines.Load(language) });
        var remarks = Understanding.Of(line, rig.Match.Village.Seats[0], rig.Match.Village);
        Assert.Equal(meaning, string.Join(", ", remarks.Select(remark => $"{remark.About!.Position + 1} {remark.Gist}")));
    }

    [Theory]
    [InlineData("Hang the killer, old friend!", "Nothing")]
    [InlineData("the baker is evil", "Suspicion")]
    public void An_everyday_word_calls_nobody(string line, string gist)
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Godfather]);
        (rig.Match.Village.Seats[1].Name, rig.Match.Village.Seats[2].Name) = ("The Baker", "Old Man");
        Assert.Equal(gist, $"{Understanding.Of(line, rig.Match.Village.Seats[0], rig.Match.Village).Single().Gist}");
    }

    [Fact]
    public void A_human_is_answered_by_day_by_their_mates_and_among_the_dead()
    {
        var eve = new Guest(hasClient: false) { WishedRole = Framer, UsualName = "Eve" };
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, eve);
        rig.Until<Server.StartFirstDayMessage>();
        AssertAnswered("What should I do?", "advice");
        rig.Until<Server.StartNightMessage>();
        AssertAnswered("hello", "greet.back");
        rig.Until<Server.StartDiscussionMessage>();
        DeathReport.Die(rig.Match.Village, rig.Match.Village.Seats[eve.Position], new());
        AssertAnswered("That was quick.", "ghost.back");
        eve.Say("What was your role?");
        rig.Pass(6);
        AssertSaid(eve, "ghost.role");

        void AssertAnswered(string line, string topic)
        {
            eve.Say(line);
            rig.Pass(6);
            Assert.NotEmpty(eve.Lines.Intersect(BotLines.Load("en")[topic].Select(answer => answer.Replace("{name}", "Eve"))));
        }
    }

    [Fact]
    public void A_human_in_the_league_says_who_dies_tonight_and_who_does_not()
    {
        var eve = new Guest(hasClient: false) { WishedRole = Framer, UsualName = "Eve" };
        int[] roles = [Framer, Godfather, Doctor, Doctor, Doctor, Doctor, Doctor];
        using var rig = new MatchRig(MatchRig.SetupOf(GameModeIds.Custom, eve) with { RoleList = roles });
        rig.Until<Server.StartNightMessage>();
        var (killer, doctors) = (rig.Match.Village.LivingAs(Godfather).Single(), rig.Match.Village.LivingAs(Doctor).ToList());

        Say("Shall we kill {0}?", doctors[0]);
        Assert.Equal(doctors[0], killer.Tonight.Target);
        Say("Who is {0}?", doctors[1]);
        Say("Stay away from {0}", doctors[1]);
        Assert.Equal(doctors[0], killer.Tonight.Target);
        Say("Don't kill {0}!", doctors[0]);
        Assert.NotEqual(doctors[0], killer.Tonight.Target);

        void Say(string line, Seat about)
        {
            eve.Say(string.Format(line, about.Name));
            rig.Pass(2);
        }
    }

    [Theory]
    [InlineData("Hello, {0}", "ghost.greet")]
    [InlineData("{0}, who killed you?", "ghost.killer")]
    [InlineData("Whom did you see, {0}?", "ghost.blind saw. did. was.")]
    [InlineData("{0}, who is evil?", "sure hunch ghost.blind")]
    public void The_dead_answer_the_medium(string question, string topics)
    {
        var eve = new Guest(hasClient: false) { WishedRole = Medium, UsualName = "Eve" };
        using var rig = new MatchRig(GameModeIds.Classic, seed: 2, eve);
        rig.Until<Server.StartDiscussionMessage>();
        var seats = rig.Match.Village.Seats;
        var victim = seats.First(seat => seat is { Human: null, IsAlive: true, Side: Side.Town });
        DeathReport.Die(rig.Match.Village, victim, new() { Causes = { KillerIds.Mafia } });
        rig.Until<Server.StartNightMessage>();

        eve.Say(string.Format(question, BotSpeech.CallName(victim)));
        rig.Pass(5);

        AssertSaid(eve, topics, victim);
    }

    [Theory]
    [InlineData(Sheriff, "spirit.heard")]
    [InlineData(Framer, "spirit.refused")]
    public void A_mediums_bot_carries_the_word_only_of_those_who_were_no_villains(int role, string topic)
    {
        var eve = new Guest(hasClient: false) { WishedRole = role, UsualName = "Eve" };
        int[] roles = [role, Medium, Doctor, Doctor, Godfather, Doctor];
        using var rig = new MatchRig(MatchRig.SetupOf(GameModeIds.Custom, eve) with { RoleList = roles });
        rig.Until<Server.StartFirstDayMessage>();
        DeathReport.Die(rig.Match.Village, rig.Match.Village.Seats[eve.Position], new());
        rig.Until<Server.StartNightMessage>();
        var accused = rig.Match.Village.LivingAs(Doctor).First();

        eve.Say($"Kill {accused.Name}");
        rig.Pass(5);

        AssertSaid(eve, topic);
        var medium = rig.Match.Village.Seats.First(seat => seat.Is(Medium));
        rig.Until<Server.StartDiscussionMessage>();
        Assert.Equal(role == Sheriff, medium.Will.Contains("Eve"));
    }

    [Fact]
    public void Killers_spare_a_human_in_the_first_night()
    {
        for (var seed = 0; seed < 30; seed++)
        {
            var eve = new Guest(hasClient: false) { WishedRole = Sheriff };
            using var rig = new MatchRig(GameModeIds.Classic, seed, eve);
            var dead = rig.Until<Server.StartDayTransitionMessage>().DeadPositions;
            Assert.DoesNotContain(eve.Position, dead);
        }
    }

    [Fact]
    public void A_claim_that_a_grave_refutes_is_called_out_and_so_is_a_fools_confession()
    {
        var eve = new Guest(hasClient: false) { WishedRole = Framer, UsualName = "Eve" };
        var bob = new Guest("bob", hasClient: false) { WishedRole = Sheriff, UsualName = "Bob" };
        using var rig = new MatchRig(GameModeIds.Classic, seed: 3, eve, bob);
        rig.Until<Server.StartDiscussionMessage>();
        var doctor = rig.Match.Village.LivingAs(Doctor).First();
        DeathReport.Die(rig.Match.Village, doctor, new());
        DeathReport.FindBody(rig.Match.Village, doctor);

        eve.Say("I am the Doctor");
        rig.Pass(4);
        AssertSaid(eve, "flaw.buried");
        bob.Say("The Doctor is dead!");
        rig.Pass(4);
        AssertSaid(eve, "agree");

        eve.Say("I killed them all! I am the Cutthroat. Hang me!");
        rig.Pass(10);
        AssertSaid(eve, "fool.smelt");
    }

    [Fact]
    public void A_league_does_not_pardon_the_last_who_stands_in_its_way()
    {
        for (var seed = 0; seed < 10; seed++)
        {
            var eve = new Guest(hasClient: false) { WishedRole = Jailor };
            var setup = MatchRig.SetupOf(GameModeIds.Custom, eve) with { RoleList = [Jailor, Godfather, Framer, Doctor, Doctor] };
            using var rig = new MatchRig(setup, seed);
            rig.Until<Server.StartDiscussionMessage>();
            var village = rig.Match.Village;
            foreach (var doctor in village.LivingAs(Doctor).ToList()) DeathReport.Die(village, doctor, new());
            if (!village.Seats[eve.Position].IsAlive) continue;

            rig.Until<Server.StartJudgementMessage>();
            rig.Until<Server.TrialGuiltyMessage>();
            Assert.Empty(eve.All<Server.TrialNotGuiltyMessage>());
        }
    }

    [Fact]
    public void What_befell_them_at_night_bots_tell_by_day_be_it_true_or_dreamt()
    {
        var eve = new Guest(hasClient: false);
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, eve);
        rig.Until<Server.StartNightMessage>();
        foreach (var seat in rig.Match.Village.Seats) seat.Tell(Notice.TrapHeld);
        rig.Until<Server.StartVotingMessage>();

        AssertSaid(eve, "was.TrapHeld");
    }

    /// <summary>Somebody, or this speaker, has said a line of a topic that begins like one of these.</summary>
    static void AssertSaid(Guest listener, string topics, Seat? speaker = null)
    {
        var lines = listener.All<Server.ChatBoxMessage>().Where(line => speaker is null || line.Position == speaker.Position).ToList();
        var wordings = BotLines.Load("en").Topics.Where(topic => topics.Split(' ').Any(topic.StartsWith))
            .SelectMany(topic => BotLines.Load("en")[topic]).Select(wording => wording.Split('{', '}'));
        Assert.Contains(wordings, wording => lines.Exists(line => wording.Where((_, part) => part % 2 == 0).All(line.Text.Contains)));
    }

    [Theory]
    [InlineData(GameModeIds.Classic, 0.3, 0.7, WinningGroupIds.Mafia, 0.15, 0.55)]
    [InlineData(GameModeIds.VethraRanked, 0.15, 0.5, WinningGroupIds.Vethra, 0.3, 0.65)]
    public void Some_trials_end_in_a_pardon_no_day_repeats_another_and_each_side_wins_its_share(
        int mode, double leastForTown, double mostForTown, int league, double leastForLeague, double mostForLeague)
    {
        const int Matches = 100;
        var heard = new List<Server.BaseMessage>();
        for (var seed = 0; seed < Matches; seed++)
        {
            // A guest who only listens would tip the scales, so the bots play alone.
            using var rig = new MatchRig(mode, seed);
            var from = heard.Count;
            rig.Match.Village.Seats[0].OnTold.Listen(heard.Add);
            rig.Clock.PassUntil(() => rig.Match.Winner is not null, within: 7200, frameSeconds: 0.5);
            var ends = HowDaysEnded(heard[from..]);
            Assert.DoesNotContain(ends.Zip(ends.Skip(1)), days => days.First is not null && days.First == days.Second);
        }
        var pardons = (double)heard.OfType<Server.TrialNotGuiltyMessage>().Count() / heard.OfType<Server.StartDefenseMessage>().Count();
        var wins = heard.OfType<Server.SomeoneHasWonMessage>().CountBy(end => end.WinningFaction).ToDictionary();
        output.WriteLine($"Pardons: {pardons:P0}. Wins by group: {string.Join(' ', wins)}");

        Assert.InRange(pardons, 0.2, 0.5);
        Assert.InRange(wins[WinningGroupIds.Town], leastForTown * Matches, mostForTown * Matches);
        Assert.InRange(wins[league], leastForLeague * Matches, mostForLeague * Matches);
        // Those who kill for themselves win now and then.
        Assert.NotEmpty(wins.Keys.Intersect(
            [WinningGroupIds.SerialKiller, WinningGroupIds.Arsonist, WinningGroupIds.Werewolf, WinningGroupIds.Juggernaut]));
        Assert.NotEmpty(heard.OfType<Server.TauntActivatedMessage>());

        // For each day, who was pardoned last, if nobody was accused after that.
        static List<int?> HowDaysEnded(IEnumerable<Server.BaseMessage> match)
        {
            List<int?> ends = [];
            var accused = -1;
            foreach (var message in match)
            {
                if (message is Server.StartDiscussionMessage) ends.Add(null);
                if (message is Server.StartDefenseTransitionMessage trial) accused = trial.Position;
                if (message is Server.TrialNotGuiltyMessage) ends[^1] = accused;
                if (message is Server.UserVotedMessage) ends[^1] = null;
            }
            return ends;
        }
    }
}
