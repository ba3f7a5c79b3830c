namespace Hollowmere.Game;

/// <summary>What the forms at the gate have in common.</summary>
static class Form
{
    /// <summary>One test of a field, and the key of the sentence that says what is wrong with it.</summary>
    public sealed record Check(TextBox? Field, bool IsMet, string Complaint);

    /// <summary>Enter goes on to the next field, and sends the form from the last.</summary>
    public static void ChainByEnter(Action submit, params Control[] fields)
    {
        // A switch would take the key for itself, if it came first.
        foreach (var (index, field) in fields.Index()) field.AddHandler(InputElement.KeyDownEvent, (_, press) =>
        {
            if (press.Key != Key.Enter) return;
            press.Handled = true;
            if (index + 1 < fields.Length) fields[index + 1].Focus(NavigationMethod.Tab);
            else submit();
        }, RoutingStrategies.Tunnel);
    }

    /// <summary>Sets the mark at the end of a field.</summary>
    public static void ValidateControl(bool isValid, TextBox field)
    {
        field.Parent!.Classes.Set("valid", isValid);
        field.Parent.Classes.Set("invalid", !isValid);
        if (isValid) field.Classes.Remove("wrong");
    }

    public static void ShowPasswordHelp(LoginDialogs dialogs) =>
        dialogs.Tell("", l10n("GUI_TOOLTIP_PASSWORD"), DialogDetails.IconType.INFORMATION);

    /// <summary>Whether all checks are met. If not, tells of the first that fails and leaves the keyboard in its field.</summary>
    public static bool Passes(Check[] checks, LoginDialogs dialogs, string titleKey)
    {
        foreach (var check in checks) check.Field?.Classes.Remove("wrong");
        if (checks.FirstOrDefault(check => !check.IsMet) is not { } failed) return true;
        GoBackTo(failed.Field);
        dialogs.Tell(l10n(titleKey), l10n(failed.Complaint), DialogDetails.IconType.ERROR);
        return false;
    }

    /// <summary>The server has refused the form, because of this field if it is known which.</summary>
    public static void Refuse(TextBox? field, LoginDialogs dialogs, string title, string complaint)
    {
        // The wait goes first: it gives the keyboard back to where the form was sent from.
        dialogs.Close();
        GoBackTo(field);
        dialogs.Refuse(title, complaint);
    }

    public static bool HasQuotes(string password) => password.AsSpan().ContainsAny('\'', '"');

    /// <summary>
    /// Marks the field as wrong until something else is typed, and gives it the keyboard, which it gets back when the dialog that follows
    /// is closed.
    /// </summary>
    static void GoBackTo(TextBox? field)
    {
        if (field is null) return;
        field.Classes.Set("wrong", true);
        field.TextChanged += Unmark;
        field.Focus();

        void Unmark(object? sender, TextChangedEventArgs e)
        {
            field.Classes.Remove("wrong");
            field.TextChanged -= Unmark;
        }
    }
}
