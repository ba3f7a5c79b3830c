namespace Hollowmere.PracticeServer;

/// <summary>What a human has said, cut into clauses.</summary>
sealed class HumanLine
{
    public HumanLine(string text, Seat speaker, Village village, Role? claimedBefore = null)
    {
        (Text, Speaker, Village) = (text, speaker, village);
        Clauses = Clause.Of(text, new(village, speaker));
        Named = [.. Clauses.SelectMany(clause => clause.Named).Distinct()];
        var telling = Clauses.FindAll(clause => SaysAnything(clause) && !IsThanks(clause));
        ClaimedRole = Claim.In(telling, village.Rules, isOnTrial: village.OnTrial == speaker);
        Role = village.RoleOnTheStone(speaker) ?? ClaimedRole ?? claimedBefore;
    }

    public string Text { get; }
    public Seat Speaker { get; }
    public Village Village { get; }
    public List<Clause> Clauses { get; }

    /// <summary>The living whom it names.</summary>
    public List<Seat> Named { get; }

    public bool MentionsAnybody => Clauses.Exists(clause => clause.Cues.Any(cue => cue.Seat is not null));

    public Role? ClaimedRole { get; }

    /// <summary>What the speaker says that they are, or of the dead what their stone says.</summary>
    public Role? Role { get; }

    /// <summary>"Sorry, 3 is evil", after "2 is evil": 2 is not, then. But "sorry, 3 is evil, too" takes nothing back.</summary>
    public bool MeansAnother => Beginning is { IsCorrection: true } && !Beginning.Has(Sense.Too);

    /// <summary>"No, I mean 3" and "but he is innocent" correct what was said before. "No, he is lying" may answer anybody.</summary>
    public bool IsObjection => Beginning is { IsObjection: true }
        && !(Beginning.Has(Sense.Them) && Beginning.Cues.Any(cue => cue.IsEvil || cue.Sense == Sense.Blame));

    /// <summary>"He is evil", "liar", "3 too", "not 3", "3 came", "I checked": only what was said before tells what it means.</summary>
    public bool RefersBack => Beginning is not null
        && (Beginning.Has(Sense.Them, Sense.Too, Sense.Call) || Beginning.Cues[^1].IsNot || Clause.BeginsWithAVerdict(Beginning.Cues)
            || Testimony.TellsHow(Beginning));

    /// <summary>"Lol"</summary>
    public bool SaysNothing => Beginning is null;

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

    /// <summary>The first clause that says anything.</summary>
    Clause? Beginning => Clauses.Find(SaysAnything);

    static bool SaysAnything(Clause clause) => clause.Cues.Any(cue => cue.Sense != Sense.Small);

    /// <summary>"Thanks, Doctor!"</summary>
    bool IsThanks(Clause clause) => Says(clause, "hear.thanks") && !clause.Named.Any() && !clause.Has(Sense.Am, Sense.Here);
}
