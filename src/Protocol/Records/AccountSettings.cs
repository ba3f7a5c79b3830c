namespace Hollowmere.Protocol;

/// <summary>The settings that the server keeps with the account.</summary>
public record AccountSettings
{
    /// <summary>The names are keys in players' stored settings too.</summary>
    public enum Type
    {
        ChatFilterEnabled, SoundEffectsMuted, MusicMuted, HideCustomizationsEnabled, ClassicSkinsOnlyEnabled, HidePetsEnabled,
        DisplaySteamPromoPopup, SoundEffectsVolume, MusicVolume, QueueLanguage, UILanguage, TutorialBehavior,
    }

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
    public int UILanguage;
    public int TutorialBehavior;
}
