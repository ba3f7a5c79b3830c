namespace Hollowmere.Protocol.Client;

public sealed class CheckUsernameMessage(string username) : BaseMessage
{
    public string Username = username.Trim();

    public override MessageType MessageId => MessageType.CheckUsername;

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class NameChangeMessage(string username) : BaseMessage
{
    public string Username = username.Trim();

    public override MessageType MessageId => MessageType.NameChange;

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class CaptchaAnswerMessage(string answer) : BaseMessage
{
    public string Answer = answer.Trim();

    public override MessageType MessageId => MessageType.CaptchaAnswer;

    protected override void Fields(ref Wire wire) => wire.Text(ref Answer);
}

public sealed class RequestPlayerStatisticsMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.RequestPlayerStatistics;
}

public sealed class RequestCodesMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.RequestReferralCodes;
}

public sealed class FBAchievementShareMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.FBAchievementShare;
}

public sealed class FBWinShareMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.FBWinShare;
}
