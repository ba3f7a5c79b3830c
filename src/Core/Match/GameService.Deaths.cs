/*
 * Handles the server's reports of deaths, wills and death notes during a match. FollowDeaths ties
 * each message to a handler, which first writes the facts onto the player and then raises a signal
 * for whoever shows them. The signals also drive the player's own marks: OnPlayerDied and
 * OnUserDied are listened to in KeepOwnMarks, which clears tags that no longer apply.
 * GhoulRottedMessage alone sets its tag without a signal.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

public partial class GameService
{
    void FollowDeaths()
    {
        InMatch<WhoDiedAndHowMessage>(OnServerWhoDiedAndHow);
        InMatch<UserDiedMessage>(_ => OnServerUserDied());
        InMatch<TellLastWillMessage>(OnServerTellLastWill);
        InMatch<DeathNoteMessage>(message => FindNote(PlayerAt(message.Position), message.DeathNote ?? "", DeathNoteType.Default));
        InMatch<JailorDeathNoteMessage>(message => FindNote(PlayerAt(message.Position), $"{message.Choice}", DeathNoteType.Jailor));
        InMatch<TellJanitorTargetsRoleMessage>(message => OnTellJanitorTargetsRole.Raise(RoleOf(message.Role).Id));
        InMatch<TellJanitorTargetsWillMessage>(OnServerTellJanitorTargetsWill);
        InMatch<GhoulRottedMessage>(message => PlayerAt(message.Position).Tags.Set(PlayerTag.Rotten));
    }

    void OnServerWhoDiedAndHow(WhoDiedAndHowMessage message)
    {
        var (player, shown) = (PlayerAt(message.Position), ActiveGameRules.Roles.GetValueOrDefault(message.Role));
        if (shown is null) logger.LogError($"OnServerWhoDiedAndHow: Received invalid role: {message.Role}");
        // An id missing from the rules is logged and shown as Hidden, so DeadRole still gets a
        // role.
        player.DeadRole = shown ?? RoleOf(RoleIds.Hidden);

        var concealment = ConcealmentOf(message.Role);
        // The player's own role is kept, and so is a teammate's when the corpse hides it. If Me
        // and the dead player are both Mafia and the report says Stoned, DeadRole becomes Stoned
        // while CurrentRole stays. SharesMyFaction must run before the assignment, since it reads
        // CurrentRole.
        if (shown is not null && player != Me && !(concealment is not null && SharesMyFaction(player))) player.CurrentRole = shown;
        if (shown is null && player != Me)
            logger.LogError($"Player {player.Name} at position {player.Position} is trying become invalid role id {message.Role}");
        // The tag follows from the id alone, so it is set even when the rules lack that role.
        if (concealment is { } tag) player.Tags.Set(tag);

        player.WasLynched = message.WasLynched;
        player.DeathInfo = new() { WasLynched = message.WasLynched, How = message.How };
        player.IsAlive = false;
        OnPlayerDied.Raise(player);
    }

    static PlayerTag? ConcealmentOf(int roleId) => roleId switch
    {
        RoleIds.Cleaned => PlayerTag.Cleaned,
        RoleIds.Stoned => PlayerTag.Stoned,
        RoleIds.Hidden => PlayerTag.Hidden,
        _ => null,
    };

    /// <summary>
    /// Factions.None matches nobody, and a missing role on either side counts as not shared.
    /// </summary>
    bool SharesMyFaction(Player player) =>
        player.CurrentRole is { Faction: not Factions.None } role && role.Faction == Me.CurrentRole?.Faction;

    /// <summary>
    /// Concerns the player at this machine, unlike OnServerWhoDiedAndHow, which can be about any
    /// seat.
    /// </summary>
    void OnServerUserDied()
    {
        Me.Tags.Unset(PlayerTag.Blackmailed);
        OnUserDied.Raise();
    }

    void OnServerTellLastWill(TellLastWillMessage message)
    {
        var player = PlayerAt(message.Position);
        player.LastWillCoveredInBlood = message.CoveredInBlood;
        // The blood is recorded even when there is no will, but then the old text stays and no
        // signal is raised.
        if (!message.HasLastWill) return;
        player.LastWill = message.WillText ?? "";
        OnTellLastWill.Raise(player);
    }

    void FindNote(Player player, string note, DeathNoteType type)
    {
        (player.DeathNote, player.DeathNoteType) = (note, type);
        OnDeathNote.Raise(player);
    }

    void OnServerTellJanitorTargetsWill(TellJanitorTargetsWillMessage message)
    {
        PlayerAt(message.Position).LastWill = message.Will;
        OnTellJanitorTargetsWill.Raise(message.Position, message.Will);
    }
}
