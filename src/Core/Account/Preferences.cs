/*
 * Registers the player's settings with the ledger while the object is built, so it must exist
 * before StartUp applies stored values to the registered entries. The first argument decides how
 * far a value travels: a Kind gives a device key, made from the enum member's name, and a message
 * to the server, while a string gives only the key. The lambda points into whichever record is
 * current when it is called, so a Setting still works after the server's copy replaces that
 * record.
 */
using Kind = Hollowmere.Protocol.AccountSettings.Type;

namespace Hollowmere.Core;

/// <summary>
/// The player's settings, each named after its field of <see cref="UserSettings"/>. The names in quotes are keys in players' stored
/// settings, odd spellings included.
/// </summary>
public sealed class Preferences(SettingsLedger ledger)
{
    /// <summary>
    /// Volumes are compared in hundredths, cut off and not rounded: 0.5 and 0.504 both give 50, so
    /// Set does nothing, while 0.515 gives 51 and counts as a change.
    /// </summary>
    public Setting<float> MusicVolume { get; } = ledger.Add(Kind.MusicVolume, s => ref s.MusicVolume);
    public Setting<float> SoundEffectsVolume { get; } = ledger.Add(Kind.SoundEffectsVolume, s => ref s.SoundEffectsVolume);
    public Setting<bool> MusicMuted { get; } = ledger.Add(Kind.MusicMuted, s => ref s.MusicMuted);
    public Setting<bool> SoundEffectsMuted { get; } = ledger.Add(Kind.SoundEffectsMuted, s => ref s.SoundEffectsMuted);
    public Setting<bool> PlayerNumbersEnabled { get; } = ledger.Add("PlayerNumbersEnabled", s => ref s.PlayerNumbersEnabled);
    public Setting<bool> ExtendedPlayerNumbersEnabled { get; } =
        ledger.Add("ExtendedPlayerNumbersEnabled", s => ref s.ExtendedPlayerNumbersEnabled);
    public Setting<bool> ChatFilterEnabled { get; } = ledger.Add(Kind.ChatFilterEnabled, s => ref s.ChatFilterEnabled);
    /// <summary>
    /// StartUp writes 1 under this same key when the device has none, so the two strings must stay
    /// equal.
    /// </summary>
    public Setting<bool> TagIconsNextToNameEnabled { get; } = ledger.Add("TagIconsNextToName", s => ref s.TagIconsNextToNameEnabled);
    public Setting<bool> ClassicSkinsOnlyEnabled { get; } = ledger.Add(Kind.ClassicSkinsOnlyEnabled, s => ref s.ClassicSkinsOnlyEnabled);
    /// <summary>
    /// Hidden pets are stored as 1 on the device but told to the server as false, since the ledger
    /// turns the value round for this Kind.
    /// </summary>
    public Setting<bool> HidePetsEnabled { get; } = ledger.Add(Kind.HidePetsEnabled, s => ref s.HidePetsEnabled);
    public Setting<bool> DisplaySteamPromoPopup { get; } = ledger.Add(Kind.DisplaySteamPromoPopup, s => ref s.DisplaySteamPromoPopup);
    public Setting<bool> HideCustomizationsEnabled { get; } =
        ledger.Add(Kind.HideCustomizationsEnabled, s => ref s.HideCustomizationsEnabled);
    public Setting<int> TutorialBehavior { get; } = ledger.Add(Kind.TutorialBehavior, s => ref s.TutorialBehavior);
    public Setting<int> QueueLanguage { get; } = ledger.Add(Kind.QueueLanguage, s => ref s.QueueLanguage);
    public Setting<int> FontSize { get; } = ledger.Add("FontSize", s => ref s.FontSize);
    /// <summary>
    /// StartUp puts at least 1 straight into the record, past Set, so a first run marks no change
    /// and raises no signal.
    /// </summary>
    public Setting<int> UILanguage { get; } = ledger.Add(Kind.UILanguage, s => ref s.UILanguage);
    public Setting<bool> EnvironmentalEffectsEnabled { get; } =
        ledger.Add("EnvironmentalEFfectsEnabled", s => ref s.EnvironmentalEffectsEnabled);
    public Setting<bool> ToasterEnabled { get; } = ledger.Add("ToasterEnabled", s => ref s.ToasterEnabled);
    public Setting<bool> BugReportingEnabled { get; } = ledger.Add("BugReportingEnabled", s => ref s.BugReportingEnabled);
    public Setting<bool> VSyncEnabled { get; } = ledger.Add("VSyncEnabled", s => ref s.VSyncEnabled);
    public Setting<bool> BigChatEnabled { get; } = ledger.Add("BigChat", s => ref s.BigChatEnabled);
    /// <summary>
    /// A change here is marked and stored like the others, but SendChanges passes over it for want
    /// of a message.
    /// </summary>
    public Setting<int> AntiAliasing { get; } = ledger.Add("AntiAliasing", s => ref s.AntiAliasing);
    public Setting<bool> AutoexpandEnabled { get; } = ledger.Add("AutoexpandEnabled", s => ref s.AutoexpandEnabled);
    public Setting<bool> PlayerLogEnabled { get; } = ledger.Add("PlayerLogEnabled", s => ref s.PlayerLogEnabled);
    public Setting<bool> SoftKeyboardUIResizingEnabled { get; } =
        ledger.Add("SoftKeyboardUIResizingEnabled", s => ref s.SoftKeyboardUIResizingEnabled);
    public Setting<bool> SendChatOnLostFocusEnabled { get; } =
        ledger.Add("SendChatOnLostFocusEnabled", s => ref s.SendChatOnLostFocusEnabled);
}
