/*
 * Shows a single invitation as it stood when the row was built: name, coloured glyph and status
 * text. The constructor takes the look from Marks, after Known has replaced a status that has no
 * entry there. Nothing is updated afterwards; PartyInviteListController puts a new row in place of
 * the old one.
 */
using Avalonia.Markup.Xaml.MarkupExtensions;
using static Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Game;

/// <summary>Who was invited, and what became of it.</summary>
public sealed partial class PartyMemberInviteListItem : UIController
{
    /// <summary>
    /// Pending must keep its entry, because Known falls back to it. A status without an entry is
    /// logged and shown as pending.
    /// </summary>
    static readonly Dictionary<PartyMemberInviteStatus, (string Glyph, string Colour, string Key)> Marks = new()
    {
        [Pending] = ("sands-of-time", "Brass", "GUI_PARTY_PENDING"),
        [Denied] = ("party-denied", "Brick", "GUI_PARTY_DECLINED"),
        [Accepted] = ("dialog-tick", "Pine", "GUI_PARTY_ACCEPTED"),
        [Failed] = ("party-failed", "Oxblood", "GUI_PARTY_FAILED"),
        [Loading] = ("sands-of-time", "Brass", "GUI_PARTY_LOADING"),
        [Canceled] = ("close", "LockedInk", "GUI_PARTY_CANCELED"),
        [Left] = ("lobby-leave", "Faded", "GUI_PARTY_LEFT"),
        [Locale] = ("party-locale", "Violet", "GUI_PARTY_LOCALE_DIFFERS"),
        [Kicked] = ("lobby-leave", "Faded", "GUI_KICKED"),
    };

    public PartyMemberInviteListItem(PartyMemberInvite invite)
    {
        InitializeComponent();
        Invite = invite;
        var mark = Marks[Known(invite.Status)];
        (PlayerName.Text, InviteStatusImage.Glyph, InviteStatusImage.Background) =
            (invite.Username, mark.Glyph, Palette.Brush(mark.Colour));
        // The binding follows the resource, so the text changes when the resource under that key
        // is replaced while the row is shown.
        StatusLabel[!TextBlock.TextProperty] = new DynamicResourceExtension(mark.Key);
        if (!IsMobilePlatform) InviteStatusImage[!ToolTip.TipProperty] = new DynamicResourceExtension(mark.Key);
    }

    public PartyMemberInvite Invite { get; }

    PartyMemberInviteStatus Known(PartyMemberInviteStatus status)
    {
        if (Marks.ContainsKey(status)) return status;
        Logger.LogWarning($"Unrecognized PartyMemberInviteStatus passed to PartyMemberInviteListItem. Status: {status}");
        return Pending;
    }
}
