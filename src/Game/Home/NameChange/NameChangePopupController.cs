using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Takes the new account name that the server demands: first checked, then changed. It stays until that has worked.</summary>
public sealed partial class NameChangePopupController : UIController
{
    const int ShortestName = 3;

    string? checkedName;

    public NameChangePopupController()
    {
        InitializeComponent();
        NameField.TextChanged += (_, _) => StartOver();
        CheckNameButton.Click += (_, _) => CheckName();
        ActionButton.Click += (_, _) => RequestNameChange();
    }

    static IUserService User => Services.UserService;

    string NewName => NameField.Text?.Trim() ?? "";

    protected override void Start()
    {
        CurrentNameLabel.Text = l10n("GUI_NAME_CHANGE_CURRENTLY", ("name", Markup.Defuse(User.UserInfo.Username)));
        NameField.Text = User.RequestedNewAccountName;
        Listen(User.OnCheckUsernameResult, HandleOnCheckUsernameResult);
        Listen(User.OnNameChangeResult, HandleOnNameChangeResult);
        StartOver();
        FocusSoon(NameField);
    }

    protected override bool HandleEnter()
    {
        if (ActionButton.IsEnabled) RequestNameChange();
        else if (CheckNameButton.IsEnabled) CheckName();
        return true;
    }

    void StartOver()
    {
        (CheckNameButton.IsEnabled, ActionButton.IsEnabled) = (NewName.Length >= ShortestName, false);
        Instruct("GUI_NAME_CHANGE_RULES", "Faded");
    }

    void CheckName()
    {
        ActionButton.IsEnabled = false;
        if (Services.NetworkService.VerifySocketConnection()) User.CheckUserNameAvailability(checkedName = NewName);
    }

    void HandleOnCheckUsernameResult(bool isAvailable)
    {
        // The player has typed on since: the answer is about another name.
        if (checkedName != NewName) return;
        ActionButton.IsEnabled = isAvailable;
        Instruct(isAvailable ? "GUI_ACCOUNT_NAME_AVAILABLE_USE" : "GUI_ACCOUNT_NAME_NOT_AVAILABLE", isAvailable ? "River" : "Brick");
        PlaySound(isAvailable ? CommonSound.Fanfare : CommonSound.Error);
    }

    void RequestNameChange()
    {
        ActionButton.IsEnabled = false;
        Instruct("GUI_NAME_CHANGE_SUBMITTING_NAME_CHANGE", "Faded");
        User.ChangeUserName(User.RequestedNewAccountName = NewName);
    }

    void HandleOnNameChangeResult(NameChangeResultCode result)
    {
        var isChanged = result == NameChangeResultCode.Success;
        var key = result switch
        {
            NameChangeResultCode.Success => "GUI_ACCOUNT_NAME_SUCCESSFULLY_CHANGED",
            NameChangeResultCode.NameUnavailable => "GUI_ACCOUNT_NAME_CHANGE_FAILED",
            NameChangeResultCode.DoesNotOwnNameChange => "GUI_ACCOUNT_NAME_NO_PURCHASE_OR_FLAG",
            _ => "GUI_ACCOUNT_NAME_UNRECOGNIZED_RESPONSE",
        };
        StartOver();
        PlaySound(isChanged ? CommonSound.Fanfare : CommonSound.Error);
        var message = l10n(key, ("name", Markup.Defuse(User.UserInfo.Username)));
        ShowDialog("", message, Preset.OK, isChanged ? IconType.TICK : IconType.ERROR).AutoClose();
        if (isChanged) Close();
    }

    void Instruct(string key, string colour) =>
        (InstructionLabel.Text, InstructionLabel.Foreground) = (l10n(key, ("name", Markup.Defuse(NewName))), Palette.Brush(colour));
}
