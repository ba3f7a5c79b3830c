using Avalonia.Logging;

namespace Hollowmere.Game;

/// <summary>Puts the toolkit's errors into our log: an exception in drawing code shows nowhere else.</summary>
sealed class ToolkitLog(ServiceLogger logger) : ILogSink
{
    /// <summary>
    /// A machine without a session bus is no error of ours, and the stack trace that the toolkit would write of it is a tenth of the start.
    /// </summary>
    public bool IsEnabled(LogEventLevel level, string area) => level >= LogEventLevel.Error && area != "DBUS";

    public void Log(LogEventLevel level, string area, object? source, string messageTemplate) =>
        Log(level, area, source, messageTemplate, []);

    public void Log(LogEventLevel level, string area, object? source, string messageTemplate, params object?[] propertyValues)
    {
        if (!IsEnabled(level, area)) return;
        // A machine without a graphics card is no error of ours either.
        if (area == "OpenGL")
            logger.Log($"[{area}] {messageTemplate.Split(':')[0]}. {(propertyValues.FirstOrDefault() as Exception)?.Message}");
        else logger.LogError($"[{area}] {messageTemplate} ({string.Join(", ", propertyValues)}) in {source}");
    }
}
