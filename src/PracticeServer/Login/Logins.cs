/*
 * Answers logins, registrations, password changes and new names, and ties a visitor to an account.
 * A login passes OnLogin, where the backstage may answer in its place, and then the method for its
 * kind of identity. Those that prove an account meet in Admit, which looks for reasons to refuse,
 * and Welcome, which joins visitor and account and raises the signals of arrival. Passwords hand
 * their result to a callback, so what was true before, such as a name being free, is checked again
 * inside it. Register opens an account without going through Admit, so a login has to follow.
 */
using static Hollowmere.Protocol.Server.ConnectionStatusMessage;

namespace Hollowmere.PracticeServer;

/// <summary>
/// Logins, registrations, names and passwords. Whoever logs in under a name that nobody has gets an account of that name. A Facebook
/// identity is taken at its word, because there is nobody here to ask, and so is a ticket of the practice Steam. A town that lets other
/// machines in takes neither: there they would be a way around the password.
/// </summary>
public sealed class Logins
{
    /// <summary>
    /// Counts the other accounts in town: with 19 there the next is let in, with 20 turned away. An
    /// account that is already in town does not count against its own new login.
    /// </summary>
    const int MostFromOneMachine = 20;

    readonly TownBase town;
    readonly Passwords passwords;
    readonly SteamLinks steam;
    readonly Newcomers newcomers;

    internal Logins(TownBase town)
    {
        (this.town, passwords, newcomers) = (town, new(town), new(town));
        // This needs the passwords assigned above. Inside that tuple the field would still be
        // null.
        steam = new(town, passwords);
        (OnRenamed, OnReferred) = (new(town.Clock.Guard), new(town.Clock.Guard));
        OnLogin<Client.LoginMessage>((visitor, login) => LogIn(visitor, login.Username, login.Password));
        OnLogin<Client.LoginMessageMobileWithFBTokenMessage>((visitor, login) => LogIn(visitor, login.Username, login.Password));
        OnLogin<Client.LoginSteamWithUsernameMessage>((visitor, login) => LogIn(visitor, login.Username, login.Password));
        OnLogin<Client.LoginSteamWithIDAndAuthTicket>(LogInBySteam);
        OnLogin<Client.LoginFacebookMessage>(LogInByFacebook);
        town.OnFromAnybody<Client.RegisterStandardAccountMessage>((visitor, form) => Register(visitor, form));
        town.OnFromAnybody<Client.RegisterAccountMessage>((visitor, form) => Register(visitor, form));
        // The form names its account and proves it with the old password, so it does not depend on
        // a login.
        town.OnFromAnybody<Client.UpdatePasswordMessage>((visitor, form) =>
            ChangePassword(visitor, form, result => visitor.Send(new Server.UpdatePasswordResultMessage { Result = result })));
        town.OnFromAnybody<Client.CheckUsernameMessage>((visitor, question) =>
            town.Answer(visitor, new Server.CheckUsernameResultMessage(),
                () => new Server.CheckUsernameResultMessage { IsAvailable = IsFree(question.Username) }));
        town.On<Client.NameChangeMessage>((visitor, wish) =>
            town.Answer(visitor, new Server.NameChangeResultMessage { Result = NameChangeResultCode.NameUnavailable },
                () => new Server.NameChangeResultMessage { Result = Rename(visitor.Account, wish.Username) }));
    }

    /// <summary>An account has a new name; the text is the old one.</summary>
    public Signal<Account, string> OnRenamed { get; }

    /// <summary>Somebody has registered and said who sent them: an account's name, or what looks like a referral code.</summary>
    public Signal<Account, string> OnReferred { get; }

    /// <summary>
    /// Stands before each kind of login. A visitor who is already logged in gets no answer at all,
    /// and so cannot change accounts on the same connection.
    /// </summary>
    void OnLogin<T>(Action<Visitor, T> logIn) where T : Client.LoginRequest => town.OnFromAnybody<T>((visitor, login) =>
    {
        if (visitor.IsLoggedIn) return;
        // While RefusesLoginsWith is set, the forced answers are left untaken. A forced connection
        // status is looked for only when there is no login status to give.
        if ((town.Backstage.RefusesLoginsWith ?? town.Backstage.ForcedAnswers.Take<LoginStatus>()) is { } refusal) Answer(visitor, refusal);
        else if (town.Backstage.ForcedAnswers.Take<ConnectionStatus>() is { } status)
            town.Clock.Run(Report(visitor, (int)status, () => logIn(visitor, login)), town.Lifetime);
        else logIn(visitor, login);
    });

