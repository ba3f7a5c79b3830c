using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>What each phase sounds like. In one with the same music as the last, or with none of its own, the last plays on.</summary>
public sealed class PhaseMusic : MatchListener
{
    static readonly Dictionary<Phase, string> Music = new()
    {
        [Phase.FirstDay] = "DiscussionMusic",
        [Phase.Night] = "NightMusic",
        [Phase.Discussion] = "DiscussionMusic",
        [Phase.Voting] = "VotingMusic",
        [Phase.Defense] = "Judgement",
        // Whoever has gone home is judged without a defence.
        [Phase.Judgement] = "Judgement",
    };

    protected override void Start()
    {
        Listen(Game.OnFirstDayTransition, () => Hush("Rooster"));
        Listen(Game.OnNightTransition, _ => Hush("Wolves"));
        Listen(Game.OnDayTransition, _ => Hush("Rooster"));
        Listen(Game.OnDefenseTransition, () => Hush("ChurchBell"));
        Listen(Game.OnGamePhaseChanged, PlayThePhase);
        Listen(Game.OnGameOver, (_, winners) => Play(winners.Contains(Match.Me!) ? "VictoryMusic" : "DefeatMusic", loop: true));
        if (Services.LobbyService.CurrentLobby is null) LetThePastBeSilent();
        if (Match.CurrentPhase <= Phase.RoleInfo) return;
        // Whoever comes back to a match under way has no use for the tune to which names are picked.
        AudioController.StopMusic();
        PlayThePhase();
    }

    /// <summary>Who comes here from no lobby comes back to the match, and is told all that has happened in one breath.</summary>
    static void LetThePastBeSilent()
    {
        AudioController.IsHushed = true;
        Clock.After(0.5, () => AudioController.IsHushed = false);
    }

    static void PlayThePhase()
    {
        if (Music.TryGetValue(Match.CurrentPhase, out var music) && !AudioController.IsMusicPlaying(PathOf(music))) Play(music);
    }

    static void Hush(string sound)
    {
        AudioController.StopMusic();
        PlaySound(PathOf(sound));
    }

    static void Play(string music, bool loop = false)
    {
        AudioController.StopMusic();
        AudioController.PlayMusic(PathOf(music), loop);
    }

    static string PathOf(string sound) => $"Sound/Game/{sound}";
}
