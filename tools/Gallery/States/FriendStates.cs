/*
 * Stages the friends panel and the notices: the list, a conversation, requests, blocked players
 * and toasters. AmongFriends is the common start, which logs in and fills the list by messages;
 * scenes for an empty panel use AtHome instead. Several scenes build on another by calling it
 * first, as Parting does with Chat, so a change to Chat or Blocked shows in those too. Line and
 * Request build the messages that friends send.
 */
using static Hollowmere.Protocol.ActivityStatus;

namespace Hollowmere.Gallery;

[BothLayouts]
public static class FriendStates
{
    /// <summary>
    /// Account ids shared by the friend list and the lines, so that a line reaches the right
    /// friend.
    /// </summary>
    public const int Fenn = 1, Greta = 2, Ilse = 5;

    public static void NobodyYet(Rehearsal r) => r.AtHome().Click("FriendsButton").Settle();

    public static void List(Rehearsal r) => r.AmongFriends().Click("FriendsButton").Settle();

    public static void Chat(Rehearsal r)
    {
        // The lines are heard before the panel opens, so the conversation is complete when Greta
        // is clicked.
        r.AmongFriends().Hear(
            Line(Greta, "You sent the baker to the gallows."), Line(Greta, "He had flour on his hands!", isMine: true),
            Line(Greta, "He was the baker."), Line(Greta, "Then who brings the bread?", isMine: true),
            Line(Greta, "You do. Meet me in the square, and this time read his last will first."));
        r.Click("FriendsButton").Settle().ClickFriend("Greta");
    }

    public static void ChatWithOneWhoIsAway(Rehearsal r) => r.AmongFriends().Click("FriendsButton").Settle().ClickFriend("Ilse");

    public static void ChatOverTheSoftKeyboard(Rehearsal r)
    {
        Chat(r);
        r.SoftKeyboard(true).Settle();
    }

    public static void Parting(Rehearsal r)
    {
        Chat(r);
        r.Click("RemoveButton");
    }

    public static void AddAFriend(Rehearsal r) => r.AtHome().Click("FriendsButton").Settle().Click("AddButton").Settle();

    public static void Notices(Rehearsal r)
    {
        r.AmongFriends().Hear(new Server.PartyInviteNotificationMessage { PartyInvite = new(7, "Anselm") });
        // The notice of being kicked is put straight into the service's list; the invitation and
        // the request arrive as messages. With the request from AmongFriends, four notices are
        // waiting.
        r.Services.FriendService.KickedNotifications.Add(new());
        r.Hear(Request("WolfgangAmadeus1756", 12)).Click("NotificationsButton").Settle();
        // On the phone one more click is needed, on the first of the buttons with this name.
        if (r.IsPhone) r.Click(r.All<Button>().First(button => button.Name == "ThisButton"));
    }

    public static void NoNotices(Rehearsal r) => r.AtHome().Click("NotificationsButton").Settle();

    public static void Blocked(Rehearsal r) => r.AmongFriends()
        .Hear(new Server.BlockedUserListMessage { blockedUsers = [new("Rumpel", 21), new("loudmouth99", 22)] })
        .Click("FriendsButton").Settle().Click("BlockedUsersTab");

    public static void BlockAPlayer(Rehearsal r)
    {
        Blocked(r);
        r.Click("BlockUserButton").Settle();
    }

    public static void Toasters(Rehearsal r)
    {
        // Toasters are turned on only after AmongFriends has sent its messages, so just the next
        // line and request raise one each. The wait below counts on exactly two.
        r.AmongFriends().Services.UserService.Preferences.ToasterEnabled.Set(true);
        r.Hear(Line(Greta, "Meet me in the square, and this time read his last will before you vote."), Request("Hedwig", 13));
        r.Until(() => r.All<NotificationToasterController>().Count() == 2);
        if (r.IsPhone) r.Click("NotificationsButton").Settle();
    }

    /// <summary>Seven friends, two unread lines and a request, and no toasters.</summary>
    public static Rehearsal AmongFriends(this Rehearsal r)
    {
        // Turned off before any message is heard, because the lines and the request below would
        // otherwise raise toasters over the scene.
        r.AtHome().Services.UserService.Preferences.ToasterEnabled.Set(false);
        List<Friend> friends =
        [
            new("Fenn", Fenn, InLobby, false), new("Greta", Greta, Online, true), new("anselm", 3, InGame, false),
            new("Wilma", 4, AFK, false), new("Ilse", Ilse, Offline, true), new("Bram", 6, Offline, false), new("Hedda", 7, Offline, false),
        ];
        // The list comes first, so that Fenn is already known when the two lines arrive.
        return r.Hear(new Server.FriendListMessage { friends = friends }, Line(Fenn, "Coming?"), Line(Fenn, "Now?"), Request("Tobias", 11));
    }

    /// <summary>
    /// Single throws unless exactly one label has this name, so the list must be open and names in
    /// it must be unique. Case counts: "anselm" is not "Anselm".
    /// </summary>
    public static Rehearsal ClickFriend(this Rehearsal r, string name) =>
        r.Click(r.All<TextBlock>().Single(label => label.Name == "nameText" && label.Text == name)).Settle();

    /// <summary>
    /// The id is the friend's even when the player is the one speaking; isMine alone tells the two
    /// sides of a conversation apart.
    /// </summary>
    public static Server.FriendMessage Line(int friendId, string text, bool isMine = false) =>
        new() { AccountId = friendId, Message = text, IsSelfMessage = isMine };

    public static Server.FriendRequestNotificationMessage Request(string name, int accountId) =>
        new() { notifications = [new(name, accountId)] };
}
