using Status = Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Core.Tests;

/// <summary>What a well-behaved server never brings about.</summary>
public sealed class PartyInvitationTests : IDisposable
{
    readonly ServiceRig rig = new();
    readonly PartyInvite invite = new(9, "Bob");

    IFriendService Friends => rig.Services.FriendService;

    IEnumerable<PartyResponse> Answers => rig.Sent.OfType<Client.PartyResponseMessage>().Select(answer => answer.Response);

    public void Dispose() => rig.Dispose();

    [Fact]
    public void A_failed_join_is_told_once_and_not_accepted_until_the_next_try()
    {
        var failures = 0;
        Friends.OnPartyJoinFailed.Listen(() => failures++);

        Friends.SendPartyInviteResponse(invite, PartyResponse.Loading);
        rig.Hear(new Server.AcceptedPartyInviteMessage { Status = Status.Denied });
        rig.Hear(new Server.AcceptedPartyInviteMessage { Status = Status.Accepted });
        Friends.SendPartyInviteResponse(invite, PartyResponse.Accept);
        Friends.SendPartyInviteResponse(invite, PartyResponse.Loading);
        Friends.SendPartyInviteResponse(invite, PartyResponse.Accept);

        Assert.Equal(1, failures);
        Assert.False(Friends.InParty);
        Assert.Equal([PartyResponse.Loading, PartyResponse.Loading, PartyResponse.Accept], Answers);
    }

    [Fact]
    public void Founding_a_party_drops_a_join_that_a_lost_line_cut_short()
    {
        Friends.SendPartyInviteResponse(invite, PartyResponse.Loading);
        Friends.ClearLists();
        Friends.OnPartyStatusChanged.Listen(_ => Assert.Null(Friends.PendingPartyInvite));

        rig.Hear(new Server.CreatePartyLobbyMessage { lobbyType = 1 });

        Assert.True(Friends.IAmPartyHost);
    }

    [Fact]
    public void A_repeated_invitation_replaces_the_first()
    {
        foreach (var (id, host) in new[] { (9, "Bob"), (4, "Cat"), (9, "bob ") })
            rig.Hear(new Server.PartyInviteNotificationMessage { PartyInvite = new(id, host) });

        Assert.Equal([4, 9], Friends.PartyInvites.Select(open => open.PartyId));
    }

    [Fact]
    public void News_of_strangers_and_of_nobody_changes_nothing()
    {
        rig.Hear(
            new Server.BlockedUserAddedMessage(), new Server.BlockedUserRemovedMessage(), new Server.RemoveFriendMessage { AccountId = 5 },
            new Server.FriendMessage { AccountId = 5, Message = "psst" }, new Server.PartyMemberKickedMessage { Username = "Eve" },
            new Server.ConfirmFriendRequestMessage { AccountID = 5, Success = true });

        Assert.Empty(Friends.BlockedUsers);
        Assert.Empty(Friends.Friends);
        Assert.Equal(0, Friends.GetTotalNumberOfUnreadMessages());
    }
}
