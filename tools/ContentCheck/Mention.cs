/*
 * Collects the names by which code, markup and data ask for texts, files, sounds, movies and
 * icons, so that they can be compared with what exists. AllIn joins two paths: InCode searches
 * source lines with Literal and writes out their variants through Spellings, while InData reads
 * the attributes and text of XML elements. Where the place itself does not tell the kind, KindOf
 * decides it by Shape, and what fits no kind is dropped. IsAmong then looks a collected name up in
 * a set of existing ones.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Hollowmere.ContentCheck;

/// <summary>
/// KindOf looks up a group of Shape under each member's name, so a member and its group have to be
/// renamed together.
/// </summary>
enum Named { Key, File, Sound, Movie, Icon }

/// <summary>A name in code or data. Where the code puts it together, "*" stands for the part that varies.</summary>
sealed partial record Mention(string File, int Line, Named Kind, string Name)
{
    /// <summary>
    /// Five directions times two gaits make ten names, from "TopIdle" to "BottomWalking". It has to
    /// stand above MoviesOf, since static fields are filled in the order of the text and MoviesOf
    /// spreads it.
    /// </summary>
    static readonly string[] Walks =
        [.. from face in (string[])["Top", "TopRight", "Right", "BottomRight", "Bottom"]
            from gait in (string[])["Idle", "Walking"] select face + gait];

    /// <summary>The movies that the folder in an item's "File" must hold.</summary>
    static readonly Dictionary<string, string[]> MoviesOf = new()
    {
        ["Characters"] = [.. Walks, "Dead", .. Enum.GetNames<DeathAnimation>()],
        ["Pets"] = [.. Walks, "Hanging"],
        ["Taunts"] = ["Taunt"],
        ["CustomizationCharacters"] = ["TopIdle"],
        ["CustomizationPets"] = ["TopIdle"],
        ["ShopTaunts"] = ["Preview", "FullPreview"],
    };

    /// <summary>
    /// Nothing is read until the result is enumerated, and a second enumeration reads the source
    /// lines again.
    /// </summary>
    public static IEnumerable<Mention> AllIn(Checkout checkout) =>
        checkout.Files("src", "*.cs").Concat(checkout.Files("src", "*.axaml")).SelectMany(file => InCode(checkout, file))
            .Concat(((string[])["content/data", "content/baked", "content/shipped"]).SelectMany(folder => checkout.Files(folder, "*.xml"))
                .SelectMany(file => checkout.Elements(file)
                    .SelectMany(one => InData(one.Element).Select(it => new Mention(file, one.Line, it.Kind, it.Name)))));

    /// <summary>A name with "*" needs one match at least.</summary>
    public bool IsAmong(HashSet<string> names, string ending = "")
    {
        if (!Name.Contains('*')) return names.Contains(Name + ending);
        // Escaping comes first, so that dots and the like stay literal and only the escaped star
        // becomes ".*": "GUI_*_DAY" turns into "^GUI_.*_DAY$".
        var family = new Regex($"^{Regex.Escape(Name + ending).Replace(@"\*", ".*")}$");
        return names.Any(family.IsMatch);
    }

    /// <summary>
    /// A literal followed by "+" on its line gets a star, and so does one that ends in "_" or "/"
    /// unless it is an icon: both "GUI_ROLE_" + id and a bare "GUI_ROLE_" become "GUI_ROLE_*".
    /// Index counts from zero, hence the + 1 for the line.
    /// </summary>
    static IEnumerable<Mention> InCode(Checkout checkout, string file) =>
        from line in System.IO.File.ReadLines(checkout.PathOf(file)).Index()
        where !Comment().IsMatch(line.Item)
        from found in Literal().Matches(line.Item)
        from spelt in Spellings(found.Groups["name"].Value)
        let name = spelt + (found.Groups["goesOn"].Success ? "*" : "")
        let kind = found.Groups["glyph"].Success && char.IsLetter(name[0]) ? Named.Icon : KindOf(name)
        where kind is not null
        select new Mention(file, line.Index + 1, kind.Value, kind != Named.Icon && name[^1] is '_' or '/' ? name + "*" : name);

    /// <summary>"GUI_{id}_{(isNight ? "NIGHT" : "DAY")}" asks for both "GUI_*_NIGHT" and "GUI_*_DAY".</summary>
    static IEnumerable<string> Spellings(string name) => Choice().Match(name) is { Success: true } choice
        ? choice.Groups["text"].Captures.SelectMany(text => Spellings(name.Replace(choice.Value, text.Value)))
        : [Hole().Replace(name, "*")];

    static IEnumerable<(Named Kind, string Name)> InData(XElement element)
    {
        // These attributes tell the kind by themselves, so their values bypass Shape, and a key
        // with an unusual beginning is still collected.
        if (element.AttributeText("l10n") is { Length: > 0 } key) yield return (Named.Key, key);
        if (element.Name == "Limit" && element.AttributeText("description") is { Length: > 0 } why) yield return (Named.Key, why);
        if (element.AttributeText("icon") is { Length: > 0 } icon) yield return (Named.Icon, icon);
        // The value of an element with children is all their text run together, which would make
        // up names that nobody wrote.
        if (element.HasElements || element.Value is not { Length: > 0 } text) yield break;
        // The element's name goes before the shape of its text. A File with the text "cat", two
        // levels below Pets, yields eleven movies, "cat/TopIdle" to "cat/Hanging".
        if (element.Name.LocalName is "Icon" or "icon" or "points") yield return (Named.Icon, text);
        else if (element.Name == "File" && MoviesOf.TryGetValue($"{element.Parent?.Parent?.Name}", out var movies))
            foreach (var movie in movies) yield return (Named.Movie, $"{text}/{movie}");
        else if (KindOf(Hole().Replace(text, "*")) is { } kind) yield return (kind, Hole().Replace(text, "*"));
        // This comes on top of what the text itself yielded: the id 7 asks for
        // GUI_ACHIEVEMENT_TITLE7 and GUI_ACHIEVEMENT_DESC7.
        if (element.Name == "id" && element.Parent?.Name == "Achievement")
            foreach (var part in (string[])["TITLE", "DESC"]) yield return (Named.Key, $"GUI_ACHIEVEMENT_{part}{text}");
    }

    /// <summary>
    /// The cast to a nullable type makes "no match" null. Without it the default would be Key, the
    /// first member.
    /// </summary>
    static Named? KindOf(string name) =>
        Enum.GetValues<Named>().Cast<Named?>().FirstOrDefault(kind => Shape().Match(name).Groups[$"{kind}"].Success);

    /// <summary>
    /// The whole name has to fit, and stars are allowed where a part varies. A folder with a .webp
    /// or .png name is a File even below "ui/", as Movie takes no dot. Blanks in the pattern are
    /// ignored, so a literal one would need escaping.
    /// </summary>
    [GeneratedRegex("""
        ^(?: (?<Key>(GUI|GAME|ITEM)_[A-Za-z0-9_*]*)
           | (?<File>(pictures|XMLData)/[\w./*-]* | [\w-]+/[\w/*-]+\.(webp|png))
           | (?<Sound>Sound/[\w/*]*)
           | (?<Movie>(lwf|ui)/[\w/*-]*)
           | (?<Icon>(role|faction|ability|killer|tier|phase|tag|dialog|currency|feat)-[a-z0-9*-]*) )$
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Shape();

    /// <summary>
    /// All three alternatives fill the same group "name". A quoted string has to begin with a
    /// letter and may hold blanks only inside braces, which keeps ordinary sentences out.
    /// </summary>
    [GeneratedRegex("""
        \{DynamicResource\s+(?<name>\w+)\}
        | >(?<name>[\w./-]+)</x:String>
        | (?<glyph>Glyph\s*=\s*\$?)? "(?<name>[A-Za-z][\w./-]*(?:\{[^{}]*\}[\w./-]*)*)" (?<goesOn>\s*\+)?
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Literal();

    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex Hole();

    /// <summary>
    /// Both branches are captured under "text", which is how Spellings gets two names from one
    /// match. It calls itself until no choice is left, so two different choices in a name give four
    /// spellings.
    /// </summary>
    [GeneratedRegex("""\{[^{}]*\?\s*"(?<text>[^"]*)"\s*:\s*"(?<text>[^"]*)"\s*\)?\}""")]
    private static partial Regex Choice();

    [GeneratedRegex(@"^\s*(//|<!--)")]
    private static partial Regex Comment();
}
