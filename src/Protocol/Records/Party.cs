/*
 * Names the states of a party invitation and the answers to it, and holds an invite, which the
 * constructor with arguments marks as valid.
 */
namespace Hollowmere.Protocol;

/// <summary>
/// Locale is 8, so 9 has no name.
/// </summary>
public enum PartyMemberInviteStatus { Uninitialized, Pending, Denied, Accepted, Failed, Loading, Canceled, Left, Locale, Kicked = 10 }

public enum PartyResponse { Deny = 1, Accept, Loading }

public sealed class PartyInvite
{
    public int PartyId;
    public string HostUsername = "";
    public bool IsValid;

    public PartyInvite() { }

    public PartyInvite(int partyId, string hostUsername) => (PartyId, HostUsername, IsValid) = (partyId, hostUsername, true);
}
