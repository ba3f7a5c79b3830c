/*
 * Loads a leaderboard page without blocking, parses it through LeaderboardService and puts the
 * rows on the board. Start shows the invitation, which stays until the first ShowLeaderboard.
 * Requests may overlap, and their numbers decide which answers are still wanted. A page that fails
 * to load or parse becomes a single row that describes the error.
 */
namespace Hollowmere.Game;

/// <summary>The leaderboard of one statistic, read from the web page that the server profile names.</summary>
public sealed partial class LeaderboardViewController : UIController
{
    const int CrierCharacter = 10;

    /// <summary>
    /// The number of the latest request, and of the newest answer on the board. If request 2 is
    /// answered before request 1, shown is 2, and the late 1 is dropped because 1 &lt; 2.
    /// </summary>
    int asked, shown;

    public LeaderboardViewController() => InitializeComponent();

    public void ShowLeaderboard(int statNum, string title)
    {
        // Makes the address differ from one request to the next, so that a cached page isn't
        // served again.
        var cacheBreaker = Random.Next(1, 9_999_999);
        var address = Services.NetworkService.Profile.LeaderboardURL.Replace("%0%", $"{statNum}").Replace("%1%", $"{cacheBreaker}");
        Logger.Log($"Path to Leaderboard: {address}");
        (PleaseWaitPanel.IsShown, Invitation.IsVisible) = (true, false);
        var (number, page) = (++asked, Services.AssetService.LoadTextFile(address));
        After(Wait.For(page), () =>
        {
            // An answer that was overtaken is dropped.
            if (number < shown) return;
            (shown, LeaderboardTitle.Text) = (number, $"{l10n("GUI_LEADERBOARD")} ({title})");
            Rows.ItemsSource = Read(page);
            Board.Offset = default;
            PleaseWaitPanel.IsShown = false;
        });
    }

    protected override void Start()
    {
        LeaderboardTitle.Text = l10n("GUI_LEADERBOARD");
        Rows.ItemsSource = null;
        Invitation.IsVisible = true;
        PleaseWaitPanel.IsShown = false;
        Crier.ShowCharacter(CrierCharacter);
    }

    List<LeaderboardContentItem> Read(Task<string> page)
    {
        try
        {
            // The task has ended by now, so this doesn't block. If the load failed, its exception
            // is thrown here and caught below.
            var root = XmlAsset.Read(page.GetAwaiter().GetResult(), "LeaderBoardStatistics", Services.LocalizationService);
            Services.LeaderboardService.Load(root.Document!);
            // Ownership is decided on the raw name, because the defused one may no longer equal
            // the username.
            return Services.LeaderboardService.GetLeaderboardStatistics().ConvertAll(row => new LeaderboardContentItem(
                row.Rank, Markup.Defuse(row.AccountName), row.StatisticValue, row.AccountName == Services.UserService.UserInfo.Username));
        }
        catch (Exception failure)
        {
            Logger.Log($"Error loading leaderboard data. Exception: {failure.Message}");
            return [new("0", $"<color=red>{Markup.Describe(failure)}</color>", "0")];
        }
    }
}
