using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>What a bot believes after a human has said several lines. "w" before a line whispers it to somebody else.</summary>
public class BotConversationTests
{
    [Theory]
    // What they have claimed holds.
    [InlineData("im constable / 4 sus", "4 evil")]
    [InlineData("4 sus", "4 hunch")]
    [InlineData("im constable / im doctor / 4 sus", "4 hunch")]
    [InlineData("w im constable / 4 sus", "4 hunch")]
    [InlineData("im watchman / 3 visited 6", "3 evil")]
    [InlineData("im watchman / watched 6 / 3 came", "3 evil")]
    // A line goes on where the last one has ended.
    [InlineData("i checked 3 / lol / mafia", "3 evil")]
    [InlineData("i checked 3 / mafia, 4 next", "3 evil")]
    [InlineData("im constable / 3 / ok", "3 good")]
    [InlineData("im constable, 3 sus / 4 too", "3 evil, 4 evil")]
    [InlineData("3 whats your role? / hes lying", "3 hunch")]
    [InlineData("im constable, 3 is innocent / you are lying", "3 good")]
    [InlineData("im constable, 3 is innocent / 4 is lying", "3 good, 4 hunch")]
    [InlineData("im constable, 3 is innocent / no, hes lying", "3 good")]
    [InlineData("im constable, 3 is innocent / not 4", "3 good, 4 good")]
    [InlineData("im investigator, 3 is doctor, witch or cutthroat / got attacked, doc healed me", "")]
    [InlineData("thanks 3 / hang him", "")]
    // The last word on somebody counts.
    [InlineData("im constable, 3 is evil / no, 4", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry, i meant 4", "4 evil")]
    [InlineData("im constable, 3 is evil / no wait / 4", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry, 4 is evil", "4 evil")]
    [InlineData("im constable, 3 is evil / 4 is evil, too", "3 evil, 4 evil")]
    [InlineData("im constable, 3 is evil / im not kidding", "3 evil")]
    [InlineData("im constable, 3 is evil / wrong one / 4", "4 evil")]
    [InlineData("im constable, 3 is evil / wrong one!", "")]
    [InlineData("im constable, 3 is evil / ok no, 4 lol", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry its 4", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry, wrong one, 4", "4 evil")]
    [InlineData("im constable, 3 is evil / hey no wait! / ok, 4 guys", "4 evil")]
    [InlineData("im constable, 3 is evil / sorry, 3 is innocent", "3 good")]
    [InlineData("im constable, 3 is evil / oops hes innocent", "3 good")]
    [InlineData("im constable, 4 is evil / 3 is evil / wrong one", "4 evil")]
    [InlineData("3 is evil / hang 3 / i was wrong about 3", "")]
    [InlineData("bin wachtmeister / 4 böse", "4 evil", "de")]
    [InlineData("ich hab 3 geprüft / ist mafia", "3 evil", "de")]
    [InlineData("bin wachtmeister, 3 ist böse / nein, 4", "4 evil", "de")]
    [InlineData("bin wachtmeister, 3 ist böse / nein die 4", "4 evil", "de")]
    [InlineData("bin wachtmeister, 3 ist böse / sorry, 3 ist unschuldig", "3 good", "de")]
    [InlineData("3 ist böse / falsche nummer", "", "de")]
    public void A_conversation_is_followed_and_not_single_lines(string talk, string believed, string language = "en")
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
            conversation.Relay(line.StartsWith("w ")
                ? new(village.Seats[0], line[2..], [village.Seats[6]]) : new(village.Seats[0], line, village.Seats));

        var changes = village.Seats.Skip(2).Select(seat => (opinions[seat] - before[seat.Position]) switch
        {
            > 1.3 => $"{seat.Position + 1} evil",
            > 0.1 => $"{seat.Position + 1} hunch",
            < -0.5 => $"{seat.Position + 1} good",
            _ => null,
        });
        Assert.Equal(believed, string.Join(", ", changes.OfType<string>()));
    }
}
