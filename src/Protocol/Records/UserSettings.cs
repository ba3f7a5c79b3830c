/*
 * Holds a player's preferences as plain fields that start at their defaults, next to the names
 * used for stored settings. Type lists the setting names, the two prefixes begin keys, and the
 * fields carry the values. Nothing here ties a Type member to its field, so code that loads or
 * saves must pair them itself.
 */
namespace Hollowmere.Protocol;

public sealed class UserSettings
{
    public const string USER_SETTING_KEY_PREFIX = "UserSetting.";
    public const string WILL_TEMPLATE_KEY_PREFIX = "WillTemplate.Role.";

    /// <summary>The names are keys in players' stored settings, odd spellings included. The server keeps the first twelve.</summary>
    public enum Type
    {
        /// <summary>
        /// Members are numbered by position, from 0 for ChatFilterEnabled to 11 for
        /// TutorialBehavior, so inserting one shifts those behind it. A key can't be derived from a
        /// field's name: BigChat belongs to BigChatEnabled, for instance.
        /// </summary>
        ChatFilterEnabled, SoundEffectsMuted, MusicMuted, HideCustomizationsEnabled, ClassicSkinsOnlyEnabled, HidePetsEnabled,
        DisplaySteamPromoPopup, SoundEffectsVolume, MusicVolume, QueueLanguage, UILanguage, TutorialBehavior,
        EnvironmentalEFfectsEnabled, BugReportingEnabled, PlayerNumbersEnabled, VSyncEnabled, AntiAliasing, ToasterEnabled,
        ExtendedPlayerNumbersEnabled, AutoexpandEnabled, PlayerLogEnabled, SoftKeyboardUIResizingEnabled, SendChatOnLostFocusEnabled,
        FontSize, TagIconsNextToName, BigChat,
    }

    public bool BigChatEnabled;
    public bool TagIconsNextToNameEnabled;
    public bool ChatFilterEnabled;
    public bool MusicMuted;
    public bool SoundEffectsMuted;
    public bool HideCustomizationsEnabled;
    public bool ClassicSkinsOnlyEnabled;
    public bool HidePetsEnabled;
    public bool DisplaySteamPromoPopup = true;
    public float SoundEffectsVolume = 0.5f;
    public float MusicVolume = 0.5f;
    public int QueueLanguage;
    public int FontSize;
    public int UILanguage;
    public int TutorialBehavior;
    public bool EnvironmentalEffectsEnabled;
    public bool BugReportingEnabled = true;
    public bool PlayerNumbersEnabled = true;
    public bool VSyncEnabled = true;
    public int AntiAliasing;
    public bool ToasterEnabled = true;
    public bool ExtendedPlayerNumbersEnabled = true;
    public bool AutoexpandEnabled = true;
    public bool PlayerLogEnabled = true;
    public bool SoftKeyboardUIResizingEnabled = true;
    public bool SendChatOnLostFocusEnabled;

    /// <summary>
    /// The shallow copy is independent because the instance fields are all bools, ints and floats.
    /// A list added here would be shared by both copies.
    /// </summary>
    public UserSettings Clone() => (UserSettings)MemberwiseClone();
}
