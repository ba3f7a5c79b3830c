namespace Hollowmere.Gallery;

public static class LoadingStates
{
    public static void OnTheRoad(Rehearsal r)
    {
        // A real start is over before the lights are up: this one stalls at its ninth step.
        r.Machine = r.Machine with { Clock = new(Rehearsal.OpeningNight) };
        var startUp = new ApplicationController(r.Machine).StartUp;
        r.Machine.Clock.PassUntil(() => startUp.Progress.Name == "Statistics");
        r.Show(new LoadingSceneController(startUp));
    }

    public static void Failed(Rehearsal r)
    {
        r.Town.Shelf!.Spoil("XMLData/Houses.xml", Mishap.NotFound);
        r.Start().Until(() => r.All<DialogController>().Any());
        r.Lines.Clear();
    }
}
