using Avalonia.Input.Platform;

namespace Hollowmere.Game.Tests;

public class InputValidatorTests
{
    const bool Typed = true, Pasted = false;

    [AvaloniaFact]
    public void A_field_keeps_to_its_rules_and_says_why()
    {
        using var r = new Rehearsal();
        var page = r.Show(new StackPanel());
        (string Rules, bool IsTyped, string Given, string Left, string Faults)[] cases =
        [
            ("name", Typed, " Old  Tom", "Old Tom", ""),
            ("name", Typed, "AB", "Ab", "CONSEC_UCASE"),
            ("name", Typed, "Tom7", "Tom", "INVALID_CHARACTER"),
            ("name", Pasted, "ABCD", "AbCd", "CONSEC_UCASE"),
            ("name", Pasted, "  ab", "ab", "DBL_SPACE LEADING_SPACE"),
            ("name", Pasted, "a ! b", "a b", "DBL_SPACE"),
            ("code", Typed, "a1. ", "A1.", "SPACE"),
            ("code", Pasted, "smith", "SMITH", ""),
            ("code", Pasted, "Jo hn!", "JOHN", "SPACE"),
            ("chat", Pasted, "one\r\ntwo <b>", "one two b", ""),
            ("will", Pasted, "one\ntwo☃", "one\ntwo", ""),
            ("will", Pasted, "I don’t know…\tit’s 5 €", "I don't know... it's 5 €", ""),
            ("chat", Typed, "don’t", "don't", ""),
            ("chat", Typed, "a séance", "a séance", ""),
            ("chat", Pasted, "so… so… so… so… so… so…", "so... so... so... so... so", ""),
        ];
        foreach (var (rules, isTyped, given, left, faults) in cases)
        {
            var (field, label) = (new TextBox { Name = "Field", MaxLength = 26 }, new RichText { IsVisible = false });
            page.Children.Add(field);
            InputValidator _ = rules switch
            {
                "name" => new StandardInputValidator(field, label) { AllowSpaces = true },
                "code" => new StandardInputValidator(field, label) { UpperCaseOnly = true, AllowDigits = true, AllowDots = true },
                _ => new ChatInputValidator(field) { AllowNewLines = rules == "will" },
            };
            if (isTyped) r.Pass(0.05).Type("Field", given);
            else field.Text = given;
            r.Pass(0.05);

            var complaint = faults.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(key => UIController.l10n("GUI_INPUT_VALIDATION_" + key));
            Assert.Equal((left, string.Join(' ', complaint)), (field.Text, label.IsVisible ? label.Text : ""));
            r.Pass(2, frameSeconds: 1);
            Assert.False(label.IsVisible || field.Classes.Contains("wrong"));
        }
    }

    [AvaloniaFact]
    public async Task What_was_pasted_over_comes_back_though_the_paste_had_marks_of_its_own()
    {
        using var r = new Rehearsal();
        var field = r.Show(new TextBox { Name = "Field", AcceptsReturn = true });
        _ = new ChatInputValidator(field) { AllowNewLines = true };
        await r.Window.Clipboard!.SetTextAsync("Jörg’s,\nz.\u2009B.…");
        r.Type("Field", "I am the Doctor").Press(Key.A, KeyModifiers.Control).Press(Key.V, KeyModifiers.Control).Settle();
        Assert.Equal("Jörg's,\nz. B....", field.Text);
        Assert.Equal("I am the Doctor", r.Press(Key.Z, KeyModifiers.Control).Settle().Find<TextBox>("Field").Text);
    }

    [AvaloniaFact]
    public void The_caret_stays_behind_what_was_pasted()
    {
        using var r = new Rehearsal();
        var field = r.Show(new TextBox { Name = "Field" });
        _ = new ChatInputValidator(field);
        r.Type("Field", "ad").Press(Key.Left);

        field.SelectedText = "<b<";
        r.Pass(0.05).Type("c").Settle();

        Assert.Equal("abcd", field.Text);
        Assert.Contains("Sound/Common/Error", r.Sound.Played);
    }
}
