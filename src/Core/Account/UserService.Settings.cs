namespace Hollowmere.Core;

// The server keeps some settings too, but what the device has stored wins.
public partial class UserService
{
    readonly SettingsLedger ledger;
    bool didSettingsPrecedeLogin;

    public override UserSettings Settings => ledger.Current;

    public override Preferences Preferences { get; }

    public override void SaveSettings()
    {
        if (IsLoggedIn) ledger.SendChanges(network);
        if (ledger.HasChanges) logger.Log($"Saving settings to local storage: {ledger.Changes}");
        ledger.StoreChanges();
        if (IsLoggedIn) ledger.ForgetChanges();
    }

    public override void ClearStoredSettings()
    {
        SaveSettings();
        ledger.ClearDevice();
    }

    void ListenForSettings() => network.RegisterCallback<Server.SettingsInformationMessage>(message =>
    {
        ledger.Current = new(message.Settings);
        didSettingsPrecedeLogin = !IsLoggedIn;
        if (IsLoggedIn)
        {
            ledger.ApplyStored();
            ledger.SendUnchosenQueueLanguage(network);
            SaveSettings();
        }
        OnUserSettingsInformationReceived.Raise();
    });

    void SettleSettings()
    {
        if (didSettingsPrecedeLogin)
        {
            // The server's record holds defaults for all that it does not keep; saved as it is, it would overwrite the device's values.
            ledger.ApplyStored();
            ledger.SendUnchosenQueueLanguage(network);
        }
        // The server's copy is still to come, and was written before it could hear of a change.
        else ledger.FollowInterface();
        didSettingsPrecedeLogin = false;
        SaveSettings();
    }
}
