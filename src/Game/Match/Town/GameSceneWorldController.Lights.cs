using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

// What the town points out: the accused, the player's own house by night, and which names are shown.
public sealed partial class GameSceneWorldController
{
    const float NameFade = 0.1f, Bystander = 0.6f;

    /// <summary>By night the player's own house is the brightest.</summary>
    static readonly Color Neighbours = Color.Parse("#B4ACC6");

    bool IsTrialOn =>
        !Match.IsAccusedPardoned && Match.CurrentPhase is Phase.DefenseTransition or Phase.Defense or Phase.Judgement or Phase.LastWords;

    void SetLights(Player me)
    {
        Limelight?.Switch(IsTrialOn && !Match.IsMourning);
        foreach (var home in households)
        {
            var isMine = home.Player == me;
            home.House.Night.Tint = isMine ? Colors.White : Neighbours;
            if (isMine) home.HomeLight.Switch(Match.CurrentPhase == Phase.Night && me.IsAlive);
        }
        households.ForEach(home => home.Character.FadeNameTo(NameAlpha(home.Player), NameFade));
    }

    /// <summary>No name shows through the scales or beside a gravestone.</summary>
    float NameAlpha(Player player) =>
        Match.IsMourning || Match.CurrentPhase == Phase.Night || JudgementPanel.IsDue(Match) ? 0
        : IsTrialOn && player != Match.PlayerOnTrial ? Bystander
        : 1;
}
