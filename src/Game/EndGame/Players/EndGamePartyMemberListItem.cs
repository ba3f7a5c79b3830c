namespace Hollowmere.Game;

/// <summary>The phone's row: a tap selects it, and it unfolds the roles held and what can be done about its player.</summary>
public sealed class EndGamePartyMemberListItem : BaseEndGamePartyMemberListItem
{
    bool isSelected;

    /// <param name="onSelected">Shared by all rows, of which one is selected at most.</param>
    internal EndGamePartyMemberListItem(EndGamePartyMemberInfo member, Outcome outcome, Signal<EndGamePartyMemberInfo?> onSelected)
        : base(member, outcome)
    {
        RowButton.Click += (_, _) => onSelected.Raise(isSelected ? null : member);
        WideReportButton.Click += (_, _) => HandleClickReport();
        WideAddFriendButton.Click += (_, _) =>
        {
            onSelected.Raise(null);
            HandleClickAddFriend();
        };
        onSelected.Listen(selected =>
        {
            isSelected = selected == member;
            RefreshUI();
            if (isSelected) ScrollIntoView();
        });
    }

    public override void RefreshUI()
    {
        base.RefreshUI();
        (WideReportButton.IsVisible, WideAddFriendButton.IsVisible) = (!IsReported, CanBeAsked);
        ButtonPanel.IsVisible = !IsThisMe && (!IsReported || CanBeAsked);
        ControlPanel.IsVisible = isSelected && (ButtonPanel.IsVisible || PreviousRolesPanel.IsVisible);
    }
}
