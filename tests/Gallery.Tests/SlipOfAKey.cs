using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Input;
using Avalonia.LogicalTree;

namespace Hollowmere.Gallery.Tests;

/// <summary>
/// A key that leads out of a half-written text, and a double Enter after it: that must do nothing that cannot be taken back, and throw no
/// text away. Only beside a form's single lines a button of the same form is meant.
/// </summary>
/// <param name="Field">Its place among the fields of the screen.</param>
sealed record SlipOfAKey(int Field, Key Key, KeyModifiers Modifiers = KeyModifiers.None)
{
    static readonly (Key Key, KeyModifiers Modifiers)[] Steps =
    [
        (Key.Tab, KeyModifiers.None), (Key.Tab, KeyModifiers.Shift), (Key.Up, KeyModifiers.None), (Key.Down, KeyModifiers.None),
        (Key.Left, KeyModifiers.None), (Key.Right, KeyModifiers.None),
    ];

    /// <summary>What is written on buttons that read a text out or throw it away.</summary>
    static readonly List<string> Fatal = ["GUI_PAPER_SEND", "GUI_PAPER_DISCARD", "GUI_CANCEL"];

    /// <summary>
    /// The buttons to which a slip has led so far, and what was left by Escape. Each is tried only in the first state that shows it, since
    /// that has to be brought about anew.
    /// </summary>
    static readonly HashSet<string> Tried = [];

    /// <summary>The slips on this screen that have not been tried yet.</summary>
    public static List<SlipOfAKey> Find(Rehearsal r)
    {
        List<SlipOfAKey> slips = [];
        foreach (var (index, field) in FieldsOf(r).Index())
        {
            foreach (var (key, modifiers) in Steps)
            {
                r.Window.FocusManager.Focus(field, NavigationMethod.Tab);
                if (r.Keyboard != field || r.Press(key, modifiers).Keyboard is not Button button || button is ToggleButton) continue;
                if ((IsText(field) || ScreenOf(button) != ScreenOf(field)) && IsNew(r, NameOf(button))) slips.Add(new(index, key, modifiers));
            }
            if (IsText(field) && IsNew(r, ScreenOf(field))) slips.Add(new(index, Key.Escape));
        }
        return slips;
    }

    public IEnumerable<string> Faults(ScreenState state, ScreenLayout layout)
    {
        using var r = new Rehearsal(layout: layout).WithoutScenery();
        state.Bring(r);
        var (field, popup) = (FieldsOf(r.Settle())[Field], r.Window.Theatre.Scenes.Front as Modal);
        r.Click(field).Type("I am").Settle().Press(Key, Modifiers).Settle();
        // Enter is the field's own there.
        if (r.Keyboard == field) yield break;
        var way = $"{Modifiers} {Key} leads from {NameOf(field)} to {NameOf(r.Keyboard)}";
        if (popup is not null && popup != r.Window.Theatre.Scenes.Front) yield return $"{way}, and the text is gone.";
        if (Fatal.Exists(key => (r.Keyboard as Button)?.Content as string == UIController.l10n(key))) yield return $"{way}.";

        List<string> deeds = [];
        r.Services.NetworkService.OnMessageSent.Listen(message =>
        {
            if (message is Client.ChatMessage or Client.LeaveGameMessage or Client.PartyLeave or Client.FriendRemoveMessage
                or Client.BlockUserMessage) deeds.Add($"sends {message.GetType().Name}");
        });
        r.Press(Key.Enter).Pass(0.2).Press(Key.Enter).Settle();
        foreach (var deed in deeds) yield return $"{way}, where a double Enter {deed}.";
    }

    static List<TextBox> FieldsOf(Rehearsal r) => r.Window.Theatre.Scenes.Front is { } front
        ? r.All<TextBox>().Where(field => !field.IsReadOnly && field.IsEffectivelyEnabled && front.IsLogicalAncestorOf(field)
            && (front is not Modal || IsText(field))).ToList() : [];

    /// <summary>A paper, or a line to others, and no form's entry.</summary>
    static bool IsText(TextBox field) => field.AcceptsReturn || field.Name == "chatInput";

    static bool IsNew(Rehearsal r, string name) => Tried.Add($"{r.Window.Theatre.Scenes.Front!.GetType().Name} {name} {r.IsPhone}");

    static string ScreenOf(Control control) => $"{control.FindLogicalAncestorOfType<Controller>()?.GetType().Name}";

    static string NameOf(Control control) => $"{ScreenOf(control)}.{control.Name ?? control.GetType().Name}";
}
