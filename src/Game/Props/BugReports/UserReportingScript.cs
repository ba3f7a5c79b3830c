using System.Runtime.CompilerServices;
using Avalonia.Media.Imaging;

namespace Hollowmere.Game;

/// <summary>Files bug reports: a text and a picture each, in the player's own folder. Nothing leaves the machine.</summary>
public sealed class UserReportingScript(Machine machine, Func<Theatre> stage)
{
    const int MostKept = 20, SecondsOfError = 10;

    /// <summary>
    /// So end the names of reports that the program has filed by itself. Only these make room for others: a player's own words exist
    /// nowhere else.
    /// </summary>
    const string Automatic = "-auto";

    readonly ServiceLogger logger = machine.Log.For("BugReports");
    readonly HashSet<(string, string)> filed = [];
    readonly Lock writing = new();

    public string Folder { get; } = Path.Combine(machine.Config.DataDirectory, "bug-reports");

    /// <summary>
    /// Takes the picture at once and writes in the background. A fault that repeats itself is filed once a run,
    /// and a storm of faults ends before it would push out the first report, which is the one that tells the cause.
    /// </summary>
    public void CreateUserReport(Bug bug)
    {
        if (filed.Count < MostKept && filed.Add((bug.Summary, bug.Description))) SubmitUserReport(bug, TakeScreenshot());
    }

    /// <summary>Opens the form, for a report in the player's own words.</summary>
    public void CreateTestUserReport(Controller over) => over.ShowPopup(new BugReportFormController(this, TakeScreenshot()));

    /// <summary>Takes the picture over. The task tells whether the report was written, and never fails.</summary>
    public Task<bool> SubmitUserReport(Bug bug, Bitmap? screenshot, bool isInSilentMode = true)
    {
        var name = $"{machine.Clock.UtcNow:yyyy-MM-dd-HHmmss}-{Guid.NewGuid().ToString("N")[..4]}{(isInSilentMode ? Automatic : "")}";
        var text = $"""
            {bug.Summary}

            Category: {bug.Category}
            Reason: {bug.Reason}
            Vyx Server: {Services.NetworkService.Profile.Host}
            Vyx Build: {Services.ApplicationService.VersionInfo}
            Vyx Username: {bug.Username}

            {bug.Description}

            {bug.StackTrace}
            """;
        var progress = new StrongBox<float>();
        var work = machine.Clock.InBackground(() => Write(Path.Combine(Folder, name), text, screenshot, progress));
        if (!isInSilentMode) machine.Clock.Run(ShowProgress(work, progress));
        machine.Clock.After(Wait.For(work), () =>
        {
            if (work.Result) logger.Log($"A bug report was written to {Path.Combine(Folder, name)}.");
            else ShowError();
        });
        return work;
    }

    IEnumerable<Wait> ShowProgress(Task work, StrongBox<float> progress)
    {
        var slip = new ReportSlip(stage(), "", "River");
        while (!work.IsCompleted)
        {
            slip.Label.Text = l10n("GUI_BUG_SUBMITTING", ("progress", $"{progress.Value:P}"));
            yield return Wait.Frame;
        }
        slip.Remove();
    }

    void ShowError()
    {
        logger.LogWarning($"A bug report could not be written to {Folder}.");
        var slip = new ReportSlip(stage(), l10n("GUI_BUG_NOT_WRITTEN", ("folder", Markup.Defuse(Folder))), "Brick");
        machine.Clock.After(SecondsOfError, slip.Remove);
    }

    Bitmap? TakeScreenshot()
    {
        var shown = stage();
        if (PixelSize.FromSize(shown.Bounds.Size, 1) is not { Width: > 0, Height: > 0 } size) return null;
        var picture = new RenderTargetBitmap(size);
        picture.Render(shown);
        return picture;
    }

    /// <summary>Both files can show private chat, so only their owner may read them.</summary>
    bool Write(string folder, string text, Bitmap? screenshot, StrongBox<float> progress)
    {
        using var picture = screenshot;
        using var turn = writing.EnterScope();
        try
        {
            PrivateFile.Write(Path.Combine(folder, "report.txt"), text);
            progress.Value = 0.5f;
            if (picture is not null)
            {
                using var file = PrivateFile.Create(Path.Combine(folder, "screen.png"));
                picture.Save(file, PngBitmapEncoderOptions.Default);
            }
            progress.Value = 1;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return false;
        }
        RemoveOldReports();
        return true;
    }

    void RemoveOldReports()
    {
        try
        {
            foreach (var old in Directory.GetDirectories(Folder, $"????-??-??-*{Automatic}").OrderDescending().Skip(MostKept))
                Directory.Delete(old, recursive: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { /* They only take room. */ }
    }
}
