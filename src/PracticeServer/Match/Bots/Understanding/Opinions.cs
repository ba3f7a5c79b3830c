namespace Hollowmere.PracticeServer;

/// <summary>"3 too" is the same as what was said before, whatever that was, and "not 3" the opposite.</summary>
enum View { Blame, Praise, Same, Opposite }

/// <param name="IsCharge">Whether the speaker calls for the rope, or for the league's knife.</param>
sealed record Opinion(Seat About, View View, bool IsCharge = false);

/// <summary>
/// Whom the speaker accuses or defends in one clause. Each word that judges somebody, or says what is to be done to them, is a verb here;
/// <see cref="Concern"/> finds whom it concerns.
/// </summary>
/// <param name="speaksForOthers">Whether what the speaker tells of others' words counts, as that of a Medium does.</param>
sealed class Opinions(Clause clause, Seat? topic, bool speaksForOthers)
{
    readonly List<Word> words = Word.Of(clause, topic);

    public IEnumerable<Opinion> All()
    {
        // "If we hang 2 we lose" is a plea.
        if (clause.Mood != Mood.Stated && !(clause.Mood == Mood.Supposed && clause.Has(Sense.Cost))) return [];
        if (!speaksForOthers) DropHearsay();
        var contrast = TakeContrast();
        var concern = new Concern(words, clause.Named.Any() || topic is null ? [] : [topic]);
        return [.. Verdicts(concern), .. Echoes(), .. contrast];
    }

    /// <summary>"2 says 3 is evil" is what 2 says.</summary>
    void DropHearsay()
    {
        var says = words.FindIndex(word => word.Sense == Sense.Hearsay);
        if (words.Take(says).LastOrDefault(word => word.Cue.IsPerson || IsAnother(word)) is not { } source || !IsAnother(source)) return;
        // "2 hasn't said a word"
        while (words[says - 1].IsNot) says--;
        words.RemoveRange(says, words.Count - says);

        static bool IsAnother(Word word) => word.Sense is Sense.Name or Sense.Them or Sense.Others or Sense.Role;
    }

    IEnumerable<Opinion> Verdicts(Concern concern)
    {
        var last = -1;
        foreach (var verb in concern.Verbs)
        {
            var isBlame = words[verb].Cue.IsEvil || words[verb].Cue.IsBlame
                || words[verb].Sense is Sense.Immune or Sense.Against or Sense.Its or Sense.Crime;
            var view = isBlame != IsDenied(verb, last + 1) ? View.Blame : View.Praise;
            foreach (var seat in concern.Of(verb)) yield return new(seat, view, words[verb].Sense == Sense.Against);
            last = verb;
        }
    }

    /// <summary>"2 isn't", "he isn't", "but 2 is", "2 too"</summary>
    IEnumerable<Opinion> Echoes() => words is [var first, .. var rest, var last]
        && (last.IsNot || last.Sense == Sense.Too || (clause.IsObjection && clause.Cues[^1].Sense == Sense.Is))
        && rest.TrueForAll(word => word.IsNot || word.Sense is Sense.Is or Sense.Plan)
            ? first.Who.Select(seat => new Opinion(seat, last.Sense == Sense.Too ? View.Same : View.Opposite)) : [];

    /// <summary>
    /// Takes 3 out of "hang 2, not 3" and "2 instead of 3", which calls for 2 without a verb. Of 3 in "I would rather hang 2 than 3"
    /// nothing is said.
    /// </summary>
    List<Opinion> TakeContrast()
    {
        var at = Enumerable.Range(0, words.Count)
            .FirstOrDefault(at => (words[at].IsNot || words[at].Sense == Sense.Than) && IsName(at + 1), -1);
        // "No 3 you are lying"
        if (words.Skip(at + 2).Any(word => word.Cue.IsEvil || word.Cue.IsBlame)) return [];
        // "Not 3 please", "not 3 he is the Doctor", but not "instead of 3 hang 2"
        var rest = words.Skip(at + 2).TakeWhile(word => word.Sense is not (Sense.Them or Sense.Its));
        if (at < 0 || !rest.All(word => word.Cue.SaysLittle || word.Sense == Sense.Plan)) return [];
        var (isDenied, other) = (words[at].IsNot, words[at + 1]);
        words.RemoveRange(at, 2);
        var wanted = words is [{ IsName: true } alone] ? alone.Who : [];
        return
        [
            .. wanted.Select(seat => new Opinion(seat, View.Blame, IsCharge: true)),
            .. isDenied ? other.Who.Select(seat => new Opinion(seat, View.Opposite)) : [],
        ];
    }

    /// <summary>"2 is not evil", "hang 2 and we lose", and in German "2 verdächtig ist er nicht"</summary>
    bool IsDenied(int verb, int from) =>
        (words[verb].Sense == Sense.Against && words.Skip(verb + 1).FirstOrDefault(word => !word.IsName)?.Sense == Sense.Cost)
        || Enumerable.Range(from, verb - from).Any(at => Denies(at) && !IsOfAnother(at, verb))
        || words.Skip(verb).Any(word => word.Sense == Sense.NotBehind);

    /// <summary>"No evil", but "no 2 is evil" only disagrees.</summary>
    bool Denies(int at) => words[at].IsNot && (words[at].Sense != Sense.No || !(IsName(at + 1) || words[at + 1].Sense == Sense.Them));

    /// <summary>"2 nothing 3 suspicious" denies nothing of 3, nor does "instead of 2 hang 3".</summary>
    bool IsOfAnother(int not, int verb) => (IsName(not - 1) && words[not..verb].Exists(word => word.IsName))
        || (words[verb].Sense == Sense.Against && IsName(not + 1) && words.Skip(verb).Any(word => word.IsName));

    bool IsName(int at) => words.ElementAtOrDefault(at) is { IsName: true };
}
