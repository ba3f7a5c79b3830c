/*
 * Renames players in the middle of a session and checks that whatever refers to them follows: the
 * remembered login, invitations, friends, blocked players and a payment under way. The renames go
 * through the client's own service or its dialog, and the results are read from the screen and
 * from the town's accounts. In the payment test the order of silencing the town, renaming, cutting
 * the line and restoring the town is what keeps the payment open across the rename.
 */
namespace Hollowmere.Game.Tests;

/// <summary>Whoever keeps a name learns at once that its player goes by another.</summary>
public sealed class NewNameTests : RehearsedTests
{
    void Rename(IServiceLocator other, string name)
    {
        // The account is looked up by the name it still bears, so this has to come before the
        // change.
        r.Account(other.UserService.UserInfo.Username).MustChangeName = true;
        other.UserService.ChangeUserName(name);
        r.Settle();
    }

    [AvaloniaTheory, InlineData(ScreenLayout.Desktop), InlineData(ScreenLayout.Phone)]
    public void The_gate_remembers_the_new_name(ScreenLayout layout)
    {
        r = new Rehearsal(layout: layout).WithoutScenery().Open();
        r.Click("RememberMe").Knock("Maren").UntilScene(Scene.Home).Settle();
        r.Services.ChatService.SendMessage("/system forcenamechange");
        // The newline at the end of the typed name submits it.
        r.Settle().Press(Key.Enter).Settle().Type("NameField", "Marlene\n").Settle().Press(Key.Enter).Settle();
        r.Press(Key.Enter).Settle().OpenMenu().Click("LogoutEntry").Settle().Click("Button1").UntilScene(Scene.Login).Settle();
        Assert.Equal("Marlene", r.Find<TextBox>("UsernameField").Text);
        r.Click("LoginButton").UntilScene(Scene.Home);
        // One account proves that the rename changed the existing one and that logging in with the
        // remembered name made no second.
        Assert.Single(r.Town.Accounts.All);
    }

    [AvaloniaTheory, InlineData(ScreenLayout.Desktop), InlineData(ScreenLayout.Phone)]
    public void A_friend_to_be_and_a_blocked_player_are_reached_by_their_new_names(ScreenLayout layout)
    {
        r = new Rehearsal(layout: layout).WithoutScenery();
        var greta = r.AtHome().SecondPlayer("Greta");
        greta.FriendService.InviteFriend("Maren");
        r.Settle().Click("NotificationsButton").Settle();
        Rename(greta, "Gretel");
        Assert.True(r.Sees("Gretel"));

        // On the phone the request has to be opened before its accept button can be clicked, and
        // that button has another name there.
        if (r.IsPhone) r.Click("ThisButton");
        r.Click(r.IsPhone ? "AcceptButton" : "AcceptMark").Settle();
        r.Click("FriendsTab").Settle().ClickFriend("Gretel").Type("chatInput", "Psst\n").Settle();
        Assert.Equal("Psst", greta.FriendService.GetFriendConversation(greta.FriendService.Friends.Single())!.GetMessages()[^1].Message);

        r.Click("BlockButton").Settle().Click("Button1").Settle().Click("BlockedUsersTab").Settle();
        // This second rename happens while she is blocked, so the list of blocked players has to
        // follow it as the friends list did.
        Rename(greta, "Margarete");
        Assert.True(r.Sees("Margarete"));
        r.Click("UnblockButton").Settle().Click("Button1").Settle();
        Assert.Empty(r.Account().Knows.Blocked);
    }

    [AvaloniaFact]
    public void A_payment_that_waits_is_credited_to_the_account_under_its_new_name()
    {
        r.InShop(Shop.CategoryType.TownPoints).ClickWare(0).Click("MoneyButton").Settle();
        // The town leaves the purchase unanswered, so the payment is still waiting when the name
        // changes. Behave ends this before the next login.
        r.Town.Backstage.Ignore<Client.PurchaseProductMessage>();
        r.Click("PayButton").Pass(3, frameSeconds: 0.1);
        r.Account().MustChangeName = true;
        r.Services.UserService.ChangeUserName("Marlene");
        r.Settle().Town.Backstage.CutLine(r.Account("Marlene"));
        r.Town.Backstage.Behave();

        // The old name no longer leads to the renamed account. Whoever logs in with it must stay
        // at 2000 points, while the 200 from the payment turn up under Marlene as 2200.
        r.UntilScene(Scene.Login).LogIn("Maren").Pass(4, frameSeconds: 0.1);
        Assert.Equal(2000, r.Account().TownPoints);
        r.Town.Backstage.CutLine(r.Account());
        r.UntilScene(Scene.Login).LogIn("Marlene").Pass(4, frameSeconds: 0.1);
        Assert.Equal(2200, r.Account("Marlene").TownPoints);
    }
}
