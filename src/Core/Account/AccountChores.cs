/*
 * Turns the server's answers about captchas, names and passwords into changes of the account's
 * state and events for the views. Follow registers the callbacks, and each updates the state
 * before it raises its event, so that listeners see the new values.
 */
namespace Hollowmere.Core;

/// <summary>Captchas, names and passwords.</summary>
sealed class AccountChores(IUserService user, INetworkService network)
{
    /// <summary>
    /// Looked up at each use, since a new account brings a new state object and a kept reference
    /// would go stale.
    /// </summary>
    AccountState Account => user.Account;

    public void Follow()
    {
        network.RegisterCallback<Server.CaptchaQuestion>(message =>
        {
            (Account.CaptchaQuestion, Account.CaptchaFailures) = (message.Question, 0);
            user.OnCaptchaQuestion.Raise(message.Question);
        });
        network.RegisterCallback<Server.CaptchaResult>(message =>
        {
            if (message.Status) (Account.CaptchaQuestion, Account.CaptchaFailures) = ("", 0);
            else Account.CaptchaFailures++;
            user.OnCaptchaResult.Raise(message.Status, Account.CaptchaFailures);
        });
        network.RegisterCallback<Server.NameChangeRequiredMessage>(message =>
        {
            if (!message.NameChangeRequired) return;
            Account.IsNameChangeRequired = true;
            user.OnNameChangeRequired.Raise();
        });
        network.RegisterCallback<Server.CheckUsernameResultMessage>(message =>
        {
            // The answer names no name, so it belongs to the one that has waited longest. With
            // none waiting, it is dropped.
            if (Account.CheckedNames.TryDequeue(out var name)) user.OnCheckUsernameResult.Raise(name, message.IsAvailable);
        });
        network.RegisterCallback<Server.NameChangeResultMessage>(message => FinishNameChange(message.Result));
        network.RegisterCallback<Server.UpdatePasswordResultMessage>(message => user.OnUpdatePasswordResult.Raise(message.Result));
    }

    void FinishNameChange(NameChangeResultCode result)
    {
        // The name is taken out after a refusal too, or the next answer would be matched with the
        // wrong one. RequestedName steps in when the queue is empty.
        var name = Account.WantedNames.TryDequeue(out var asked) ? asked : Account.RequestedName;
        if (result == NameChangeResultCode.Success)
        {
            // Read before it is overwritten, because OnRenamed passes on both names.
            var oldName = Account.Info.Username;
            Account.IsNameChangeRequired = false;
            Account.Info.Username = name;
            user.OnRenamed.Raise(oldName, name);
            user.OnUserInformationChanged.Raise(Account.Info);
        }
        user.OnNameChangeResult.Raise(result);
    }
}
