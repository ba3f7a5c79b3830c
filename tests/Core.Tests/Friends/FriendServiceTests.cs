using Status = Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Core.Tests;

/// <summary>The order and number of events, on which the lists of the screens depend.</summary>
public sealed class FriendServiceTests : IDisposable
{
    readonly ServiceRig rig = new();
    readonly List<string> told = [];

    public FriendServiceTests() => rig.Hear(
        new Server.UserInformationMessage { Username = "Ann" },
        new Server.FriendListMessage
        {
            friends = [new("bob", 77, ActivityStatus.AFK, false), new("Cat", 78, ActivityStatus.Offline, false)],
        });

    IFriendService Friends => rig.Services.FriendService;

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Own_lines_count_as_unread_and_blank_ones_and_strangers_are_dropped()
    {
        rig.Hear(
            new Server.FriendMessage { AccountId = 77, Message = " hi " },
            new Server.FriendMessage { AccountId = 77, Message = "ho", IsSelfMessage = true },
            new Server.FriendMessage { AccountId = 77, Message = "  " },
            new Server.FriendMessage { AccountId = 5, Message = "psst" });

        var lines = Friends.GetFriendConversation(Friends.Friends[0])!.GetMessages();
        Assert.Equal(["Them hi", "Me ho"], lines.Select(line => $"{line.From} {line.Message}"));
        Assert.Equal(2, Friends.GetTotalNumberOfUnreadMessages());
        Assert.Equal(1, Friends.GetNumberOfFriendsOnline());

        rig.Hear(new Server.RemoveFriendMessage { AccountId = 77 });
        Assert.True(Friends.GetTotalNumberOfUnreadMessages() == 0, "The lines of a friend who has been removed still count as unread.");
    }

    [Fact]
    public void The_next_account_finds_no_line_and_no_request_of_the_last()
    {
        rig.Hear(
            new Server.FriendMessage { AccountId = 77, Message = "psst" },
            new Server.FriendRequestNotificationMessage { notifications = [new("Dan", 79)] });

        Friends.ClearLists();

        Assert.Equal(0, Friends.GetTotalNumberOfUnreadMessages());
        Assert.Empty(Friends.FriendRequests);
    }

    [Fact]
    public void The_bell_counts_a_request_an_invitation_and_a_kick()
    {
        rig.Hear(
            new Server.FriendRequestNotificationMessage { notifications = [new("Dan", 79)] },
            new Server.PartyInviteNotificationMessage { PartyInvite = new() { PartyId = 1, HostUsername = "Bob" } },
            new Server.KickedFromPartyMessage());

        Assert.Equal(3, Friends.NumberOfNotifications);
    }

    [Fact]
    public void Whoever_is_blocked_no_longer_asks_to_be_a_friend()
    {
        rig.Hear(
            new Server.FriendRequestNotificationMessage { notifications = [new("Dan", 79), new("Eve", 80)] },
            new Server.BlockedUserAddedMessage { blockedUser = new("Dan", 79) });

        Assert.Equal("Eve", Assert.Single(Friends.FriendRequests).UserName);
    }

    [Fact]
    public void Who_asks_again_under_a_new_name_becomes_a_friend_under_that()
    {
        foreach (var (name, isConfirmed) in new[] { ("Dan", false), ("Daniel", true) })
        {
            rig.Hear(new Server.FriendRequestNotificationMessage { notifications = [new(name, 79)] });
            Friends.AcceptFriendRequest(Friends.FriendRequests.Single());
            rig.Hear(new Server.ConfirmFriendRequestMessage { AccountID = 79, Success = isConfirmed });
        }
        Assert.Equal("Daniel", Friends.Friends[^1].UserName);
    }

    [Fact]
    public void Each_answer_to_a_request_is_about_whom_it_asked()
    {
        Friends.OnAddFriendRequest.Listen(_ => told.Add(Friends.AskedEachOther?.UserName ?? "nobody"));
        Friends.InviteFriend("Dan");
        Friends.InviteFriend("Eve");

        rig.Hear(
            new Server.AddFriendMessage { Friend = new("Dan", 79, ActivityStatus.Offline, false) },
            new Server.AddFriendRequestMessage { Success = true },
            new Server.AddFriendRequestMessage { Success = true });

        Assert.Equal(["Dan", "nobody"], told);
        Assert.Equal(["eve"], Friends.RecentFriendRequests);
    }

    [Fact]
    public void A_guest_joins_once_and_a_host_who_hands_over_loses_the_right_to_invite()
    {
        rig.Hear(new Server.CreatePartyLobbyMessage { lobbyType = 2 });
        Friends.OnAddPartyMember.Listen(member => told.Add($"add {member.Username}"));
        Friends.OnPartyMembersChanged.Listen(() => told.Add("changed"));
        Friends.OnUpdateYouArePartyHost.Listen(isHost => told.Add($"host {isHost}"));
        Friends.OnNewPartyHost.Listen(member => told.Add($"{member.Username} {member.IsHost} {member.HasInvitePowers}"));

        rig.Hear(
            new Server.PendingPartyInviteStatusMessage { Username = "Bob", Status = Status.Loading },
            new Server.PendingPartyInviteStatusMessage { Username = "bob", Status = Status.Accepted },
            new Server.NewPartyHostNotificationMessage { Username = "BOB" });

        Assert.Equal(["add Bob", "changed", "changed", "host False", "Ann False False", "Bob True False", "changed"], told);
        Assert.Equal(Status.Accepted, Assert.Single(Friends.PartyMemberInvites).Status);
        Assert.False(Friends.IHavePartyInvitePower);
    }
}
