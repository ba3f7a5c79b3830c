/*
 * Answers look-ups from the one string table in force and keeps the player's language choices in
 * the stored settings. Choosing an interface language changes only its id; the texts follow when
 * Load swaps the table and raises OnUILanguageChanged. A look-up before the first Load makes the
 * service read a small shipped table instead. The queue language is stored apart from the
 * interface's and decides which characters may be typed.
 */
using System.Text;
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class LocalizationService(StoredSettings settings, ServiceLogger logger) : ILocalizationService
{
    const string UILanguageKey = "UserSetting.UILanguage", QueueLanguageKey = "UserSetting.QueueLanguage";
    const string Letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    const string Punctuation = ".,?!–;:{}-[]()@~#$%^& *_+=|/\"\\'`«»°□";
    const string Digits = "0123456789";

    Dictionary<int, GameLanguageData> languages = [];
    /// <summary>
    /// GetCurrentUILanguageCode reads this field without asking the settings, so a stored choice
    /// shows there only once GetUILanguageId or SetUILanguageId has run.
    /// </summary>
    int uiLanguageId = DEFAULT_LANGUAGE_ENGLISH;

    /// <summary>
    /// Null until Load, or until the first use of Table fills it with the start words.
    /// </summary>
    StringTable? served;

    /// <summary>The server's table. Until it has come, the few words that a start may need, which travel inside the program.</summary>
    public override StringTable Table => served ??= StartWords();

    public override void Load(StringTable table)
    {
        // The table is swapped before the signal is raised, so listeners already read the new
        // texts.
        served = table;
        table.Warnings.ForEach(logger.LogWarning);
        OnUILanguageChanged.Raise();
    }

    /// <summary>
    /// Two languages with one id make ToDictionary throw; the assignment comes last, so the earlier
    /// languages then stay.
    /// </summary>
    public override void LoadGameLanguages(XDocument languages) => this.languages =
        languages.RootNamed("GameLanguages").Elements("GameLanguage").Select(one => new GameLanguageData(one)).ToDictionary(one => one.id);

    public override string GetLocalizedString(string? id) => StringExists(id) ? Table.Texts[id!] : $"{GetCurrentUILanguageCode()}:{id}";

    public override bool StringExists(string? id) => !string.IsNullOrEmpty(id) && Table.Texts.ContainsKey(id);

    public override bool StyleExists(string? id) => !string.IsNullOrEmpty(id) && Table.Styles.ContainsKey(id);

    public override string GetLocalizedStyle(string? id, string defaultStyle = "") => StyleExists(id) ? Table.Styles[id!] : defaultStyle;

    public override void LocalizeXML(XDocument doc)
    {
        XName l10n = "l10n";
        // Setting Value replaces an element's children and so changes the tree being walked, which
        // is why the elements are gathered into a list first.
        foreach (var element in doc.Descendants().Where(element => element.AttributeText(l10n) != "").ToList())
            element.Value = GetLocalizedString(element.AttributeText(l10n));
    }

    public override List<GameLanguageData> GetAllGameLanguageData() => [.. languages.Values];

    public override GameLanguageData? GetGameLanguageData(int languageId) => languages.GetValueOrDefault(languageId);

    public override string GetCurrentUILanguageCode() => GetLanguageCode(uiLanguageId);

    /// <summary>
    /// Not a plain getter: it copies the stored id into the field, and that id is not checked
    /// against the languages here.
    /// </summary>
    public override int GetUILanguageId() => uiLanguageId = settings.GetInt(UILanguageKey, uiLanguageId);

    public override void SetUILanguageId(int languageId)
    {
        // An unknown or inactive language becomes English. The languages must be loaded before
        // this call, or each choice ends as English.
        uiLanguageId = GetGameLanguageData(languageId) is { id: > 0, Active: true } ? languageId : DEFAULT_LANGUAGE_ENGLISH;
        logger.Log($"Setting UI Language to: {uiLanguageId}");
        settings.SetInt(UILanguageKey, uiLanguageId);
    }

    public override int GetQueueLanguageId() =>
        settings.GetInt(QueueLanguageKey, AccountQueueLanguage > 0 ? AccountQueueLanguage : GetUILanguageId());

    public override void SetQueueLanguage(int languageId) =>
        settings.SetInt(QueueLanguageKey, GetGameLanguageData(languageId) is { id: > 0, QueueActive: true } ? languageId : DEFAULT_LANGUAGE_ENGLISH);

    public override string GetValidInputCharacters(bool defaultCharacters, bool uCaseOnly) =>
        !defaultCharacters && GetGameLanguageData(GetQueueLanguageId()) is { } spoken
            ? uCaseOnly ? spoken.UCaseCharactersAllowed : spoken.CharactersAllowed
            : uCaseOnly ? "A-Z" : "a-zA-Z";

    /// <summary>
    /// The digits are added here in both cases, so a language's own character lists need not hold
    /// them.
    /// </summary>
    public override string GetValidChatInputCharacters(bool defaultCharacters) =>
        !defaultCharacters && GetGameLanguageData(GetQueueLanguageId()) is { } spoken
            ? spoken.ChatCharactersAllowed + spoken.ChatPunctuationAllowed + Digits
            : Letters + Punctuation + Digits;

    StringTable StartWords()
    {
        // The first look-up may come before the languages are loaded, and the file name below
        // needs a language's code.
        if (languages.Count == 0) LoadGameLanguages(XDocument.Parse(Shipped.Text("GameLanguages.xml")));
        var language = GetGameLanguageData(GetUILanguageId()) ?? GetGameLanguageData(DEFAULT_LANGUAGE_ENGLISH);
        return StringTable.Read(Encoding.UTF8.GetBytes(Shipped.Text($"StartWords.{language?.Code}.xml")));
    }
}
