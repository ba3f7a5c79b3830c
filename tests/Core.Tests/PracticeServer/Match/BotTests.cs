using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public class BotTests(ITestOutputHelper output)
{
    [Fact]
    public void A_human_is_answered_by_day_by_their_mates_and_among_the_dead()
    {
        var eve = new Guest(hasClient: false) { WishedRole = Framer, UsualName = "Eve" };
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, eve);
        rig.Until<Server.StartFirstDayMessage>();
        AssertAnswered("What should I do?", "advice");
        AssertAnswered($"I am the Medium, {rig.Match.Village.LivingAs(Jailor).First().Name}.", "claim.noted");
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
    public void Every_question_gets_an_answer_from_the_living_and_from_the_dead()
    {
        Dictionary<Gist, string> questions = new()
        {
            [Gist.Question] = "what is your role?", [Gist.AsksAdvice] = "what should I do?", [Gist.AsksWhom] = "who should we vote?",
            [Gist.AsksKiller] = "who killed you?", [Gist.AsksSight] = "did you see anybody?", [Gist.AsksWhy] = "why?",
            [Gist.AsksOpinion] = "what do you think of {0}?",
        };
        var eve = new Guest(hasClient: false);
        using var rig = new MatchRig(GameModeIds.Classic, seed: 1, eve);
        rig.Until<Server.StartDiscussionMessage>();
        var (village, court) = (rig.Match.Village, rig.Match.Court);
        var me = village.Seats[eve.Position];
        AssertAllAnswered();
        foreach (var seat in village.Living.Take(3).Append(me).ToList()) DeathReport.Die(village, seat, new());
        AssertAllAnswered();

        void AssertAllAnswered()
        {
            var others = village.Seats.Without(me).Where(seat => seat.IsAlive == me.IsAlive).ToList();
            foreach (var gist in Enum.GetValues<Gist>().Where(gist => gist == Gist.Question || $"{gist}".StartsWith("Asks")))
                foreach (var address in new[] { "", $"{others[0].Name}, " })
                {
                    var line = address + string.Format(questions[gist], village.Living.Last().Name);
                    var remark = Understanding.Of(line, me, village).Single();
                    // The dead also sigh with a ghost who asks nothing.
                    Assert.Equal((gist, true), (remark.Gist, remark.IsQuestion));
                    var speech = new BotSpeech(village, (_, _) => { });
                    var bots = others.ConvertAll(seat => new Bot(new(seat, village, speech, new(village), _ => { }), court));
                    new BotConversation(village, speech, new(village, bots)).Relay(new(me, line, others));
                    Assert.True(speech.IsAnswering, $"Nobody among the {(me.IsAlive ? "living" : "dead")} answers \"{line}\".");
                }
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
    [InlineData("{0} tonight", true)]
    [InlineData("{0} tomorrow", false)]
    [InlineData("Kill {0} tomorrow", false)]
    [InlineData("{0} tonight, {1} tomorrow", true)]
    [InlineData("{1} tomorrow, {0} tonight", true)]
    [InlineData("{0} checks me tomorrow, kill him", true)]
    [InlineData("{0} tomorrow, hang him", false)]
    [InlineData("Leave {0} for tomorrow, kill him then", false)]
    [InlineData("{0} will be hanged tomorrow anyway. Kill somebody else", false)]
    [InlineData("Kill {0} tomorrow, don't kill him tonight", false)]
    [InlineData("Not {1}, take {0} instead", true)]
    [InlineData("don't kill {1} kill {0}", true)]
    [InlineData("{0} is the Doctor", true)]
    [InlineData("My target is {0}", true)]
    [InlineData("Kill {0} and the Mafia wins", true)]
    [InlineData("{1} is innocent, {0} too", false)]
    [InlineData("not {1}, {2}, {0}", false)]
    [InlineData("{0} is immune", false)]
    [InlineData("{0} is the Old Soldier", false)]
    [InlineData("{0} is evil, let the town hang him", false)]
    [InlineData("Heute Nacht {0}", true, "de")]
    [InlineData("Diese Nacht {0}!", true, "de")]
    [InlineData("{0} nicht heute Nacht", false, "de")]
    [InlineData("{0} morgen", false, "de")]
    [InlineData("Morgen töten wir {0}", false, "de")]
    [InlineData("{0} prüft mich morgen, tötet ihn", true, "de")]
    public void The_league_takes_only_tonights_plans_for_tonight(string line, bool isTonight, string language = "en")
    {
        var eve = new Guest(hasClient: false) { WishedRole = Framer };
        int[] roles = [Framer, Godfather, Doctor, Doctor, Doctor, Doctor, Doctor];
        using var rig = new MatchRig(
            MatchRig.SetupOf(GameModeIds.Custom, eve) with { RoleList = roles, BotLines = BotLines.Load(language) });
        rig.Until<Server.StartNightMessage>();
        var (killer, doctors) = (rig.Match.Village.LivingAs(Godfather).Single(), rig.Match.Village.LivingAs(Doctor).ToList());

        eve.Say(string.Format(line, doctors[0].Position + 1, doctors[1].Position + 1, doctors[2].Position + 1));

        Assert.Equal(isTonight ? doctors[0] : null, killer.Tonight.Target);
    }

    [Theory]
    [InlineData(Framer, Godfather)]
    [InlineData(HexMaster, Poisoner)]
    public void Whom_a_mate_names_is_whom_they_visit_unless_a_human_knows_better(int role, int mate)
    {
        for (var seed = 0; seed < 5; seed++)
        {
            var eve = new Guest(hasClient: false) { WishedRole = role };
            int[] roles = [role, mate, Doctor, Doctor, Doctor, Doctor, Doctor];
            using var rig = new MatchRig(MatchRig.SetupOf(GameModeIds.VethraCustom, eve) with { RoleList = roles }, seed);
            rig.Until<Server.StartNightMessage>();
            var dusk = eve.Heard.Count;
            eve.Say("Who tonight?");
            rig.Pass(rig.Match.Village.SecondsLeft / 2);

            var killer = rig.Match.Village.LivingAs(mate).Single();
            var answer = eve.Heard.Skip(dusk).OfType<Server.ChatBoxMessage>().First(line => line.Position == killer.Position);
            var named = killer.Tonight.Target!;
            Assert.Contains(BotSpeech.CallName(named), answer.Text);

            eve.Say("Not him");
            rig.Pass(2);
            Assert.NotEqual(named, killer.Tonight.Target);
            eve.Say($"No, {named.Position + 1}");
            rig.Pass(rig.Match.Village.SecondsLeft - 1);
            Assert.Equal(named, killer.Tonight.Target);
        }
    }

    [Theory]
    [InlineData("{0}, slander {1} please", true)]
    [InlineData("Let's kill {2} tonight. {0}, slander {1} please.", true)]
    [InlineData("{0} can you slander {1}", true)]
    [InlineData("{0}, don't slander {1}", false)]
    [InlineData("{0}, I take {1}", false)]
    [InlineData("{0}, {1} suspects you", false)]
    [InlineData("{0}, verleumde {1}", true, "de")]
    [InlineData("{0}, verleumde {1} nicht", false, "de")]
    public void A_mate_who_is_no_killer_goes_where_a_human_sends_them_by_name(string line, bool isOrder, string language = "en")
    {
        var eve = new Guest(hasClient: false) { WishedRole = Godfather };
        int[] roles = [Godfather, Framer, Doctor, Doctor, Doctor, Doctor, Doctor];
        using var rig = new MatchRig(
            MatchRig.SetupOf(GameModeIds.Custom, eve) with { RoleList = roles, BotLines = BotLines.Load(language) });
        rig.Until<Server.StartNightMessage>();
        var (mate, doctors) = (rig.Match.Village.LivingAs(Framer).Single(), rig.Match.Village.LivingAs(Doctor).ToList());

        eve.Say(string.Format(line, mate.Position + 1, doctors[0].Position + 1, doctors[1].Position + 1));

        Assert.Equal(isOrder ? doctors[0] : null, mate.Tonight.Target);
    }

    [Fact]
    public void A_mate_who_is_called_by_name_is_no_victim()
    {
        var eve = new Guest(hasClient: false) { WishedRole = HexMaster };
        int[] roles = [HexMaster, PotionMaster, Poisoner, Doctor, Doctor, Doctor, Doctor];
        using var rig = new MatchRig(MatchRig.SetupOf(GameModeIds.VethraCustom, eve) with { RoleList = roles });
        rig.Until<Server.StartNightMessage>();
        var (mate, doctor) = (rig.Match.Village.LivingAs(PotionMaster).Single(), rig.Match.Village.LivingAs(Doctor).First());
        eve.Say("Who tonight?");
        rig.Pass(rig.Match.Village.SecondsLeft / 2);

        eve.Say($"{mate.Position + 1}, {doctor.Position + 1} please");
        rig.Pass(rig.Match.Village.SecondsLeft - 1);

        Assert.Equal(doctor, mate.Tonight.Target);
        Assert.DoesNotContain(rig.Match.Village.LeagueOf(mate), other => other.Tonight.Target == mate);
    }

    [Fact]
    public void No_mate_claims_the_role_that_a_human_of_the_league_has_just_claimed()
    {
        for (var seed = 0; seed < 5; seed++)
        {
            var eve = new Guest(hasClient: false) { WishedRole = Framer };
            using var rig = new MatchRig(GameModeIds.Classic, seed, eve);
            rig.Until<Server.StartFirstDayMessage>();
            var mate = rig.Match.Village.LivingAs(Godfather).Single();
            eve.Do(new Client.PrivateMessage(mate.Position, "what is your role?"));
            var cover = rig.Until<Server.PrivateMessage>().Message;
            var role = MatchRig.Rules.Roles.Values.First(role => role.Name != "" && cover.Contains(role.Name)).Name;

            eve.Say($"I am the {role}");
            rig.Pass(6);
            eve.Say($"{mate.Position + 1}, what is your role?");
            rig.Pass(6);

            var answer = eve.All<Server.ChatBoxMessage>().Last(line => line.Position == mate.Position).Text;
            Assert.DoesNotContain(role, answer);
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
        var trials = 0;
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
            trials++;
        }
        Assert.NotEqual(0, trials);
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
