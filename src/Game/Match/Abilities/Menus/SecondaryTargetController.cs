namespace Hollowmere.Game;

/// <summary>Asks for the second of two targets, and writes the lines of both choices.</summary>
public class SecondaryTargetController() : AuxAbilityMenuController(columns: 2, icon: "target2")
{
    public override bool HasCustomChatFeedback => true;

    /// <summary>The ending of the key of the first target's line.</summary>
    protected virtual string FirstVariant => "";

    /// <summary>What the first target will do to the second.</summary>
    protected virtual string ActionType => "";

    protected override void Fill()
    {
        var role = Me.CurrentRole!.Id;
        var title = $"GUI_ROLE_{role}_SECOND_TARGET_TITLE";
        OfferSecondTargets();
        Emblem.IsVisible = Emblem.Glyph is not null;
        Question.Text = Services.LocalizationService.StringExists(title) ? l10n(title, ("player", MatchMarkup.ShownName(FirstTarget))) : "";
        ConfirmButton.Content = l10n($"GUI_ROLE_ABILITY_VERB_{role}");
        OnChatFeedback.Raise(ChoiceFeedback.For(new(Match, FirstTarget), slot: 1, HadPreviousTarget, FirstVariant), true);
    }

    protected override void HandleConfirm()
    {
        var second = (Player)Picked!;
        Game.TargetPosition(2, second.Position);
        OnChatFeedback.Raise(ChoiceFeedback.For(new(Match, second), slot: 2, HadPreviousTarget, actionType: ActionType), true);
        OnConfirmed.Raise(FirstTarget);
    }
}

/// <summary>The first target is a corpse, which does its old work on the second.</summary>
public sealed class RetributionistAbilityMenuController : SecondaryTargetController
{
    protected override string ActionType => ChoiceFeedback.ActionOf(FirstTarget, Me);
}

/// <summary>
/// Whoever the leader bends to their will is also drained while the leader has the book, and the line about them says so.
/// </summary>
public sealed class VethraLeaderAbilityMenuController : SecondaryTargetController
{
    protected override string FirstVariant => Me.Tags.IsSet(PlayerTag.Necronomicon) ? "_ALT1" : "";
}
