using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>Turns keys into texts of the player's language, and knows which characters may be typed.</summary>
public abstract partial class ILocalizationService : ILoaded<byte[]>
{
    public const int DEFAULT_LANGUAGE_ENGLISH = 1;

    /// <summary>Another string table has been loaded.</summary>
    public Signal OnUILanguageChanged { get; } = new();

    /// <summary>The catalogues speak the new language as well.</summary>
    public Signal OnUILanguageChangeCompleted { get; } = new();

    /// <summary>The chosen language's files did not come. The one before is in force again.</summary>
    public Signal OnUILanguageChangeFailed { get; } = new();

    /// <summary>The texts in force.</summary>
    public abstract StringTable Table { get; }

    public void Load(byte[] data) => Load(StringTable.Read(data));

    public abstract void Load(StringTable table);

    public abstract void LoadGameLanguages(XDocument languages);

    /// <summary>A key without a text gives "en:KEY".</summary>
    public abstract string GetLocalizedString(string? id);

    /// <summary>
    /// The text with its placeholders filled: <c>Text("GUI_HELLO", ("name", "Ada"))</c> fills "%name%".
    /// What is filled in is never searched for further placeholders, so a player cannot smuggle one in.
    /// </summary>
    public string Text(string key, params (string Name, object? Value)[] placeholders)
    {
        var text = GetLocalizedString(key);
        if (placeholders.Length == 0) return text;
        return Placeholder()
            .Replace(text, found => Array.FindIndex(placeholders, one => one.Name == found.Groups[1].Value) is var at and >= 0
            ? Convert.ToString(placeholders[at].Value, CultureInfo.InvariantCulture) ?? ""
            : found.Value);
    }

    /// <summary>What a player is told of a start that has failed. A failure without a text of ours is shown in its own words.</summary>
    public string Explain(Exception failure) => failure switch
    {
        StartException { InnerException: { } reason } known => $"{Text(known.Key, ("what", known.What))} ({reason.Message})",
        StartException known => Text(known.Key, ("what", known.What)),
        _ when PrivateFile.IsRefusal(failure) => $"{Text("GUI_START_DENIED")} ({failure.Message})",
        _ => failure.Message,
    };

    [GeneratedRegex(@"%(\w+)%")]
    public static partial Regex Placeholder();

    public abstract bool StringExists(string? id);

    public abstract bool StyleExists(string? id);

    public abstract string GetLocalizedStyle(string? id, string defaultStyle = "");

    /// <summary>Replaces the content of every element that names a key in its "l10n" attribute.</summary>
    public abstract void LocalizeXML(XDocument doc);

    public abstract List<GameLanguageData> GetAllGameLanguageData();

    public abstract GameLanguageData? GetGameLanguageData(int languageId);

    public string GetLanguageCode(int languageId) => GetGameLanguageData(languageId)?.Code ?? "??";

    public abstract string GetCurrentUILanguageCode();

    public string GetStringTableFilename() => GetStringTableFilename(GetUILanguageId());

    public string GetStringTableFilename(int languageId) => $"XMLData/StringTable.{GetLanguageCode(languageId)}.xml";

    public abstract int GetUILanguageId();

    /// <summary>Only notes the choice; the texts come with the next <see cref="Load(StringTable)"/>.</summary>
    public abstract void SetUILanguageId(int languageId);

    /// <summary>What the player has chosen on any device, as their account knows it; 0 if they never have.</summary>
    public int AccountQueueLanguage { get; set; }

    /// <summary>
    /// The language of the town in which one plays; it also decides which characters may be typed. It is the one chosen on this device, or
    /// else on another, or else the interface's.
    /// </summary>
    public abstract int GetQueueLanguageId();

    /// <summary>Stores the player's own choice.</summary>
    public abstract void SetQueueLanguage(int languageId);

    /// <summary>The letters of names, in range notation ("a-zA-Z").</summary>
    public abstract string GetValidInputCharacters(bool defaultCharacters, bool uCaseOnly);

    /// <summary>Every character that chat accepts, listed.</summary>
    public abstract string GetValidChatInputCharacters(bool defaultCharacters);
}
