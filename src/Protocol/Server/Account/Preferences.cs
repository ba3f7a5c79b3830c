/*
 * Carries the preferences, selections and tutorial progress that the server keeps for an account.
 * The settings are mapped here field by field, while the selections map themselves through their
 * own Fields method. Reading fills the objects that the messages create for themselves.
 */
namespace Hollowmere.Protocol.Server;

public sealed class SettingsInformationMessage() : BaseMessage(MessageType.SettingsInformation)
{
    public AccountSettings Settings = new();

    protected override void Fields(ref Wire wire)
    {
        // No separators or names travel, so this order is the format: moving a line misreads those
        // after it.
        wire.Flag(ref Settings.ChatFilterEnabled);
        wire.Flag(ref Settings.MusicMuted);
        wire.Flag(ref Settings.SoundEffectsMuted);
        // The wire holds the opposite of this setting, as it does for pets below.
        wire.NegatedFlag(ref Settings.HideCustomizationsEnabled);
        wire.Flag(ref Settings.ClassicSkinsOnlyEnabled);
        wire.NegatedFlag(ref Settings.HidePetsEnabled);
        Hundredths(ref wire, ref Settings.SoundEffectsVolume);
        Hundredths(ref wire, ref Settings.MusicVolume);
        wire.PlusOne(ref Settings.QueueLanguage);
        wire.PlusOne(ref Settings.UILanguage);
        wire.PlusOne(ref Settings.TutorialBehavior);
    }

    /// <summary>
    /// Sends a volume as whole hundredths plus one: 0.5 becomes 51 and reads back as 50 / 100, and
    /// silence becomes 1 instead of a forbidden zero byte. Rounding keeps a product just below a
    /// whole number from losing a step.
    /// </summary>
    static void Hundredths(ref Wire wire, ref float volume) => volume = (wire.Byte((int)MathF.Round(volume * 100) + 1) - 1) / 100f;
}

public sealed class SelectionSettingsMessage() : BaseMessage(MessageType.SelectionSettings)
{
    public UserSelections Selections = new();

    protected override void Fields(ref Wire wire) => Selections.Fields(ref wire);
}

public sealed class TutorialStatusMessage() : BaseMessage(MessageType.TutorialStatus)
{
    public List<int> tutorialStatus = [];

    protected override void Fields(ref Wire wire) => wire.Numbers(tutorialStatus);
}
