/*
 * Builds a ready ChoiceMenu for each of three questions, reading the game state when the menu is
 * made. Building one sends nothing: every option carries a delegate that reports the answer to the
 * game service once the player confirms, and then calls back to whoever asked for the menu. The
 * two menus about a target send the choice and then the target's position. The duel sends only the
 * move, and hands its caller the line to show.
 */
using static Hollowmere.Game.ChoiceMenu;
using static Hollowmere.Game.UIController;

namespace Hollowmere.Game;

/// <summary>The questions that some roles are asked, and what each answer sends.</summary>
static class AbilityMenus
{
    /// <summary>
    /// Left out of the hypnotist's list unless the game mode's permission level is Vethra; a
    /// missing game mode counts as any other, so they are left out then too.
    /// </summary>
    static readonly Notice[] OnlyAmongVethra =
        [Notice.TrapHeld, Notice.CrusaderHeld, Notice.Poisoned, Notice.PoisonCured, Notice.ControlledByVethra];

    static IGameService Game => GlobalServiceLocator.Instance!.GameService;

    /// <param name="lastMemory">The one that was given before is picked already.</param>
    public static ChoiceMenu Hypnotist(Player target, int? lastMemory, Action<int> confirmed)
    {
        var isVethra = Game.ActiveGameState.GameMode?.PermissionLevel == PermissionLevel.Vethra;
        var memories = Notices.Illusions.Except(isVethra ? [] : OnlyAmongVethra).Select(notice => (int)notice);
        return new("ability-hypnotize", l10n("GUI_HYPNOTIST_SUBHEADER", ("name", MatchMarkup.SeatName(target))),
            memories.Select(id => new Option(l10n($"GAME_{id}"), IsPicked: id == lastMemory, Take: () =>
            {
                // The id is the notice's number, which also ends the key of its text. The callback
                // runs last, when both memory and target have been passed on.
                Game.HypnotistSelection(id);
                Game.SetNightTarget(target.Position);
                confirmed(id);
            }))) { WithoutPick = () => { } };
    }

    public static ChoiceMenu PotionMaster(Player target, Action<string?> confirmed)
    {
        var me = Game.ActiveGameState.Me!;
        return new("ability-potion", l10n("GUI_POTION_MASTER_SUBHEADER", ("name", MatchMarkup.SeatName(target))),
        [
            Potion(PotionMasterPotionType.Heal, "GUI_POTION_MASTER_HEAL", me.HealPotionCooldown, ""),
            Potion(PotionMasterPotionType.Attack, "GUI_POTION_MASTER_KILL", me.AttackPotionCooldown, "_ALT2"),
            Potion(PotionMasterPotionType.Investigate, "GUI_POTION_MASTER_REVEAL", me.InvestigatePotionCooldown, "_ALT1"),
        ]);

        Option Potion(PotionMasterPotionType potion, string key, int cooldown, string variant)
        {
            // Cooldown is tested first: at 2, any target gets the brewing line with that number.
            // At 0, attacking or investigating someone whose known role is Vethra is refused,
            // while healing them is allowed. Null means no refusal, and that alone enables the
            // option below.
            var refusal = cooldown > 0 ? l10n("GUI_POTION_MASTER_BREWING", ("number", cooldown))
                : potion != PotionMasterPotionType.Heal && target.CurrentRole?.Faction == Factions.Vethra ? l10n("GUI_POTION_MASTER_SISTER")
                : null;
            return new($"<b>{l10n(key)}</b>  {refusal}", IsAllowed: refusal is null, Take: () =>
            {
                Game.ChoosePotion(potion);
                Game.SetNightTarget(target.Position);
                confirmed(variant);
            });
        }
    }

    /// <param name="foe">Null for the one who is challenged: the pirate stays unknown.</param>
    public static ChoiceMenu Duel(Player? foe, Action<string> tell)
    {
        // Goes into the keys of the question, the moves and the closing line alike: with no foe,
        // move 2 reads GUI_PIRATE_DEFEND2_MOVE.
        var side = foe is null ? "DEFEND" : "ATTACK";
        var name = ("name", (object?)MatchMarkup.Highlighted(foe));
        return new("ability-duel", l10n($"GUI_PIRATE_{side}_QUESTION", name), mayDismiss: false,
            options: Enumerable.Range(1, 3).Select(move => new Option(l10n($"GUI_PIRATE_{side}{move}_MOVE"), () => Make(move))))
        {
            WithoutPick = () => Make(0),
        };

        // No move at all counts as the first.
        void Make(int move)
        {
            Game.PirateSelection(move);
            tell(l10n($"GUI_PIRATE_{side}{Math.Max(1, move)}NOTICE", name));
        }
    }
}
