namespace Hollowmere.Game;

/// <summary>The small card that says who the player is and what they can do right now.</summary>
public sealed partial class OwnRoleController : MatchPanel
{
    // The match counts a night's dead only at dawn.
    bool hasJustDied;

    public OwnRoleController()
    {
        InitializeComponent();
        OwnRoleButton.Click += (_, _) => Popups.ToggleOwnCard();
        VictoryConditionsButton.Click += (_, _) => Popups.ToggleVictoryConditions();
    }

    public AbilityController Abilities { get; set; } = null!;
    public JudgementPanel Scales { get; set; } = null!;
    public RolePopups Popups { get; set; } = null!;

    protected override void Start()
    {
        Listen(Game.Heard<Server.UserDiedMessage>(), _ => hasJustDied = true);
        Listen(Game.OnDiscussion, () => hasJustDied = false);
        Listen(Game.OnGameOver, (_, _) => hasJustDied = false);
        Listen(Abilities.OnChanged, OnChanged.Raise);
        Listen(Scales.OnChanged, OnChanged.Raise);
        KeepShowing(Show);
    }

    void Show(Player me)
    {
        var card = new RoleCardTexts(me.CurrentRole!, me);
        (Emblem.Glyph, Emblem.Background) = (card.Role.Glyph, card.Side.Brush);
        (RoleNameLabel.Text, RoleNameLabel.Foreground) = (card.Role.Name, card.Side.OutlineColor.ToBrush());
        (AlignmentText.Text, AttackText.Text, DefenseText.Text) = (card.Alignment, card.Attack, card.Defense);
        Tombstone.IsVisible = !me.IsAlive || hasJustDied;
        AdviceLabel.Text = $"{AdviceFor(me) ?? card.Abilities}\n<b>{l10n("GUI_HUD_CARD_GOAL_SHORT")}</b> {card.Goal}";
    }

    public string? AdviceFor(Player me)
    {
        if (hasJustDied) return l10n("GUI_ADVICE_DEAD");
        if (Abilities.IsAsking) return l10n("GUI_ADVICE_FINISH");
        if (Abilities.IsUnanswered) return l10n("GUI_ADVICE_UNANSWERED");
        if (Abilities.IsDuelling) return l10n("GUI_ADVICE_DUEL");
        if (Scales.VerdictKey is { } verdict) return l10n("GUI_ADVICE_JUDGED", ("verdict", l10n(verdict)));
        return Match.IsAccusedPardoned && me.IsAlive ? null : Advice.Now(Match, me);
    }
}
