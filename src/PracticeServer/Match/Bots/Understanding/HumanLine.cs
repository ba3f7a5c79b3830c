namespace Hollowmere.PracticeServer;

/// <summary>What a human has said, cut into clauses.</summary>
sealed class HumanLine
{
    public HumanLine(string text, Seat speaker, Village village, Role? claimedBefore = null)
    {
        (Text, Speaker, Village) = (text, speaker, village);
        Clauses = Clause.Of(text, new(village, speaker));
        Named = [.. Clauses.SelectMany(clause => clause.Named).Distinct()];
        var telling = Clauses.FindAll(clause => !IsThanks(clause));
        ClaimedRole = Claim.In(telling, village.Rules, isOnTrial: village.OnTrial == speaker);
        Role = village.RoleOnTheStone(speaker) ?? ClaimedRole ?? claimedBefore;
    }

    public string Text { get; }
    public Seat Speaker { get; }
    public Village Village { get; }
    public List<Clause> Clauses { get; }

    /// <summary>The living whom it names.</summary>
    public List<Seat> Named { get; }

    public Role? ClaimedRole { get; }

    /// <summary>What the speaker says that they are, or of the dead what their stone says.</summary>
    public Role? Role { get; }

    /// <summary>"Lol"</summary>
    public bool SaysNothing => Clauses.Count == 0;

    /// <summary>
    /// "No, I mean 3" and "but he is innocent" correct what was said before. All else said of "him" may answer anybody: "no, he is".
    /// </summary>
    public bool IsObjection => Clauses is [{ IsObjection: true } first, ..] && (!first.Has(Sense.Them) || first.Has(Sense.Praise));

    /// <summary>"Sorry, 3 is evil", after "2 is evil", means that 2 is not. But "sorry, 3 is evil, too" takes nothing back.</summary>
    public bool IsCorrection => Clauses is [{ IsCorrection: true }, ..] && !Clauses.Exists(clause => clause.Has(Sense.Too));

    /// <summary>"Evil", "no, 3" and "I am the Constable" may go on where the last line has ended. "Vote!" urges the town on.</summary>
    public bool GoesOn => SaysNothing || FoundThemOut
        || (!Clauses[0].UrgesOn && (Clauses[0].RefersBack || IsObjection || ClaimedRole is not null));

    /// <summary>"I checked 2". Of a Constable "I went to 2" and "my target was 2" promise a result, too.</summary>
    public bool PromisesAResult => Clauses is [.., { Mood: Mood.Stated } last]
        && (last.PromisesAResult || (last.IsOwnDeed && new Evidence(this).IsFromASleuth));

    /// <summary>
    /// "I checked him, he is evil", "I am the Constable, he is evil" and "he was attacked": whoever was named last is meant, or stands
    /// trial.
    /// </summary>
    public bool FoundThemOut => Clauses.Exists(clause => clause.Has(Sense.Them)
        && (clause.TellsHow || clause.Has(Sense.Crime) || (ClaimedRole is not null && clause.Judges)));

    /// <summary>"He is evil", but not "you are evil" or "he is evil, 2".</summary>
    public bool JudgesThem => Clauses.Exists(clause => clause.Has(Sense.Them) && clause.Judges)
        && !Clauses.Exists(clause => clause.NamesAnybody) && !Says("hear.you");

    public bool HasQuestionMark => Text.Contains('?');

    public bool Says(string topic) => Phrases.Says(Text, Village.Setup.BotLines[topic]);

    public bool Says(Clause clause, string topic) => Phrases.Says(clause.Words, Village.Setup.BotLines[topic]);

    /// <summary>"3 tomorrow, hang him" can wait, but "3 checks me tomorrow, kill him" cannot.</summary>
    public bool CanWait(Seat? about)
    {
        return Clauses.Exists(clause => clause.Has(Sense.Later) && IsAboutThem(clause)
            && (clause.IsBareName || clause.Has(Sense.Against, Sense.For) || !Clauses.Exists(IsOrderForTonight)));

        bool IsOrderForTonight(Clause clause) => clause.Has(Sense.Against) && !clause.Has(Sense.Later) && IsAboutThem(clause);

        bool IsAboutThem(Clause clause) => clause.Named.Any() ? clause.Named.Contains(about) : clause.Has(Sense.Them);
    }

    /// <summary>"Thanks, Doctor!"</summary>
    bool IsThanks(Clause clause) => Says(clause, "hear.thanks") && !clause.Named.Any() && !clause.Has(Sense.Am, Sense.Here);
}
