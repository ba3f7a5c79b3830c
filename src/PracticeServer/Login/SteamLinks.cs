/*
 * Handles two requests to tie a Steam identity to an account: one for the visitor's own account,
 * and one from anybody who gives a name and password. Both end in Link, which either records the
 * identity and saves the accounts, or has Refuse send a single reason. Read, LinkedTo and Judge
 * keep the rules on tickets and owners, and change nothing.
 */
namespace Hollowmere.PracticeServer;

/// <summary>Ties Steam identities to accounts. Only the practice Steam's tickets are good here.</summary>
sealed class SteamLinks
{
    readonly TownBase town;

    public SteamLinks(TownBase town, Passwords passwords)
    {
        this.town = town;
        town.On<Client.SteamHomeLinkAccountMessage>((visitor, wish) => Link(visitor, visitor.Account, wish.SteamAuthTicket));
        town.OnFromAnybody<Client.SteamLinkAccount>((visitor, form) =>
        {
            // The check answers later, and not at all if the visitor has gone by then. Link judges
            // ticket and owner only after that, so a link made in the meantime still counts.
            if (town.Accounts.Find(form.Username) is not { } account) Refuse(visitor, LinkingFailure.InvalidUsernameOrPassword);
            else passwords.Check(visitor, account, form.Password, isRight =>
            {
                if (isRight) Link(visitor, account, form.SteamAuthTicket);
                else Refuse(visitor, LinkingFailure.InvalidUsernameOrPassword);
            });
        });
    }

    /// <summary>Null if this is no ticket, or if the town takes none.</summary>
    public PracticeTicket? Read(string ticket) => town.Options.IsAmongOurselves ? PracticeTicket.Read(ticket) : null;

    public Account? LinkedTo(string steamId) => town.Accounts.All.FirstOrDefault(account => account.SteamId == steamId);

    /// <summary>Whether this identity may have a new account.</summary>
    public RegistrationStatus Judge(Client.RegisterAccountMessage form) => Read(form.SteamAuthTicket) switch
    {
        var ticket when ticket?.SteamId != form.SteamId => RegistrationStatus.InvalidSteamId,
        { IsBorrowed: true } => RegistrationStatus.FamilyShared,
        _ when LinkedTo(form.SteamId) is { } earlier =>
            earlier.IsBanned ? RegistrationStatus.OriginalAccountBanned : RegistrationStatus.AlreadyLinkedSteamId,
        _ => RegistrationStatus.Success,
    };

    void Link(Visitor visitor, Account account, string ticketText)
    {
        var ticket = Read(ticketText);
        // A forced answer goes before all else. The first fitting arm wins: the null arm must
        // lead, as the others read the ticket. An account that already holds this identity
        // succeeds again, but one that holds another gets UsernameTaken.
        var failure = town.Backstage.ForcedAnswers.Take<LinkingFailure>() ?? ticket switch
        {
            null => LinkingFailure.GenericFailure,
            { IsBorrowed: true } => LinkingFailure.FamilyShareRejection,
            _ when account.IsBanned => LinkingFailure.OriginalAccountBanned,
            { SteamId: var id } when LinkedTo(id) is { } owner => owner == account ? null : LinkingFailure.SteamIdAlreadyLinked,
            _ when account.SteamId is not null => LinkingFailure.UsernameTaken,
            _ => (LinkingFailure?)null,
        };
        if (failure is { } reason)
        {
            Refuse(visitor, reason);
            return;
        }
        // The ticket cannot be null here, since a null one has already become GenericFailure or a
        // forced answer.
        account.SteamId = ticket!.Value.SteamId;
        // After a crash, the next login by Steam must not offer a second account.
        town.Accounts.Save();
        visitor.Send(new Server.SuccessfulAccountCreationOrLinkingMessage());
    }

    static void Refuse(Visitor visitor, LinkingFailure reason) => visitor.Send(new Server.LinkingFailureMessage { Reason = reason });
}
