/*
 * Picks one of four panels from the games played and the codes owned, and fills the list of codes,
 * at the start and whenever the user service reports new codes. A player with enough games and no
 * code types the agreement, which opens the request panel. Requests go through ServerRequest,
 * which keeps both request buttons disabled until an update settles it or its wait runs out.
 */
namespace Hollowmere.Game;

/// <summary>The way to referral codes, and the list of them. It brings no paper, and wants about 740 x 490 of it.</summary>
public sealed partial class FriendReferralProfileController : UIController
{
    public enum PanelView { NotQualified = 1, AcceptTerms, RequestCodes, OwnedCodesList }

    /// <summary>The same in every language.</summary>
    const string Agreement = "i agree";

    readonly ServerRequest asking;

    public FriendReferralProfileController()
    {
        InitializeComponent();
        asking = new(this, SetButtons);
        AgreeButton.Click += (_, _) => HandleClickAgreeSubmit();
        foreach (var button in (Button[])[requestCodesButton, requestMoreCodesButton])
            button.Click += (_, _) => asking.Send(User.RequestReferralCodes);
    }

    static IUserService User => Services.UserService;

    static int GetTotalGamesPlayedForRaF() => User.Statistics.GamesPlayed
        + User.RankedInfoMap.Values.Sum(rank => rank.CareerWins + rank.CareerLosses + rank.CareerDraws + rank.CareerLeaves);

    protected override void Start()
    {
        Listen(User.OnFriendReferralCodesUpdated, () =>
        {
            asking.Settle();
            ShowPanelForStatus();
        });
        ShowPanelForStatus();
    }

    protected override bool HandleEnter()
    {
        if (!inputField.IsFocused) return false;
        HandleClickAgreeSubmit();
        return true;
    }

    void ShowPanelForStatus()
    {
        var (games, codes) = (GetTotalGamesPlayedForRaF(), User.ReferralCodes);
        // RequestCodes is not chosen here, since a typed agreement alone leads to it. The
        // agreement is not kept, so an update that brings no codes returns the player to
        // AcceptTerms.
        ShowPanel(games < FriendReferral.REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_1 ? PanelView.NotQualified
            : codes.Count > 0 ? PanelView.OwnedCodesList : PanelView.AcceptTerms);
        CodesAvailablePanel.IsVisible = FriendReferral.MayAskForMore(games, codes.Count);
        NoMoreCodesPanel.IsVisible = !CodesAvailablePanel.IsVisible;
        // Takes the first threshold above the games played, so the thresholds must ascend. Were
        // they 10 and 25, 12 games would give a next of 25 and an x of 13. Past the last one
        // FirstOrDefault gives 0, which fails the pattern.
        notice1.Text = FriendReferral.GamesForCodes.FirstOrDefault(needed => needed > games) is > 0 and var next
            ? l10n("GUI_FRIENDS_REFERRALS_NOTICE_1", ("x", next - games)) : l10n("GUI_FRIENDS_REFERRALS_NO_MORE_CODES");
        notice2.Text = l10n("GUI_FRIENDS_REFERRALS_NOTICE_2", ("x", User.Statistics.FriendsReferred));
        // The rows are made anew, so an unused letter that the player had opened is sealed again
        // after an update.
        Letters.Children.Clear();
        Letters.Children.AddRange(codes.OrderByDescending(code => code.Status).ThenBy(code => code.Code, StringComparer.OrdinalIgnoreCase)
            .Select(code => new FriendReferralCodeListItem(code)));
        Scroller.ScrollToHome();
    }

    void ShowPanel(PanelView view)
    {
        // PanelView counts from 1 and the array from 0, so the array must keep the enum's order:
        // AcceptTerms is 2 and matches index 1.
        foreach (var (index, panel) in new Control[] { NotQualified, AcceptTerms, RequestCodes, OwnedCodesList }.Index())
            panel.IsVisible = index + 1 == (int)view;
        Invitation.IsVisible = view != PanelView.OwnedCodesList;
        if (view == PanelView.AcceptTerms && !IsMobilePlatform) FocusSoon(inputField);
        SetButtons();
    }

    void SetButtons() => requestCodesButton.IsEnabled = requestMoreCodesButton.IsEnabled = !asking.IsPending;

    void HandleClickAgreeSubmit()
    {
        if (Agreement.Equals(inputField.Trimmed, StringComparison.OrdinalIgnoreCase))
        {
            PlaySound(ButtonClicks.Sound);
            ShowPanel(PanelView.RequestCodes);
            FocusSoon(requestCodesButton);
            return;
        }
        PlaySound(CommonSound.Error);
        inputField.Shake();
    }
}
