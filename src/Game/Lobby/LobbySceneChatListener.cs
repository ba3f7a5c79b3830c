/*
 * Writes a chat line for most of what the lobby and chat services report. Start does nothing
 * without a current lobby; otherwise it calls Greet, which clears the chat and prints the mode,
 * rules, counts and members, and then subscribes handlers that add to it. Greet runs again for a
 * newly created lobby and restarts the delay that HandleOnUserVotedRepick checks. Speaker decides
 * whose lines are shown, and LobbyCrowd uses the same test, so the chat and the square agree on
 * who spoke.
 */
using static Hollowmere.Game.ChatManners;
using static Hollowmere.Game.ChatStyle;

namespace Hollowmere.Game;

/// <summary>Turns what happens in the lobby into lines of its chat.</summary>
sealed class LobbySceneChatListener(ChatController chat) : Listener
{
    const double REPICK_TIME_SECONDS = 10;
    /// <summary>
    /// Inclusive: with 6 players a repick is refused, with 7 it is requested.
    /// </summary>
    const int TooFewToRepick = 6;

    /// <summary>
    /// The Clock.Time from which repick votes are passed on. If Greet ran at 100, a vote at 109.9
    /// is refused and one at 110 is not.
    /// </summary>
    double repickFrom;

    static ILobbyService Lobbies => Services.LobbyService;

    /// <summary>Who speaks at a position, if their line is one to show.</summary>
    public static LobbyUser? Speaker(Server.ChatBoxMessage line) =>
        IsFitToShow(line.Text)
        && Lobbies.CurrentLobby?.Users.ElementAtOrDefault(line.Position) is { } user
        && !Lobbies.IsMuted(user.Username) ? user : null;

    protected override void Start()
    {
        if (Lobbies.CurrentLobby is null) return;
        // The lobby already exists at this point, so its greeting cannot wait for OnLobbyCreated,
        // which serves later ones.
        Greet();
        Listen(Lobbies.OnLobbyCreated, (_, _) => Greet());
        Listen(Lobbies.OnUserJoinedLobby, TellOfArrival);
        Listen(Services.ChatService.OnMessageReceived, HandleServerOnChatMessage);
        Listen(Lobbies.OnHowManyPlayersAndGames, TellOfCounts);
        Listen(Services.ChatService.OnUserVotedRepick, HandleOnUserVotedRepick);
        // Exactly one vote takes the key ending in 1; other numbers, zero included, take the one
        // ending in 2.
        Listen(Lobbies.OnVotedRepickHost, votes => Tell($"GUI_REPICK_HOST_VOTES_NEEDED_{(votes == 1 ? 1 : 2)}", Info, ("x", votes)));
        Listen(Lobbies.OnNoLongerHost, () => Tell("GUI_LOBBY_NO_LONGER_HOST", Info));
        Listen(Lobbies.OnHostChanged, HandleServerOnHostChanged);
        Listen(Lobbies.OnUserLeftLobby, user => Tell("GUI_XHAS_LEFT_THE_GAME", ErrorMessage, ("name", BoldName(user.Username))));
        Listen(Lobbies.OnStartCancelled, HandleServerOnStartCancelled);
        Listen(Lobbies.OnAlternateGameRules, HandleOnAlternateGameRules);
        Listen(Lobbies.OnLobbyMemberIgnored, chat.TellOfMute);
    }

    void Tell(string key, string style, params (string, object?)[] placeholders) => chat.AddMessage(l10n(key, placeholders), style);

    void Greet()
    {
        // Callers must make sure that a lobby exists: Start tests for it, and OnLobbyCreated is
        // relied on to come after it is set.
        var lobby = Lobbies.CurrentLobby!;
        repickFrom = Clock.Time + REPICK_TIME_SECONDS;
        chat.Clear();
        chat.AddMessage($"<b>{lobby.GameMode.Label}</b>", Info);
        chat.AddMessage($"<b>{lobby.GameMode.Summary}</b>", Info);
        Tell("GUI_LOBBY_REPICK", Info);
        if (Lobbies.IsSilentVoting) HandleOnAlternateGameRules(GameOptionEnum.SilentVoting, true);
        if (Lobbies.IsNoLastWillsRoles) HandleOnAlternateGameRules(GameOptionEnum.HideLastWillsAndRoles, true);
        // Both counts must be known, and zero counts as known. If either is null, the greeting
        // ends here, before the list of members.
        if (lobby is not { PlayerCount: { } players, GameCount: { } games }) return;
        TellOfCounts(players, games);
        foreach (var user in lobby.Users) TellOfArrival(user, shouldShowJoinMessage: true);
    }

    void TellOfCounts(int players, int games) => Tell("GUI_XUSERS_YGAMES", Info, ("x", players), ("y", games));

    void TellOfArrival(LobbyUser user, bool shouldShowJoinMessage)
    {
        if (shouldShowJoinMessage) Tell("GUI_XUSER_JOINED_GAME", Info, ("name", BoldName(user.Username)));
    }

    void HandleServerOnChatMessage(Server.ChatBoxMessage line)
    {
        // A muted speaker, an unfit text or a position with nobody at it ends here, with neither
        // sound nor line.
        if (Speaker(line) is not { } speaker) return;
        PlaySound(CommonSound.Chat);
        chat.AddUserMessage(speaker.Username, line.Text, UserChat);
    }

    void HandleOnUserVotedRepick()
    {
        // The delay is tested before the number of players, so an early vote gets only the first
        // answer. An unknown PlayerCount does not compare as too few, and the request goes to the
        // server.
        if (Clock.Time < repickFrom) Tell("GUI_LOBBY10SECONDS_REPICK", Info);
        else if (Lobbies.CurrentLobby?.PlayerCount <= TooFewToRepick) Tell("GUI_LOBBY_REPICK_MINIMUM_PLAYERS", Info);
        else
        {
            Lobbies.RequestRepick();
            Tell("GUI_LOBBY_YOU_HAVE_VOTED_REPICK", FeedbackMessage);
        }
    }

    void HandleServerOnHostChanged(LobbyUser host)
    {
        Tell("GUI_LOBBY_HOST_REPICKED", Info);
        Tell("GUI_LOBBY_NEW_HOST", Info, ("name", Markup.Defuse(host.Username)));
    }

    void HandleServerOnStartCancelled()
    {
        // As many custom roles as users, say 9 and 9, picks the sentence about roles; any other
        // count in a lobby gets the plain one.
        chat.Complain(l10n(Lobbies.CurrentLobby switch
        {
            null => "GUI_START_COUNTDOWN_CANCELED_LONG",
            var lobby when lobby.Users.Count == lobby.CustomRoles.Count => "GUI_START_COUNTDOWN_CANCELED_ROLES",
            _ => "GUI_START_COUNTDOWN_CANCELED",
        }));
    }

    void HandleOnAlternateGameRules(GameOptionEnum setting, bool flag)
    {
        // SilentVoting switched on gives its number followed by _1, switched off _0. A rule with
        // no string under its key leaves no line in the chat.
        var key = $"GUI_LOBBY_FEEDBACK_ALTERNATE_RULE_{(int)setting}_{(flag ? 1 : 0)}";
        if (Services.LocalizationService.StringExists(key)) chat.AddMessage($"<b>{l10n(key)}</b>", l10nStyle(key));
    }
}
