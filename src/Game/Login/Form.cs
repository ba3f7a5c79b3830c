namespace Hollowmere.Game;

/// <summary>What the forms at the gate have in common.</summary>
static class Form
{
    /// <summary>One test of a field, and the key of the sentence that says what is wrong with it.</summary>
    public sealed record Check(TextBox Field, bool IsMet, string Complaint);

    extension(TextBox box)
    {
        public string Trimmed => box.Text?.Trim() ?? "";
    }

    /// <summary>Enter goes on to the next field, and sends the form from the last.</summary>
    public static void ChainByEnter(Action submit, params TextBox[] fields)
    {
        foreach (var (index, field) in fields.Index()) field.KeyDown += (_, press) =>
        {
            if (press.Key != Key.Enter) return;
            press.Handled = true;
            if (index + 1 < fields.Length) fields[index + 1].Focus(NavigationMethod.Tab);
            else submit();
        };
    }

    /// <summary>Ticks the filled fields that meet all their checks.</summary>
    public static void Mark(IEnumerable<Check> checks)
    {
        foreach (var field in checks.GroupBy(check => check.Field))
        {
            var isValid = field.Key.Trimmed != "" && field.All(check => check.IsMet);
            field.Key.Parent!.Classes.Set("valid", isValid);
            if (isValid) field.Key.Classes.Remove("wrong");
        }
    }

    /// <summary>Whether all checks are met. If not, tells of the first that fails and leaves the keyboard in its field.</summary>
    public static bool Passes(IEnumerable<Check> checks, LoginDialogs dialogs, string titleKey)
    {
        if (checks.FirstOrDefault(check => !check.IsMet) is not { } failed) return true;
        failed.Field.Classes.Set("wrong", true);
        failed.Field.Focus();
        dialogs.Tell(UIController.l10n(titleKey), UIController.l10n(failed.Complaint), DialogDetails.IconType.ERROR);
        return false;
    }

    public static bool HasQuotes(string password) => password.AsSpan().ContainsAny('\'', '"');
}
