/*
 * Plays one long story with two players in one rehearsal: Jürgen acts mostly through the screen,
 * Zoe only through her services. Friendship, party, lobby, jail and the end of the match follow in
 * this order, and each step starts from where the last one left both players. What one of them
 * sends is looked up on the other's side, in the services, on the screen or in sheHears.
 */
using Hollowmere.PracticeServer;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Game.Tests;

/// <summary>
/// Jürgen reads German, and Zoe English. What either writes reaches the other whole, and what the town tells each is in their own language.
/// </summary>
public sealed class TwoLanguagesTests : RehearsedTests
{
    const string Greeting = "Schöne Grüße, „böse“ Leute! /äöüß", Will = "Geprüft:\nMüller ist böse";

    /// <summary>
    /// Set at the start of the test, before any helper uses it.
    /// </summary>
    IServiceLocator zoe = null!;

    /// <summary>
    /// Chat lines and system messages that reached Zoe, in order. GreetTheTown empties it.
    /// </summary>
    readonly List<string> sheHears = [];

    /// <summary>
    /// Asked for afresh at each use, so that it is the state the service holds at that moment.
    /// </summary>
    GameState His => r.Services.GameService.ActiveGameState;

    GameState Hers => zoe.GameService.ActiveGameState;

    [AvaloniaTheory, InlineData(ScreenLayout.Desktop), InlineData(ScreenLayout.Phone)]
    public void Two_players_share_a_table_from_the_first_request_to_the_results(ScreenLayout layout)
    {
        // Assigned before anything reads r, which would otherwise create a default rehearsal. The
        // base class then disposes of this one.
        r = new Rehearsal(seed: 1, languageId: 2, layout).WithoutScenery().LogIn("Jürgen");
        zoe = r.SecondPlayer("Zoe");
        zoe.NetworkService.OnAnyMessage.Listen(message =>
        {
            if (message is Server.ChatBoxMessage line) sheHears.Add(line.Text);
            if (message is Server.SystemMessage news) sheHears.Add(news.Message!);
        });
        BecomeFriends();
        ShareAParty();
        MeetInTheLobby();
        DieInJail();
        r.PlayToTheEnd(frameSeconds: 1);

        // Compares both players' knowledge seat by seat, down to last wills and death notes.
        Assert.Equal(Seats(Hers), Seats(His));
        Assert.True(r.Sees("Käthe") && r.Sees("Jörg Müller"));
        // Picking row 0 in ShareAParty has stored 1 for him. Nothing here sets hers, which holds
        // 0.
        Assert.Equal((1, 0), (r.Account("Jürgen").Settings.QueueLanguage, r.Account("Zoe").Settings.QueueLanguage));

        static IEnumerable<string> Seats(GameState match) => match.Players.Select(player =>
            $"{player.Name} {player.IsAlive} {player.DeadRole?.Id} {player.LastWill} {player.DeathNote} {player.DeathDate}");
    }

    void BecomeFriends()
    {
        // She asks first, so his own request, typed as "zoe" in small letters, meets hers and he
        // is told so in German.
        zoe.FriendService.InviteFriend("Jürgen");
        r.Settle().Click("FriendsButton").Settle().Click("AddButton").Settle().Type("InputField", "zoe\n").Settle();
        Assert.True(r.Sees("hatte dich auch gefragt"));
        r.Click("Button1").Settle().ClickFriend("Zoe").Type("chatInput", Greeting + "\n").Settle();
        Assert.Equal(Greeting, zoe.FriendService.GetFriendConversation(zoe.FriendService.Friends[0])!.GetMessages()[^1].Message);
        while (r.All<FriendsPanelController>().Any()) r.Press(Key.Escape).Settle();
    }

