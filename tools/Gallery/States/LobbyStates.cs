/*
 * Stages a rehearsal in a lobby, as host or guest, before and during the start of a game. The
 * states go through Enter, which logs in, feeds in the messages built by Opening and waits for the
 * lobby scene; more messages, clicks or typing then follow on the returned rehearsal. Opening
 * keeps a fixed order: the lobby is created, the players join, the roles are added, and the counts
 * come last.
 */
namespace Hollowmere.Gallery;

public static class LobbyStates
{
    /// <summary>
    /// For a guest the index is the lobby position, so Maren sits at 1 and Jost at 6. For a host
    /// the sort puts Maren at 0 and, being stable, keeps the others in order: Maren, Anselm, Oda.
    /// Asking for more than 15 players still gives 15.
    /// </summary>
    static readonly string[] Names =
        ["Anselm", "Maren", "Oda", "Fenn", "Wilma", "Korbin", "Jost", "Greta", "Bram", "Lene", "Pia", "Tobias", "Hedda", "Ilse", "Rasmus"];

    static readonly int[] FairRoles = [3, 1, 5, 4, 2, 0, 21, 23, 19, 27, 14, 34, 6, 28, 45];

    public static void Filling(Rehearsal r) => Enter(r, GameModeIds.Classic, players: 6).Pass(4, frameSeconds: 0.5);

    public static void CountingDown(Rehearsal r)
    {
        // Jost is the seventh name, so a table of fewer than seven would have nobody to mute.
        Enter(r, GameModeIds.Classic, players: 15).Services.LobbyService.MuteLobbyMember("Jost");
        r.Hear(Says(7, "Evening! Is this seat taken?"), Says(8, "Whoever accuses me first owes me a pie."));
        r.Hear(Says(12, "I was at home. I am always at home."), Says(1, "Then who minds the mill?"), new Server.HostClickedStartMessage());
    }

    public static void NewHost(Rehearsal r) =>
        Enter(r, GameModeIds.VethraCustom, players: 1, isHost: true).Click(r.Find<RadioButton>());

    /// <summary>
    /// The range takes the first 12 of the 15 roles, one for each of the 12 players.
    /// </summary>
    [BothLayouts]
    public static void HostWithCatalog(Rehearsal r) =>
        Enter(r, GameModeIds.Custom, players: 12, isHost: true, FairRoles[..12]).Click("AddRoleButton");

    public static void BrokenRule(Rehearsal r) => Enter(r, GameModeIds.Custom, players: 6, isHost: true, 1, 12, 35, 9);

    public static void GuestInCustom(Rehearsal r) =>
        Enter(r, GameModeIds.Custom, players: 9, isHost: false, FairRoles).Hear(new Server.AlternateRulesMessage { Flag = 1 });

    [BothLayouts]
    public static void Typing(Rehearsal r) =>
        Enter(r, GameModeIds.Classic, players: 4).Type("chatInput", "Good evening").SoftKeyboard(r.IsPhone).Settle();

    public static void Captcha(Rehearsal r) =>
        Enter(r, GameModeIds.Classic, players: 3).Hear(new Server.CaptchaQuestion { Question = "4 + 7 = ?" });

    /// <summary>A lobby that the town knows nothing of, so that only what is prompted happens in it.</summary>
    public static Rehearsal Enter(Rehearsal r, int mode, int players, bool isHost = false, params int[] roles) =>
        r.LogInUnseen().Hear(Opening(mode, players, isHost, roles)).UntilScene(Scene.Lobby);

    /// <summary>The player comes first as host, and second otherwise.</summary>
    public static Server.BaseMessage[] Opening(int mode, int players, bool isHost = false, params int[] roles) =>
    [
        new Server.CreateLobbyMessage { GameModeId = mode, IsHost = isHost },
        .. (isHost ? Names.OrderBy(name => name != "Maren") : Names.AsEnumerable()).Take(players).Select((name, position) =>
            new Server.UserJoinedGameMessage
            {
                Username = name, LobbyPosition = position, LobbyIconId = position % 12, IsHost = position == 0, IsMe = name == "Maren",
            }),
        .. roles.Select(role => new Server.HostClickedAddMessage { RoleId = role }),
        new Server.HowManyPlayersAndGamesMessage { PlayerCount = 48, GameCount = 2 },
    ];

    public static Server.ChatBoxMessage Says(int position, string text) => new() { Position = position, Text = text };
}
