namespace Hollowmere.Game;

/// <summary>The will that the player writes, or one that was found on the dead.</summary>
public sealed class LastWillController : PaperController
{
    const int LongestWill = 400;

    public LastWillController(Player owner, bool readOnly)
        : base(readOnly ? "GUI_WILL_TITLE" : "GUI_WILL_TITLE_OWN", readOnly ? l10n("GUI_WILL_ABOUT_FOUND") : AboutOwn("GUI_WILL_ABOUT_OWN"),
            readOnly ? owner.LastWill : owner.MyLastWill, readOnly)
    {
        Signature.Text = owner.Name;
        if (!readOnly) (Input.MaxLength, Input.PlaceholderText) = (LongestWill, l10n("GUI_WILL_HINT"));
        else if (owner is { LastWillCoveredInBlood: true, LastWill: "" })
            (Sheet.File, AboutLabel.Text) = ("pictures/match/will-stained.webp", l10n("GUI_FOUND_BLOOD_COVERED_WILL"));
        else if (Text == "") AboutLabel.Text = l10n("GUI_FOUND_NO_WILL");
    }

    public override void Place(double left, double top, double width, bool isAlone)
    {
        base.Place(left, top, width, isAlone);
        // It lies half beside the sheet, and must not cover the townsfolk.
        Quill.IsVisible = isAlone && !Input.IsReadOnly && left + width < Edges.Right;
    }

    protected override void Save()
    {
        Game.SetLastWill(Text);
        Chat.Hint("GUI_LAST_WILL_SAVED");
    }
}
