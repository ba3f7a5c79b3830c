namespace Hollowmere.PracticeServer;

/// <summary>What a line means to those who hear it. A new question is also named in <see cref="Remark.IsQuestion"/>.</summary>
enum Gist
{
    Nothing, Greeting, Mention, Question, Suspicion, Proof, Vouch, Oddity,

    /// <summary>A finding that speaks neither for nor against them.</summary>
    News,

    AsksAdvice, AsksWhom, AsksKiller, AsksSight, AsksWhy,

    /// <summary>Asks what others think of whom it is about.</summary>
    AsksOpinion,

    /// <summary>The speaker no longer says what they have said of them.</summary>
    TakenBack,
}

/// <summary>Something said, as bots understand it.</summary>
/// <param name="Topic">The section of <see cref="BotLines"/> that has the words for it; empty for a human's line.</param>
sealed record Remark(string Topic, Seat? About = null, Gist Gist = Gist.Nothing)
{
    public bool IsQuestion => Gist is Gist.Question or Gist.AsksAdvice or Gist.AsksWhom or Gist.AsksKiller or Gist.AsksSight
        or Gist.AsksWhy or Gist.AsksOpinion;

    /// <summary>A human wants them on trial, or dead, by word or vote, and does not only think ill of them.</summary>
    public bool IsCharge { get; init; }

    /// <summary>Nothing was said but their name: by day that calls them, and at night a league's "7" asks for their death.</summary>
    public bool IsCall { get; init; }

    /// <summary>Whether it accuses or clears somebody.</summary>
    public bool IsVerdict => Gist is Gist.Proof or Gist.Suspicion or Gist.Vouch;

    public bool SaysTheSameAs(Remark other) =>
        (About, Gist, IsCharge, Disputed, Choice.Count) == (other.About, other.Gist, other.IsCharge, other.Disputed, other.Choice.Count);

    public bool SpeaksFor => Gist == Gist.Vouch;

    public bool Contradicts(Remark other) => About == other.About && IsVerdict && other.IsVerdict && SpeaksFor != other.SpeaksFor;

    /// <summary>Whether it tells anything of them that others can weigh.</summary>
    public bool IsFinding => IsVerdict || Choice.Count > 0;

    /// <summary>What a human wants done about them is for tomorrow, or later.</summary>
    public bool CanWait { get; init; }

    /// <summary>The role that the speaker says is theirs.</summary>
    public int? Claim { get; init; }

    /// <summary>The role that, by this line, somebody else cannot have.</summary>
    public int? Disputed { get; init; }

    /// <summary>The roles of which, by a human's clue, they have one.</summary>
    public IReadOnlyList<int> Choice { get; init; } = [];

    /// <summary>The one listener, if it is a whisper.</summary>
    public Seat? WhisperedTo { get; init; }

    /// <summary>What stands for {what} in the line.</summary>
    public string What { get; init; } = "";
}
