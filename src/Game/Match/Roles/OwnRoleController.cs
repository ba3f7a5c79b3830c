/*
 * Shows the player's role, its strengths, its goal and a line of current advice. Show rebuilds the
 * texts from a new RoleCardTexts each time. AdviceFor settles the states that the ability and
 * judgement panels know of and leaves the rest to Advice.Now; where it returns null, the card's
 * ability text stands in.
 */
namespace Hollowmere.Game;

/// <summary>The small card that says who the player is and what they can do right now.</summary>
public sealed partial class OwnRoleController : MatchPanel
{
    readonly AbilityController abilities;
    readonly JudgementPanel scales;

    /// <summary>
    /// Null until the first showing, so that the first role is logged too.
    /// </summary>
    Role? loggedRole;

    public OwnRoleController(AbilityController abilities, JudgementPanel scales, RolePopups popups)
    {
        InitializeComponent();
        (this.abilities, this.scales) = (abilities, scales);
        OwnRoleButton.Click += (_, _) => popups.ToggleOwnCard();
        VictoryConditionsButton.Click += (_, _) => popups.ToggleVictoryConditions();
    }

    protected override void Start()
    {
        // The advice is drawn from the state of both panels, so their changes are passed on as
        // this panel's own.
        Listen(abilities.OnChanged, OnChanged.Raise);
        Listen(scales.OnChanged, OnChanged.Raise);
        KeepShowing(Show);
    }

    void Show(Player me)
    {
        // Show runs again for the same role, so the ids are compared to log it only when it
        // changes.
        if (loggedRole?.Id != me.CurrentRole!.Id) LogRole(me, me.CurrentRole);
        var card = new RoleCardTexts(me.CurrentRole, me);
        (Emblem.Glyph, Emblem.Background) = (card.Role.Glyph, card.Side.Brush);
        (RoleNameLabel.Text, RoleNameLabel.Foreground) = (card.Role.Name, card.Side.OutlineColor.ToBrush());
        (AlignmentText.Text, AttackText.Text, DefenseText.Text) = (card.Alignment, card.Attack, card.Defense);
        Tombstone.IsVisible = Match.HasDied;
        AdviceLabel.Text = $"{MatchMarkup.AsWanted(AdviceFor(me) ?? card.Abilities)}\n<b>{l10n("GUI_HUD_CARD_GOAL_SHORT")}</b> {card.Goal}";
    }

    /// <summary>Tells whoever reads a player's log what they played, and whether the rules know that role's side.</summary>
    void LogRole(Player me, Role role)
    {
        loggedRole = role;
        Logger.Log($"Setting Role Details for player: {me.Name} | role: {role.Name}");
        if (role.Faction != Factions.None && Game.ActiveGameRules.Factions.GetValueOrDefault((int)role.Faction)?.Icon is null)
            Logger.LogError($"Faction Icon Not Set for Faction {(int)role.Faction}");
    }

    /// <summary>
    /// The first state that applies hides those after it: an open question comes before a duel, a
    /// duel before a verdict, and a verdict before the general advice.
    /// </summary>
    public string? AdviceFor(Player me)
    {
        if (Match.IsYetToBeFound)
            return me.HasWon ? $"{l10n("GUI_ADVICE_WON")} {l10n("GUI_ADVICE_WON_STAY")}" : l10n("GUI_ADVICE_DEAD");
        if (abilities.IsAsking) return l10n("GUI_ADVICE_FINISH");
        if (abilities.IsDuelling) return l10n("GUI_ADVICE_DUEL");
        if (abilities.DuelMove is { } move) return move;
        if (scales.VerdictKey is { } verdict) return l10n("GUI_ADVICE_JUDGED", ("verdict", l10n(verdict)));
        // The match stays in judgement after a pardon, and Advice.Now would still tell the living
        // to judge or to await the outcome.
        return Match.IsAccusedPardoned && me.IsAlive ? null : Advice.Now(Match, me, abilities.ChoiceVariant);
    }
}
