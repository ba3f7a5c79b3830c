/*
 * Shows the seats that pass the checked tab's filter, and checks tabs by itself as the phases
 * change. TurnTo picks the target tab when the player may act in the coming phase, and the tab of
 * the living otherwise. Checking or unchecking a toggle raises OnChanged, and Show reads the
 * toggles afresh to choose filter, order and header.
 */
namespace Hollowmere.Game;

/// <summary>The townsfolk, under four tabs. It turns by itself to those whom the player can choose, and back to the living.</summary>
public sealed partial class TargetMenuListController : BaseTargetMenuListController
{
    readonly (RadioButton Toggle, string Header, Func<Target, bool> Filter)[] tabs;

    public TargetMenuListController(ActionPanelController actionPanel) : base(actionPanel)
    {
        InitializeComponent();
        // The first entry is the one Show falls back on. The target filter names selected seats
        // separately, since a chosen seat usually no longer offers Ability and would vanish before
        // it could be taken back.
        tabs =
        [
            (AllToggle, "GUI_ALL_ALIVE_LIST", target => !target.IsInGraveyard),
            (GraveyardToggle, "GUI_GRAVEYARD_LIST", target => target.IsInGraveyard),
            (FactionToggle, "GUI_FACTION_LIST", target => target.IsTeammate && target.KnownRole is not null),
            (TargetToggle, "GUI_TARGET_LIST", target => target.IsSelectedForAbility || target.Offers(TargetEventType.Ability)),
        ];
        foreach (var tab in tabs) tab.Toggle.IsCheckedChanged += (_, _) => OnChanged.Raise();
        // The large screen has a graveyard of its own.
        GraveyardToggle.IsVisible = IsMobilePlatform;
    }

    protected override void Start()
    {
        KeepShowing(Show);
        Listen(Game.OnNight, _ => TurnToTheNight());
        Listen(Game.OnDay, _ => TurnToTheDay());
        Listen(Game.OnVoting, _ => AllToggle.IsChecked = true);
        // The events tell only of phases yet to begin, so a list that starts in the middle of one
        // catches up here.
        if (Match.InNightAbilityPhase()) TurnToTheNight();
        if (Match.CurrentPhase is GameState.Phase.Day or GameState.Phase.Discussion) TurnToTheDay();
    }

    void TurnToTheNight() => TurnTo(RoleTag.NightAbility, RoleTag.PostDeathNightAbility);

    void TurnToTheDay() => TurnTo(RoleTag.DayAbility, RoleTag.PostDeathDayAbility);

    void TurnTo(RoleTag inLife, RoleTag afterDeath)
    {
        // Any count but 0 passes, negative ones included. Without a local player the pattern fails
        // and the living are shown.
        var mayAct = Match.Me is { AbilitiesRemaining: not 0 } me && me.RoleHas(me.IsAlive ? inLife : afterDeath);
        (mayAct ? TargetToggle : AllToggle).IsChecked = true;
    }

    void Show(Player me)
    {
        FactionIcon.Glyph = Game.ActiveGameRules.Factions.GetValueOrDefault((int)me.CurrentRole!.Faction)?.Icon;
        FactionToggle.IsVisible = me.CurrentRole.Faction != Factions.None;
        // A hidden tab must not stay checked, or its filter would hold with no toggle to show for
        // it. This precedes the lookup below.
        if (FactionToggle is { IsVisible: false, IsChecked: true }) AllToggle.IsChecked = true;
        var tab = tabs.FirstOrDefault(each => each.Toggle.IsChecked == true, tabs[0]);
        NobodyLabel.IsVisible = !RefreshList(Rows, tab.Filter, byDeathOrder: tab.Toggle == GraveyardToggle, hasButtons: true);
        HeaderText.Text = l10n(tab.Header);
        AliveLabel.Text = l10n("GUI_HUD_ALIVE", ("number", Match.Players.Count(player => player.IsAlive)));
    }
}
