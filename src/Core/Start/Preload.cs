/*
 * Brings the services up in a routine that yields a Wait wherever it has to pause.
 * InitializeServices calls Begin, then builds the steps, whose fetches start as they are built;
 * Take hands them over one after another, and Complete begins listening for settings. From then on
 * HandleLanguageSettingChanged runs just the steps with words in them. Try turns an exception into
 * Failure, which the stages share and check before going on. loadedLanguageId and loadedWords keep
 * the last language that loaded whole, so that a failed change can return to it.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>
/// Fills the services at start, and again with every change of language. All files are fetched and parsed at once in the background;
/// they are handed over in order, one a frame.
/// </summary>
public sealed class Preload(IServiceLocator services, Surroundings around, CancellationToken lifetime = default)
{
    /// <summary>
    /// Ten steps from StepsInLanguage and five from StepsInNoLanguage; adding or removing a step
    /// there means changing this too.
    /// </summary>
    const int TotalSteps = 15;

    readonly ServiceLogger logger = around.Log.For("ApplicationController");
    Routine? languageChange;
    /// <summary>
    /// RememberLanguage alone sets loadedLanguageId, after a full run, so it still names the old
    /// language while a change is under way or has failed.
    /// </summary>
    int progress, loadedLanguageId;
    StringTable? loadedWords;

    public Signal<int> OnPreloadStarted { get; } = new();
    public Signal<string, int> OnPreloadProgress { get; } = new();
    public Signal OnPreloadCompleted { get; } = new();

    /// <summary>The start has failed. (A failed change of language is taken back, and the localization service tells of it.)</summary>
    public Signal<Exception> OnFailed { get; } = new();

    /// <summary>What stopped the last run, if anything did.</summary>
    public Exception? Failure { get; private set; }

    public IEnumerable<Wait> InitializeServices()
    {
        (progress, Failure) = (0, null);
        var manifest = Task.CompletedTask;
        // Begin can throw before there is a task, and the task can fail later. This Try catches
        // the first; the next one catches the second, as GetResult throws the task's own
        // exception.
        if (Try(() => manifest = Begin())) yield return Wait.For(manifest);
        if (Failure is null && Try(manifest.GetAwaiter().GetResult))
            yield return Wait.For(Take(() => [.. StepsInLanguage(services.LocalizationService.GetUILanguageId()), .. StepsInNoLanguage()]));
        if (Failure is null) Try(Complete);
        if (Failure is not null) OnFailed.Raise(Failure);
    }

    /// <summary>Loads all that has words in it again. A change that is still under way gives way.</summary>
    public void HandleLanguageSettingChanged(int languageId)
    {
        // An account may remember another language than the device. Each login then sets the device's own again, which is loaded already.
        if (languageId == loadedLanguageId && Failure is null && languageChange is not { IsRunning: true }) return;
        languageChange?.Stop();
        // After a failure ChangeLanguage sets the old language again, and so comes here a second time.
        var isTakenBack = Failure is not null && languageId == loadedLanguageId;
        // Cleared only after isTakenBack has read it. Try never clears it, so a leftover failure
        // would make ChangeLanguage treat a good run as failed.
        Failure = null;
        languageChange = around.Clock.Run(ChangeLanguage(languageId, isTakenBack), lifetime);
    }

    /// <summary>
    /// Say 1 is loaded and 2 fails: the last lines set 1 again, the handler sees the Failure and
    /// starts a second run with isTakenBack true, and that run raises OnUILanguageChangeFailed once
    /// its steps are through.
    /// </summary>
    IEnumerable<Wait> ChangeLanguage(int languageId, bool isTakenBack)
    {
        yield return Wait.For(Take(() => StepsInLanguage(languageId)));
        if (Failure is null)
        {
            // Reached only when each step went through, so the id and the table that are
            // remembered belong together.
            RememberLanguage();
            services.LocalizationService.OnUILanguageChangeCompleted.Raise();
        }
        // The failure is told in the old language, so not before its words are there again.
        if (isTakenBack) services.LocalizationService.OnUILanguageChangeFailed.Raise();
        // If the old language fails as well, the run ends here; setting it once more would go
        // round for ever.
        if (Failure is null || languageId == loadedLanguageId) yield break;
        // The preference is set last, because its handler stops this very run and starts the next.
        services.LocalizationService.SetUILanguageId(loadedLanguageId);
        // This loads the old words again, in case some of the new had come.
        services.UserService.Preferences.UILanguage.Set(loadedLanguageId);
    }

    Task Begin()
    {
        var version = services.ApplicationService.VersionInfo = VersionInfo.ReadShipped();
        services.ApplicationService.AutoBugReportEnabled = around.Profile.AutoBugReportingEnabled;
        logger.Log($"Hollowmere Version {version.Number} ({version.build}) Profile: {around.Profile.Name}");
        services.AssetService.Reset();
        return services.AssetService.Initialize();
    }

    /// <summary>
    /// Runs only after all steps have succeeded. The language is remembered before the handler is
    /// attached, so that a later setting of the same language is recognised as loaded.
    /// </summary>
    void Complete()
    {
        RememberLanguage();
        // Set before OnPreloadCompleted, whose listeners thus find it true.
        services.AssetService.isReady = true;
        OnPreloadCompleted.Raise();
        services.UserService.Preferences.UILanguage.OnChanged.Listen(HandleLanguageSettingChanged, lifetime);
        services.UserService.OnUserSettingsInformationReceived.Listen(
            () => services.LocalizationService.AccountQueueLanguage = services.UserService.Settings.QueueLanguage, lifetime);
        logger.Log("Initialization Completed");
        services.ApplicationService.SetServiceInitializationComplete();
    }

    void RememberLanguage() =>
        (loadedLanguageId, loadedWords) = (services.LocalizationService.GetUILanguageId(), services.LocalizationService.Table);

    /// <summary>
    /// Words stays first: building it sets the language, and its hand-over loads the table that
    /// LocalizeXML needs in the steps below. Fetches may finish in any order, but hand-overs follow
    /// this list.
    /// </summary>
    Step[] StepsInLanguage(int languageId) =>
    [
        Words(languageId),
        Catalogue("Customization", "XMLData/Customization.xml", services.CustomizationService, localize: true),
        Catalogue("Shop", "XMLData/Shop.xml", services.ShopService, localize: true),
        Rules(),
        Catalogue("Achievements", "XMLData/Achievements.xml", services.AchievementService, localize: true),
        Catalogue("Cauldron", "XMLData/Cauldron.xml", services.CauldronService, localize: true, root: "CauldronTiles"),
        Catalogue("Home Live Tiles", "XMLData/HomeLiveTiles.xml", services.LiveTilesService, localize: true, root: "LiveTiles"),
        Catalogue("Taunts", "XMLData/Taunts.xml", services.TauntService, localize: true),
        Catalogue("Statistics", "XMLData/PlayerStatistics.xml", services.PlayerStatisticsService, localize: true),
        new("Themes", Task.CompletedTask, services.ThemeService.Initialize),
    ];

    /// <summary>
    /// Built at the start only; a change of language leaves these services as they are, since none
    /// of their documents is localized.
    /// </summary>
    Step[] StepsInNoLanguage() =>
    [
        Catalogue("Promotions", "XMLData/Promotions/Promotions.xml", services.PromotionsService),
        Catalogue("Characters", "XMLData/Characters.xml", services.CharacterService),
        Catalogue("Backgrounds", "XMLData/Backgrounds.xml", services.BackgroundService),
        Catalogue("Houses", "XMLData/Houses.xml", services.HouseService),
        Catalogue("Pets", "XMLData/Pets.xml", services.PetService),
    ];

    /// <summary>
    /// Ends early at the first failure and leaves the reason in Failure, which the caller must
    /// check. The remaining steps are then not handed over.
    /// </summary>
    IEnumerable<Wait> Take(Func<Step[]> begin)
    {
        Step[] steps = [];
        // Building the steps already reads and parses shipped files, so it can throw and needs Try
        // too.
        if (!Try(() => steps = begin())) yield break;
        logger.Log($"Preload started. Total files expected: {steps.Length}");
        OnPreloadStarted.Raise(TotalSteps);
        foreach (var step in steps)
        {
            // Told before the work, so the fifteenth step of a start is announced while it is
            // still to be handed over.
            OnPreloadProgress.Raise(step.Name, ++progress);
            if (step.TakesAFrame) yield return Wait.Frame;
            // Only waits; a failed fetch comes to light in HandOver, which asks the task for its
            // result under Try.
            yield return Wait.For(step.Fetching);
            if (!Try(step.HandOver)) yield break;
        }
        logger.Log("Preload Progress completed.");
    }

    /// <summary>
    /// The order matters: the languages are loaded, then one is chosen, and only then does
    /// GetStringTableFilename give the file for it.
    /// </summary>
    Step Words(int languageId)
    {
        var words = services.LocalizationService;
        words.LoadGameLanguages(XDocument.Parse(Shipped.Text("GameLanguages.xml")));
        words.SetUILanguageId(languageId);
        // A change that is taken back uses the old words that are still here, as the server may have stopped answering.
        var table = languageId == loadedLanguageId && loadedWords is not null
            ? Task.FromResult(loadedWords)
            : services.AssetService.GetOwn(words.GetStringTableFilename(), StringTable.Read);
        return new("Game Languages", table, () =>
        {
            // A failed task wraps its cause in an AggregateException, and an
            // UnreadableAssetException may wrap it again. Both are peeled off so that the message
            // gives the real reason.
            if (table.Exception?.InnerException is not { } failure) words.Load(table.Result);
            else if (failure is UnreadableAssetException { InnerException: { } reason }) throw NoWords(reason);
            else throw NoWords(failure);
        }, TakesAFrame: true);

        static IOException NoWords(Exception reason) =>
            new($"Error initializing Localization Service: {reason.Message}", reason.InnerException ?? reason);
    }

    /// <summary>
    /// The rules come from shipped text, parsed in the background, and not through the asset
    /// service.
    /// </summary>
    Step Rules()
    {
        var reading = around.Clock.InBackground(() => XDocument.Parse(Shipped.Text(GameRulesService.FileName)));
        return new("Game Rules", reading, () =>
        {
            var document = reading.GetAwaiter().GetResult();
            // Must come before Load, which takes its data from this document.
            services.LocalizationService.LocalizeXML(document);
            services.GameRulesService.Load(document);
            var rules = services.GameRulesService.GetGameRules();
            services.GameService.SetGameRules(rules);
            services.LobbyService.SetGameRules(rules);
            services.UserService.SetGameRules(rules);
            // A mode chosen under the earlier rules is exchanged through the new ones; with no
            // mode chosen there is nothing to renew.
            if (services.FriendService.GameMode is { } mode) services.FriendService.GameMode = rules.Renewed(mode);
            services.GameRulesService.OnLoaded.Raise();
            logger.Log("GameRulesService Initialized.");
        });
    }

    /// <summary>
    /// Without a root the file name serves: "XMLData/Shop.xml" expects "Shop". The fetch starts
    /// here, the rest waits for the hand-over.
    /// </summary>
    Step Catalogue(string name, string filename, ILoaded<XDocument> service, bool localize = false, string? root = null)
    {
        var fetching = services.AssetService.GetXml(filename, root ?? Path.GetFileNameWithoutExtension(filename));
        return new(name, fetching, () =>
        {
            var document = fetching.GetAwaiter().GetResult();
            if (localize) services.LocalizationService.LocalizeXML(document);
            try { service.Load(document); }
            catch (Exception failure)
            {
                // The file arrived but its service could not load it, so the asset service drops
                // its copy and the new exception names the file. A failed fetch or localization
                // does not pass here.
                services.AssetService.Discard(filename);
                throw new UnreadableAssetException(filename, failure);
            }
            logger.Log($"Service Initialized: {filename}");
        }, TakesAFrame: true);
    }

    /// <summary>
    /// False means that work threw: the error is logged and Failure replaced. Callers stop on
    /// false.
    /// </summary>
    bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception failure)
        {
            logger.LogError($"{failure.Message} {failure.InnerException ?? failure}");
            Failure = failure;
            return false;
        }
    }

    /// <summary>
    /// Fetching is under way or done when the step is made. HandOver asks for its result, which
    /// would block the caller if run before the wait is over.
    /// </summary>
    sealed record Step(string Name, Task Fetching, Action HandOver, bool TakesAFrame = false);
}
