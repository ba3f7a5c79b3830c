/*
 * Slides bars over the stage while the player is jailed and lifts them afterwards, and shows a
 * living jailor the frightened figure of the prisoner. Start hands both tasks to KeepShowing: Lock
 * turns the jailed state into a sound and a slide, while ShowPrisoner fills or empties the cell
 * from whatever it is given.
 */
namespace Hollowmere.Game;

/// <summary>The bars that come down for a night in jail; for the jailor, the cell with the prisoner in it.</summary>
public sealed partial class JailorOverlayController : MatchPanel
{
    const string CloseSound = "Sound/Game/JailCloseSound", OpenSound = "Sound/Game/JailOpenSound";

    readonly TranslateTransform lift = new();
    Routine? moving;
    bool isLocked;

    public JailorOverlayController()
    {
        InitializeComponent();
        Bars.RenderTransform = lift;
    }

    public bool HoldsPrisoner => Cell.IsVisible;

    protected override void Start()
    {
        PreloadSounds(CloseSound, OpenSound);
        KeepShowing(_ => Lock(Match.IsJailed));
        KeepShowing(me => ShowPrisoner(me is { IsJailor: true, IsAlive: true } && Match.InNightAbilityPhase() ? me.FixedTarget : null));
    }

    void ShowPrisoner(Player? prisoner)
    {
        Cell.IsVisible = prisoner is not null;
        var costume = prisoner is null ? null : Services.CharacterService.GetCharacterData(prisoner);
        Prisoner.File = costume?.Animations[ActorAnimation.Afraid].FileName;
        PrisonerLabel.Text = l10n("GUI_JAIL_YOUR_PRISONER", ("name", MatchMarkup.ShownName(prisoner)));
    }

    void Lock(bool locked)
    {
        // The same state can be reported again, so only a change gets past here; otherwise sound
        // and slide would start over.
        if (locked == isLocked) return;
        isLocked = locked;
        PlaySound(locked ? CloseSound : OpenSound);
        // Two slides at once would both write lift.Y.
        moving?.Stop();
        moving = Run(locked ? LowerBars() : LiftBars());
    }

    IEnumerable<Wait> LowerBars()
    {
        Bars.IsVisible = true;
        // The bars start one stage height up and gather speed: halfway through the time they are
        // still three quarters of the way up.
        yield return Wait.For(Clock.Over(0.6, t => lift.Y = -Theatre.StageSize.Height * (1 - t * t)));
    }

    IEnumerable<Wait> LiftBars()
    {
        yield return Wait.For(Clock.Over(1.2, t => lift.Y = -Theatre.StageSize.Height * t * t));
        // Comes after the slide, or the bars would vanish before they had risen.
        Bars.IsVisible = false;
    }
}
