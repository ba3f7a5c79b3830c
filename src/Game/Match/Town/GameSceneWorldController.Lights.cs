using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

// What the town points out: the beam of light on the accused, and which names are shown.
public sealed partial class GameSceneWorldController
{
    const float NameFade = 0.1f, Bystander = 0.6f;

    bool IsTrialOn =>
        !Match.IsAccusedPardoned && Match.CurrentPhase is Phase.DefenseTransition or Phase.Defense or Phase.Judgement or Phase.LastWords;

    void SetLights()
    {
        Limelight?.Switch(IsTrialOn && !Match.IsMourning);
        households.ForEach(home => home.Character.FadeNameTo(NameAlpha(home.Player), NameFade));
    }

    /// <summary>No name shows through the scales or beside a gravestone.</summary>
    float NameAlpha(Player player) =>
        Match.IsMourning || Match.CurrentPhase == Phase.Night || JudgementPanel.IsDue(Match) ? 0
        : IsTrialOn && player != Match.PlayerOnTrial ? Bystander
        : 1;
}
