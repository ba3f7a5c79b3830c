/*
 * Shows log lines in a chat view without input. Warnings and anything more severe are shown
 * whoever wrote them, while ordinary lines need the bracketed class name of a UIController
 * subclass from this assembly.
 */
namespace Hollowmere.Gallery;

/// <summary>What the tools write to the log, and everybody's warnings and errors.</summary>
public sealed class Logbook : UIController
{
    /// <summary>A controller signs its lines with the name of its class.</summary>
    static readonly string[] Signatures =
        [.. typeof(Logbook).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(UIController))).Select(type => $"[{type.Name}]")];

    readonly ChatController lines = new() { HasInput = false, FollowsChatCommands = false };

    public Logbook()
    {
        var caption = new TextBlock { Classes = { "note" }, Text = "The log", [DockPanel.DockProperty] = Dock.Top };
        Content = new Sheet { Classes = { "night" }, Padding = new(14, 10), Child = new DockPanel { Children = { caption, lines } } };
    }

    protected override void Start() => Listen(Root.Machine.Log.OnLine, line =>
    {
        // Keeps the first line of a longer entry, so a stack trace below it takes no room.
        var text = line.Text.Split('\n')[0];
        // Severity is tested first, so a signed warning keeps both its colour and its signature.
        if (line.Level > LogLevel.Log) Write(text, line.Level == LogLevel.Warning ? "yellow" : "red");
        else if (Array.Find(Signatures, text.Contains) is { } signature) lines.AddMessage(Markup.Defuse(text.Replace(signature, "")));
    });

    void Write(string text, string colour) => lines.AddMessage($"<color={colour}>{Markup.Defuse(text)}</color>");
}
