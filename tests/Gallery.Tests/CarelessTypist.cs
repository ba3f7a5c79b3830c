using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.LogicalTree;
using Avalonia.VisualTree;

namespace Hollowmere.Gallery.Tests;

/// <summary>
/// Clicks each control beside a chat and then types on without looking: that must press nothing and leave nothing, and say nothing through
/// a menu, a notice or a popup.
/// </summary>
static class CarelessTypist
{
    /// <summary>
    /// The controls tried so far. Each is tried only in the first state that shows it, because a click has the window drawn several times.
    /// </summary>
    static readonly HashSet<string> Tried = [];

    public static IEnumerable<string> Faults(Rehearsal r)
    {
        // What a key has just brought back may still be beyond the stage's edge, where no click reaches it.
        r.Settle();
        var done = new List<string>();
        r.Window.AddHandler(Button.ClickEvent,
            (_, click) => done.Add($"presses {(click.Source as Control)?.Name}"), RoutingStrategies.Bubble, true);
        while (r.All<ChatController>().Any(chat => chat.HasInput) && r.All<Control>().FirstOrDefault(each => IsNew(r, each)) is { } control)
        {
            var (name, scene) = (NameOf(r, control), r.Services.ApplicationService.CurrentScene);
            r.Click(control).Pass(0.3, 0.1);
            if (!GlobalServiceLocator.IsReady || r.All<LeavingOverlayController>().Any()) yield break;
            if (r.Services.ApplicationService.CurrentScene != scene) yield break;
            done.Clear();
            using var typing = new CancellationTokenSource();
            r.Services.NetworkService.OnMessageSent.Listen(message =>
            {
                if (message.GetType().Name.StartsWith("Leave", StringComparison.Ordinal)) done.Add($"sends {message.GetType().Name}");
            }, typing.Token);
            // A space comes first, since a letter would lead the keyboard away from a button. It may answer a popup that was asked for.
            var isBehind = r.Window.Theatre.Scenes.Front is Modal;
            var chats = r.All<ChatController>()
                .Where(chat => isBehind && !r.Window.Theatre.Scenes.Front!.IsLogicalAncestorOf(chat)).ToList();
            foreach (var chat in chats) chat.OnChatInput.Listen(_ => done.Add("is said through what lies over the chat"), typing.Token);
            var halfLines = chats.ConvertAll(chat => chat.chatInput.Text);
            r.Type(isBehind ? "" : " ").Type("good game to all").Press(Key.Enter);
            if (!chats.ConvertAll(chat => chat.chatInput.Text).SequenceEqual(halfLines)) done.Add("gets into the chat behind");
            typing.Cancel();
            foreach (var deed in done.Distinct()) yield return $"After a click on {name}, a typed sentence {deed}.";
            if (r.Window.Theatre.Scenes.Front is Modal) r.Press(Key.Escape).Pass(0.3, 0.1);
        }
    }

    static bool IsNew(Rehearsal r, Control control) =>
        control is Button or ListBoxItem or Slider && control.IsEffectivelyEnabled && r.Window.Theatre.Scenes.Front is { } front
        && front is not Modal && front.IsVisualAncestorOf(control) && Tried.Add(NameOf(r, control));

    static string NameOf(Rehearsal r, Control control) =>
        $"{control.FindLogicalAncestorOfType<Controller>()?.GetType().Name}."
        + $"{(control.Name ?? control.GetType().Name).TrimEnd([.. "0123456789"])}"
        + (r.IsPhone ? " on the phone" : "");
}
