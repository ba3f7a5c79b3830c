/*
 * Carries the server's answers while a player logs in, registers, solves a captcha or links an
 * account. Messages with a payload hold a single field, which Fields maps in both directions. The
 * last two have no payload: their id alone is the news.
 */
namespace Hollowmere.Protocol.Server;

public sealed class LoadHomePageMessage() : BaseMessage(MessageType.LoadHomePage)
{
    public bool RequiresRegistration;

    protected override void Fields(ref Wire wire)
    {
        // The byte is written only when the flag is true, so an empty payload leaves it false.
        if (wire.Has(RequiresRegistration)) wire.NegatedFlag(ref RequiresRegistration);
    }
}

public sealed class LoginResultMessage() : BaseMessage(MessageType.LoginResult)
{
    public LoginStatus Status;

    /// <summary>
    /// The value travels one higher, so status 0 goes out as 1. A zero byte would end the frame,
    /// and Serialize throws on one.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.PlusOne(ref Status);
}

public sealed class RegistrationResultMessage() : BaseMessage(MessageType.RegistrationResult)
{
    public RegistrationStatus Status;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref Status);
}

public sealed class CaptchaQuestion() : BaseMessage(MessageType.CaptchaQuestion)
{
    /// <summary>After so many wrong answers the server ends the connection.</summary>
    public const int Tries = 3;

    public string Question = "";

    protected override void Fields(ref Wire wire) => wire.Text(ref Question);
}

public sealed class CaptchaResult() : BaseMessage(MessageType.CaptchaResult)
{
    public bool Status;

    protected override void Fields(ref Wire wire) => wire.Flag(ref Status);
}

public sealed class LinkingFailureMessage() : BaseMessage(MessageType.LinkingFailure)
{
    public LinkingFailure Reason;

    /// <summary>
    /// Raw adds no such shift, so a Reason of 0 can't be serialized.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Raw(ref Reason);
}

public sealed class SteamLoginAccountNotLinkedMessage() : BaseMessage(MessageType.SteamLoginAccountNotLinked);

public sealed class SuccessfulAccountCreationOrLinkingMessage() : BaseMessage(MessageType.SuccessfulAccountCreationOrLinking);
