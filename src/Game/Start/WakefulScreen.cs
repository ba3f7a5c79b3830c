using System.Diagnostics;
using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;

namespace Hollowmere.Game;

/// <summary>Keeps the screen awake: a match has minutes without input. Each system forgets the wish when the program ends.</summary>
static class WakefulScreen
{
    /// <summary>To be called on the main thread, since Windows ties the wish to the thread that made it.</summary>
    public static void Keep(ServiceLogger logger, Clock clock)
    {
        const uint Continuously = 0x8000_0000, DisplayRequired = 2;
        if (OperatingSystem.IsWindows()) _ = SetThreadExecutionState(Continuously | DisplayRequired);
        else if (OperatingSystem.IsMacOS()) Try("caffeinate", Caffeinate);
        else
        {
            // Desktops listen to the bus; under a bare window manager the X server blanks the screen by itself.
            Try("the desktop", AskTheDesktop);
            Try("the X server", AskTheXServer);
        }

        void Try(string whom, Func<Task> ask)
        {
            var asking = clock.InBackground(async () =>
            {
                await ask();
                return true;
            });
            clock.After(Wait.For(asking), () =>
            {
                if (asking.Exception?.InnerException is { } failure)
                    logger.Log($"Could not ask {whom} to keep the screen awake: {failure.Message}");
            });
        }
    }

    static Task Caffeinate()
    {
        Process.Start("/usr/bin/caffeinate", ["-d", "-w", $"{Environment.ProcessId}"]).Dispose();
        return Task.CompletedTask;
    }

    /// <summary>The wish lasts as long as the connection, so that stays open.</summary>
    static async Task AskTheDesktop()
    {
        const string ScreenSaver = "org.freedesktop.ScreenSaver";
        var bus = new DBusConnection(DBusAddress.Session ?? throw new IOException("There is no session bus."));
        GCHandle.Alloc(bus);
        await bus.ConnectAsync();
        // Not awaited: a desktop that never answers must not count as work under way.
        bus.TrySendMessage(Inhibit());

        MessageBuffer Inhibit()
        {
            using var writer = bus.GetMessageWriter();
            writer.WriteMethodCallHeader(ScreenSaver, "/org/freedesktop/ScreenSaver", ScreenSaver, "Inhibit", "ss");
            writer.WriteString("Hollowmere");
            writer.WriteString("A game is being played.");
            return writer.CreateMessage();
        }
    }

    static Task AskTheXServer()
    {
        if (XOpenDisplay(0) is var display and not 0)
        {
            XScreenSaverSuspend(display, suspend: 1);
            _ = XFlush(display);
        }
        return Task.CompletedTask;
    }

    [DllImport("kernel32.dll")]
    static extern uint SetThreadExecutionState(uint flags);

    [DllImport("libX11.so.6")]
    static extern nint XOpenDisplay(nint name);

    [DllImport("libX11.so.6")]
    static extern int XFlush(nint display);

    [DllImport("libXss.so.1")]
    static extern void XScreenSaverSuspend(nint display, int suspend);
}
