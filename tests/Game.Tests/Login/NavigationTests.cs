using static Hollowmere.Game.Tests.LoginTests;

namespace Hollowmere.Game.Tests;

public sealed class NavigationTests
{
    public enum Cut { Reset, OrderlyClose, Goodbye }

    [AvaloniaTheory]
    [InlineData(Scene.Login), InlineData(Scene.Home), InlineData(Scene.Lobby)]
    [InlineData(Scene.PreGame), InlineData(Scene.Game), InlineData(Scene.EndGame)]
    public void A_cut_line_ends_at_the_gate_with_one_notice(Scene scene)
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        foreach (var cut in Enum.GetValues<Cut>())
        {
            GoTo(r, scene);
            var visitor = r.Town.Socket.Connections.Single();
            if (cut == Cut.Goodbye) visitor.Send(new Server.DisconnectMessage { Reason = 2 });
            if (cut == Cut.Reset) visitor.CutLine();
            else visitor.Close();
            r.UntilScene(Scene.Login);
            Assert.Single(r.Window.Theatre.Scenes.Scenes);
            Dismiss(r, cut == Cut.Goodbye ? "closing for a while" : "connection was lost");
        }
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void A_goodbye_for_an_unknown_reason_still_has_words()
    {
        using var r = new Rehearsal().WithoutScenery().AtHome();
        Dismiss(r.Hear(new Server.DisconnectMessage { Reason = 77 }), "line to town was cut");
    }

    [AvaloniaFact]
    public void Messages_that_overtake_the_lobby_scene_are_not_lost()
    {
        using var r = new Rehearsal().WithoutScenery().AtHome();
        var (lobby, countdowns) = (new Server.CreateLobbyMessage { GameModeId = 1 }, new List<bool>());
        r.Services.LobbyService.OnHostStartedGame.Listen(() => countdowns.Add(r.Services.LobbyService.AutoStartLobby));
        Assert.True(r.Hear(lobby, new Server.ReturnToHomeMessage()).Settle().IsShowing(Scene.Home));
        r.Hear(lobby, new Server.HostClickedStartMessage()).UntilScene(Scene.Lobby);
        Assert.Equal([true], countdowns);
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void A_party_that_cannot_be_joined_calls_nobody_out_of_a_lobby()
    {
        using var r = new Rehearsal().WithoutScenery().AtHome();
        r.Hear(new Server.CreateLobbyMessage { GameModeId = 1 }).UntilScene(Scene.Lobby);
        r.Hear(new Server.AcceptedPartyInviteMessage { Status = PartyMemberInviteStatus.Failed }).Settle();
        Assert.True(r.IsShowing(Scene.Lobby));
    }

    [AvaloniaFact]
    public void Restoring_the_window_at_the_gate_reports_no_lost_line()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        ApplicationController.HandleResume();
        Assert.Empty(r.Settle().All<Modal>());
    }

    [AvaloniaTheory, InlineData(true, true, 1), InlineData(true, false, 0), InlineData(false, true, 0)]
    public void An_unexpected_error_is_reported_only_if_server_and_player_agree(bool server, bool player, int reports)
    {
        using var r = new Rehearsal().WithoutScenery().AtHome();
        r.Services.ApplicationService.AutoBugReportEnabled = server;
        r.Services.UserService.Preferences.BugReportingEnabled.Set(player);
        r.Services.NetworkService.RegisterCallback<Server.ConnectionStatusMessage>(
            _ => throw new InvalidOperationException("A wheel came off."));
        r.Account().Send(new Server.ConnectionStatusMessage());
        Dismiss(r, "A wheel came off.");
        Assert.Equal(reports, Reports().Length);
        foreach (var folder in Reports())
        {
            Assert.StartsWith("[Auto] User Disconnected - Maren", File.ReadAllText(Path.Combine(folder, "report.txt")));
            Assert.True(new FileInfo(Path.Combine(folder, "screen.png")).Length > 0);
        }
    }

    [AvaloniaFact]
    public void A_fault_that_repeats_is_filed_once_and_leaves_the_scene_alone()
    {
        using var r = new Rehearsal().WithoutScenery().AtHome();
        for (var time = 0; time < 3; time++) r.Services.GameService.FileNonCrashingBugReport("No such seat.", "Vote", "");
        Assert.True(r.Settle().IsShowing(Scene.Home));
        Assert.Single(Reports());
    }

    [AvaloniaFact]
    public void A_listener_that_stumbles_costs_nobody_else_anything()
    {
        using var r = new Rehearsal().WithoutScenery().AtHome();
        r.Seat().FirstDay();
        var later = new Stumbling(r.Services.GameService.Heard<Server.MayorRevealedMessage>());
        later.Start(CancellationToken.None);
        r.Account().Send(new Server.MayorRevealedMessage { Position = 3 });
        r.Until(() => later.HasHeard);

        Assert.True(r.Settle().IsShowing(Scene.Game));
        Assert.True(r.Services.NetworkService.IsConnected);
        Assert.Contains("A wheel came off.", File.ReadAllText(Path.Combine(Reports().Single(), "report.txt")));
    }

    /// <summary>The loading scene stands for any: it is made with what only a start has.</summary>
    [AvaloniaFact]
    public void A_scene_that_cannot_be_made_leaves_nobody_in_the_dark()
    {
        using var r = new Rehearsal().WithoutScenery().AtHome();
        r.Services.ApplicationService.ShowSceneAdditive(Scene.Loading);
        Dismiss(r.UntilScene(Scene.Login), "Something went wrong");
        r.Knock().UntilScene(Scene.Home);
    }

