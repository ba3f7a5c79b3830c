namespace Hollowmere.Protocol;

/// <summary>A frame does not hold what its id promises. The inner exception says what was wrong.</summary>
public sealed class NetworkMessageParseException(string message, Exception? inner = null) : Exception(message, inner)
{
    /// <summary>Names the message, and shows its bytes unless they may hold a secret.</summary>
    public static string Report(byte[] frame, bool holdsSecrets) =>
        $"Message {frame[0]}: Unable to parse message \"bytes\"({(holdsSecrets ? $"{frame.Length} bytes" : Convert.ToHexString(frame))})";
}
