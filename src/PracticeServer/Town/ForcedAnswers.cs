namespace Hollowmere.PracticeServer;

/// <summary>Any status of a <see cref="Server.ConnectionStatusMessage"/>.</summary>
public enum ConnectionStatus;

/// <summary>
/// Answers that the next login, registration or link gets in place of the honest one. Each is given once, so none can lock anybody out.
/// </summary>
public sealed class ForcedAnswers
{
    readonly Dictionary<Type, Enum> waiting = [];

    /// <summary>A <see cref="ConnectionStatus"/>, a login or registration status, or a linking failure.</summary>
    public void Prepare(Enum answer) => waiting[answer.GetType()] = answer;

    internal T? Take<T>() where T : struct, Enum => waiting.Remove(typeof(T), out var answer) ? (T)answer : null;
}
