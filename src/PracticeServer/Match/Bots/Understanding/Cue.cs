namespace Hollowmere.PracticeServer;

/// <summary>What a word or phrase does in a line. <see cref="BotLines"/> lists the words for sense X under "word.X".</summary>
enum Sense
{
    Unknown, Comma, Stop, QuestionMark, Name, Role,

    /// <summary>As in "but he is innocent": parts clauses as a comma does, and takes back what was said before it.</summary>
    But,

    And, That,

    /// <summary><see cref="Asks"/> begins a question wherever it stands, <see cref="Opens"/> only as the first word.</summary>
    Asks, Opens,
    If,

    /// <summary>As the first word, both begin a question. A number before <see cref="Are"/> counts people: "2 are evil".</summary>
    Is, Are,

    /// <summary><see cref="Not"/> turns round what follows it, <see cref="NotBehind"/> also what stands before it.</summary>
    Not, NotBehind,

    /// <summary>"No evil" turns round what follows, but "no 2 is evil" only disagrees with somebody.</summary>
    No,

    /// <summary>As in "2 is evil, 3 too".</summary>
    Too,

    /// <summary>As in "I would rather hang 2 than 3": nothing is said of the name that follows.</summary>
    Than,

    /// <summary>As in "2, I meant 3": what follows takes the place of the last word of its kind.</summary>
    Meant,

    /// <summary>As in "wrong one" and "just kidding": what was said last does not hold.</summary>
    TakenBack,

    /// <summary>The speaker: as the doer, as the one it is done to, and before what they say that they are.</summary>
    I, Me, Am,

    /// <summary>Whoever was named last, and people whom nobody names.</summary>
    Them, Others,

    /// <summary>
    /// What somebody is or does. "Evil" is said by whoever confesses, too. <see cref="Deceit"/> is blame that no check finds out, as in "2
    /// is lying".
    /// </summary>
    Evil, Blame, Deceit, Praise,

    /// <summary>As in "2 is ok". Before more words, and at the beginning of a line, it says nothing.</summary>
    Okay,

    /// <summary>What a speaker wants done to somebody, or does for them.</summary>
    Against, For,

    /// <summary>What would come of it, as in "hang 2 and we lose".</summary>
    Cost,

    /// <summary>As in "believe 2" and "it is 2". They count only if nothing more is said after the name.</summary>
    Believe, Its,

    /// <summary>
    /// What a Doctor or Bodyguard does for anybody, good or evil. It speaks for nobody, but whoever was rescued is no killer.
    /// </summary>
    Care,

    /// <summary>What has been done to somebody, and "was" and "by", which tell who did it.</summary>
    Rescue, Crime, Suffered, By,

    /// <summary>As in "2 says": the rest is what somebody else says.</summary>
    Hearsay,

    /// <summary>What somebody has seen or found out, unless it is still planned.</summary>
    Saw, Proof, Plan,

    /// <summary>As in "the Doctor is dead" and "there is only one Doctor": speaks against another's claim to the role.</summary>
    Disputes,

    /// <summary>Who was at whose house, as in "2 visited 3".</summary>
    Call,

    /// <summary>Has withstood an attack: that is blame and proof in one.</summary>
    Immune,

    /// <summary>A plan that can wait for another night.</summary>
    Later,

    /// <summary>As in "Doctor here".</summary>
    Here,

    /// <summary>In "night 2", "there are 2 killers" and "2 votes" the number is no seat.</summary>
    Date, Count, Counted,

    /// <summary>Says nothing, and is nobody's name. A <see cref="Clause"/> leaves it out.</summary>
    Small,
}

/// <summary>One word or phrase of a line, as bots know it.</summary>
sealed record Cue(Sense Sense, Seat? Seat = null, Role? Role = null)
{
    public string Text { get; init; } = "";

    public bool IsPerson => Sense is Sense.Name or Sense.I or Sense.Me or Sense.Am;

    public bool OpensAQuestion => Sense is Sense.Opens or Sense.Is or Sense.Are;

    /// <summary>"I mean", "wrong one"</summary>
    public bool IsCorrection => Sense is Sense.Meant or Sense.TakenBack;

    public bool IsNot => Sense is Sense.Not or Sense.NotBehind or Sense.No;

    /// <summary>The roles of which somebody has one, if not all of them are evil.</summary>
    public IReadOnlyList<int> Choice { get; init; } = [];

    public bool SaysLittle => IsNot || Sense is Sense.Name or Sense.I or Sense.And or Sense.Too;

    public bool IsEvil => Sense == Sense.Evil || (Role is not null && Sides.Of(Role).IsEvil());

    public bool IsBlame => Sense is Sense.Blame or Sense.Deceit;

    public bool IsVerdict => IsEvil || IsBlame || Sense == Sense.Praise;
}
