/*
 * Lets a player replace a password that the server no longer accepts, and passes the new one on
 * through OnPasswordUpdated. ValidateForm marks the two new entries while typing, whereas Checks()
 * holds the full rules, including those for the old password, and must pass before
 * HandleClickSubmit sends anything. The result comes back through OnUpdatePasswordResult: a
 * refusal leaves the form open, and success closes it once the player has closed the message.
 */
namespace Hollowmere.Game;

/// <summary>The server lets this account in only with a new password. The change goes over the line of the refused login.</summary>
public sealed partial class UpdatePasswordPopupController : UIController
{
    readonly string username;
    readonly LoginDialogs dialogs;

    public UpdatePasswordPopupController(string username, LoginDialogs dialogs)
    {
        InitializeComponent();
        (this.username, this.dialogs) = (username, dialogs);
        // The name is placed inside markup, so it is defused to keep its own characters from being
        // read as tags.
        BlurbLabel.Text = l10n("GUI_UPDATE_PW_BLURB", ("name", $"<color=yellow>{Markup.Defuse(username)}</color>"));
        TextBox[] fields = [OldPassword, Password, PasswordConfirm];
        foreach (var field in fields) field.TextChanged += (_, _) => ValidateForm();
        Form.ChainByEnter(HandleClickSubmit, fields);
        SubmitButton.Click += (_, _) => HandleClickSubmit();
        PasswordHelpButton.Click += (_, _) => Form.ShowPasswordHelp(dialogs);
        CancelButton.Click += (_, _) => Close();
    }

    /// <summary>With the new password.</summary>
    public Signal<string> OnPasswordUpdated { get; } = new();

    protected override void Start()
    {
        Listen(Services.UserService.OnUpdatePasswordResult, HandleOnUpdatePasswordResult);
        // Cancel is disabled too, so that it cannot close the form while an answer is still due.
        Listen(dialogs.OnWaitingChanged, isWaiting => SubmitButton.IsEnabled = CancelButton.IsEnabled = !isWaiting);
        ValidateForm();
        FocusSoon(OldPassword);
    }

    void ValidateForm()
    {
        var isGood = StringUtils.IsPasswordValidFormat(Password.Text);
        Form.ValidateControl(isGood, Password);
        // The confirmation needs a good password as well as a match; otherwise two empty fields
        // would pass as equal.
        Form.ValidateControl(isGood && Password.Trimmed == PasswordConfirm.Trimmed, PasswordConfirm);
    }

    /// <summary>
    /// The last rule refuses the old password as the new one. Both are trimmed first, so adding a
    /// space at the end does not make a password new.
    /// </summary>
    Form.Check[] Checks() =>
    [
        new(OldPassword, OldPassword.Trimmed != "", "GUI_ERROR_UPDATE_PW_OLD_PASSWORD_EMPTY"),
        new(Password, Password.Trimmed != "", "GUI_ERROR_UPDATE_PW_PASSWORD_EMPTY"),
        new(Password, StringUtils.IsPasswordValidFormat(Password.Text), "GUI_ERROR_UPDATE_PW_PASSWORD_ISSUE"),
        new(Password, !Form.HasQuotes(Password.Trimmed), "GUI_ERROR_UPDATE_PW_PASSWORD_INVALID_CHARS"),
        new(PasswordConfirm, Password.Trimmed == PasswordConfirm.Trimmed, "GUI_ERROR_UPDATE_PW_PASSWORD_MISMATCH"),
        new(Password, OldPassword.Trimmed != Password.Trimmed, "GUI_ERROR_UPDATE_PW_PASSWORD_CANNOT_REUSE"),
    ];

    void HandleClickSubmit()
    {
        // Enter calls this as well, even when SubmitButton is disabled, so waiting is checked
        // here.
        if (dialogs.IsWaiting || !Form.Passes(Checks(), dialogs, "GUI_ERROR_UPDATE_PW_INVALID_INPUT")) return;
        dialogs.Wait(l10n("GUI_UPDATE_PW_WAITING"));
        Services.UserService.UpdatePassword(username, OldPassword.Trimmed, Password.Trimmed);
    }

    void HandleOnUpdatePasswordResult(UpdatePasswordResultCode result)
    {
        if (result != UpdatePasswordResultCode.Success)
        {
            // An undefined result takes the message number of GenericFailure. The choice of field
            // below still uses the raw result, which then matches no case and gives null.
            var number = (int)(Enum.IsDefined(result) ? result : UpdatePasswordResultCode.GenericFailure);
            var field = result switch
            {
                UpdatePasswordResultCode.InvalidOldPassword => OldPassword,
                UpdatePasswordResultCode.InvalidNewPassword => Password,
                _ => null,
            };
            Form.Refuse(field, dialogs, l10n("GUI_ERROR_UPDATE_PASSWORD_FAILED"), l10n($"GUI_ERROR_UPDATE_PASSWORD_{number}"));
            return;
        }
        // Raised before the message is shown, so listeners have the new password while the form is
        // still open; the form closes only with the message.
        OnPasswordUpdated.Raise(Password.Trimmed);
        dialogs.Tell(l10n("GUI_CONGRATULATIONS"), l10n("GUI_UPDATE_PASSWORD_SUCCESS_BLURB"), DialogDetails.IconType.TICK)
            .OnClosed.Listen(Close);
    }
}
