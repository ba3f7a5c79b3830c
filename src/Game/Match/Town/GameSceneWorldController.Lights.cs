using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

// What the town points out: the beam of light on the accused, and which names are shown.
public sealed partial class GameSceneWorldController
{
    const float NameFade = 0.1f, Bystander = 0.6f;

    bool isStoneUp;

    bool IsTrialOn =>
        !Match.IsAccusedPardoned && Match.CurrentPhase is Phase.DefenseTransition or Phase.Defense or Phase.Judgement or Phase.LastWords;

    void WorkTheLights()
    {
        // A phase is raised before all its news is in: who is on trial, for one.
        Listen(Game.OnGamePhaseChanged, () =>
        {
            // The night's dead are told of all morning, and whoever was hanged while dusk falls.
            isStoneUp &= Match.CurrentPhase is Phase.Day or Phase.NightTransition;
            After(Wait.EndOfFrame, SetLights);
        });
        Listen(Game.Heard<Server.TrialNotGuiltyMessage>(), _ => SetLights());
        Listen(Game.OnPlayerDied, _ =>
        {
            isStoneUp = true;
            SetLights();
        });
    }

    void SetLights()
    {
        Limelight?.Switch(IsTrialOn && !isStoneUp);
        households.ForEach(home => home.Character.FadeNameTo(NameAlpha(home.Player), NameFade));
    }

    /// <summary>No name shows through the scales or beside a gravestone.</summary>
    float NameAlpha(Player player) =>
        isStoneUp || Match.CurrentPhase == Phase.Night || JudgementPanel.IsDue(Match) ? 0
        : IsTrialOn && player != Match.PlayerOnTrial ? Bystander
        : 1;
}
