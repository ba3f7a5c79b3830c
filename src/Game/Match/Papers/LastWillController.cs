namespace Hollowmere.Game;

/// <summary>The will that the player writes, or one that was found on the dead.</summary>
public sealed class LastWillController : PaperController
{
    const int LongestWill = 400;

    public LastWillController(Player owner, bool readOnly)
        : base(readOnly ? "GUI_WILL_TITLE" : "GUI_WILL_TITLE_OWN", l10n(readOnly ? "GUI_WILL_ABOUT_FOUND" : "GUI_WILL_ABOUT_OWN"),
            readOnly ? owner.LastWill : owner.MyLastWill, readOnly)
    {
        Signature.Text = owner.Name;
        if (!readOnly) (Input.MaxLength, Input.PlaceholderText, Quill.IsVisible) = (LongestWill, l10n("GUI_WILL_HINT"), true);
        else if (owner is { LastWillCoveredInBlood: true, LastWill: "" })
            (Sheet.File, AboutLabel.Text) = ("pictures/match/will-stained.webp", l10n("GUI_FOUND_BLOOD_COVERED_WILL"));
        else if (Text == "") AboutLabel.Text = l10n("GUI_FOUND_NO_WILL");
    }

    public void MakeWayFor(Control? neighbour)
    {
        Quill.IsVisible = neighbour is null;
        this.SlideTo(new(neighbour is null ? 0 : neighbour.Margin.Left - Width - Margin.Left, 0), 0.2);
    }

    protected override void Save()
    {
        Game.SetLastWill(Text);
        Chat.Hint("GUI_LAST_WILL_SAVED");
    }
}
