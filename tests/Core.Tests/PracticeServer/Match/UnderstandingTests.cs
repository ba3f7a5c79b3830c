using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>What bots make of a human's line: one strong row for each kind.</summary>
public class UnderstandingTests
{
    [Theory]
    [InlineData("2 lies, I was not blocked. Guilty!", "Suspicion", null)]
    [InlineData("2 is evil and I am not", "Suspicion", null)]
    [InlineData("I don't think 2 is evil", "Vouch", null)]
    [InlineData("I do not trust 2", "Suspicion", null)]
    [InlineData("I am the Doctor, 2 is innocent", "Vouch", Doctor)]
    [InlineData("I am the Constable and 2 is a liar", "Proof", Sheriff)]
    [InlineData("I am the Doctor and 2 is a liar", "Suspicion", Doctor)]
    [InlineData("I am the Constable. My target 2 seems innocent.", "Vouch", Sheriff)]
    [InlineData("target was 2, he's clean", "Vouch", null)]
    [InlineData("I am the Doctor. N1: nobody came. 2 is evil", "Suspicion", Doctor)]
    [InlineData("I am the Constable. I think 2 is evil", "Suspicion", Sheriff)]
    [InlineData("im constable, 2 is suspicious, i think we should hang him", "Proof", Sheriff)]
    [InlineData("im constable, 2 is innocent or the ringleader", "Vouch", Sheriff)]
    [InlineData("im constable, everybody says 2 is evil but he is innocent", "Vouch", Sheriff)]
    [InlineData("im constable, hang 2", "Suspicion", Sheriff)]
    [InlineData("im constable. Ill check 2 tonight, he is suspicious", "Suspicion", Sheriff)]
    [InlineData("im constable, no result yet but 2 is suspicious", "Suspicion", Sheriff)]
    [InlineData("im constable, I heard the Mafia wants 2 next", "Mention", Sheriff)]
    [InlineData("constable, found anything about 2?", "Mention", null)]
    [InlineData("constable, 2 is suspicious", "Proof", Sheriff)]
    [InlineData("our constable 2 is a liar", "Suspicion", null)]
    [InlineData("Doctor, healed 2", "News", Doctor)]
    [InlineData("Doctor, I was attacked last night", "Nothing", null)]
    [InlineData("2, do you believe me?", "AsksOpinion", null)]
    [InlineData("I checked 2, who is evil", "Proof", null)]
    [InlineData("The attack failed: my target 2 was too well defended.", "Proof", null)]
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
    [InlineData("Thanks, Doctor!", "Nothing", null)]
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
    [InlineData("hang 2 and the Mafia wins", "Vouch", null)]
    [InlineData("no 2 is evil", "Suspicion", null)]
    [InlineData("I am the Doctor, not 2", "Mention", Doctor)]
    [InlineData("2 is not what he claims", "Suspicion", null)]
    [InlineData("2 is evil lol just kidding", "TakenBack", null)]
    [InlineData("2 was quiet. I'm not evil", "Mention", null)]
    [InlineData("not 2 pls", "Vouch", null)]
    [InlineData("not 2 hes the doctor", "Vouch", null)]
    [InlineData("Stop lying, 2!", "Suspicion", null)]
    [InlineData("I checked 2 last night: nothing suspicious", "Vouch", null)]
    [InlineData("I saved 2 from the killer", "Vouch", null)]
    [InlineData("I healed 2 last night, he is suspicious", "Suspicion", null)]
    [InlineData("I am Town, 2 isn't", "Suspicion", null)]
    [InlineData("I said 2 was good but he isn't", "Suspicion", null)]
    [InlineData("The killer attacked 2", "Mention", null)]
    [InlineData("I was attacked by 2", "Suspicion", null)]
    [InlineData("2: \"I am the killer\"", "Mention", null)]
    [InlineData("2 shot the killer", "Mention", null)]
    [InlineData("We are nine, 2 are evil", "Nothing", null)]
    [InlineData("2 are you mafia", "Question", null)]
    [InlineData("Hang anyone but 2", "Mention", null)]
    [InlineData("I thought 2 was evil but he is good", "Vouch", null)]
    [InlineData("I'm no killer", "Nothing", null)]
    [InlineData("I doubt that 2 is evil", "Vouch", null)]
    [InlineData("I doubt 2 is evil", "AsksOpinion", null)]
    [InlineData("I doubt 2 is the Doctor, hang 2", "Suspicion", null)]
    [InlineData("2 is without doubt evil", "Suspicion", null)]
    [InlineData("There is no doubt that 2 is evil", "Suspicion", null)]
    [InlineData("When in doubt, hang 2", "Suspicion", null)]
    [InlineData("Ich habe 2 befragt: verdächtig", "Proof", null, "de")]
    [InlineData("2 soll befragt werden, sie ist verdächtig", "Suspicion", null, "de")]
    [InlineData("Bin Wachtmeister. Ich prüfe 2 heute nacht, er ist böse", "Suspicion", Sheriff, "de")]
    [InlineData("Niemand sollte 2 hängen", "Vouch", null, "de")]
    [InlineData("2 bitte nicht", "Vouch", null, "de")]
    [InlineData("Alle sagen, ich bin böse", "Nothing", null, "de")]
    [InlineData("Es sind noch 2 Mörder übrig", "Nothing", null, "de")]
    [InlineData("Ich bin böse auf 2", "Mention", null, "de")]
    [InlineData("Ich habe 2 im Verdacht", "Suspicion", null, "de")]
    [InlineData("Ich glaube nicht, dass 2 böse ist", "Vouch", null, "de")]
    [InlineData("Ich bezweifle, dass 2 böse ist", "Vouch", null, "de")]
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
    [InlineData("2 says 3 is lying", "2 Mention")]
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
    [InlineData("I am the Constable, 2 and 3 is mafia", "2 Proof, 3 Proof")]
    [InlineData("I am the Constable. Innocent: 2. Evil: 3, 4.", "3 Proof, 4 Proof, 2 Vouch")]
    [InlineData("I am the Constable. 2: suspicious 3: innocent", "2 Proof, 3 Vouch")]
    [InlineData("I am the Constable, 3 is innocent, hang 2 or we lose", "2 Suspicion, 3 Vouch")]
    [InlineData("I am the Seer. 2, 3 or 4 is evil", "2 Suspicion, 3 Suspicion, 4 Suspicion")]
    [InlineData("I dreamt of 2, 3 and 4. One of them is wicked.", "2 Suspicion, 3 Suspicion, 4 Suspicion")]
    [InlineData("I am the Seer, 2 or 3 is good", "2 Mention")]
    [InlineData("I am the Seer. Bad vision: 2, 3, 4", "2 Suspicion, 3 Suspicion, 4 Suspicion")]
    [InlineData("I am the Constable. 2 was right about 3, he is evil", "2 Suspicion")]
    [InlineData("I am the Constable. 2 is evil and 3 knows it. He is Mafia", "2 Proof, 3 Suspicion")]
    [InlineData("I am the Constable. 2 says he is innocent", "2 Mention")]
    [InlineData("don't hang 2 hang 3", "3 Suspicion, 2 Vouch")]
    [InlineData("instead of 2 hang 3", "3 Suspicion")]
    [InlineData("I am the Constable. 3 is evil, sorry, I meant 2", "2 Proof")]
    [InlineData("2 says 3 is innocent, but I don't believe it", "2 Mention")]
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
    [InlineData(Sheriff, "Your target 2 seems suspicious!", "2 Proof")]
    [InlineData(Doctor, "N1 healed 3, 2 is suspicious", "2 Suspicion")]
    [InlineData(Lookout, "N1 on 4: visited by 2", "2 Proof")]
    [InlineData(Lookout, "N2 on 4: visited by 2", "2 News")]
    [InlineData(Lookout, "N1 I saw 2 at 4s", "2 Proof")]
    [InlineData(Lookout, "N1 2 visited 4, but he is the Doctor", "2 News")]
    [InlineData(Lookout, "I am the Watchman. N1, 4s visitors: 2", "2 Proof")]
    [InlineData(Sheriff, "4 is dead. He was evil. 2 is next", "2 Mention")]
    [InlineData(Lookout, "N1 4: 2, 3", "2 Suspicion, 3 Suspicion")]
    [InlineData(Lookout, "N1 watched 4: 2", "2 Proof")]
    [InlineData(Lookout, "2 is clean. Somebody visited 4", "2 Vouch")]
    [InlineData(Lookout, "N1 2 says that he visited 4", "2 News")]
    [InlineData(Doctor, "N1 2 visited 4", "2 Suspicion")]
    [InlineData(Medium, "4 told me 2 killed him", "2 Suspicion")]
    [InlineData(Medium, "2 killed him 4 4 says", "2 Suspicion")]
    [InlineData(Investigator, "N1 2 doctor/cutthroat, N2 3 medium/sweeper", "2 News 5, 3 News 5")]
    public void A_will_is_read_by_the_role_on_the_stone(int role, string line, string meaning)
    {
        using var rig = MatchRig.Cast([Sheriff, Godfather, Medium, Mayor]);
        var village = rig.Match.Village;
        village.Day = 4;
        (village.Seats[0].Death, village.Seats[3].Death) = (new() { Hour = 7, ShownRole = role }, new() { Hour = 3 });
        var remarks = Understanding.Of(line, village.Seats[0], village);
        Assert.Equal(meaning, string.Join(", ", remarks.Select(remark =>
            $"{remark.About!.Position + 1} {remark.Gist}{(remark.Choice.Count > 0 ? $" {remark.Choice.Count}" : "")}")));
    }

