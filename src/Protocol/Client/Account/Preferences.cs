namespace Hollowmere.Protocol.Client;

public sealed class SendCustomizationSettingsMessage(UserSelections selections) : BaseMessage
{
    public UserSelections Selections = selections;

    public override MessageType MessageId => MessageType.SendCustomizationSettings;

    protected override void Fields(ref Wire wire) => (Selections ??= new()).Fields(ref wire);
}

public sealed class AccountSettingMessage(AccountSettings.Type setting, int value) : BaseMessage
{
    public AccountSettings.Type SettingType = setting;
    public int Value = (byte)value;

    public AccountSettingMessage(AccountSettings.Type setting, bool value) : this(setting, value ? 1 : 0) { }

    public AccountSettingMessage(AccountSettings.Type setting, float value)
        : this(setting, float.IsFinite(value * 100) ? (int)MathF.Floor(value * 100) : 0) { }

    public override MessageType MessageId => MessageType.SendAccountSetting;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref SettingType);
        wire.PlusOne(ref Value);
    }
}
