/*
 * Stages the end of a match, from the splash to the players' talk and the player's record. Begin
 * opens a match unseen, Finish sends the outcome and waits for the end scene, AfterSplash waits
 * the splash out, Stay goes on to the talk, and ShowRecord turns to the statistics there. They
 * must be called in that order, and whatever the end scene is to show, such as ratings, a traitor
 * or a dead rival, is set between Begin and Finish. Names, Accounts, Roles and Winners are all
 * matched by seat.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Gallery.MatchScript;

namespace Hollowmere.Gallery;

public static class EndGameStates
{
    /// <summary>
    /// Indexed by seat, as Names is. Member reads one entry for each name, so a shorter list would
    /// throw.
    /// </summary>
    static readonly string[] Accounts =
    [
        "oldferry", "pepperpot", "Maren", "northgate7", "tin_whistle", "greylag", "millpond", "rooklane", "bluejar", "linnet",
        "TheLongestNameInTown", "fernmoss", "lowbridge", "candleend", "hedgerow",
    ];

    /// <summary>
    /// Roles by seat, in the order they were held. Seat 10 alone has two, which gives Talk an
    /// earlier role to unfold.
    /// </summary>
    static readonly int[][] Roles =
    [
        [RoleIds.Mayor], [RoleIds.Doctor], [RoleIds.Investigator], [RoleIds.Blackmailer], [RoleIds.Medium], [RoleIds.Forger],
        [RoleIds.Lookout], [RoleIds.Jailor], [RoleIds.Godfather], [RoleIds.Vigilante], [RoleIds.Executioner, RoleIds.Jester],
        [RoleIds.Sheriff], [RoleIds.SerialKiller], [RoleIds.Veteran], [RoleIds.Bodyguard],
    ];

    /// <summary>
    /// Winning seats by group, to be kept in step with Roles: the Town seats are those with Town
    /// roles, and seat 12 is the SerialKiller. Seat 10 is in none of the lists.
    /// </summary>
    static readonly Dictionary<int, int[]> Winners = new()
    {
        [WinningGroupIds.Town] = [0, 1, 2, 4, 6, 7, 9, 11, 13, 14], [WinningGroupIds.Mafia] = [3, 5, 8],
        [WinningGroupIds.SerialKiller] = [12],
        // With those who have outlived their rivals.
        [WinningGroupIds.Werewolf] = [0, 2, 3, 4, 8, 9, 12, 13],
    };

    public static void Splash(Rehearsal r) => r.Begin().Finish(Results());

    public static void Victory(Rehearsal r) => r.Begin().Finish(Results()).AfterSplash();

    public static void Defeat(Rehearsal r)
    {
        // Set before Finish, so that the match ends with the player already dead.
        r.Begin(GameModeIds.Custom).Services.GameService.ActiveGameState.Me!.IsAlive = false;
        r.Finish(Results(WinningGroupIds.Mafia, GameModeIds.Custom)).Stay().ShowRecord();
    }

    /// <summary>
    /// Draw has no entry in Winners, so Finish falls back to an empty list of winning positions.
    /// </summary>
    public static void Draw(Rehearsal r) => r.Begin().Finish(Results(WinningGroupIds.Draw)).AfterSplash();

    /// <summary>
    /// Two ratings are told so that there is a change to show: 1510 - 1488 = 22, the ELOChange that
    /// Results reports. Season keeps to the same step, with 1432 - 1410. Change these numbers
    /// together.
    /// </summary>
    public static void RankUp(Rehearsal r) => r.Begin(GameModeIds.Ranked).Rate(1488).Rate(1510)
        .Finish(Results(mode: GameModeIds.Ranked)).AfterSplash().Settle();

    public static void Season(Rehearsal r) => r.Begin(GameModeIds.Ranked).Rate(1410).Rate(1432)
        .Finish(Results(mode: GameModeIds.Ranked)).Stay().ShowRecord();

    public static void Placement(Rehearsal r)
    {
        // Rate reports 18 + 11 + 1 = 30 games, well past the 10 that placement requires. The
        // counts are therefore lowered afterwards to 2 + 1 + 0 = 3, which leaves the season in
        // placement.
        var season = r.Begin(GameModeIds.Ranked).Rate(1025).Services.UserService.RankedInfoMap[GameModeIds.Ranked];
        season.SeasonWins = 2;
        season.SeasonLosses = 1;
        season.SeasonDraws = 0;
        r.Finish(Results(mode: GameModeIds.Ranked)).Stay().ShowRecord();
    }

    public static void Traitor(Rehearsal r)
    {
        var game = r.Begin(GameModeIds.MafiaTraitor).Tell(new TraitorMessage { Position = 6 }).Services.GameService;
        // Seat 6 gets the same role here as in Roles, so that the match and the final list agree
        // on the traitor.
        game.ActiveGameState.Players[6].CurrentRole = game.ActiveGameRules.Roles[RoleIds.Lookout];
        r.Finish(Results(mode: GameModeIds.MafiaTraitor)).Stay();
    }

    public static void Rivals(Rehearsal r)
    {
        var game = r.Begin(GameModeIds.Rivals).Tell(new RivalTargetMessage { Position = 6 }).Services.GameService;
        // Rival is there only once the target message has been told, so this must come after Tell.
        game.ActiveGameState.Rival!.IsAlive = false;
        var results = Results(WinningGroupIds.Werewolf, GameModeIds.Rivals);
        // Results counts only a Town victory as a win for the player, so the win is set by hand
        // here.
        results.GameResult = EndGameResult.Win;
        r.Finish(results).Stay();
    }

    [BothLayouts]
    public static void Talk(Rehearsal r)
    {
        // The name is that of seat 1 in Accounts, so that one of the players in the list is
        // already a friend.
        r.Begin().Services.FriendService.Friends.Add(new("pepperpot", 7, ActivityStatus.InGame, bestFriend: false));
        r.Services.UserService.UserInfo.CurrencyMultiplier[CurrencyType.MeritPoints] = 2;
        r.Services.UserService.DailyBonusWinTimeRemaining = 600;
        // Seat 9 leaves in the middle of the talk, so its notice stands between spoken lines. Seat
        // 10 is unfolded last because it has two roles.
        r.Finish(Results()).Stay().Hear(
            Line(1, "Well played, neighbours!"), Line(5, "Not one of you looked at my seals."),
            Line(7, "I looked. I just ran out of nights."), new UserDisconnectedMessage { Position = 9 },
            Line(8, "Who saw me at the mill?"), Line(2, "I did. You wore the same hat twice."),
            Line(10, "And nobody hanged me. What a dull town.")).Unfold(10);
    }

    /// <summary>
    /// Logs in to Facebook before the match ends, so that the offer to share finds the service
    /// ready; ten frames of 0.5 then let it appear.
    /// </summary>
    public static void ShareWin(Rehearsal r) =>
        r.Begin().WithFacebook().Finish(Results()).Hear(new FacebookShareWinMessage { WinningGroupId = WinningGroupIds.Town }).Pass(5, 0.5);

    [BothLayouts]
    public static void ShareAchievement(Rehearsal r) =>
        r.Begin().WithFacebook().Finish(Results()).Hear(new FacebookShareAchievementMessage { AchievementId = 2 }).Pass(5, 0.5);

    public static Rehearsal WithFacebook(this Rehearsal r)
    {
        r.Services.FacebookService.Login();
        // Waits for the login to take effect, since Login alone does not tell whether it has.
        return r.Until(r.Services.FacebookService.IsInitializedAndLoggedIn);
    }

    /// <summary>Opens a seat's row in the layout's own way.</summary>
    public static Rehearsal Unfold(this Rehearsal r, int seat) =>
        r.Click(r.All<Button>().Where(button => button.Name == (r.IsPhone ? "RowButton" : "PreviousRolesButton")).ElementAt(seat)).Settle();

    /// <summary>Opens a match and leaves its scenes before the players' looks come, so that no town is built.</summary>
    public static Rehearsal Begin(this Rehearsal r, int mode = GameModeIds.Classic) =>
        r.Unseen(() => r.LogIn().Hear(Seats(mode)).Until(() => r.IsShowing(Scene.Game)))
            .Tell([.. Looks(), new RoleAndPositionMessage { Position = MySeat, RoleId = RoleIds.Investigator }]);

    /// <summary>Stays for the talk, which shows the list of players.</summary>
    public static Rehearsal Stay(this Rehearsal r) => r.AfterSplash().Click("NextButton").Settle();

    public static Rehearsal ShowRecord(this Rehearsal r)
    {
        // The tab is selected directly, not clicked. It has to exist by now, which is why callers
        // go through Stay first.
        r.Find<TabItem>("StatsTab").IsSelected = true;
        return r.Pass(2, frameSeconds: 0.25);
    }

    /// <summary>
    /// Builds the outcome for all seats. A Town victory counts as Win and any other group as Loss;
    /// a scene that needs something else changes the message before Finish.
    /// </summary>
    public static AfterGameScreenDataMessage Results(int winningGroup = WinningGroupIds.Town, int mode = GameModeIds.Classic) => new()
    {
        EndGameTimeSeconds = 100, GameMode = mode, WinningGroup = winningGroup, ELOChange = 22, MeritPointsAwarded = 24,
        GameResult = winningGroup == WinningGroupIds.Town ? EndGameResult.Win : EndGameResult.Loss,
        PlayerList = [.. Names.Select(Member)],
    };

    /// <summary>
    /// Tells who won, then the results, then who has joined the talk, and returns only when the end
    /// scene is up. Seat 3 is left out of the last message, so the list also has a player who has
    /// not joined. The winners are copied, which keeps the shared table unchanged.
    /// </summary>
    public static Rehearsal Finish(this Rehearsal r, AfterGameScreenDataMessage results) => r.Hear(
        new SomeoneHasWonMessage
        {
            WinningFaction = results.WinningGroup, WinningPositions = [.. Winners.GetValueOrDefault(results.WinningGroup, [])],
        },
        results,
        new AfterGameScreenUserInfoMessage
        {
            UserState = Enumerable.Range(0, Names.Length).Where(seat => seat != 3)
                .ToDictionary(seat => seat, _ => EndGamePartyMemberStatus.Joined),
        }).UntilScene(Scene.EndGame);

    /// <summary>
    /// Looks up the end scene's controller at each check, so Finish must have reached that scene
    /// before.
    /// </summary>
    public static Rehearsal AfterSplash(this Rehearsal r) =>
        r.Until(() => r.Find<EndGameSceneController>().View != EndGameView.Splash, frameSeconds: 0.25).Settle();

    public static Rehearsal Rate(this Rehearsal r, int rating, bool isOffseason = false) => r.Tell(new RankedInfoUpdateMessage
    {
        rankedInfo = new()
        {
            GameMode = GameModeIds.Ranked, PlacementGamesRequired = 10, SeasonWins = 18, SeasonLosses = 11, SeasonDraws = 1,
            SeasonRating = rating, SeasonHighRating = rating, IsOffseason = isOffseason,
        },
    });

    public static AfterGameScreenChatMessage Line(int seat, string text) => new() { Position = seat, Message = text };

    static EndGamePartyMemberInfo Member(string name, int seat) => new(name, Accounts[seat], seat, default) { Roles = [.. Roles[seat]] };

    /// <summary>
    /// Hands the messages to the network service one after another, in the order given, without
    /// going through the rehearsal's own Hear.
    /// </summary>
    static Rehearsal Tell(this Rehearsal r, params BaseMessage[] messages)
    {
        foreach (var message in messages) r.Services.NetworkService.Hear(message);
        return r;
    }
}