    [Theory, InlineData(Godfather, false), InlineData(Doctor, true)]
    public void A_liars_word_dies_with_them(int role, bool isTurncoat)
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, role, Lookout]);
        var (village, liar, other) = (rig.Match.Village, rig.Match.Village.Seats[2], rig.Match.Village.Seats[3]);
        liar.TraitorTo = isTurncoat ? Side.Mafia : null;
        var suspicions = new Suspicions(village, village.Seats[0], new(village));
        var before = suspicions[other];
        suspicions.Weigh(liar, new("", other, Gist.Proof) { Claim = Sheriff });
        Assert.NotEqual(before, suspicions[other], 0.1);
        liar.Death = new();
        suspicions.LearnFromDeath(liar, liar.Role);
        Assert.Equal(before, suspicions[other], 0.001);
    }

    [Fact]
    public void Whoever_has_corrected_a_mistake_is_not_blamed_for_it_by_the_grave()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Lookout]);
        var (speaker, accused) = (rig.Match.Village.Seats[0], rig.Match.Village.Seats[1]);
        var suspicions = new Suspicions(rig.Match.Village, rig.Match.Village.Seats[2], new(rig.Match.Village));
        var before = suspicions[speaker];
        suspicions.Weigh(speaker, new("", accused, Gist.Proof));
        suspicions.Weigh(speaker, new("", accused, Gist.Vouch));
        accused.Death = new();
        suspicions.LearnFromDeath(accused, accused.Role);
        Assert.Equal(before, suspicions[speaker], 0.001);
    }

    [Fact]
    public void Whoever_takes_an_accusation_back_is_forgiven_by_the_accused()
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor]);
        var (speaker, accused) = (rig.Match.Village.Seats[0], rig.Match.Village.Seats[1]);
        var suspicions = new Suspicions(rig.Match.Village, accused, new(rig.Match.Village));
        var before = suspicions[speaker];
        suspicions.Weigh(speaker, new("", accused, Gist.Proof));
        Assert.True(suspicions[speaker] > before + 1);
        suspicions.Weigh(speaker, new("", accused, Gist.Vouch));
        Assert.Equal(before, suspicions[speaker], 0.001);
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
}
