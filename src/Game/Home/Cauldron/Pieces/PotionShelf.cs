using static Hollowmere.Game.CauldronConstants;

namespace Hollowmere.Game;

/// <summary>How far the brew has come: a flask for each day, empty once it has been poured.</summary>
public sealed partial class PotionShelf : UIController
{
    public PotionShelf() => InitializeComponent();

    /// <param name="today">What has become of the flask of that day. Those before it are empty, those after it full.</param>
    public void Show(int day, ShelfFlask.Look today)
    {
        IsVisible = true;
        day = Math.Clamp(day, 0, DAYS_OF_A_BREW);
        foreach (var (index, flask) in Flasks.Children.Cast<ShelfFlask>().Index())
            flask.Show(index + 1 < day ? ShelfFlask.Look.Empty : index + 1 > day ? ShelfFlask.Look.Full : today);
        var left = DAYS_OF_A_BREW - day + (today == ShelfFlask.Look.Offered ? 1 : 0);
        DayLabel.Text = l10n("GUI_CAULDRON_DAY", ("day", Math.Max(day, 1)), ("days", DAYS_OF_A_BREW));
        RestLabel.Text = left > 0 ? l10n("GUI_CAULDRON_MORE", ("count", left)) : l10n("GUI_CAULDRON_FULL");
    }
}