    /// <summary>They are told to choose one town language, and he takes hers.</summary>
    void ShareAParty()
    {
        r.FoundParty();
        Invite();
        Assert.True(r.Sees(UIController.l10n("GUI_USER_LOCALE_DIFFERS")));
        // The first invitation only brings up the notice. He leaves, changes the language, and
        // founds a second party for the invitation that she accepts.
        r.Click("LeavePartyButton").Settle().Click("Button1").Settle();
        SettingsTests.Choose(r.OpenSettings("Talk"), "QueueLanguageDropdown", 0).Click("CloseSettingsButton").Settle();
        r.Press(Key.Escape).Settle();
        r.FoundParty();
        Invite();
        zoe.FriendService.SendPartyInviteResponse(zoe.FriendService.PartyInvites.Single(), PartyResponse.Loading);
        // After the first answer the invitation is taken from PendingPartyInvite, no longer from
        // the list.
        zoe.FriendService.SendPartyInviteResponse(zoe.FriendService.PendingPartyInvite, PartyResponse.Accept);
        r.Settle().Type("chatInput", Greeting + "\n").Settle();
        Assert.Equal(Greeting, zoe.FriendService.PartyChatMessages[^1].Message);
        r.Click("StartButton").UntilScene(Scene.Lobby);

        void Invite() => r.Click("InviteButton").Settle()
            .Type("UserNameInputField", "Zoe").Click("ButtonAddUserManual").Settle().Click("ButtonInvite").Settle();
    }

    void MeetInTheLobby()
    {
        r.Type("chatInput", "Rolle Doktor\n").Settle();
        Assert.True(r.Sees("Vermerkt: Deine Rolle wird Doktor"));
        // No Settle may follow here: GreetTheTown first clears sheHears, and the reply must arrive
        // after that to be found below.
        zoe.ChatService.SendMessage("role Gatekeeper");
        GreetTheTown();
        Assert.Contains(sheHears, line => line.StartsWith("Noted: you will be dealt Gatekeeper"));
        // Whoever is neither of the two must bear a name from the English list, the town language
        // they agreed on.
        var bots = zoe.LobbyService.CurrentLobby!.Users.Select(user => user.Username).Except(["Zoe", "Jürgen"]);
        Assert.Empty(bots.Except(BotLines.Load("en")["lobby.names"]));
        r.TakeName("Jörg Müller");
        zoe.GameService.PickName("Käthe");
    }

    void DieInJail()
    {
        // Both start listening before the first day, so that the two lists cover the same talk.
        var (heReads, sheReads) = (TalkByDay(r.Services), TalkByDay(zoe));
        UntilPhase(Phase.FirstDay);
        GreetTheTown();
        r.Click("LastWillButton").Settle().Type("Input", Will).Click("SealButton").Settle();
        // She keeps him safe for a night, and then has him executed.
        zoe.GameService.TargetPosition(1, His.Me!.Position);
        UntilPhase(Phase.Night);
        zoe.ChatService.SendMessage("Bist du böse?");
        Assert.True(r.Settle().Sees("Bist du böse?"));
        UntilPhase(Phase.Discussion);
        zoe.GameService.TargetPosition(1, His.Me.Position);
        UntilPhase(Phase.Night);
        // The same call as by day, but now at night, is what has him executed. In the first night
        // it was left out, and he lived.
        zoe.GameService.TargetPosition(1, His.Me.Position);
        // Talk by day is public, so both must have read the same lines from the same seats.
        Assert.Equal(sheReads, heReads);
        UntilPhase(Phase.Discussion);
        // She can read the will once he is dead, with its line break and umlauts intact.
        Assert.Equal(Will, Hers.Players[His.Me.Position].LastWill);
    }

    /// <summary>
    /// The list is returned empty and goes on filling while the match runs. Lines at night are left
    /// out, since the two need not hear the same then.
    /// </summary>
    static List<string> TalkByDay(IServiceLocator player)
    {
        List<string> talk = [];
        player.NetworkService.OnAnyMessage.Listen(message =>
        {
            if (message is Server.ChatBoxMessage line && player.GameService.ActiveGameState.CurrentPhase != Phase.Night)
                talk.Add($"{line.Position}: {line.Text}");
        });
        return talk;
    }

    void GreetTheTown()
    {
        // Without this, a greeting from an earlier call would satisfy the check.
        sheHears.Clear();
        r.Type("chatInput", Greeting + "\n").Settle();
        Assert.Contains(Greeting, sheHears);
    }

    /// <summary>
    /// Goes by Jürgen's view of the match.
    /// </summary>
    void UntilPhase(Phase phase) => r.Until(() => His.CurrentPhase == phase, within: 400, frameSeconds: 0.5);
}
