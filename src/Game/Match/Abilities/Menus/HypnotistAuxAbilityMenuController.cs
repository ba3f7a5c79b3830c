namespace Hollowmere.Game;

/// <summary>Asks for the false memory. The server hears of the target only together with it. The last one given stays picked.</summary>
public sealed class HypnotistAuxAbilityMenuController() : AuxAbilityMenuController(columns: 1)
{
    static readonly Notice[] VethraChoices = [.. Notices.Illusions];

    static readonly Notice[] ClassicChoices =
        [.. VethraChoices.Except([Notice.TrapHeld, Notice.CrusaderHeld, Notice.Poisoned, Notice.PoisonCured, Notice.ControlledByVethra])];

    public override bool SendsTarget => true;

    protected override void Fill()
    {
        var memories = Match.IsVethraGame ? VethraChoices : ClassicChoices;
        Question.Text = l10n("GUI_HYPNOTIST_SUBHEADER", TargetName);
        Offer(memories, memory => new RichText { Text = l10n($"GAME_{(int)memory}") }, Picked);
    }

    protected override void HandleConfirm()
    {
        // Without a memory the target is given up, or its row would show a choice of which the server knows nothing.
        if (Picked is not Notice memory)
        {
            OnCanceled.Raise();
            return;
        }
        Logger.Log($"HypnotistAuxAbilityMenuController:Sending Choice ID: {(int)memory} target position: {FirstTarget.Position}");
        Game.HypnotistSelection((int)memory);
        Game.SetNightTarget(FirstTarget.Position);
        OnConfirmed.Raise(FirstTarget);
    }
}
