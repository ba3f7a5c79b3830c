/*
 * Sets the smaller controls side by side on a Widgets page and acts on them by mouse and keyboard.
 * The constructor wires them up, and Start sets the clocks and begins the typewriter text. The
 * report and leaving states use a Toolkit page instead, as the ground for a popup.
 */
namespace Hollowmere.Gallery;

public sealed partial class Widgets : UIController
{
    public Widgets()
    {
        InitializeComponent();
        // Only the constructor's work on the two controls is wanted, so the validator itself is
        // dropped.
        _ = new StandardInputValidator(Nickname, Complaint) { AllowSpaces = true };
        Pull.Click += (_, _) => Card.Toggle();
        Tags.Text = string.Concat(new ChatController().TagIcons.Values.Select(icon => $"<icon={icon}>"));
        Looper.SpriteList.AddRange(["pictures/town/fen-tile-night.webp", "", "pictures/town/harvest-tile-day.webp"]);
    }

    protected override void Start()
    {
        // The times differ in size: 75 is 1 minute 15 seconds, and 8000 is 2 hours, 13 minutes and
        // 20 seconds.
        Short.Seconds = 75;
        Long.Seconds = 8000;
        Over.Seconds = 0.1;
        Draining.Seconds = 6;
        Traitor.ShowClock();
        Traitor.UpdateClock(1);
        Run(new TextBlitter().Reveal(Typewritten));
    }
}

public static class WidgetStates
{
    public static void MutedAndRefused(Rehearsal r)
    {
        r.Show(new Widgets());
        r.Click("MuteMusicButton").Type("Nickname", "MAren!");
    }

    public static void HotLinkAndDrawer(Rehearsal r)
    {
        r.Show(new Widgets());
        r.Click("Pull").Click("Linked");
    }

    public static void TooltipByKeyboard(Rehearsal r)
    {
        r.Show(new Widgets());
        r.Press(Key.Tab);
    }

    public static void Report(Rehearsal r)
    {
        r.Show(new Toolkit()).ShowPopup(new ReportPlayerController("Jost", 6));
        r.Settle().Type("He told the whole town who his friends were, on the first day, and laughed about it.");
    }

    public static void Leaving(Rehearsal r) => r.Show(new Toolkit()).ShowPopup(new LeavingOverlayController());

    public static void LeavingTakesLong(Rehearsal r)
    {
        Leaving(r);
        r.Pass(LeavingOverlayController.SECONDS_UNTIL_SHOW_LOGOUT, frameSeconds: 1);
    }
}
