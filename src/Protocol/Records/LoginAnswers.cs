/*
 * Lists the possible answers to logging in, registering, linking an account, and changing a name
 * or password. The values follow from position, so a member put in the middle would renumber those
 * after it.
 */
namespace Hollowmere.Protocol;

/// <summary>
/// Counts from 0, so a field that was never set reads as Success.
/// </summary>
public enum LoginStatus
{
    Success, Authenticating, GenericFailure, InvalidClientVersion, InvalidPlatform, InvalidUsernamePassword, FacebookIdNotRegistered,
    InvalidSteamId, InvalidFacebookId, InvalidFacebookToken, SteamIdInvalid, SteamAuthTicketInvalid, Banned, LinkFacebook, FacebookInvalid,
    MobileFBTokenRequired,
}

public enum RegistrationStatus
{
    Success, InvalidUsername, InvalidPassword, FamilyShared, InvalidEmail, InvalidReferAFriend, InvalidFacebookId, InvalidSteamId,
    ValidatingFacebookId, ValidatingSteamId, Failed, RegistrationDisabled, UsernameTaken, AlreadyLinkedSteamId, OriginalAccountBanned,
    InvalidUsernameNotAlphanumeric, InvalidUsernameNumericOnly, InvalidUsernameBannedWord,
}

/// <summary>
/// Counts from 1, so zero is not a failure from this list.
/// </summary>
public enum LinkingFailure
{
    UsernameTaken = 1, EmailTaken, FamilyShareRejection, SteamIdAlreadyLinked, GenericFailure, InvalidUsernameOrPassword,
    OriginalAccountBanned,
}

public enum NameChangeResultCode { Success = 1, NameUnavailable, DoesNotOwnNameChange }

public enum UpdatePasswordResultCode { Success = 1, AccountNameInvalid, InvalidOldPassword, InvalidNewPassword, GenericFailure }
