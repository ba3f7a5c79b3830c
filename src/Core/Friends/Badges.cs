/*
 * Gathers the friend service's many signals into one: once Follow has run, changes to friends,
 * requests, invites, party and chat raise OnCountsChanged, which carries no numbers itself.
 */
namespace Hollowmere.Core;

/// <summary>Says when the numbers on the friends' buttons may have changed.</summary>
sealed class Badges(IFriendService friends)
{
    /// <summary>
    /// Adds listeners that are not taken off here, so call it once for each friend service.
    /// </summary>
    public void Follow()
    {
        foreach (var signal in (Signal<Friend>[])[friends.OnFriendAdded, friends.OnFriendRemoved, friends.OnFriendUpdated]) Recount(signal);
        Recount(friends.OnFriendsList);
        Recount(friends.OnReceivedFriendRequests);
        Recount(friends.OnRemoveFriendRequest);
        Recount(friends.OnAddPartyInvite);
        Recount(friends.OnRemovePartyInvite);
        friends.OnFriendChatMessage.Listen((_, _) => friends.OnCountsChanged.Raise());
        foreach (var signal in (Signal[])[friends.OnKickedFromParty, friends.OnRemovedKick, friends.OnPartyJoinFailed])
            signal.Listen(friends.OnCountsChanged.Raise);

        // Drops the signal's argument, so that signals of different types can share it.
        void Recount<T>(Signal<T> signal) => signal.Listen(_ => friends.OnCountsChanged.Raise());
    }
}
