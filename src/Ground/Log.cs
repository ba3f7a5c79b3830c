using System.Globalization;

namespace Hollowmere.Ground;

public enum LogLevel { Log, Warning, Error, Exception }

public readonly record struct LogLine(LogLevel Level, string Text)
{
    public override string ToString() => Level == LogLevel.Log ? Text : $"{Level.ToString().ToUpperInvariant()} {Text}";
}

/// <summary>The log of one run. Whoever listens decides where its lines go: a file, the console, a test's list.</summary>
public sealed class Log
{
    readonly Clock clock;

    public Log(Clock clock)
    {
        this.clock = clock;
        clock.OnFailure.Listen(For("Clock").LogException);
    }

    /// <summary>The player's switch: while it is off, nothing is written to the <see cref="LogFile"/>.</summary>
    public bool IsEnabled { get; set; } = true;

    public Signal<LogLine> OnLine { get; } = new();

    public ServiceLogger For(string serviceName) => new(this, serviceName);

    internal DateTime Now => clock.Now;
}

/// <summary>Writes one service's lines, each behind the time and the service's name.</summary>
public sealed class ServiceLogger(Log log, string serviceName)
{
    public bool IsEnabled { get; set; } = true;

    public void Log(string message) => Write(LogLevel.Log, message);

    public void LogWarning(string message) => Write(LogLevel.Warning, message);

    public void LogError(string message) => Write(LogLevel.Error, message);

    public void LogFormat(string format, params object?[] values) => Log(Filled(format, values));

    public void LogWarningFormat(string format, params object?[] values) => LogWarning(Filled(format, values));

    public void LogErrorFormat(string format, params object?[] values) => LogError(Filled(format, values));

    public void LogException(Exception exception)
    {
        if (IsEnabled) log.OnLine.Raise(new(LogLevel.Exception, exception.ToString()));
    }

    string Filled(string format, object?[] values) => IsEnabled ? string.Format(CultureInfo.InvariantCulture, format, values) : "";

    void Write(LogLevel level, string message)
    {
        if (IsEnabled) log.OnLine.Raise(new(level, FormattableString.Invariant($"[{log.Now:HH:mm:ss}][{serviceName}] {message}")));
    }
}
