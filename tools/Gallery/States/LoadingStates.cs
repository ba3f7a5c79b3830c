namespace Hollowmere.Gallery;

public static class LoadingStates
{
    public static void OnTheRoad(Rehearsal r)
    {
        // A real start is over before the lights are up: this one has a clock of its own, which stops halfway.
        var clock = new Clock(Rehearsal.OpeningNight);
        var startUp = new ApplicationController(r.Machine with { Clock = clock }).StartUp;
        clock.PassUntil(() => startUp.Progress.Name == "Statistics");
        r.Show(new LoadingSceneController(startUp));
    }

    public static void FailedOnAnotherServer(Rehearsal r)
    {
        r.Settings.SetInt(ServerSelection.Key, ServerSelection.Live);
        File.WriteAllText(Path.Combine(r.Machine.Config.DataDirectory, "LiveSharedInfoProfile.json"), "no profile");
        r.Start().Until(() => r.All<DialogController>().Any());
        r.Lines.Clear();
    }

    public static void Failed(Rehearsal r)
    {
        r.Town.Shelf!.Spoil("XMLData/Houses.xml", DownloadFault.NotFound);
        r.Start().Until(() => r.All<DialogController>().Any());
        r.Lines.Clear();
    }
}
