/*
 * Turns the events of the match into walks, fades and camera motions. FollowTheMatch ties each
 * event to its handler once, and handlers that concern one player reach the household through
 * AtSeat. CatchUp is the second way in: after a rebuild it reads the present phase and sets the
 * town to match, without waiting for events. NoticeRetelling counts the phases of a frame and
 * switches to that second way when too many come at once.
 */
using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

// What the town does when something happens in the match.
public sealed partial class GameSceneWorldController
{
    /// <summary>
    /// Camera sizes, so a smaller one is nearer: 3 shows 6 units of height, 4 shows 8, and 6 shows
    /// slightly more than the default 5.7.
    /// </summary>
    const float ZoomToExecutionScale = 3, ZoomToTheDead = 4, BigScreenSize = 6;

    /// <summary>More phases than this in one frame are not played but retold, to a player who has come back.</summary>
    const int MostPhasesOfAFrame = 3;

    /// <summary>
    /// Belongs to the town that stands now: each BuildTown replaces it, and it is null before the
    /// first.
    /// </summary>
    MovieSprite? dazzle;
    int phasesOfThisFrame;

    void FollowTheMatch()
    {
        Listen(Game.OnGamePhaseChanged, NoticeRetelling);
        Listen(Game.OnFirstDayTransition, () => BreakDay(Seconds(Timings.FirstDayTransition)));
        Listen(Game.OnFirstDayTransition, () => After(3, () => ZoomOutBigScreen(3)));
        // A later dawn may be shorter, but nobody walks faster for it.
        Listen(Game.OnDayTransition, _ => BreakDay(Seconds(Timings.FirstDayTransition)));
        Listen(Game.OnNightTransition, _ => HandleServerOnNightTransition());
        Listen(Game.OnNight, _ => HandleServerOnNight());
        Listen(Game.OnDiscussion, ShowTheWholeTown);
        Listen(Game.OnGameOver, (_, _) => ShowTheWholeTown());
        Listen(Game.OnDefenseTransition, () => AtSeat(Match.TrialPosition, home => home.GoToTrial(Seconds(Timings.DefenseTransition))));
        Listen(Game.Heard<Server.TrialNotGuiltyMessage>(), _ => HandleServerOnInnocent());
        Listen(Game.Heard<Server.TrialGuiltyMessage>(), _ => AtSeat(Match.TrialPosition, Condemn));
        Listen(Game.OnPlayerLynched, _ => AtSeat(Match.TrialPosition, accused => accused.Execute()));
        Listen(Game.OnPlayerDied, player => AtSeat(player.Position, Mourn));
        Listen(Game.Heard<Server.TauntActivatedMessage>(), taunt => AtSeat(taunt.Position, target => Taunt(target, taunt.TauntId)));
    }

    /// <summary>Brings up to date a town that is built after the match has begun.</summary>
    void CatchUp()
    {
        // Relies on the phases being declared in the order of play.
        if (Match.CurrentPhase < Phase.FirstDayTransition) return;
        ZoomOutBigScreen(0);
        var isNight = Match.CurrentPhase is Phase.NightTransition or Phase.Night;
        // The gallows have another place from the first nightfall on.
        if (isNight || Match.NightNumber > 0) Darken(0);
        // On a later day the town has just been darkened for the sake of the gallows' order, and
        // BreakDay now turns it light again.
        if (isNight) return;
        // Only the first dawn is still worth walking through; in any later phase people are put in
        // place at once.
        BreakDay(Match.CurrentPhase == Phase.FirstDayTransition ? Seconds(Timings.FirstDayTransition) : 0);
        if (IsTrialOn) AtSeat(Match.TrialPosition, ResumeTrial);
    }

    /// <summary>
    /// Takes the accused through the steps already past, in their order. If the hanging has
    /// happened and the phase is still LastWords, that is all three: GoToTrial, Condemn and
    /// Execute. A dead player who was not hanged is left alone.
    /// </summary>
    void ResumeTrial(Household accused)
    {
        if (!accused.Player.IsAlive && !Match.IsAccusedHanged) return;
        accused.GoToTrial(0);
        if (Match.CurrentPhase == Phase.LastWords) Condemn(accused);
        if (Match.IsAccusedHanged) accused.Execute();
    }

    /// <summary>
    /// Notices when several days are retold in one frame. Their walks would all set off at once, so the town is put up anew as it stands in
    /// the end.
    /// </summary>
    void NoticeRetelling()
    {
        phasesOfThisFrame++;
        // The first phase of a frame books the check, and the others only add to the count. Three
        // phases are still played; the fourth makes it a rebuild.
        if (phasesOfThisFrame > 1) return;
        After(Wait.EndOfFrame, () =>
        {
            if (phasesOfThisFrame > MostPhasesOfAFrame)
            {
                Rebuild();
                // The camera outlives the town, so a rebuild does not stop its motion.
                CameraController.ResetCameraFocus(0);
            }
            phasesOfThisFrame = 0;
        });
    }

