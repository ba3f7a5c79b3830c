using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>What a bot believes after a human has said several lines.</summary>
public class BotConversationTests
{
    /// <summary>"w" before a line whispers it to somebody else, and "trial 3" puts 3 on trial.</summary>
    [Theory]
    // What they have claimed holds, but not for what no check finds out.
    [InlineData("im constable / 4 sus", "4 evil")]
    [InlineData("4 sus", "4 hunch")]
    [InlineData("im constable / im doctor / 4 sus", "4 hunch")]
    [InlineData("w im constable / 4 sus", "4 hunch")]
    [InlineData("im constable / 3 is making this up", "3 hunch")]
    [InlineData("im constable / i suspect 3 is mafia", "3 hunch")]
    [InlineData("im watchman / 3 visited 6", "3 evil")]
    [InlineData("im watchman / watched 6 / 3 came", "3 evil")]
    [InlineData("im watchman / watched 6, saw 3", "3 evil")]
    [InlineData("bin wachtmeister / 4 böse", "4 evil", "de")]
    [InlineData("bin wachtmeister / 3 verarscht uns", "3 hunch", "de")]
    // A line goes on where the last one has ended.
    [InlineData("i checked 3 / lol / mafia", "3 evil")]
    [InlineData("i checked 3 / mafia, 4 next", "3 evil")]
    [InlineData("i checked 3 last nite / hes clean", "3 good")]
    [InlineData("i checked 3 / he was innocent", "3 good")]
    [InlineData("im constable, i checked 3 / its evil", "3 evil")]
    [InlineData("i checked 3 / 3 is evil", "3 evil")]
    [InlineData("im constable / 3 / ok", "3 good")]
    [InlineData("im constable / i went to 3 last night / sus", "3 evil")]
    [InlineData("im constable, 3 is inoccnt / innocent*", "3 good")]
    [InlineData("im watchman / i was at 6 / 3 came", "3 evil")]
    [InlineData("im doctor / healed 3 / he was attacked", "3 good")]
    [InlineData("im constable, 3 sus / 4 too", "3 evil, 4 evil")]
    [InlineData("3 is evil / i checked him", "3 evil")]
    [InlineData("3 was suspicious / i checked him / hes innocent", "3 good")]
    [InlineData("im constable, 3 was sus so i checked him, hes innocent", "3 good")]
    [InlineData("3 is evil / im constable", "3 evil")]
    [InlineData("ich hab 3 geprüft / ist mafia", "3 evil", "de")]
    // The last word on somebody counts.
    [InlineData("im constable, 3 is evil / no, 4", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry, i meant 4", "4 evil")]
    [InlineData("im constable, 3 is evil / not 3, i meant 4", "4 evil")]
    [InlineData("im constable, 3 is evil / sry 4 not 3", "4 evil")]
    [InlineData("im constable, 3 is evil / sry 4 no not 3", "4 evil")]
    [InlineData("im constable, 3 is evil / no wait / 4", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry, 4 is evil", "4 evil")]
    [InlineData("im constable, 3 is evil / wrong one / 4", "4 evil")]
    [InlineData("im constable, 3 is evil / wrong one, 4 is evil", "4 evil")]
    [InlineData("im constable, 3 is evil / ok no, 4 lol", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry its 4", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry, wrong one, 4", "4 evil")]
    [InlineData("im constable, 3 is evil / hey no wait! / ok, 4 guys", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry, 3 is innocent", "3 good")]
    [InlineData("im constable, 3 is evil / oops hes innocent", "3 good")]
    [InlineData("bin wachtmeister, 3 ist böse / nein die 4", "4 evil", "de")]
    [InlineData("bin wachtmeister, 3 ist böse / sorry, 3 ist unschuldig", "3 good", "de")]
    // Only the last is taken back.
    [InlineData("im constable, 3 is evil / wrong one!", "")]
    [InlineData("im constable, 4 is evil / 3 is evil / wrong one", "4 evil")]
    [InlineData("im constable, 3 sus / 4 too / wrong one!", "3 evil")]
    [InlineData("i checked 3 / mafia / scratch that / i checked 4 / mafia", "4 evil")]
    [InlineData("3 is evil / hang 3 / i was wrong about 3", "")]
    [InlineData("3 ist böse / falsche nummer", "", "de")]
    // Who is contradicted keeps to what they have found out.
    [InlineData("im constable, 3 is evil / no, 4 is lying", "3 evil, 4 hunch")]
    [InlineData("im constable, 3 is evil / no 4 ur lying", "3 evil, 4 hunch")]
    [InlineData("im constable, 3 is evil / no 4, trust me", "3 evil")]
    [InlineData("im constable, 3 is evil / you vote the wrong one", "3 evil")]
    [InlineData("im constable, 3 is evil / 4 thats wrong", "3 evil")]
    [InlineData("im constable, 3 is evil / no, 4, i am the constable", "3 evil")]
    [InlineData("im constable, 3 is evil / no, 4 is not the constable", "3 evil, 4 hunch")]
    [InlineData("im constable, 3 is evil / sorry, 4 is evil, too", "3 evil, 4 evil")]
    [InlineData("im constable, 3 is evil / actually lets hang 4 first", "3 evil, 4 hunch")]
    [InlineData("im constable, 3 is innocent / no, hes lying", "3 good")]
    [InlineData("im constable, 3 is innocent / im the real constable, hes lying", "3 good")]
    [InlineData("im constable, 3 is innocent / not 4", "3 good, 4 good")]
    [InlineData("im constable, 3 is innocent / 4 isnt", "3 good")]
    [InlineData("im constable, 3 is innocent / you are lying", "3 good")]
    [InlineData("im constable, 3 is innocent / 4 is lying", "3 good, 4 hunch")]
    [InlineData("im investigator, 3 is doctor, witch or cutthroat / got attacked, doc healed me", "")]
    [InlineData("thanks 3 / hang him", "")]
    [InlineData("im constable, 3 is evil / 4 is evil, too", "3 evil, 4 evil")]
    [InlineData("im constable, 3 is evil / im not kidding", "3 evil")]
    [InlineData("bin wachtmeister, 3 ist böse / nein, 4", "4 evil", "de")]
    [InlineData("bin wachtmeister, 3 ist böse / nein 4, ich bin der wachtmeister", "3 evil", "de")]
    [InlineData("bin wachtmeister, 3 ist böse / nein 4, ich lüge nicht", "3 evil", "de")]
    // Whoever stands trial is "he", and what was said of them before can still be corrected.
    [InlineData("trial 3 / im constable, hes mafia", "3 evil")]
    [InlineData("im constable / trial 3 / hes mafia", "3 evil")]
    [InlineData("im constable, 3 is evil / trial 3 / hes innocent", "3 good")]
    [InlineData("im constable / trial 4 / i checked 3 / hes mafia", "3 evil")]
    [InlineData("im constable, 3 is evil / trial 3 / good, you are safe", "3 evil")]
    [InlineData("im constable / trial 3 / i checked him, hes innocent", "3 good")]
    [InlineData("trial 3 / im constable / i checked him / sus", "3 evil")]
    [InlineData("i checked 3 / trial 1 / mafia", "3 evil")]
    [InlineData("im constable / trial 3 / guilty", "")]
    [InlineData("im constable / trial 3 / sorry, guilty", "")]
    [InlineData("im constable, 3 is evil / trial 3 / wrong one!", "")]
    [InlineData("im constable, 3 is evil / trial 4 / wrong one!", "3 evil")]
    public void A_conversation_is_followed_and_not_single_lines(string talk, string believed, string language = "en") =>
        Assert.Equal(believed, Beliefs(talk, language));

    /// <summary>Whoever urges the town on, or answers somebody else, speaks neither for nor against those whom they have named before.</summary>
    [Theory]
    [InlineData("en",
        "im constable, 3 is evil|im constable, 3 is innocent|im doctor, healed 3|im watchman, nobody visited 3|blocked 3 last night|3 your role?",
        "vote pls|good|ok|hes not|yes he is|no, he is|you got the wrong one|hes lying|liar|guilty|i dont trust him|sounds legit|hi mafia|misclick sry|i saw that whisper")]
    [InlineData("de",
        "bin wachtmeister, 3 ist böse|bin wachtmeister, 3 ist unschuldig|bin doktor, hab 3 geheilt|bei 3 war keiner|3 deine rolle?",
        "stimmt ab|gut|ok|er nicht|er lügt|schuldig|klingt gut|viel spaß|hallo mafia|verklickt sry|nein doch nicht so")]
    public void What_is_said_in_passing_changes_nothing(string language, string findings, string remarks) =>
        Assert.Empty(from finding in findings.Split('|')
                     from remark in remarks.Split('|')
                     let believed = Beliefs($"{finding} / {remark}", language)
                     where believed != Beliefs(finding, language)
                     select $"{finding} / {remark}: {believed}");

    static string Beliefs(string talk, string language)
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Godfather, Lookout, Medium, Jailor, Spy],
            setup => setup with { BotLines = BotLines.Load(language) });
        var village = rig.Match.Village;
        village.Seats[5].Death = new() { Hour = 2 * (village.Day - 1) + 1 };
        var speech = new BotSpeech(village, (_, _) => { });
        var minds = village.Seats.Skip(1).Select(seat => new BotMind(seat, village, speech, new(village), _ => { })).ToList();
        var conversation = new BotConversation(village, speech, new(village, minds.ConvertAll(mind => new Bot(mind, rig.Match.Court))));
        var opinions = minds[0].Suspicions;
        var before = village.Seats.Select(seat => opinions[seat]).ToList();

        foreach (var line in talk.Split(" / "))
            if (line.StartsWith("trial ")) village.OnTrial = village.Seats[line[^1] - '1'];
            else conversation.Relay(line.StartsWith("w ")
                ? new(village.Seats[0], line[2..], [village.Seats[6]]) : new(village.Seats[0], line, village.Seats));

        var changes = village.Seats.Skip(2).Select(seat => (opinions[seat] - before[seat.Position]) switch
        {
            > 1.3 => $"{seat.Position + 1} evil",
            > 0.1 => $"{seat.Position + 1} hunch",
            < -0.5 => $"{seat.Position + 1} good",
            _ => null,
        });
        return string.Join(", ", changes.OfType<string>());
    }
}
