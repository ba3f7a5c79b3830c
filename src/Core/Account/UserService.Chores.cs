/*
 * Sends the player's requests about captchas, names, passwords and linked identities, and turns
 * the server's answers into events. ListenForAccountChores registers the handlers for those
 * answers. Name checks and name changes each put the name in a queue before sending, and the
 * answer takes it out again, so every request needs exactly one answer to keep the pairs matched.
 * Linking Steam by username and password can also open a connection first, through ConnectAndSend.
 */
namespace Hollowmere.Core;

// Captchas, names, passwords and linked identities, all over the connection that is already open.
public partial class UserService
{
    // The server's answers name none of these, but come in the order of the questions.
    readonly Queue<string> checkedNames = [], wantedNames = [];
    /// <summary>
    /// Wrong answers to the current question. SetCaptchaQuestion resets it with each new question,
    /// after a right answer and when login completes.
    /// </summary>
    int captchaFailureCount;

    public override void AnswerCaptcha(string answer) => network.SendMessage(new Client.CaptchaAnswerMessage(answer));

    public override void CheckUserNameAvailability(string username)
    {
        checkedNames.Enqueue(username);
        network.SendMessage(new Client.CheckUsernameMessage(username));
    }

    public override void ChangeUserName(string username)
    {
        RequestedNewAccountName = username;
        // Queued as well as kept in RequestedNewAccountName, which holds only the latest wish and
        // would give the wrong name if two changes were under way.
        wantedNames.Enqueue(username);
        network.SendMessage(new Client.NameChangeMessage(username));
    }

    public override void UpdatePassword(string username, string oldPassword, string newPassword) =>
        network.SendMessage(new Client.UpdatePasswordMessage(username, oldPassword, newPassword));

    public override void LinkSteamUser(string steamAuthTicket)
    {
        logger.Log("Linking Steam User. SteamToken ******");
        network.SendMessage(new Client.SteamHomeLinkAccountMessage(steamAuthTicket));
    }

    public override void LinkSteamUser(string username, string password, string steamAuthTicket)
    {
        logger.Log($"Linking Steam User. username: {username}, password: ******, SteamToken ******");
        var request = new Client.SteamLinkAccount(username, password, steamAuthTicket);
        // This request carries its own credentials, so it can be the first message on a new
        // connection; without one it waits as the pending request.
        if (network.IsConnected) network.SendMessage(request);
        else ConnectAndSend(request);
    }

    public override void NotifySharedWinToFacebook() => network.SendMessage(new Client.FBWinShareMessage());

    public override void NotifySharedAchievementToFacebook() => network.SendMessage(new Client.FBAchievementShareMessage());

    void ListenForAccountChores()
    {
        network.RegisterCallback<Server.CaptchaQuestion>(message =>
        {
            SetCaptchaQuestion(message.Question);
            OnCaptchaQuestion.Raise(message.Question);
        });
        network.RegisterCallback<Server.CaptchaResult>(message =>
        {
            if (message.Status) SetCaptchaQuestion("");
            else captchaFailureCount++;
            // Raised after the count is settled: two wrong answers to one question report 1 and 2,
            // and a right one then reports 0.
            OnCaptchaResult.Raise(message.Status, captchaFailureCount);
        });
        network.RegisterCallback<Server.NameChangeRequiredMessage>(message =>
        {
            // A message that requires nothing leaves the flag alone; a successful change clears it
            // in FinishNameChange.
            if (!message.NameChangeRequired) return;
            IsNameChangeRequired = true;
            OnNameChangeRequired.Raise();
        });
        network.RegisterCallback<Server.CheckUsernameResultMessage>(message =>
        {
            // An answer with no name waiting is dropped, as there is nothing to report it for.
            if (checkedNames.TryDequeue(out var name)) OnCheckUsernameResult.Raise(name, message.IsAvailable);
        });
        network.RegisterCallback<Server.NameChangeResultMessage>(message => FinishNameChange(message.Result));
        network.RegisterCallback<Server.UpdatePasswordResultMessage>(message => OnUpdatePasswordResult.Raise(message.Result));
        network.RegisterCallback<Server.LinkingFailureMessage>(message => OnLinkingFailed.Raise(message.Reason));
        network.RegisterCallback<Server.SuccessfulAccountCreationOrLinkingMessage>(_ => OnAccountCreationOrLinkingSucceeded.Raise());
    }

    void SetCaptchaQuestion(string question) => (CaptchaActiveQuestion, captchaFailureCount) = (question, 0);

    void FinishNameChange(NameChangeResultCode result)
    {
        // Dequeued on failure too, or later answers would be paired with the wrong names. After
        // asking for A and then B, a refusal removes A, and the next success sets B.
        var name = wantedNames.TryDequeue(out var asked) ? asked : RequestedNewAccountName;
        if (result == NameChangeResultCode.Success)
        {
            IsNameChangeRequired = false;
            UserInfo.Username = name;
            OnUserInformationChanged.Raise(UserInfo);
        }
        OnNameChangeResult.Raise(result);
    }
}
