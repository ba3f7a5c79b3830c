using static Hollowmere.Protocol.PotionMasterPotionType;

namespace Hollowmere.Game;

/// <summary>Asks for one of three bottles. The server hears of the target only together with it.</summary>
public sealed class PotionMasterAbilityMenuController() : AuxAbilityMenuController(columns: 3)
{
    /// <param name="Variant">The ending of the key of its line in the chat.</param>
    sealed record Potion(PotionMasterPotionType Type, string Key, string Variant, string Colour, string Icon, int Cooldown);

    /// <summary>
    /// For each neighbour who was promised a bottle, the ending of the key of that line: if a choice comes too late, an earlier one holds.
    /// </summary>
    readonly Dictionary<Player, string> promised = [];

    public override bool SendsTarget => true;

    public override bool HasCustomChatFeedback => true;

    public override string? ChoiceVariant => Me.AbilityTargets is [{ } chosen] ? promised.GetValueOrDefault(chosen) : null;

    protected override void Fill()
    {
        Potion[] shelf =
        [
            new(Heal, "GUI_POTION_MASTER_HEAL", "", "Moss", "ability-heal", Me.HealPotionCooldown),
            new(Attack, "GUI_POTION_MASTER_KILL", "_ALT2", "Brick", "skull", Me.AttackPotionCooldown),
            new(Investigate, "GUI_POTION_MASTER_REVEAL", "_ALT1", "Violet", "ability-watch", Me.InvestigatePotionCooldown),
        ];
        Logger.Log($"Heal Potion: {shelf[0].Cooldown} | Investigate Potion: {shelf[2].Cooldown} | Kill Potion: {shelf[1].Cooldown}");
        Question.Text = l10n("GUI_POTION_MASTER_SUBHEADER", TargetName);
        Offer(shelf, potion => new PotionBottle(l10n(potion.Key), potion.Colour, potion.Icon, potion.Cooldown),
            picked: Array.Find(shelf, potion => potion.Cooldown == 0));
        if (Picked is null) PlaySound(CommonSound.Error);
        HandlePicked();
    }

    protected override void HandlePicked()
    {
        (ConfirmButton.IsEnabled, ConfirmButton.Content, Remark.Text) = Picked switch
        {
            not Potion => (false, l10n("GUI_HUD_SO_BE_IT"), l10n("GUI_INVALID_SELECTION_SHORT")),
            Potion potion when Refusal(potion.Type) is { } reason =>
                (false, l10n($"{potion.Key}_DISABLED"), l10n($"{potion.Key}_REASON{reason}")),
            Potion potion => (true, l10n(potion.Key), $"{l10n(potion.Key)} {MatchMarkup.ShownName(FirstTarget)}"),
        };
    }

    protected override void HandleConfirm()
    {
        var potion = (Potion)Picked!;
        promised[FirstTarget] = potion.Variant;
        Game.ChoosePotion(potion.Type);
        Game.SetNightTarget(FirstTarget.Position);
        OnChatFeedback.Raise(ChoiceFeedback.For(new(Match, FirstTarget), slot: 1, HadPreviousTarget, potion.Variant), true);
        OnConfirmed.Raise(FirstTarget);
    }

    /// <summary>The number of the reason's text; null if the target may have this potion.</summary>
    int? Refusal(PotionMasterPotionType potion)
    {
        if (FirstTarget == Me) return potion == Heal ? 2 : 3;
        return potion != Heal && FirstTarget.CurrentRole?.Faction == Factions.Vethra ? 2 : null;
    }
}
