/*
 * Brings a match to the moment when a role's ability, a duel, a jailing or the taunt menu is on
 * screen. ScreenState.All finds the public void methods here by reflection and names each after
 * class and method, as in "Ability/Forger", so renaming one also renames its picture. Each seats
 * the player first, then feeds server messages and clicks through the rehearsal; Choose and Pick
 * return a Rehearsal and so are not taken for states.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Gallery.MatchStates;

namespace Hollowmere.Gallery;

/// <summary>
/// On the class, this makes DiffersOnThePhone true for every state in it.
/// </summary>
[BothLayouts]
public static class AbilityStates
{
    public static void Hypnotist(Rehearsal r) =>
        r.Seat(RoleIds.Hypnotist, GameModeIds.VethraAllAny).Hear(Mafia).Night().Choose(4).Pick(2);

    public static void Potions(Rehearsal r) => r.Seat(RoleIds.PotionMaster)
        .Night(new PotionMasterPotionsMessage { NightsUntilHealAvailable = 2 }).Choose(10);

    public static void Forger(Rehearsal r) => r.Seat(RoleIds.Forger).Night().Choose(4).Type("ForgedWillInput", "N1: Bram is suspicious.");

    public static void ForgerOverASoftKeyboard(Rehearsal r)
    {
        // Builds on the finished Forger state, since the running client's preferences are reached
        // through its services.
        Forger(r);
        r.Services.UserService.Preferences.SoftKeyboardUIResizingEnabled.Set(true);
        r.SoftKeyboard(true).Settle();
    }

    /// <summary>
    /// Seat 0 must be heard to have died before the second night, in which it is chosen.
    /// </summary>
    public static void Retributionist(Rehearsal r) => r.Seat(RoleIds.Retributionist).Night().Dawn(0)
        .Hear(Death(0, RoleIds.Lookout)).Discussion().Night().Choose(0).Pick(6);

    public static void Transporter(Rehearsal r) => r.Seat(RoleIds.Transporter).Night().Choose(4).Pick(7);

    public static void EscapeWarns(Rehearsal r) => r.Seat(RoleIds.Witch).Night().Choose(4).Press(Key.Escape);

    /// <summary>
    /// The message takes the place of Choose here; Pick counts from zero, so 1 is the second
    /// choice.
    /// </summary>
    public static void Duel(Rehearsal r) => r.Seat(RoleIds.Pirate).Night(new DuelTargetMessage { Position = 4 }).Settle().Pick(1);

    public static void WitchInADuel(Rehearsal r) => r.Seat(RoleIds.Witch).Night(new PirateDuelMessage()).Choose(10);

    public static void SlipInADuel(Rehearsal r) =>
        r.Seat(RoleIds.Executioner).Night(new PirateDuelMessage()).Settle().ClickInRow(4, "ActivationButton");

    [BothLayouts]
    public static void NoTaunts(Rehearsal r)
    {
        r.Seat().Services.UserService.Inventory[ItemType.Taunt].Clear();
        r.FirstDay().Discussion().ClickInRow(4, "ActivationButton").Click("TauntAction").Settle();
    }

    public static void Taunts(Rehearsal r)
    {
        var taunts = r.Seat().Services.UserService.Inventory[ItemType.Taunt];
        taunts[0] = 3;
        taunts[1] = 1;
        taunts[2] = 12;
        r.FirstDay().Discussion().ClickInRow(4, "ActivationButton").Click("TauntAction").Settle();
    }

    public static void Watch(Rehearsal r) => r.Seat(RoleIds.Veteran).Hear(Uses(3)).Night().Settle();

    public static void Jailed(Rehearsal r) => r.Seat().Night(new BeingJailedMessage()).Settle();

    public static void Gatekeeper(Rehearsal r) => r.Seat(RoleIds.Jailor).Hear(Uses(3)).Night().Dawn()
        .Night(new JailedTargetMessage { Position = 5, HasExecutionsRemaining = true }).Settle();

    /// <summary>Clicks one of the choices of the menu that is open.</summary>
    public static Rehearsal Pick(this Rehearsal r, int choice) => r.Click((Control)r.Find<ListBox>("Choices").Items[choice]!);

    /// <summary>
    /// Settling lets 0.8 seconds pass, so that a menu has come in before Pick looks for its
    /// choices.
    /// </summary>
    static Rehearsal Choose(this Rehearsal r, int seat) => r.ClickInRow(seat, "AbilityButton").Settle();
}
