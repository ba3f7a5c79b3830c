namespace Hollowmere.Game;

/// <summary>Card and role list share a panel, the graves are a tab of the townsfolk, and all make room for a soft keyboard.</summary>
public sealed partial class PhoneHud : HudLayout
{
    const double Edge = 26;

    public PhoneHud()
    {
        InitializeComponent();
        Panels = new(Menu, Chat, OwnRole, RoleList, Tools, TargetMenu);
        Log.Width = Chat.Width;
        MakeRoom(0);
    }

    public override HudPanels Panels { get; }

    protected override void Start()
    {
        KeepNaming(PlayerName);
        Listen(SoftKeyboard.OnKeyboardOpened, area => MakeRoom(area.Height));
        Listen(SoftKeyboard.OnKeyboardClosed, () => MakeRoom(0));
    }

    void MakeRoom(double keyboard)
    {
        var isFree = RoleDetailsPanel.IsVisible = TopBar.IsVisible = Chat.Title.IsVisible = keyboard == 0;
        Chat.Margin = isFree ? new(Edge, 354, 0, 20) : new(Edge, Edge, 0, keyboard + 4);
        Log.Margin = new(Edge, isFree ? RoleDetailsPanel.Margin.Top : Edge, 0, Chat.Margin.Bottom + 54);
        TargetMenu.Margin = new(0, Edge, 24, isFree ? 78 : keyboard + 4);
    }
}
