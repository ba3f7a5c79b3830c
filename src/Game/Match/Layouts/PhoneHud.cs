namespace Hollowmere.Game;

/// <summary>Card and role list share a panel, the graves are a tab of the townsfolk, and all make room for a soft keyboard.</summary>
public sealed partial class PhoneHud : HudLayout
{
    const double Edge = 26;

    public PhoneHud(HudPanels panels) : base(panels)
    {
        InitializeComponent();
        panels.RoleList.Columns = 2;
        panels.Log.Width = ChatPlace.Width;
        Control[] followed = [panels.Log, panels.Deed, panels.Deed.SingleTargetButton];
        foreach (var one in followed) one.PropertyChanged += (_, change) =>
        {
            if (change.Property == IsVisibleProperty || change.Property == IsEnabledProperty) KeepDeedAtHand();
        };
        MakeRoom(0);
    }

    protected override void Start()
    {
        KeepNaming(PlayerName);
        Listen(SoftKeyboard.OnKeyboardOpened, area => MakeRoom(area.Height));
        Listen(SoftKeyboard.OnKeyboardClosed, () => MakeRoom(0));
    }

    /// <summary>
    /// Keeps the button for a deed that can be done now in sight, even while the open log covers its card or a keyboard has sent it away.
    /// </summary>
    void KeepDeedAtHand()
    {
        var isOpen = Panels.Deed is { IsVisible: true, SingleTargetButton.IsEnabled: true };
        var place = isOpen && !TopBar.IsVisible ? OverTown : isOpen && Panels.Log.IsVisible ? AboveLog : CardFoot;
        NamePlate.IsVisible = place != AboveLog;
        if (place.Child == Panels.Deed) return;
        (CardFoot.Child, AboveLog.Child, OverTown.Child) = (null, null, null);
        place.Child = Panels.Deed;
    }

    void MakeRoom(double keyboard)
    {
        var isFree = keyboard == 0;
        RoleDetailsPanel.IsVisible = TopBar.IsVisible = Panels.Chat.Title.IsVisible = isFree;
        ChatPlace.Margin = isFree ? new(Edge, 378, 0, 20) : new(Edge, Edge, 0, keyboard + 4);
        Panels.Log.Margin = new(Edge, isFree ? RoleDetailsPanel.Margin.Top : Edge, 0, ChatPlace.Margin.Bottom + 54);
        TownsfolkPlace.Margin = new(0, Edge, 24, isFree ? 78 : keyboard + 4);
        KeepDeedAtHand();
    }
}
