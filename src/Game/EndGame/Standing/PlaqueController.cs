/*
 * Chooses once, at the start, what the plaque tells: rank and rating if the player is placed and
 * has a tier, else role and fate, else nothing at all. The outcome supplies each of these, and the
 * two Show methods fill the same emblem, title and fate labels, so only one of them may run.
 */
namespace Hollowmere.Game;

/// <summary>The plaque at the player's feet: the rank and the road to the next after a ranked match, else the part they played.</summary>
public sealed partial class PlaqueController : UIController
{
    readonly Outcome outcome = new(Services);

    public PlaqueController() => InitializeComponent();

    protected override void Start()
    {
        if (outcome is { IsPlaced: true, Tier: { } tier }) ShowRank(tier);
        else if (outcome.Me is { } me && outcome.RoleOf(me.FinalRoleId) is { } role) ShowPart(role, outcome.PlayerOf(me));
        else IsVisible = false;
    }

    void ShowPart(Role role, Player? player)
    {
        role.ShowOn(Emblem);
        Preface.IsVisible = true;
        Preface.Text = l10n("GUI_END_GAME_YOUR_PART");
        TitleLabel.Text = role.Name;
        // Without a player the fate label is left as it was.
        if (player is not null) FateLabel.Text = l10n(player switch
        {
            { IsAlive: true } => "GUI_END_GAME_SURVIVED",
            { HasWon: true } => "GUI_END_GAME_DIED_WINNING",
            _ => "GUI_END_GAME_DIED",
        });
    }

    void ShowRank(RatingTier tier)
    {
        var (before, change) = outcome.Rating;
        Emblem.Glyph = tier.Icon;
        Emblem.Background = tier.Color.ParseColor().ToBrush();
        TitleLabel.Text = tier.Name;
        FateLabel.IsVisible = false;
        RatingPanel.IsVisible = true;
        RatingLabel.Text = $"{before}";
        RatingChange.Show(change);
        Road.IsVisible = outcome.RankUpAt is not null;
        // With no next rank the road is hidden and its widths need no values.
        if (outcome.RankUpAt is not { } goal) return;
        RankUpLabel.Text = l10n("GUI_RANK_UP_AT_X", ("x", goal));
        Changed.Background = Palette.Brush(change > 0 ? "Lamp" : "Brick");
        (Kept.Width, Changed.Width) = (WayTo(Math.Min(before, before + change)), WayTo(Math.Max(before, before + change)));

        // Turns a rating into a width along the road from the tier's minimum to the goal. From
        // 1000 to 1100, a rise from 1040 to 1060 gives Kept 40% and Changed 60% of it. The divisor
        // is at least 1, so equal ends cannot divide by zero.
        double WayTo(double rating) =>
            Road.Width * Math.Clamp((rating - tier.MinimumRating) / Math.Max(1, goal - tier.MinimumRating), 0, 1);
    }
}