    /// <summary>The first statuses tell of progress, one a second, and the login goes on after them. Any other ends it.</summary>
    static IEnumerable<Wait> Report(Visitor visitor, int status, Action logIn)
    {
        var isProgress = status <= LastOfProgress;
        // A progress status of 2 sends 0, 1 and 2, a second apart, and then logs in. A status
        // beyond LastOfProgress is sent once, by itself.
        for (var step = isProgress ? 0 : status; step <= status; step++)
        {
            visitor.Send(new Server.ConnectionStatusMessage
            {
                Status = step, SuspensionTime = 90, DirectMessage = "The practice town was told to say this.",
            });
            yield return Wait.Seconds(1);
        }
        // During those seconds the visitor may have gone, or logged in by another message.
        if (isProgress && visitor is { IsGone: false, IsLoggedIn: false }) logIn();
    }

    void LogIn(Visitor visitor, string name, string password)
    {
        // No account here means that the name is new, and the login opens one.
        var account = town.Accounts.Find(name = name.Trim());
        // A name that is malformed or reserved gets the same answer as a wrong password.
        if (!Checked.IsPassword(password) || (account is null && !IsFree(name))) Answer(visitor, LoginStatus.InvalidUsernamePassword);
        else if (account is null) passwords.Hash(visitor, password, hash =>
        {
            // Somebody else may have taken the name while the password was hashed. Starting over
            // then finds their account and checks this password against it, instead of opening a
            // second account of the same name.
            if (!IsFree(name)) LogIn(visitor, name, password);
            else if (newcomers.AreWelcomeFrom(visitor)) Admit(visitor, newcomers.Open(visitor, name, hash));
            else TurnAway(visitor, TooManyKnocks);
        });
        else passwords.Check(visitor, account, password, isRight =>
        {
            if (isRight) Admit(visitor, account, hasGivenPassword: true);
            else Answer(visitor, LoginStatus.InvalidUsernamePassword);
        });
    }

    void LogInByFacebook(Visitor visitor, Client.LoginFacebookMessage login)
    {
        // This comes first, so a town that takes no Facebook identities gives this answer whatever
        // the token or the link.
        if (!TakesFacebookId(login.FacebookId)) Answer(visitor, LoginStatus.InvalidFacebookId);
        else if (login.FacebookToken == "") Answer(visitor, LoginStatus.InvalidFacebookToken);
        else if (LinkedTo(login.FacebookId) is { } account) Admit(visitor, account);
        else Answer(visitor, LoginStatus.FacebookIdNotRegistered);
    }

    void LogInBySteam(Visitor visitor, Client.LoginSteamWithIDAndAuthTicket login)
    {
        // The id in the message must match the one in the ticket, and the account is looked up by
        // the ticket's. An id without an account opens none: the client is told that it is not
        // linked.
        if (steam.Read(login.SteamAuthTicket) is not { } ticket) Answer(visitor, LoginStatus.SteamAuthTicketInvalid);
        else if (ticket.SteamId != login.SteamId) Answer(visitor, LoginStatus.SteamIdInvalid);
        else if (steam.LinkedTo(ticket.SteamId) is { } account) Admit(visitor, account);
        else visitor.Send(new Server.SteamLoginAccountNotLinkedMessage());
    }

    /// <param name="hasGivenPassword">Only then can a new one be demanded: who comes by another identity has named no account.</param>
    void Admit(Visitor visitor, Account account, bool hasGivenPassword = false)
    {
        // The first reason that applies is the only one told, so a suspended account that is also
        // banned hears of the suspension. The seconds are rounded up: 89.2 left are sent as 90,
        // and the last fraction still as 1.
        if (account.SuspendedUntil > town.Clock.UtcNow) visitor.Send(new Server.ConnectionStatusMessage
        {
            Status = Suspended, SuspensionTime = (int)Math.Ceiling(town.Clock.SecondsUntil(account.SuspendedUntil)),
        });
        else if (account.IsBanned) Answer(visitor, LoginStatus.Banned);
        else if (town.Backstage.LetsOnlyModeratorsIn && !town.Options.IsModerator(account)) TurnAway(visitor, ClosedForRepairs);
        else if (account.MustChangePassword && hasGivenPassword) TurnAway(visitor, PasswordIsDue);
        else if (HasFullHouse(visitor, account)) TurnAway(visitor, TooManyKnocks);
        else Welcome(visitor, account);
    }

