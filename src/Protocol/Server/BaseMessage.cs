namespace Hollowmere.Protocol.Server;

public abstract class BaseMessage;
