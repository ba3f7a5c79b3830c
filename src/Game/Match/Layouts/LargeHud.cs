namespace Hollowmere.Game;

/// <summary>Graves, roles, card, chat and townsfolk all in view. Where a drawer is shut, the panel under it grows.</summary>
public sealed partial class LargeHud : HudLayout
{
    /// <summary>Where a wide chat ends. What begins there can lie beside it.</summary>
    public const double BigChatEdge = 598;

    const double ChatWidth = 385, BigChatShare = 0.15;

    readonly GYRLDualPanelDrawer dualDrawer;

    public LargeHud(HudPanels panels) : base(panels)
    {
        InitializeComponent();
        Graves.Child = new GraveyardTargetMenuListController(panels.Slip);
        dualDrawer = new(GraveyardDrawer, RoleListDrawer, MaximizeTabs, GraveyardMaximizeTab, RoleListMaximizeTab);
        RoleCardDrawer.ShowInstantly();
        Bind(HideRoleCardButton, RoleCardDrawer.Hide);
        Bind(RoleCardMaximizeTab, RoleCardDrawer.Show);
        Bind(HideGraveyardButton, dualDrawer.HideGraveyard);
        Bind(GraveyardMaximizeTab, dualDrawer.ShowGraveyard);
        Bind(HideRoleListButton, dualDrawer.HideRoleList);
        Bind(HideRoleListButton, panels.RoleList.Popups.CloseRoles);
        Bind(RoleListMaximizeTab, dualDrawer.ShowRoleList);
    }

    public override bool IsMiddleTaken
    {
        get => base.IsMiddleTaken;
        set
        {
            if (value == base.IsMiddleTaken) return;
            base.IsMiddleTaken = value;
            SetBigChat(Preferences.BigChatEnabled.Value);
        }
    }

    static Preferences Preferences => Services.UserService.Preferences;

    protected override void Start()
    {
        KeepNaming(PlayerName);
        KeepShowing(me => RoleNameLabel.Text = me.CurrentRole!.Name);
        Listen(Preferences.AutoexpandEnabled.OnChanged, _ => FollowDrawers());
        Listen(Preferences.BigChatEnabled.OnChanged, SetBigChat);
        SetBigChat(Preferences.BigChatEnabled.Value);
        FollowDrawers();
    }

    void Bind(Button button, Action slide) => button.Click += (_, _) =>
    {
        slide();
        FollowDrawers();
    };

    void FollowDrawers()
    {
        var mayGrow = Preferences.AutoexpandEnabled.Value;
        RoleCardMaximizeTab.IsVisible = !RoleCardDrawer.IsShown;
        (CardFoot.Child, BesideTab.Child) = (null, null);
        (RoleCardDrawer.IsShown ? CardFoot : BesideTab).Child = Panels.Deed;
        TargetMenuVerticalSizer.IsExpanded = mayGrow && !RoleCardDrawer.IsShown;
        // A chat that shrinks would hide its newest lines.
        if (ChatVerticalSizer.IsExpanded && dualDrawer.IsAnyShown) After(VerticalPanelSizer.SlideTime, Panels.Chat.Box.ScrollToBottom);
        ChatVerticalSizer.IsExpanded = mayGrow && !dualDrawer.IsAnyShown;
    }

    /// <summary>A wide chat is wide only while the middle of the stage is free.</summary>
    void SetBigChat(bool isBig)
    {
        var isWide = isBig && !IsMiddleTaken;
        ChatVerticalSizer.Width = Panels.Log.Width = ChatWidth + (isWide ? BigChatShare * Theatre.StageSize.Width : 0);
        // A wide log reaches under the announcements, and so begins below them.
        Panels.Log.Margin = new(16, isWide ? 148 : 72, 0, 72);
    }
}