    void Welcome(Visitor visitor, Account account)
    {
        // An account has one connection, and the newer one wins. The earlier client must hear the
        // reason before it is seen off.
        if (account.Visitor is { } earlier)
        {
            earlier.Send(new Server.DisconnectMessage { Reason = Backstage.HasComeAnew });
            town.Socket.SeeOff(earlier);
        }
        (visitor.Account, account.Visitor) = (account, visitor);
        town.Logger.Log($"{account.Name} has arrived.");
        Answer(visitor, LoginStatus.Success);
        // Goes by way of the account, so it reaches this client only because the two have been
        // joined above.
        SendInformation(account);
        // Listeners here come before the client is told to load its home page, those of OnArrived
        // after it. Matches gives a seat back on OnArrived, so what a rejoined match sends follows
        // the home page.
        town.OnLoggingIn.Raise(visitor);
        Backstage.RemindOfNewName(account);
        visitor.Send(new Server.LoadHomePageMessage());
        town.OnArrived.Raise(visitor);
    }

    /// <summary>
    /// Whether too many players from the same other machine are in town. This machine may fill it: all its windows share an address.
    /// </summary>
    bool HasFullHouse(Visitor visitor, Account account) => visitor.Line.OtherMachine is { } machine
        && town.Visitors.Count(other => machine.Equals(other.Line.OtherMachine) && other.Account != account) >= MostFromOneMachine;

    /// <summary>
    /// Hashes once, before the form is judged, so that later rounds of a form still being validated
    /// can use the same hash.
    /// </summary>
    void Register(Visitor visitor, Client.RegistrationRequest form) =>
        passwords.Hash(visitor, form.Password, hash => Register(visitor, form, hash));

    void Register(Visitor visitor, Client.RegistrationRequest form, PasswordHash hash)
    {
        // The visitor may have left during the hashing or between two rounds. No account is opened
        // then.
        if (visitor.IsGone) return;
        // A Steam id goes before a Facebook id: if the form has both, the Facebook id is neither
        // judged nor stored.
        var steamId = form is Client.RegisterAccountMessage { SteamId: not "" and var id } ? id : null;
        var facebookId = steamId is null ? (form as Client.RegisterAccountMessage)?.FacebookId : null;
        // A forced answer replaces the judging. Otherwise the first case that fits decides, so a
        // form with a taken name and a bad address reports only the name.
        var status = town.Backstage.ForcedAnswers.Take<RegistrationStatus>() ?? form switch
        {
            _ when !Checked.IsAccountName(form.Username) => Checked.AccountName(form.Username),
            _ when !IsFree(form.Username) => RegistrationStatus.UsernameTaken,
            _ when !Checked.IsPassword(form.Password) => RegistrationStatus.InvalidPassword,
            // The practice town sends no e-mail: the address only has to be valid, and is not stored.
            _ when !System.Net.Mail.MailAddress.TryCreate(form.Email, out _) => RegistrationStatus.InvalidEmail,
            _ when form.Referer != "" && !Checked.IsReferralCode(form.Referer) && town.Accounts.Find(form.Referer) is null =>
                RegistrationStatus.InvalidReferAFriend,
            Client.RegisterAccountMessage { SteamId: not "" } bySteam => steam.Judge(bySteam),
            _ when facebookId is not null && (!TakesFacebookId(facebookId) || LinkedTo(facebookId) is not null) =>
                RegistrationStatus.InvalidFacebookId,
            _ when !newcomers.AreWelcomeFrom(visitor) => RegistrationStatus.RegistrationDisabled,
            _ => RegistrationStatus.Success,
        };
        // The client is sent this status below, and a second later the whole form is judged anew.
        // If the name has gone meanwhile, the next answer is UsernameTaken.
        if (status is RegistrationStatus.ValidatingFacebookId or RegistrationStatus.ValidatingSteamId)
            town.Clock.After(1, () => Register(visitor, form, hash), town.Lifetime);
        else if (status == RegistrationStatus.Success)
        {
            var newcomer = newcomers.Open(visitor, form.Username, hash);
            (newcomer.FacebookId, newcomer.SteamId) = (facebookId, steamId);
            // The identities are set before saving so that they are written along with the
            // account. If saving fails, the account is taken out again, or its name would stay
            // taken after the client was told of the failure. A referral is raised only for an
            // account that was saved.
            if (!town.Accounts.Save())
            {
                town.Accounts.Forget(newcomer);
                status = RegistrationStatus.Failed;
            }
            else if (form.Referer != "") OnReferred.Raise(newcomer, form.Referer);
        }
        // Success with a Steam id has a message of its own. What remains, a Facebook success
        // included, goes out as a registration result.
        if (status == RegistrationStatus.Success && steamId is not null)
            visitor.Send(new Server.SuccessfulAccountCreationOrLinkingMessage());
        else visitor.Send(new Server.RegistrationResultMessage { Status = status });
    }

