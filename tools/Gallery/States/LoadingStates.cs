namespace Hollowmere.Gallery;

public static class LoadingStates
{
    public static void OnTheRoad(Rehearsal r)
    {
        // A real start is over before the lights are up: this preload reports one step and goes no further.
        var preload = new Preload(r.Open().Services, new(new(), r.Machine.Config, r.Clock, r.Machine.Log, r.Settings, r.Machine.Random, null!));
        r.Show(new LoadingSceneController()).Follow(preload);
        preload.OnPreloadStarted.Raise(15);
        preload.OnPreloadProgress.Raise("Themes", 10);
    }

    public static void Failed(Rehearsal r)
    {
        r.Town.Shelf!.Spoil("XMLData/Houses.xml", Mishap.NotFound);
        r.Start().Until(() => r.All<DialogController>().Any());
        r.Lines.Clear();
    }
}
