namespace Hollowmere.Game;

/// <summary>A scene's tune, and the ones that take its place on feast days.</summary>
public sealed class DatedMusicController : UIController
{
    public string DefaultMusic { get; set; } = "";
    public List<Dated> DatedMusicList { get; } = [];

    public void PlayDatedMusic()
    {
        AudioController.StopMusic();
        AudioController.PlayMusic(Dated.Today(DatedMusicList) ?? DefaultMusic, loop: true);
    }
}
