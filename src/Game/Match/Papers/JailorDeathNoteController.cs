namespace Hollowmere.Game;

/// <summary>The jailor's note: one of a few reasons for an execution. Its text is the number of the reason.</summary>
public sealed class JailorDeathNoteController : PaperController
{
    public const int ReasonCount = 7;

    readonly List<RadioButton> reasonToggles;

    public JailorDeathNoteController() : base("GUI_JAILOR_NOTE_TITLE", AboutOwn("GUI_JAILOR_NOTE_ABOUT"), "", readOnly: false)
    {
        reasonToggles = [.. Enumerable.Range(0, ReasonCount).Select(n => new RadioButton
        {
            Content = new RichText { Text = Reason($"{n}"), FontSize = 20 },
        })];
        reasonToggles[Number(Match.Me!.MurderNote)].IsChecked = true;
        reasonToggles.ForEach(toggle => toggle.Click += (_, _) => ShowWhetherChanged());
        Choices.Children.AddRange(reasonToggles);
        Input.IsVisible = Rules.IsVisible = SendToChatButton.IsVisible = PasteButton.IsVisible = false;
    }

    public override string Text => $"{reasonToggles.FindIndex(toggle => toggle.IsChecked == true)}";

    protected override Control FirstFocus => reasonToggles[Number(Text)];

    /// <summary>Always true, because the reason that is ticked from the start is a choice too.</summary>
    protected override bool NeedsSaving => true;

    public static string Reason(string note) => l10n($"GUI_JAILOR_REASON_{Number(note)}");

    protected override void Save()
    {
        Game.SetMurderNote(Text);
        Chat.Hint("GUI_DEATH_NOTE_SAVED");
    }

    static int Number(string note) => StringUtils.TryParseNullable(note) is { } number and >= 0 and < ReasonCount ? number : 0;
}
