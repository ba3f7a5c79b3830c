namespace Hollowmere.PracticeServer;

/// <summary>
/// What a player's line asks of the bots at the party's table. "I am not ready yet" and "Where did Ben go?" ask for nothing, but "May I
/// invite?" and "Another game?" do.
/// </summary>
sealed class PartyOrders
{
    readonly BotLines lines;
    readonly List<Clause> orders = [];
    readonly bool asksToWait;

    public PartyOrders(string line, BotLines lines)
    {
        (this.lines, asksToWait) = (lines, Phrases.Says(line, lines["hear.party.wait"]));
        var isQuestion = false;
        // The host puts the words in quotes when it explains them, so players may do so too.
        foreach (var clause in Clause.Of(line.Trim('"', '“', '”', '„'), Vocabulary.Of(lines)))
        {
            isQuestion = clause.Cues[0] is { OpensAQuestion: true } or { Sense: Sense.Asks or Sense.If }
                || (isQuestion && clause.Mood == Mood.Asked);
            var isOrder = !isQuestion || Phrases.Says(clause.Words, lines["hear.party.request"]);
            if (isOrder && !clause.Cues.Any(cue => cue.IsNot)) orders.Add(clause);
        }
    }

    /// <summary>
    /// The bots are told to start. "Go" counts only at the beginning, as in "ok, go", but not in "Ben had to go". "Start when Ben is here"
    /// is no order yet.
    /// </summary>
    public bool ToStart => !asksToWait && (Say("hear.party.start") || orders.Exists(order =>
        Phrases.Says(order.Cues[0].Text, lines["hear.party.go"])));

    /// <summary>The bots are told to leave. "I have to leave" is no such order.</summary>
    public bool ToLeave => orders.Exists(order => !order.Has(Sense.I) && Phrases.Says(order.Words, lines["hear.party.leave"]));

    /// <summary>Whether a friend's letter asks the bot to a party. "A party?" is enough there.</summary>
    public static bool WantsAParty(string letter, BotLines lines) => Clause.Of(letter, Vocabulary.Of(lines))
        .Exists(clause => !clause.Cues.Any(cue => cue.IsNot) && Phrases.Says(clause.Words, lines["hear.party"]));

    public bool Say(string topic) => orders.Exists(order => Phrases.Says(order.Words, lines[topic]));
}
