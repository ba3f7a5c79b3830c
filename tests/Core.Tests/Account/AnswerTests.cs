/*
 * Checks that answers which do not name their subject are matched to the questions in the order
 * these were asked. The tests ask through User or Friends, let rig.Hear play the server's
 * messages, and then compare the service's state or the events noted in told. xUnit makes a new
 * instance for each test, so no question is left waiting from another.
 */
using Status = Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Core.Tests;

/// <summary>Some answers do not say what they are about. However late they come, each belongs to its own question.</summary>
public sealed class AnswerTests : IDisposable
{
    readonly ServiceRig rig = new();
    readonly List<string> told = [];

    IUserService User => rig.Services.UserService;

    IFriendService Friends => rig.Services.FriendService;

    public void Dispose() => rig.Dispose();

    [Fact]
    public void The_account_takes_the_name_that_was_granted()
    {
        // Both names are asked for before an answer comes. Success belongs to the first, Marlene;
        // matched to the latest question, it would wrongly give Martha.
        User.ChangeUserName("Marlene");
        User.ChangeUserName("Martha");
        rig.Hear(new Server.NameChangeResultMessage { Result = NameChangeResultCode.Success });
        rig.Hear(new Server.NameChangeResultMessage { Result = NameChangeResultCode.DoesNotOwnNameChange });
        Assert.Equal("Marlene", User.UserInfo.Username);
    }

    [Fact]
    public void Each_name_is_told_its_own_freedom()
    {
        User.OnCheckUsernameResult.Listen((name, isFree) => told.Add($"{name} {isFree}"));
        User.CheckUserNameAvailability("Marlene");
        User.CheckUserNameAvailability("Marzipan");
        rig.Hear(new Server.CheckUsernameResultMessage { IsAvailable = true }, new Server.CheckUsernameResultMessage());
        Assert.Equal(["Marlene True", "Marzipan False"], told);
    }

    [Fact]
    public void Whoever_was_really_asked_to_be_a_friend_is_not_asked_again_before_the_next_visit()
    {
        Friends.InviteFriend("Bob");
        Friends.InviteFriend("Bbo");
        Friends.InviteFriend("Cat");
        // Two answers meet three questions: Bob is granted, Bbo refused, and Cat still waits.
        // Names are kept in lower case.
        rig.Hear(new Server.AddFriendRequestMessage { Success = true }, new Server.AddFriendRequestMessage());
        Assert.Equal(["bob"], Friends.RecentFriendRequests);

        // Clearing must also forget Cat's open question, or the next success would be booked to
        // her instead of Dan.
        Friends.ClearLists();
        Friends.InviteFriend("Dan");
        rig.Hear(new Server.AddFriendRequestMessage { Success = true });
        Assert.Equal(["dan"], Friends.RecentFriendRequests);
    }

    [Fact]
    public void Of_two_parties_that_are_joined_at_once_the_second_is_refused_once()
    {
        Friends.OnPartyJoinFailed.Listen(() => told.Add("failed"));
        foreach (var invite in new PartyInvite[] { new(9, "Bob"), new(4, "Cat") })
        {
            Friends.SendPartyInviteResponse(invite, PartyResponse.Loading);
            Friends.SendPartyInviteResponse(invite, PartyResponse.Accept);
        }
        // The first two answers belong to Bob's Loading and Accept, the last two to Cat's. Her two
        // failures make one event, and the party joined through Bob stays.
        foreach (var status in new[] { Status.Loading, Status.Accepted, Status.Failed, Status.Failed })
            rig.Hear(new Server.AcceptedPartyInviteMessage { Status = status });

        Assert.Equal(["failed"], told);
        Assert.True(Friends.InParty);
    }
}
