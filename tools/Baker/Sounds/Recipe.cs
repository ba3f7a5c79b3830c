namespace Hollowmere.Baker;

/// <summary>One sound as it is written down: a heading ("= Sound/Game/DayMusic tempo 96 beats 3 loop") and its lines.</summary>
sealed record Recipe(RecipeLine Heading, List<RecipeLine> Lines)
{
    public string Name => Heading.Head[1];
    public bool Loops => Heading.Head.Contains("loop");
    public double Tempo => Heading.Option("tempo") ?? 60;
    public bool IsTune => BeatsABar is not null;
    public double? BeatsABar => Heading.Option("beats");
    public double? Seconds => Heading.Option("seconds");

    /// <summary>Tunes, which have bars, stand a little behind effects, and in a larger room.</summary>
    public double Loudness => (IsTune ? -21 : -19) + (Heading.Option("level") ?? 0);

    public double Room => Heading.Option("room") ?? (IsTune ? 55 : 25);

    public static List<Recipe> ReadAll(string source, string[] text)
    {
        List<Recipe> recipes = [];
        foreach (var (index, written) in text.Index().Where(each => each.Item.Trim() is not ("" or ['#', ..])))
        {
            var halves = written.Split(": ", 2);
            var line = new RecipeLine(source, index + 1, Words(halves[0]), Words(halves.ElementAtOrDefault(1) ?? ""));
            if (line.Head is ["=", _, ..]) recipes.Add(new(line, []));
            else if (recipes.Count > 0) recipes[^1].Lines.Add(line);
            else throw new InvalidDataException($"{line.Place}: A sound begins with \"= Sound/Its/Name\".");
        }
        return recipes;
    }

    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}

/// <summary>"harp -6 on 3: 1 5 8": before the colon who plays and how loud, after it what.</summary>
sealed record RecipeLine(string File, int Number, string[] Head, string[] Body)
{
    public string Word => Head[0];
    public string Place => $"{File}({Number})";

    /// <summary>Decibels above or below the other lines.</summary>
    public double Level => Numbers(Head, Word).FirstOrDefault();

    public double? Option(string name) => Numbers(Head, name) is [var value, ..] ? value : null;

    /// <summary>The numbers that follow a word of the body, or else the usual ones.</summary>
    public double[] Values(string name, params double[] usual) => Numbers(Body, name) is [_, ..] given ? given : usual;

    /// <summary>Chance that is the same at every baking, and wherever the line is moved.</summary>
    public Random NewRandom() => new(string.Concat(Body).Aggregate(0, (seed, letter) => unchecked(seed * 31 + letter)));

    static double[] Numbers(string[] words, string name) =>
        [.. words.SkipWhile(word => word != name).Skip(1).TakeWhile(word => double.TryParse(word, out _)).Select(double.Parse)];
}
