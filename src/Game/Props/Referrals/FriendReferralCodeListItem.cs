/*
 * Fills one row of the referral list from a FriendReferral in its constructor, then waits for two
 * clicks: one on the seal, which opens the letter, and one on the copy button, which puts the code
 * on the clipboard. A row does not follow later changes of status; the list builds new rows
 * instead.
 */
using Avalonia.Input.Platform;
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>One letter of introduction. Its code lies under a seal, so that nobody who watches the screen can take it.</summary>
public sealed partial class FriendReferralCodeListItem : UIController
{
    public FriendReferralCodeListItem(FriendReferral referral)
    {
        InitializeComponent();
        var isUnused = referral.Status == FriendReferralStatus.UNUSED;
        (codeText.Text, codeText.Foreground) = (referral.Code, Palette.Brush(isUnused ? "Ink" : "LockedInk"));
        // A status number that the enum does not name leaves the label empty, rather than asking
        // for a text by an unknown key.
        statusText.Text = Enum.IsDefined(referral.Status) ? l10n($"GUI_FRIENDS_REFERRALS_STATUS_{(int)referral.Status}") : "";
        statusText.Foreground = Palette.Brush(isUnused ? "Ink" : referral.Status == FriendReferralStatus.USED ? "Oxblood" : "Pine");
        usedByText.Text = Markup.Defuse(referral.FriendUsername);
        Cover(referral.Status != FriendReferralStatus.USED);
        ReferralImage.Click += (_, _) =>
        {
            Cover(false);
            OpenLetter.Pop();
        };
        copyButton.IsEnabled = isUnused;
        copyButton.Click += (_, _) => Copy(referral.Code);
    }

    void Cover(bool isCovered) => (ReferralImage.IsVisible, OpenLetter.IsVisible) = (isCovered, !isCovered);

    void Copy(string code)
    {
        // The log gets one asterisk for each character, so it learns the length of a code and not
        // the code.
        Logger.Log($"Copying referral code to clipboard: {new string('*', code.Length)}");
        _ = TopLevel.GetTopLevel(this)?.Clipboard?.SetTextAsync(code);
        this.Tell(l10n("GUI_SUCCESS"), l10n("GUI_COPIED_TO_CLIPBOARD"), IconType.TICK);
    }
}
