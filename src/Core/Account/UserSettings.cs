/*
 * Extends the inherited account settings with plain mutable fields whose initialisers are the
 * defaults; a field without one starts at false or 0. Since the type is a record, these fields
 * count when two instances are compared.
 */
namespace Hollowmere.Core;

/// <summary>All settings of the player: those of the account, and those that never leave the device.</summary>
public sealed record UserSettings : AccountSettings
{
    public const string USER_SETTING_KEY_PREFIX = "UserSetting.";
    public const string WILL_TEMPLATE_KEY_PREFIX = "WillTemplate.Role.";

    public bool BigChatEnabled;
    public bool TagIconsNextToNameEnabled = true;
    public int FontSize = 1;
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

    public UserSettings() { }

    /// <summary>
    /// Copies the account part through the base constructor only. The fields above get their
    /// defaults, even if kept is itself a UserSettings.
    /// </summary>
    public UserSettings(AccountSettings kept) : base(kept) { }
}
