/*
 * Joins the wheel, the dealt role's display, the list of odds and the scroll slots. The calls have
 * an order: SetRoleLotInfo first, then AddScroll and SetSelectedRole, which both read the lots,
 * and SpinRoleWheel last. When the wheel settles, Present names the role, marks its row and plays
 * the scene of the consumed scroll, if there is one.
 */
namespace Hollowmere.Game;

/// <summary>The hall of the wheel, with the player's scrolls and odds. Nothing in it gives the role away before the wheel does.</summary>
public sealed partial class RoleRevealController : UIController
{
    const int ScrollSlots = 3;

    List<RoleLotEntry> lots = [];
    CustomizationScrollData? consumedScroll;

    public RoleRevealController()
    {
        InitializeComponent();
        DetailView.IsCheckedChanged += (_, _) => Classes.Set("simple", DetailView.IsChecked != true);
        MoreInfo.Click += (_, _) => HandleMoreInfoToggle();
        WaterWheel.OnRoleChanged.Listen(DealtRole.ShowPassing);
    }

    /// <summary>Lists the odds. It also empties the scroll slots, because the numbers on them come from the odds.</summary>
    public void SetRoleLotInfo(List<RoleLotEntry> entries)
    {
        lots = entries;
        RoleLots.Children.Clear();
        RoleLots.Children.AddRange(entries.Select(entry => new RoleLotEntryController(entry)));
        Scrolls.Children.Clear();
        NoEquippedScrollsLabel.IsVisible = true;
    }

    public void AddScroll(CustomizationScrollData scroll)
    {
        // Scrolls beyond the third are passed over without a word.
        if (Scrolls.Children.Count == ScrollSlots) return;
        // Find gives null if no lots are listed for the scroll's role, and the slot then shows its
        // idle text.
        Scrolls.Children.Add(new ScrollSlotController(scroll, lots.Find(entry => entry.LotRole.Id == scroll.Role)));
        NoEquippedScrollsLabel.IsVisible = false;
    }

    /// <summary>
    /// Only kept here. Present reads it when the wheel settles, so a scroll that is reported later
    /// is not shown burning.
    /// </summary>
    public void SetConsumedScroll(CustomizationScrollData scroll) => consumedScroll = scroll;

    public void SetSelectedRole(Role role)
    {
        WaterWheel.SetSelectedRole(role, lots);
        // Each call adds another listener, and a second one would present the role twice. The
        // scene calls this once per match, guarded by isRevealed. It must also come before the
        // spin, or the signal could be missed.
        Listen(WaterWheel.OnWheelSettled, () => Present(role));
    }

    public void Show(int characterId)
    {
        IsVisible = true;
        TipLabel.Text = DrawTip();
        DealtRole.Player.ShowCharacter(characterId);
        ScrollsPanel.ShowInstantly();
        RoleInfoListPanel.ShowInstantly();
    }

    public void SpinRoleWheel() => WaterWheel.Spin();

    public void Hide()
    {
        WaterWheel.Hide();
        Switches.IsVisible = false;
        (Header.Title, Header.Subtitle) = (l10n("GUI_REVEAL_DAWN"), null);
        ScrollsPanel.Hide();
        RoleInfoListPanel.Hide();
    }

    /// <summary>Chooses a tip by the second of the clock: whoever asks within the same second is given the same one.</summary>
    static string DrawTip()
    {
        // Tips are numbered from 0 without a gap: if GUI_TIP5 were missing, GUI_TIP6 would never
        // be drawn.
        var count = 0;
        while (Services.LocalizationService.StringExists($"GUI_TIP{count}")) count++;
        return count == 0 ? "" : l10n($"GUI_TIP{new Random(Clock.Now.Second).Next(count)}");
    }

    void HandleMoreInfoToggle()
    {
        RoleInfoListPanel.Toggle();
        // Read after the toggle, so the button names what the next click will do.
        MoreInfo.Content = l10n(RoleInfoListPanel.IsShown ? "GUI_REVEAL_HIDE_ODDS" : "GUI_REVEAL_SHOW_ODDS");
    }

    void Present(Role role)
    {
        (Header.Title, Header.Subtitle) = (l10n("GUI_REVEAL_CHOSEN"), l10n("GUI_REVEAL_SECRET"));
        DealtRole.Present(role);
        // The list leaves out roles that the rules do not know, so the dealt role may have no row.
        RoleLots.Children.Cast<RoleLotEntryController>().FirstOrDefault(row => row.Role.Id == role.Id)?.MarkAsDealt();
        if (consumedScroll is { } scroll) Run(Burn(scroll));
        // With a scroll the second flare waits longer, because the burning starts only after two
        // seconds.
        After(consumedScroll is null ? 1.8 : 4.5, () =>
        {
            PlaySound("Sound/Common/FireSwitch");
            DealtRole.Flare();
        });
    }

    IEnumerable<Wait> Burn(CustomizationScrollData scroll)
    {
        DealtRole.ShowScroll(scroll);
        yield return Wait.Seconds(2);
        DealtRole.BurnScroll();
        PlaySound("Sound/Common/FireSwitchLong");
        // The consumed scroll may have no slot here; the scene in front of the wheel plays all the
        // same.
        Scrolls.Children.Cast<ScrollSlotController>().FirstOrDefault(slot => slot.ScrollId == scroll.id)?.Burn();
    }
}
