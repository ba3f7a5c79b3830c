namespace Hollowmere.PracticeServer;

/// <summary>The numbers of a connection status that the town itself gives a meaning.</summary>
public enum ConnectionStatus { LastOfProgress = 4, PasswordIsDue = 13 }

/// <summary>
/// Answers that the next login, registration or link gets in place of the honest one. Each is given once, so none can lock anybody out.
/// </summary>
public sealed class Surprises
{
    readonly Dictionary<Type, Enum> waiting = [];

    /// <summary>A <see cref="ConnectionStatus"/>, a login or registration status, or a linking failure.</summary>
    public void Prepare(Enum answer) => waiting[answer.GetType()] = answer;

    internal T? Take<T>() where T : struct, Enum => waiting.Remove(typeof(T), out var answer) ? (T)answer : null;
}
