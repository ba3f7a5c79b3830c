namespace Hollowmere.Game;

/// <summary>The phone's settings: two more, for its soft keyboard.</summary>
public sealed class SettingsController : BaseSettingsController
{
    public SettingsController()
    {
        Offer(SoftKeyboardUIResizingEnabledToggle, Preferences.SoftKeyboardUIResizingEnabled);
        Offer(SendChatOnLostFocusToggle, Preferences.SendChatOnLostFocusEnabled);
    }
}
