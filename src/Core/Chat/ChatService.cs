namespace Hollowmere.Core;

public sealed class ChatService : IChatService;
