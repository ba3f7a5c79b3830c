namespace Hollowmere.Game;

/// <summary>What each phase sounds like.</summary>
public sealed class PhaseMusic : MatchListener
{
    protected override void Start()
    {
        Listen(Game.OnFirstDayTransition, () => Hush("Rooster"));
        Listen(Game.OnFirstDay, () => Play("DiscussionMusic"));
        Listen(Game.OnNightTransition, _ => Hush("Wolves"));
        Listen(Game.OnNight, _ => Play("NightMusic"));
        Listen(Game.OnDayTransition, _ => Hush("Rooster"));
        Listen(Game.OnDiscussion, () => Play("DiscussionMusic"));
        Listen(Game.OnVoting, _ => Play("VotingMusic"));
        Listen(Game.OnDefenseTransition, () => Hush("ChurchBell"));
        Listen(Game.OnStartDefense, () => Play("Judgement"));
        Listen(Game.OnGameOver, (_, winners) => Play(winners.Contains(Match.Me!) ? "VictoryMusic" : "DefeatMusic", loop: true));
    }

    static void Hush(string sound)
    {
        AudioController.StopMusic();
        PlaySound($"Sound/Game/{sound}");
    }

    static void Play(string music, bool loop = false)
    {
        AudioController.StopMusic();
        AudioController.PlayMusic($"Sound/Game/{music}", loop);
    }
}
