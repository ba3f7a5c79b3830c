namespace Hollowmere.Game;

/// <summary>The paper moon: it names the mode and what is being waited for, and then counts down. At zero it starts nothing.</summary>
public sealed partial class LobbyMoonController : UIController
{
    public const string Tick = "Sound/Home/Tick", Tock = "Sound/Home/Tock";

    Routine? beats;

    public LobbyMoonController() => InitializeComponent();

    public bool IsCounting => Counting.IsVisible;

    public Signal OnBeat { get; } = new();

    public void CountDown(double seconds)
    {
        Stop();
        Waiting.IsVisible = false;
        Counting.IsVisible = true;
        Timer.Seconds = seconds;
        beats = Run(PlayTickTock((int)Math.Round(seconds)));
    }

    public void Stop()
    {
        beats?.Stop();
        Timer.Stop();
        (Waiting.IsVisible, Counting.IsVisible) = (true, false);
    }

    internal void Show(LobbySetup setup)
    {
        var missing = (setup.Mode.RoleList?.Count ?? setup.Mode.MaximumPlayers) - setup.Lobby.Users.Count;
        LobbyName.Text = setup.Mode.Label;
        WaitingLabel.Text = setup.IsCustom ? l10n(setup.IsCustomHost ? "GUI_LOBBY_YOU_HOST" : "GUI_LOBBY_WAITING_FOR_HOST")
            : missing > 0 ? l10n("GUI_LOBBY_WAITING_FOR", ("count", missing))
            : l10n("GUI_LOBBY_ALL_HERE");
    }

    IEnumerable<Wait> PlayTickTock(int count)
    {
        var began = Clock.Time;
        for (var beat = 0; beat < count; beat++)
        {
            PlaySound(beat % 2 == 0 ? Tick : Tock);
            Timer.Pop(from: 0.8);
            OnBeat.Raise();
            // Measured from the first beat, so that late frames do not add up and the sound stays with the figures.
            yield return Wait.Seconds(began + beat + 1 - Clock.Time);
        }
    }
}
