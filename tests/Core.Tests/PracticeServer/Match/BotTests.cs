using static Hollowmere.Core.RoleIds;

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
    [InlineData("Night 2: nobody came", "Nothing", null)]
    [InlineData("last night 2 tried to kill me", "Proof", null)]
    [InlineData("I am sure 2 is the Ringleader", "Suspicion", null)]
    [InlineData("hang the Cutthroat", "Nothing", null)]
    [InlineData("I'm mafia", "Nothing", Mafioso)]
    [InlineData("thanks, 2", "Nothing", null)]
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
    [InlineData("2 says 3 is lying", "3 Suspicion")]
    [InlineData("Hello 2, hello 3!", "2 Greeting")]
    [InlineData("3 cannot be the Doctor", "3 Suspicion")]
    [InlineData("Danke, 2! 3 ist böse", "3 Suspicion", "de")]
    public void Each_name_in_a_line_gets_what_is_said_of_it(string line, string meaning, string language = "en")
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Godfather, Lookout], setup => setup with { BotLines = BotLines.Load(language) });
        var remarks = Understanding.Of(line, rig.Match.Village.Seats[0], rig.Match.Village);
        Assert.Equal(meaning, string.Join(", ", remarks.Select(remark => $"{remark.About!.Position + 1} {remark.Gist}")));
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

        void AssertAnswered(string line, string topic)
        {
            eve.Say(line);
            rig.Pass(6);
            Assert.NotEmpty(eve.Lines.Intersect(BotLines.Load("en")[topic].Select(answer => answer.Replace("{name}", "Eve"))));
        }
    }

    [Fact]
    public void In_classic_some_trials_end_in_a_pardon_and_each_side_wins_its_share()
    {
        const int Matches = 100;
        var heard = new List<Server.BaseMessage>();
        for (var seed = 0; seed < Matches; seed++)
        {
            // A guest who only listens would tip the scales, so the bots play alone.
            using var rig = new MatchRig(GameModeIds.Classic, seed);
            rig.Match.Village.Seats[0].OnTold.Listen(heard.Add);
            rig.Clock.PassUntil(() => rig.Match.Winner is not null, within: 7200, frameSeconds: 0.5);
        }
        var pardons = (double)heard.OfType<Server.TrialNotGuiltyMessage>().Count() / heard.OfType<Server.StartDefenseMessage>().Count();
        var wins = heard.OfType<Server.SomeoneHasWonMessage>().CountBy(end => end.WinningFaction).ToDictionary();
        output.WriteLine($"Pardons: {pardons:P0}. Wins by group: {string.Join(' ', wins)}");

        Assert.InRange(pardons, 0.2, 0.5);
        Assert.InRange(wins[WinningGroupIds.Town], 0.3 * Matches, 0.7 * Matches);
        Assert.InRange(wins[WinningGroupIds.Mafia], 0.15 * Matches, 0.55 * Matches);
        Assert.Contains(WinningGroupIds.SerialKiller, wins.Keys);
        Assert.NotEmpty(heard.OfType<Server.TauntActivatedMessage>());
    }
}
