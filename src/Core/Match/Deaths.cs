/*
 * Records deaths in the match state as the server reports them. Follow ties each message to its
 * handler through OnceDealt; the handlers find the player by position and write the role, will,
 * note or tags onto that player. A death report is the largest step and the one that ends in a
 * signal, while the others only change state that is read later. ConcealmentOf and SharesMyFaction
 * decide together whether the reported role may replace the one already known.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

/// <summary>Who has died, and what is found on them.</summary>
sealed class Deaths(RunningMatch match, IGameService game, ServiceLogger logger)
{
    public void Follow()
    {
        match.OnceDealt<WhoDiedAndHowMessage>(OnServerWhoDiedAndHow);
        match.OnceDealt<UserDiedMessage>(_ => OnServerUserDied());
        match.OnceDealt<TellLastWillMessage>(OnServerTellLastWill);
        match.OnceDealt<DeathNoteMessage>(message => FindNote(message.Position, message.DeathNote ?? "", DeathNoteType.Default));
        match.OnceDealt<JailorDeathNoteMessage>(message => FindNote(message.Position, $"{message.Choice}", DeathNoteType.Jailor));
        match.OnceDealt<TellJanitorTargetsRoleMessage>(message => match.RoleOf(message.Role));
        match.OnceDealt<TellJanitorTargetsWillMessage>(message => match.PlayerAt(message.Position).LastWill = message.Will);
        match.OnceDealt<GhoulRottedMessage>(message => match.PlayerAt(message.Position).Tags.Set(PlayerTag.Rotten));
    }

    void OnServerWhoDiedAndHow(WhoDiedAndHowMessage message)
    {
        var (player, shown) = (match.PlayerAt(message.Position), match.Rules.Roles.GetValueOrDefault(message.Role));
        if (shown is null) logger.LogError($"OnServerWhoDiedAndHow: Received invalid role: {message.Role}");
        // DeadRole is what the corpse shows, CurrentRole what the player is believed to be. A role
        // id that the rules lack shows as Hidden here and leaves CurrentRole untouched.
        player.DeadRole = shown ?? match.RoleOf(RoleIds.Hidden);

        var concealment = ConcealmentOf(message.Role);
        if (concealment is { } tag) player.Tags.Set(tag);
        // Nobody forgets their own role, nor that of a teammate whose corpse hides it.
        var isKnownBetter = player == match.Me || (concealment is not null && SharesMyFaction(player));
        // SharesMyFaction reads CurrentRole, so it has to be evaluated before this assignment. A
        // teammate reported as Cleaned gets that as DeadRole but keeps the known CurrentRole; a
        // stranger gets it as both.
        if (shown is not null && !isKnownBetter) player.CurrentRole = shown;
        if (shown is null && player != match.Me)
            logger.LogError($"Player {player.Name} at position {player.Position} is trying become invalid role id {message.Role}");

        player.WasLynched = message.WasLynched;
        player.DeathInfo = new() { WasLynched = message.WasLynched, How = message.How };
        player.IsAlive = false;
        match.State.IsMourning = true;
        // Raised last, so listeners find the player dead with role and cause filled in.
        game.OnPlayerDied.Raise(player);
    }

    void OnServerUserDied()
    {
        match.Me.Tags.Unset(PlayerTag.Blackmailed);
        match.State.HasJustDied = true;
    }

    static PlayerTag? ConcealmentOf(int roleId) => roleId switch
    {
        RoleIds.Cleaned => PlayerTag.Cleaned,
        RoleIds.Stoned => PlayerTag.Stoned,
        RoleIds.Hidden => PlayerTag.Hidden,
        _ => null,
    };

    /// <summary>
    /// Two players with Factions.None are not teammates, and an unknown role on either side gives
    /// false.
    /// </summary>
    bool SharesMyFaction(Player player) =>
        player.CurrentRole is { Faction: not Factions.None } role && role.Faction == match.Me.CurrentRole?.Faction;

    void OnServerTellLastWill(TellLastWillMessage message)
    {
        var player = match.PlayerAt(message.Position);
        player.LastWillCoveredInBlood = message.CoveredInBlood;
        // Without a will in the message, whatever LastWill already holds stays, for example text
        // from the janitor's message.
        if (message.HasLastWill) player.LastWill = message.WillText ?? "";
    }

    void FindNote(int position, string note, DeathNoteType type)
    {
        var player = match.PlayerAt(position);
        player.DeathNote = note;
        player.DeathNoteType = type;
    }
}
