/*
 * Stages the party view for a host alone, with guests, with invitations in their various states,
 * and after the host has changed. FoundParty makes the party by clicking through the play menu and
 * waits for the view, so it comes before any party message. WithGuests, Answer, Line and Config
 * build what the server would say, so guests can come, talk and leave without the town's part.
 */
using static Hollowmere.Protocol.PartyMemberInviteStatus;
using static Hollowmere.Protocol.Server.HostSetPartyConfigsMessage;

namespace Hollowmere.Gallery;

[BothLayouts]
public static class PartyStates
{
    public static void Alone(Rehearsal r) => r.AtHome().FoundParty().Click("InvitesTab");

    public static void Host(Rehearsal r)
    {
        r.AtHome().FoundParty().WithGuests().Hear(Answer("WolfgangAmadeus1756", Accepted), Answer("Fenn", Denied)).Services.FriendService.MutePartyMember("bram");
        if (r.IsPhone) r.Click(r.MemberButton("Oda", "PlayerButton"));
    }

    public static void GuestOfAFullVethraTable(Rehearsal r)
    {
        // Ten more guests join the four who stay from WithGuests, which makes 15 with the player.
        // The names run from WolfgangAmadeus1751 to WolfgangAmadeus17510.
        r.AtHome().FoundParty().WithGuests()
            .Hear([.. Enumerable.Range(1, 10).Select(number => Answer($"WolfgangAmadeus175{number}", Accepted))]);
        // Greta is already in the party through WithGuests, so the new host is a listed member;
        // the choice of game follows in the same batch.
        r.Hear(new Server.NewPartyHostNotificationMessage { Username = "Greta" }, Config(PermissionLevel.Vethra, VethraClassic));
    }

    /// <summary>
    /// The answers differ in status and name, so the rows can be told apart; the config at the end
    /// reports a refusal in place of the default agreement.
    /// </summary>
    public static void Invitations(Rehearsal r) => r.AtHome().FoundParty().Click("InvitesTab").Hear(
        Answer("Anselm", Accepted), Answer("Wilma", Pending), Answer("Fenn", Denied), Answer("Nobody", Failed), Answer("Ilse", Canceled),
        Answer("Jost", Left), Answer("Amélie", Locale), Config(PermissionLevel.Vethra, VethraClassic, BrandRefused));

    public static void Inviting(Rehearsal r) => r.AmongFriends().FoundParty().Click("InviteButton").Settle()
        .Type("UserNameInputField", "Greta").Click("ButtonAddUserManual").Type("UserNameInputField", "Marzipan");

    public static void AnotherGame(Rehearsal r) => r.AtHome().FoundParty()
        .Hear(Config(PermissionLevel.Vethra, VethraClassic)).Click("GameModeSelectButton");

    public static void OverTheSoftKeyboard(Rehearsal r) => r.AtHome().FoundParty().WithGuests().SoftKeyboard(true).Settle();

    public const int VethraClassic = 13;

    public static Rehearsal FoundParty(this Rehearsal r) => r.Click("PlayButton").Settle().Click($"mode{GameModeIds.Classic}")
        .Click("CreatePartyButton").Until(() => r.All<PartyViewController>().Any()).Settle();

    /// <summary>Four guests of whom the town knows nothing, and their talk.</summary>
    public static Rehearsal WithGuests(this Rehearsal r) => r.Hear(
        Answer("Anselm", Accepted), Line("Anselm", "Is this seat taken?"), Line("Maren", "Only by the cat."),
        new Server.PartyInvitePowerNotificationMessage { Username = "Anselm" },
        Answer("Oda", Accepted), Answer("Greta", Accepted), Answer("Bram", Accepted), Line("Oda", "Good evening! Who baked the pie?"),
        Line("Greta", "Bram did. I would not eat it."), Answer("Jost", Left), Line("Anselm", "Jost ate it.")).Settle();

    /// <summary>
    /// Single throws if the member is missing or listed twice, so the guests must have joined
    /// first.
    /// </summary>
    public static Button MemberButton(this Rehearsal r, string member, string name) =>
        r.All<PartyMemberListItem>().Single(row => row.Member.Username == member).FindControl<Button>(name)!;

    public static Server.PendingPartyInviteStatusMessage Answer(string name, PartyMemberInviteStatus status) =>
        new() { Username = name, Status = status };

    public static Server.PartyChatMessage Line(string from, string text) => new() { From = from, Message = text };

    /// <summary>
    /// The result is Agreed unless a caller names another, as Invitations does.
    /// </summary>
    public static Server.HostSetPartyConfigsMessage Config(PermissionLevel brand, int mode, int result = Agreed) =>
        new() { Brand = (int)brand, GameMode = mode, Result = result };
}