    /// <summary>
    /// Also makes 6 the size that later resets return to, which is why a second call, as after a
    /// rebuild, does nothing.
    /// </summary>
    void ZoomOutBigScreen(float duration)
    {
        if (!IsMobilePlatform && CameraController.ZoomedDefaultSize != BigScreenSize)
            CameraController.Zoom(duration, BigScreenSize, setNewZoomedDefaultSize: true);
    }

    /// <summary>
    /// Calls BuildTown and not Rebuild, which would come back here through CatchUp and never end if
    /// no household could be built. Either way the background exists by the time it is used.
    /// </summary>
    void BreakDay(float duration)
    {
        // The costumes have not come: better a plain town than none.
        if (households.Count == 0) BuildTown();
        GameBackgroundController!.TransitionToDay(duration);
        households.ForEach(home => home.WakeUp(duration));
    }

    void Darken(float duration)
    {
        GameBackgroundController?.TransitionToNight(duration);
        households.ForEach(home => home.House.TransitionToNight(duration));
    }

    void HandleServerOnNightTransition()
    {
        households.ForEach(home => home.ClearTaunt());
        // Following sets the camera's position every frame, so it has to stop before the reset can
        // move it.
        CameraController.FollowCharacter = null;
        CameraController.ResetCameraFocus(3);
        // Without a dusk the taunts and the camera are still tidied up, but nobody goes to bed and
        // nothing darkens.
        if (!Match.HasDusk) return;
        var duration = Seconds(Timings.NightTransition);
        Darken(duration);
        households.ForEach(home => home.GoToBed(duration));
        // The date keeps a lynching of an earlier day from counting again.
        if (Match.Players.Any(player => player.WasLynched && player.DeathDate == Match.DayNumber)) PlayDazzle();
    }

    void HandleServerOnNight()
    {
        // PlayDazzle only ever shows the movie; this is where it is hidden again.
        dazzle?.LWF.Visible = false;
        CameraController.ManualControlEnabled = true;
    }

    void ShowTheWholeTown()
    {
        CameraController.ResetCameraFocus(2);
        CameraController.ManualControlEnabled = true;
    }

    void HandleServerOnInnocent()
    {
        CameraController.FollowCharacter = null;
        CameraController.ResetCameraFocus(2);
        AtSeat(Match.TrialPosition, accused => accused.GoFree(Seconds(Timings.Innocent)));
    }

    /// <summary>
    /// Reached from the guilty verdict and from ResumeTrial. The dazzle plays only for the accused
    /// and for the dead.
    /// </summary>
    void Condemn(Household accused)
    {
        if (Match.Me is { } me && (!me.IsAlive || me == accused.Player)) PlayDazzle();
        // The gallows go unless this is a plain hanging; nightfall brings them back.
        if (accused.Player.DeathAnimation != DeathAnimation.Hanging || accused.Character.SpecialDeath)
            GameBackgroundController!.RemoveGallows();
        accused.AwaitExecution();
        After(3, () =>
        {
            // Three seconds later the phase may have moved on, and the camera must then not be
            // taken from the player.
            if (IsMobilePlatform || Match.CurrentPhase != Phase.LastWords) return;
            CameraController.ManualControlEnabled = false;
            var overTheGallows = accused.Character.PlaceOf(ActorPositions.Center) + new System.Numerics.Vector2(0, 1.4f);
            CameraController.FocusCameraOn(overTheGallows, 4.5f, ZoomToExecutionScale);
        });
    }

    void Mourn(Household dead)
    {
        if (dead.Player.WasLynched) return;
        dead.LieInState();
        // Control comes back with the night, or when ShowTheWholeTown runs.
        CameraController.ManualControlEnabled = false;
        CameraController.FocusCameraOn(dead.Character.PlaceOf(ActorPositions.Dead), 2, ZoomToTheDead);
    }

    void Taunt(Household target, int tauntId)
    {
        if (!Services.TauntService.IsValidTaunt(tauntId)) return;
        var taunt = Services.TauntService.GetTauntData(tauntId);
        // Death goes before the hour: a dead player at night gets the place for the dead.
        var phase = !target.Player.IsAlive ? TauntPhase.Dead : Match.IsInTauntableNightPhase() ? TauntPhase.Night : TauntPhase.Day;
        if (taunt.Positions.GetValueOrDefault(phase)?.ElementAtOrDefault(target.Player.Position) is { } place)
            target.ShowTaunt(taunt, place);
        else Logger.LogWarning($"Taunt {tauntId} has no place at seat {target.Player.Position} ({phase}).");
    }

    void InitializeDazzle(TownSet set)
    {
        var daisies = set.AddMovie();
        (daisies.Position, daisies.Scale, daisies.Order) = (new(0.2f, -1.6f), new(1.1f), Sorting.Foremost);
        // Hidden and not playing by itself, so that the movie can load early and wait for
        // PlayDazzle.
        daisies.LWF.Visible = false;
        dazzle = daisies;
        set.When(LWFLoader.GetLWFData("ui/game/Farewell"), movie => daisies.LWF.LoadLWF(movie, autoPlay: false));
    }

    void PlayDazzle()
    {
        dazzle?.LWF.Visible = true;
        dazzle?.LWF.Play(0, 0, 0, looping: false);
    }
}
