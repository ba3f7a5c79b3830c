namespace Hollowmere.Protocol.Client;

/// <summary>What the client tells the server that it runs on.</summary>
[Flags]
public enum Platform { WEB = 1, STEAM = 2, AS3 = 3, ANDROID = 4, IOS = 8, MOBILE = 12, ALL = 15 }
