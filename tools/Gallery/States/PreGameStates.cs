/*
 * Stages the time between taking a seat and the first day: choosing names, then the wheel that
 * deals a role. Arrive seats the players and waits until the game scene shows; the states then
 * feed in names or lots, and those with the wheel stop the clock at a chosen moment.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Gallery;

public static class PreGameStates
{
    static readonly int[] PossibleRoles = [3, 1, 5, 21, 12, 29, 4, 19, 27, 23, 6, 28, 9, 7, 13];

    [BothLayouts]
    public static void Picking(Rehearsal r) => r.Arrive()
        .Hear(Named(0), Named(1), new ChatBoxMessage { Position = 1, Source = 1, Text = "Good evening! Is the inn open?" }, Named(8))
        .Type("PickNamesInput", "Tilda");

    public static void NameRefused(Rehearsal r) =>
        r.Arrive().Hear(Named(1)).Type("Wilma").Press(Key.Enter).Hear(new InvalidNameMessage { Reason = 2 }).Settle();

    public static void NameUnusable(Rehearsal r) => r.Arrive().Type("7").Press(Key.Enter).Hear(new InvalidNameMessage { Reason = 1 }).Settle();

    public static void NameTaken(Rehearsal r) => r.Arrive().Type("Oda").Press(Key.Enter).Hear(Named(2)).Pass(2, frameSeconds: 0.5);

    /// <summary>
    /// The 2.25 seconds pass in nine frames of 0.25, which stops well before the 5.5 seconds that
    /// RoleDealt lets go by after the same kind of messages.
    /// </summary>
    public static void WheelSpinning(Rehearsal r) => r.Arrive().Hear(Lots(), Dealt(RoleIds.Investigator)).Pass(2.25, frameSeconds: 0.25);

    public static void RoleDealt(Rehearsal r) => r.Arrive().Hear(Lots(), Dealt(RoleIds.Godfather)).Pass(5.5, frameSeconds: 0.25);

    public static void RoleDealtWithScroll(Rehearsal r) => r.OpenUnseen()
        .Bring(RoleIds.Investigator, RoleIds.Doctor, RoleIds.Pirate).Arrive()
        .Hear(Lots(), new ScrollConsumedMessage { ScrollId = RoleIds.Investigator }, Dealt(RoleIds.Investigator))
        .Pass(9.5, frameSeconds: 0.25);

    static Rehearsal Arrive(this Rehearsal r) =>
        r.OpenUnseen().Hear(MatchScript.Seats()).Until(() => r.IsShowing(Scene.Game)).Pass(1.75, frameSeconds: 0.25);

    /// <summary>
    /// The scrolls are both selected and owned, and must be so before Arrive brings in the seats.
    /// </summary>
    static Rehearsal Bring(this Rehearsal r, params int[] scrolls)
    {
        r.Services.UserService.Selections.scrolls = scrolls;
        r.Services.UserService.Inventory.AddIfNotOwned(ItemType.Scroll, scrolls);
        return r;
    }

    static UserChosenNameMessage Named(int seat) => new() { StringTableId = 1, Position = seat, PlayerName = MatchScript.Names[seat] };

    static RoleAndPositionMessage Dealt(int role) => new() { Position = MatchScript.MySeat, RoleId = role };

    /// <summary>
    /// Id 3 gives 15 + 3 = 18 and, being below 4, a last value of 4; id 12 gives 15 + 5 = 20 and 1.
    /// </summary>
    static RoleLotsInfoMessage Lots() => new()
    {
        RoleLots = [.. PossibleRoles.Select(id => new RoleLotInfo(id, 15 + id % 7, id < 4 ? 4 : 1))],
    };
}
