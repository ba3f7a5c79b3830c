using Avalonia.Media.Imaging;
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>A bug report in a player's own words, with the picture of the screen as it was before the form covered it.</summary>
public sealed partial class BugReportFormController : UIController
{
    readonly UserReportingScript reports;

    public BugReportFormController(UserReportingScript reports, Bitmap? screenshot)
    {
        InitializeComponent();
        (this.reports, Thumbnail.Source) = (reports, screenshot);
        Summary.TextChanged += (_, _) => ShowWhetherWritten();
        Description.TextChanged += (_, _) => ShowWhetherWritten();
        SubmitButton.Click += (_, _) => Submit();
        CancelButton.Click += (_, _) => Close();
    }

    protected override void Start()
    {
        Lifetime.Register(() => TakePictureDown()?.Dispose());
        FocusSoon(Summary);
    }

    void ShowWhetherWritten() => SubmitButton.IsEnabled = Summary.Trimmed != "" || Description.Trimmed != "";

    void Submit()
    {
        IsEnabled = false;
        var bug = new Bug(Summary.Trimmed, Description.Trimmed) { Category = $"{((Control)Category.SelectedItem!).Tag}" };
        When(reports.SubmitUserReport(bug, TakePictureDown(), isInSilentMode: false), isWritten =>
        {
            var message = l10n("GUI_BUG_WRITTEN", ("folder", Markup.Defuse(reports.Folder)));
            if (isWritten) this.Tell("", message, IconType.TICK);
            Close();
        });
    }

    Bitmap? TakePictureDown()
    {
        var picture = Thumbnail.Source as Bitmap;
        Thumbnail.Source = null;
        return picture;
    }
}
