namespace Hollowmere.Game;

/// <summary>The small card that says who the player is and what they can do right now.</summary>
public sealed partial class OwnRoleController : MatchPanel
{
    bool isPardoned;

    // The match counts a night's dead only at dawn.
    bool hasJustDied;

    public OwnRoleController()
    {
        InitializeComponent();
        OwnRoleButton.Click += (_, _) => Book.Toggle();
    }

    public AbilityController Abilities { get; set; } = null!;
    public JailorOverlayController Jail { get; set; } = null!;
    public RoleBookStand Book { get; set; } = null!;

    protected override void Start()
    {
        Listen(Game.OnInnocent, (_, _) => isPardoned = true);
        Listen(Game.OnUserDied, () => hasJustDied = true);
        Listen(Game.OnGamePhaseChanged, () => isPardoned = hasJustDied = false);
        Listen(Abilities.OnChanged, OnChanged.Raise);
        KeepShowing(Show);
    }

    void Show(Player me)
    {
        var role = me.CurrentRole!;
        var colours = Match.GetPlayerColorRole(me.Position, Game.ActiveGameRules) ?? role;
        (Emblem.Glyph, Emblem.Background) = (role.Glyph, colours.Brush);
        (RoleNameLabel.Text, RoleNameLabel.Foreground) = (role.Name, colours.OutlineColor.ToBrush());
        Tombstone.IsVisible = !me.IsAlive;
        AdviceLabel.Text = AdviceFor(me) ?? l10n($"GUI_ROLE_SELECTED_DESC_{role.Id}");
    }

    public string? AdviceFor(Player me)
    {
        if (hasJustDied) return l10n("GUI_ADVICE_DEAD");
        if (Abilities.IsAsking) return l10n("GUI_ADVICE_FINISH");
        if (Abilities.IsUnanswered) return l10n("GUI_ADVICE_UNANSWERED");
        if (Abilities.IsDuelling) return l10n("GUI_ADVICE_DUEL");
        return isPardoned ? null : Advice.Now(Match, me, Jail.IsLocked);
    }
}
