namespace Hollowmere.Game;

/// <summary>One of three moves, for the pirate or for whoever is challenged. It comes unasked, and cannot be waved away.</summary>
public sealed class PirateMenuController : AbilityMenu
{
    readonly string side;
    readonly (string, object?) foeName;

    /// <param name="foe">Null for the one who is challenged: the pirate stays unknown.</param>
    public PirateMenuController(Player? foe) : base("ability-duel", columns: 3)
    {
        (side, foeName) = (foe is null ? "DEFEND" : "ATTACK", ("name", MatchMarkup.ShownName(foe)));
        Question.Text = l10n($"GUI_PIRATE_{side}_QUESTION", foeName);
        CloseButton.IsVisible = false;
        Offer([1, 2, 3], move => new ChoiceCard(
            l10n($"GUI_PIRATE_{side}{move}_MOVE"), l10n($"GUI_PIRATE_{side}{move}_RESULT"), $"duel-{side.ToLowerInvariant()}{move}"));
    }

    /// <summary>The line that tells of the move.</summary>
    public Signal<string> OnConfirmed { get; } = new();

    protected override string PickSound => "Sound/Common/ClickSound2";

    protected override void HandleConfirm()
    {
        // No move counts as the first. A 0 would end the message's frame.
        var move = Picked as int? ?? 1;
        Game.PirateSelection(move);
        OnConfirmed.Raise(l10n($"GUI_PIRATE_{side}{move}NOTICE", foeName));
    }
}
