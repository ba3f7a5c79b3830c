namespace Hollowmere.PracticeServer;

/// <summary>What bots say and understand in one language: content/bots/{language}.txt, and that language's role names.</summary>
public sealed class BotLines
{
    const int German = 2;

    static readonly Lazy<BotLines> InEnglish = new(() => new("en")), InGerman = new(() => new("de"));

    readonly Dictionary<string, List<string>> topics = [];
    readonly Dictionary<string, string> roleNames;

    BotLines(string language)
    {
        roleNames = StringTable.Read(Embedded($"{language}/roles.xml")).Texts;
        List<string> topic = [];
        var text = System.Text.Encoding.UTF8.GetString(Embedded($"bots/{language}.txt"));
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries))
        {
            if (line is ['[', .. var name, ']']) topics.Add(name, topic = []);
            else if (line is not ("" or ['#', ..])) topic.AddRange(line.Split('|', StringSplitOptions.TrimEntries));
        }
    }

    public IReadOnlyCollection<string> Topics => topics.Keys;

    public IReadOnlyList<string> this[string topic] => topics[topic];

    /// <summary>"de" for German; any other language gets English.</summary>
    public static BotLines Load(string language) => (language == "de" ? InGerman : InEnglish).Value;

    /// <summary>What a player reads from the town itself.</summary>
    public static BotLines For(Account player) => In(player.Settings.UILanguage);

    /// <summary>What bots speak in this player's lobbies and matches.</summary>
    public static BotLines InTownOf(Account player) => In(player.TownLanguage);

    public string RoleName(int roleId) => roleNames[$"GUI_ROLE_{roleId}"];

    /// <summary>What people call a role in a hurry: "doc = Doctor".</summary>
    public IEnumerable<string> NicknamesOf(int roleId) => this["names.roles"].Select(entry => entry.Split(" = "))
        .Where(pair => pair[1] == RoleName(roleId)).Select(pair => pair[0]);

    static BotLines In(int language) => Load(language == German ? "de" : "en");

    static byte[] Embedded(string name)
    {
        using var reader =
            new BinaryReader(typeof(BotLines).Assembly.GetManifestResourceStream(name) ?? throw new FileNotFoundException(name));
        return reader.ReadBytes((int)reader.BaseStream.Length);
    }
}
