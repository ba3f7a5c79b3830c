/*
 * Gathers common controls on one page, which serves ToolkitStates as the thing to act on and
 * DialogStates as the ground beneath a dialog. Each state shows a new Toolkit first, so nothing
 * typed or chosen in one carries over to another.
 */
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Gallery;

public sealed partial class Toolkit : UIController
{
    public Toolkit()
    {
        InitializeComponent();
        // Rich exists only once InitializeComponent has run, so its text is set after that.
        Rich.Text = "<sprite=\"PlayerNumbers\" index=12> <b><color=yellow>Tobias:</color></b> <i>mud</i> on my <u>stairs</u>, "
            + "<size=140%>twice</size> <icon=skull> <link=\"ledger\"><color=blue><u>see the ledger</u></color></link>"
            + "<br><align=center>in the middle</align>\n<indent=2em>and set in";
    }
}

public static class ToolkitStates
{
    public static void Controls(Rehearsal r)
    {
        r.Show(new Toolkit());
        r.Type("Account", "Mar");
    }

    public static void KeyboardOnAButton(Rehearsal r)
    {
        r.Show(new Toolkit());
        r.Press(Key.Tab);
    }

    public static void OpenMenu(Rehearsal r)
    {
        r.Show(new Toolkit());
        r.Click("Language");
    }
}

public static class DialogStates
{
    public static void Refusal(Rehearsal r) => r.Show(new Toolkit())
        .ShowDialog("Alas, no", "That name and password don’t match.\nCheck them and try once more.", Preset.OK, IconType.ERROR)
        .AutoClose();

    public static void Question(Rehearsal r) =>
        r.Show(new Toolkit()).ShowDialog("Leave the town?", "Your neighbours will play on without you.", Preset.YES_NO_CANCEL).AutoClose();

    /// <summary>
    /// Thirty copies joined by 29 line breaks give a text of thirty lines.
    /// </summary>
    public static void LongNotice(Rehearsal r) => r.Show(new Toolkit())
        .ShowDialog("The rules of the well", string.Join('\n', Enumerable.Repeat("Who empties it, fills it.", 30)), Preset.OK).AutoClose();

    /// <summary>
    /// Has no button and, unlike the other dialogs here, is not given AutoClose, so it stays up.
    /// </summary>
    public static void Waiting(Rehearsal r) => r.Show(new Toolkit()).ShowDialog("", "Knocking at the gate…", Preset.NO_BUTTONS);
}
