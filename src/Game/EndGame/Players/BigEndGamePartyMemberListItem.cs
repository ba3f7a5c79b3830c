/*
 * Adds tooltips and fixed buttons to the common row. Unfolding is local to each row, so several
 * can be open at once.
 */
namespace Hollowmere.Game;

/// <summary>The large screen's row: its buttons are always there and explain themselves, and one unfolds the roles held.</summary>
public sealed class BigEndGamePartyMemberListItem : BaseEndGamePartyMemberListItem
{
    internal BigEndGamePartyMemberListItem(EndGamePartyMemberInfo member, Outcome outcome) : base(member, outcome)
    {
        // The base constructor has already run and shows this panel only for more than one role,
        // so its visibility answers the question.
        var hasChanged = PreviousRolesPanel.IsVisible;
        PreviousRolesButton.IsEnabled = hasChanged;
        ToolTip.SetTip(PreviousRolesButton,
            l10n(hasChanged ? "GUI_POST_GAME_LOBBY_PREVIOUS_ROLES" : "GUI_POST_GAME_LOBBY_NO_PREVIOUS_ROLES"));
        ToolTip.SetTip(IconPlace, outcome.RoleOf(member.BeginningRoleId)?.Name);
        // The panel's own visibility is the state that a click reverses; no separate flag has to
        // be kept in step.
        PreviousRolesButton.Click += (_, _) => EnablePreviousRolesPanel(!ControlPanel.IsVisible);
        AddFriendButton.Click += (_, _) => HandleClickAddFriend();
        ReportButton.Click += (_, _) => HandleClickReport();
    }

    public override void RefreshUI()
    {
        base.RefreshUI();
        (IsAFriend.IsVisible, AddFriendButton.IsVisible) = (!IsThisMe && IsFriend, CanBeAsked);
        (ReportButton.IsVisible, ReportButton.IsEnabled) = (!IsThisMe, !IsReported);
        // Once reported, the player cannot be reported again: the button stays visible but
        // disabled, and the tip says why.
        ToolTip.SetTip(ReportButton, l10n(IsReported ? "GUI_ALREADY_REPORTED" : "GUI_REPORT"));
    }

    void EnablePreviousRolesPanel(bool isShown)
    {
        ControlPanel.IsVisible = isShown;
        PreviousRolesButton.Classes.Set("open", isShown);
        if (isShown) ScrollIntoView();
    }
}
