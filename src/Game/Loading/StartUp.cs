/*
 * Runs the start as one routine, which the constructor sets going: choose a server, build the
 * services from its profile, then preload them. Failures in choosing, building or preloading end
 * up in Failure, so a caller has to look there once HasEnded is true. The loading scene listens to
 * OnProgress and reads Progress.
 */
namespace Hollowmere.Game;

/// <summary>The part of a start that needs no window: choosing the server, building the services and filling them.</summary>
public sealed class StartUp
{
    readonly Machine machine;
    readonly ServiceLogger logger;
    readonly Routine routine;
    int totalSteps;

    internal StartUp(Machine machine, ISceneLoader scenes, ServiceLogger logger, CancellationToken lifetime)
    {
        (this.machine, this.logger) = (machine, logger);
        routine = machine.Clock.Run(InitializeServices(scenes, lifetime), lifetime);
    }

    public bool HasEnded => !routine.IsRunning;

    /// <summary>What made the start fail, if anything did.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>The name of the step under way, and how much of the start is done with it.</summary>
    public (string Name, double Share) Progress { get; private set; } = ("", 0);

    public Signal OnProgress { get; } = new();

    IEnumerable<Wait> InitializeServices(ISceneLoader scenes, CancellationToken lifetime)
    {
        machine.Log.IsEnabled = true;
        logger.Log("Loading Scene - Player Log enabled set to: True");
        logger.Log("Loading Scene - Setting Network Log Level to 2.");
        var choosing = ChooseServer();
        yield return Wait.For(choosing);
        if (Build(choosing, scenes, lifetime) is not { } preload) yield break;
        // The listeners are attached before the preload is set going below, because
        // HandlePreloadProgress divides by totalSteps.
        preload.OnPreloadStarted.Listen(total => totalSteps = total);
        preload.OnPreloadProgress.Listen(HandlePreloadProgress);
        preload.OnFailed.Listen(failure => Failure = failure);
        yield return Wait.For(preload.InitializeServices());
    }

    /// <summary>
    /// A StartException thrown on the spot becomes a failed task, so it takes the same way as a
    /// choice that fails later: through Build into Failure and the log.
    /// </summary>
    Task<SharedInfoProfile> ChooseServer()
    {
        try
        {
            machine.Settings.Open();
            return ServerSelection.Choose(machine, logger);
        }
        catch (StartException unreadable) { return Task.FromException<SharedInfoProfile>(unreadable); }
    }

    Preload? Build(Task<SharedInfoProfile> chosen, ISceneLoader scenes, CancellationToken lifetime)
    {
        try
        {
            // The routine has already waited for this task, so nothing blocks here. A failed
            // choice is rethrown inside the try, and the null returned from the catch ends the
            // routine.
            var profile = chosen.GetAwaiter().GetResult() with { NetworkLogLevel = 2 };
            var around = new Surroundings(profile, machine.Config, machine.Clock, machine.Log, machine.Settings, machine.Random, scenes);
            var services = machine.ServiceLocator(around);
            GlobalServiceLocator.Init(services);
            return new Preload(services, around, lifetime);
        }
        catch (Exception failure)
        {
            Failure = failure;
            logger.LogException(failure);
            return null;
        }
    }

    void HandlePreloadProgress(string step, int number)
    {
        // Step 2 of 8 gives 0.25; without the cast, whole-number division would give 0. Progress
        // is set before the signal, which carries no value of its own.
        Progress = (step, Math.Min((double)number / totalSteps, 1));
        OnProgress.Raise();
    }
}
