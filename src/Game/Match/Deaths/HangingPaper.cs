/*
 * Will and Note turn a player's text into a paper, the only ways to make one, since the
 * constructor is private. Once on the stage it slides down from 680 above its place, and Lift
 * sends it back up. Lifting only moves it: Mourning takes it off the stage when it clears the
 * whole mourning.
 */
namespace Hollowmere.Game;

/// <summary>A will or a killer's note, let down on strings beside the stone for the whole town to read.</summary>
public sealed partial class HangingPaper : UIController
{
    const double Drop = 680;
    const int MostLines = 14;

    readonly TranslateTransform place = new();

    HangingPaper(string titleKey, string text)
    {
        InitializeComponent();
        text = Markup.DefuseKeepingLines(text);
        // Fourteen line breaks make fifteen lines, one above the limit, so the breaks go; with
        // thirteen the text keeps its layout.
        if (text.Count(letter => letter == '\n') >= MostLines) text = text.RemoveNewLines();
        (TitleLabel.Text, TextLabel.Text) = (l10n(titleKey), text);
        RenderTransform = place;
    }

    public static HangingPaper Will(Player player)
    {
        // Under blood the words are left out altogether, while the signature stays.
        var paper = new HangingPaper("GUI_WILL_TITLE", player.LastWillCoveredInBlood ? "" : player.LastWill);
        (paper.Signature.Text, paper.Stains.IsVisible) = (player.Name, player.LastWillCoveredInBlood);
        return paper;
    }

    public static HangingPaper Note(Player player)
    {
        var isWarrant = player.DeathNoteType == DeathNoteType.Jailor;
        var paper = isWarrant
            ? new HangingPaper("GUI_JAILOR_NOTE_TITLE", JailorDeathNoteController.Reason(player.DeathNote))
            : new HangingPaper("GUI_DEATH_NOTE_TITLE", player.DeathNote);
        paper.Signature.IsVisible = false;
        if (isWarrant) (paper.Seal.IsVisible, paper.Seal.File) = (true, "pictures/match/seal.webp");
        return paper;
    }

    public void Lift() => Run(Clock.Over(0.4, t => place.Y = Math.Round(-Drop * Ease.In(t))));

    protected override void Start() => Run(Clock.Over(0.7, t => place.Y = Math.Round(-Drop * (1 - Ease.Overshoot(t)))));
}
