using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>What each phase sounds like. In one without music of its own, the last plays on.</summary>
public sealed class PhaseMusic : MatchListener
{
    static readonly Dictionary<Phase, string> Music = new()
    {
        [Phase.FirstDay] = "DiscussionMusic",
        [Phase.Night] = "NightMusic",
        [Phase.Discussion] = "DiscussionMusic",
        [Phase.Voting] = "VotingMusic",
        [Phase.Defense] = "Judgement",
    };

    Routine? call;

    protected override void Start()
    {
        Listen(Game.OnFirstDayTransition, () => Hush("Rooster"));
        Listen(Game.OnNightTransition, _ => Hush("Wolves"));
        Listen(Game.OnDayTransition, _ => Hush("Rooster"));
        Listen(Game.OnDefenseTransition, () => Hush("ChurchBell"));
        Listen(Game.OnGamePhaseChanged, PlayThePhase);
        Listen(Game.OnGameOver, (_, winners) => Play(winners.Contains(Match.Me!) ? "VictoryMusic" : "DefeatMusic", loop: true));
        if (Match.CurrentPhase <= Phase.RoleInfo) return;
        // Whoever comes back to a match under way has no use for the tune to which names are picked.
        AudioController.StopMusic();
        PlayThePhase();
    }

    static void PlayThePhase()
    {
        if (Music.TryGetValue(Match.CurrentPhase, out var music)) Play(music);
    }

    /// <summary>Whoever comes back to the match is told all its phases in one breath, and hears the call of none that has passed.</summary>
    void Hush(string sound)
    {
        AudioController.StopMusic();
        var phase = Match.CurrentPhase;
        call?.Stop();
        call = After(AudioController.Breath, () =>
        {
            if (Match.CurrentPhase == phase) PlaySound($"Sound/Game/{sound}");
        });
    }

    static void Play(string music, bool loop = false)
    {
        AudioController.StopMusic();
        AudioController.PlayMusic($"Sound/Game/{music}", loop);
    }
}
