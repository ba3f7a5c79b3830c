namespace Hollowmere.PracticeServer;

/// <summary>
/// What a player's line asks of the bots at the party's table. "I am not ready yet" and "Where did Ben go?" ask for nothing, but "May I
/// invite?" and "Another game?" do.
/// </summary>
sealed class PartyOrders
{
    readonly BotLines lines;
    readonly List<Clause> orders = [];

    public PartyOrders(string line, BotLines lines)
    {
        this.lines = lines;
        var isQuestion = false;
        // The host puts the words in quotes when it explains them, so players may do so too.
        foreach (var clause in Clause.Of(line.Trim('"', '“', '”', '„'), Vocabulary.Of(lines)))
        {
            isQuestion = clause.Cues[0].Sense is Sense.Asks or Sense.Opens or Sense.If || (isQuestion && clause.Mood == Mood.Asked);
            var isOrder = !isQuestion || Phrases.Says(clause.Text, lines["hear.party.request"]);
            if (isOrder && !clause.Has(Sense.Not, Sense.NotBehind)) orders.Add(clause);
        }
    }

    /// <summary>"Go" comes first in an order; Ben had to go.</summary>
    public bool ToStart => Say("hear.party.start") || orders.Exists(order =>
        lines["hear.party.go"].Any(word => Phrases.Plain(order.Text).StartsWith(Phrases.Plain(word), StringComparison.Ordinal)));

    /// <summary>Not if it is the player who has to leave.</summary>
    public bool ToLeave => orders.Exists(order => !order.Has(Sense.I) && Phrases.Says(order.Text, lines["hear.party.leave"]));

    /// <summary>In a friend's letter, where "A party?" is enough.</summary>
    public static bool WantsAParty(string letter, BotLines lines) => Clause.Of(letter, Vocabulary.Of(lines))
        .Exists(clause => !clause.Has(Sense.Not, Sense.NotBehind) && Phrases.Says(clause.Text, lines["hear.party"]));

    public bool Say(string topic) => orders.Exists(order => Phrases.Says(order.Text, lines[topic]));
}
