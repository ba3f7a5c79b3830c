namespace Hollowmere.Game;

/// <summary>Asks for the second passenger. It writes nothing in the chat.</summary>
public sealed class TransporterAbilityMenuController() : AuxAbilityMenuController(columns: 2)
{
    protected override void Fill()
    {
        var role = Me.CurrentRole!.Id;
        var hour = Match.InNightAbilityPhase() ? "GUI_NIGHT_ABILITY" : "GUI_DAY_ABILITY";
        OfferSecondTargets();
        Question.Text = l10n($"GUI_ROLE_{role}_SECOND_TARGET_TITLE", ("player", MatchMarkup.ShownName(FirstTarget)));
        Remark.Text = TextOrNull($"GUI_ROLE_{role}_ABILITY_NAME") is { Length: > 0 } name ? name : l10n(hour);
    }

    protected override void HandleConfirm() => Game.TargetPosition(2, ((Player)Picked!).Position);

    protected override void HandleClose() => Game.CancelTarget(1);
}