    void ChangePassword(Visitor visitor, Client.UpdatePasswordMessage form, Action<UpdatePasswordResultCode> answer)
    {
        // The new password is judged only after the old one has proved right, so with both wrong
        // the answer speaks of the old one.
        if (town.Accounts.Find(form.Username) is not { } account) answer(UpdatePasswordResultCode.AccountNameInvalid);
        else passwords.Check(visitor, account, form.OldPassword, isRight =>
        {
            if (!isRight) answer(UpdatePasswordResultCode.InvalidOldPassword);
            else if (!Checked.IsPassword(form.NewPassword)) answer(UpdatePasswordResultCode.InvalidNewPassword);
            else passwords.Hash(visitor, form.NewPassword, hash =>
            {
                // Success is reported only if the account store says that the change was written.
                var isWritten = town.Accounts.ChangePassword(account, hash);
                answer(isWritten ? UpdatePasswordResultCode.Success : UpdatePasswordResultCode.GenericFailure);
            });
        });
    }

    NameChangeResultCode Rename(Account account, string name)
    {
        // Checked before paying, so a name that cannot be had costs nothing. The player's own
        // present name counts as taken too.
        if (!IsFree(name)) return NameChangeResultCode.NameUnavailable;
        // Whoever has been told to change their name does not pay. The order matters, because
        // PayForNewName already spends the item.
        if (!account.MustChangeName && !PayForNewName(account)) return NameChangeResultCode.DoesNotOwnNameChange;
        var oldName = account.Name;
        account.Name = name;
        account.MustChangeName = false;
        // From the answer on the client logs in by the new name. After a crash, that must not open an empty account.
        town.Accounts.Save();
        OnRenamed.Raise(account, oldName);
        return NameChangeResultCode.Success;
    }

    /// <summary>
    /// Spends one name change, and tells the client so that its own count goes down too. Without
    /// one to spend, nothing is sent and Rename stops before it touches the name.
    /// </summary>
    static bool PayForNewName(Account account)
    {
        if (!account.Spend(ItemType.AccountItem, Shop.NAME_CHANGE_ID)) return false;
        account.Send(new Server.AccountItemConsumedMessage { AccountItemId = Shop.NAME_CHANGE_ID, QuantityConsumed = 1 });
        return true;
    }

    /// <summary>
    /// A malformed name counts as not free, so callers need no check of their own unless, like
    /// Register, they want to say what is wrong with it.
    /// </summary>
    bool IsFree(string name) => Checked.IsAccountName(name) && town.Accounts.Find(name) is null && !town.Options.IsReserved(name);

    Account? LinkedTo(string facebookId) => town.Accounts.All.FirstOrDefault(account => account.FacebookId == facebookId);

    /// <summary>
    /// Ids of 1 to 64 characters are taken, and only while the town is among ourselves. Login and
    /// registration both ask this before they look for a linked account.
    /// </summary>
    bool TakesFacebookId(string id) => town.Options.IsAmongOurselves && id.Length is > 0 and <= 64;

    static void SendInformation(Account account) => account.Send(new Server.UserInformationMessage
    {
        Username = account.Name, TownPoints = account.TownPoints, MeritPoints = account.MeritPoints, AccountId = account.Id,
    });

    /// <summary>
    /// For refusals that the client hears as a connection status, where Answer sends a login
    /// result.
    /// </summary>
    static void TurnAway(Visitor visitor, int status) =>
        visitor.Send(new Server.ConnectionStatusMessage { Status = status, Reason = -1 });

    static void Answer(Visitor visitor, LoginStatus status) => visitor.Send(new Server.LoginResultMessage { Status = status });
}
