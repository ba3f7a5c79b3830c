/*
 * Waits for the end of the game, then fills the placard with the winning side, the player's own
 * fate and the winners' names, and lets it drop into place. SetWinner does all this in one pass.
 */
namespace Hollowmere.Game;

/// <summary>The placard that ends the match.</summary>
public sealed partial class SomeoneHasWonController : MatchPanel
{
    public SomeoneHasWonController() => InitializeComponent();

    protected override void Start() => Listen(Game.OnGameOver, SetWinner);

    /// <summary>The name, which does not break off at a blank.</summary>
    static string InOnePiece(Player winner) =>
        MatchMarkup.ShownName(winner).Replace($">{winner.Name}<", $">{winner.Name.Replace(' ', '\u00A0')}<");

    void SetWinner(int winnerId, List<Player> winners)
    {
        // Where groups share an id, the last one counts. Null when none has it: the colours then
        // stay as they are, and the game does not count as a draw.
        var group = Game.ActiveGameRules.WinningGroups.FindLast(each => each.Id == winnerId);
        WinnerLabel.Text = l10n(FirstKnown($"GUI_FACTION_WINS_{winnerId}", "GUI_GAMEOVER"));
        if (Color.TryParse(group?.Color, out var color)) Emblem.Background = WinnerLabel.Foreground = Palette.Readable(color, Foreground);
        Emblem.Glyph = WinnerIcons.Of(winnerId) ?? "phase-end";
        // Winning is checked before the draw, so a listed winner is told so in either case.
        OwnFate.Text = l10n(winners.Contains(Match.Me!) ? "GUI_HUD_YOU_WON"
            : group?.IsDraw == true ? "GUI_HUD_NOBODY_WON" : "GUI_HUD_YOU_LOST");
        var areNumbered = Services.UserService.Preferences.ExtendedPlayerNumbersEnabled.Value;
        Winners.Text = string.Join(areNumbered ? "   " : ", ", winners.Select(InOnePiece));
        IsVisible = true;
        var drop = new TranslateTransform();
        Placard.RenderTransform = drop;
        // The fall slows towards its end: from 500 above, only 62.5 are left after half the time.
        Run(Clock.Over(0.5, t => drop.Y = -500 * Math.Pow(1 - t, 3)));
    }
}
