/*
 * Lists what VictoryConditions.Of gives for the player, one row with a coin and a sentence for
 * each line, and builds the rows anew each time the callback in Start runs.
 */
namespace Hollowmere.Game;

/// <summary>Whom the player wins with and who must die, line by line.</summary>
public sealed partial class VictoryConditionsPopupController : DeskPiece
{
    public VictoryConditionsPopupController()
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => PutAway();
    }

    protected override void Start() => KeepShowing(me =>
    {
        var conditions = VictoryConditions.Of(me, Match.IsVethraGame, Game.ActiveGameRules);
        // Empty means that no arm of the table fits the role; the popup then stays open without
        // rows.
        if (conditions.Count == 0) Logger.Log($"VictoryConditions - Could not find role: {me.CurrentRole!.Id}");
        Lines.Children.Clear();
        Lines.Children.AddRange(conditions.Select(line => new DockPanel
        {
            HorizontalSpacing = 8,
            Children =
            {
                new Coin { Size = 22, Glyph = line.Glyph, Background = Palette.Brush(line.Colour) },
                new RichText { Text = line.Text, FontSize = 16, VerticalAlignment = VerticalAlignment.Center },
            },
        }));
    });
}