    [AvaloniaTheory, InlineData(true, "Thank you"), InlineData(false, "could not be written")]
    public void The_form_tells_what_became_of_the_report(bool canWrite, string saying)
    {
        using var r = new Rehearsal().WithoutScenery();
        MenuStates.BugReport(r);
        if (!canWrite) File.WriteAllText(ApplicationController.ApplicationContext.BugReports.Folder, "in the way");
        // Tab leads from the text to what sends it, also if it stands alone.
        r.Type("Summary", "").Press(Key.Back).Type("Description", "It was dark").Press(Key.Tab).Press(Key.Enter);
        Assert.True(r.Settle().Sees(saying));
        Assert.Equal(canWrite ? 1 : 0, Reports().Length);
        Assert.Empty(r.Press(Key.Enter).All<Modal>());
    }

    [AvaloniaFact]
    public void No_automatic_report_pushes_out_what_a_player_has_written()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        var reports = ApplicationController.ApplicationContext.BugReports;
        reports.SubmitUserReport(new("", "It was dark"), null, isInSilentMode: false);
        r.Pass(2);
        var faults = Enumerable.Range(0, 21).Select(_ => reports.SubmitUserReport(new("", ""), null)).ToList();
        r.Until(() => faults.TrueForAll(report => report.IsCompleted));
        Assert.Contains(Reports(), folder => File.ReadAllText(Path.Combine(folder, "report.txt")).Contains("It was dark"));
        Assert.Equal(21, Reports().Length);
    }

    [AvaloniaFact]
    public void The_loading_scene_does_not_wait_in_the_dark_for_the_server()
    {
        using var r = new Rehearsal();
        r.Machine = r.Machine with { LocalProfile = () => new TaskCompletionSource<SharedInfoProfile>().Task };
        r.Start();
        // Game time stands still, or the stage would lose patience and light it anyway.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            r.Clock.Step(0);
            return r.Lines.Exists(line => line.Text.EndsWith("Loading is on stage.", StringComparison.Ordinal));
        }, TimeSpan.FromSeconds(30)));
    }

    [AvaloniaFact]
    public void The_loading_scene_tells_how_much_of_the_road_is_lit()
    {
        using var r = new Rehearsal();
        LoadingStates.OnTheRoad(r);
        var lit = r.Find<Control>("ProgressBarFill").Width / r.Find<Control>("LitRoad").Width;
        Assert.InRange(lit, 0.1, 0.9);
        Assert.True(r.Sees($"({lit * 100:0}%)"));
    }

    [AvaloniaFact]
    public void A_failed_start_can_be_started_over()
    {
        using var r = new Rehearsal().WithoutScenery();
        LoadingStates.Failed(r);
        r.Town.Shelf!.Spoil("XMLData/Houses.xml", DownloadFault.None);
        r.Settle().Click("Button1").UntilScene(Scene.Login).Knock().UntilScene(Scene.Home);
        Assert.Empty(r.Errors);
    }

    [AvaloniaTheory]
    [InlineData(1, "LiveSharedInfoProfile.json cannot be read: mend or delete that file.")]
    [InlineData(2, "LiveSharedInfoProfile.json lässt sich nicht lesen: Berichtige oder lösche die Datei.")]
    public void A_broken_profile_is_named(int language, string sentence)
    {
        using var r = new Rehearsal().WithoutScenery();
        r.Settings.SetInt(ServerSelection.Key, 0);
        r.Settings.SetInt("UserSetting.UILanguage", language);
        File.WriteAllText(Path.Combine(r.Machine.Config.DataDirectory, "LiveSharedInfoProfile.json"), "{ \"Host\": ");
        Assert.True(r.Start().UntilNotice().Sees(sentence));
    }

    static string[] Reports() => ApplicationController.ApplicationContext.BugReports.Folder is var folder
        && Directory.Exists(folder) ? Directory.GetDirectories(folder) : [];

    /// <summary>At the gate this is the middle of a login.</summary>
    static void GoTo(Rehearsal r, Scene scene)
    {
        if (scene == Scene.Login)
        {
            r.Town.Backstage.Ignore<Client.LoginMessage>();
            r.Knock().Settle();
            return;
        }
        _ = scene == Scene.Home ? r.LogIn() : r.LogInUnseen();
        if (scene == Scene.Lobby) r.Services.LobbyService.JoinGame(1);
        if (scene is Scene.PreGame) r.Hear(MatchScript.Seats());
        if (scene == Scene.Game) r.Seat().FirstDay();
        if (scene == Scene.EndGame) r.Hear(MatchScript.Seats());
        EndGamePartyMemberInfo me = new("Oda", "Maren", MatchScript.MySeat, default) { Roles = [RoleIds.Investigator] };
        if (scene == Scene.EndGame)
            r.Hear(new Server.AfterGameScreenDataMessage { EndGameTimeSeconds = 60, GameMode = 1, WinningGroup = 1, PlayerList = [me] });
        r.UntilScene(scene);
    }

    sealed class Stumbling(Signal<Server.MayorRevealedMessage> news) : Listener
    {
        public bool HasHeard { get; private set; }

        protected override void Start()
        {
            Listen(news, _ => throw new InvalidOperationException("A wheel came off."));
            Listen(news, _ => HasHeard = true);
        }
    }
}
