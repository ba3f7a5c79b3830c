/*
 * Stages the home square with its mode list, ranked queue and popups. AtHome is the usual start,
 * here and in other classes of scenes: it opens the game unseen and logs in. Most popups are then
 * brought on by a server message, and scenes such as Rules and RankedMatchFound first call the
 * scene that precedes them.
 */
namespace Hollowmere.Gallery;

public static class HomeStates
{
    public static void Square(Rehearsal r) => r.AtHome();

    public static void Modes(Rehearsal r) => r.AtHome().Click("PlayButton").Settle();

    [BothLayouts]
    public static void ChosenMode(Rehearsal r) => r.AtHome().Click("PlayButton").Settle().Click($"mode{GameModeIds.Classic}");

    public static void VethraModes(Rehearsal r)
    {
        Modes(r);
        r.Hear(new Server.LastBonusWinTimeMessage { LastBonusWinTime = 4000 }).Click("BrandButton").Settle();
    }

    public static void LockedMode(Rehearsal r)
    {
        // The number of games is heard before the list opens, so that Ranked is judged by these
        // 12.
        r.AtHome().Hear(new Server.UserStatisticsMessage { Statistics = new() { GamesPlayed = 12 } }).Click("PlayButton").Settle();
        Choose(r, GameModeIds.Ranked);
    }

    public static void Rules(Rehearsal r)
    {
        Modes(r);
        r.Click("RulesButton");
    }

    public static void RankedQueue(Rehearsal r) => r.AtHome().Hear(new Server.StartRankedQueueMessage { SecondsUntilQueue = 75 });

    [BothLayouts]
    public static void RankedMatchFound(Rehearsal r)
    {
        RankedQueue(r);
        r.Hear(new Server.AcceptRankedPopupMessage());
    }

    [BothLayouts]
    public static void RankedBackInQueue(Rehearsal r) =>
        r.AtHome().Hear(new Server.StartRankedQueueMessage { IsRequeue = 1, SecondsUntilQueue = 20 });

    /// <summary>
    /// No message is sent here: the warning comes from 301 passing without input, in frames of 5 to
    /// keep the wait short.
    /// </summary>
    [BothLayouts]
    public static void IdleWarning(Rehearsal r) => r.AtHome().Pass(301, frameSeconds: 5);

    public static void RankedTimeout(Rehearsal r) => r.AtHome().Hear(new Server.RankedTimeoutDurationMessage { Duration = 300 });

    public static void NameChange(Rehearsal r)
    {
        r.AtHome().Hear(new Server.NameChangeRequiredMessage { NameChangeRequired = true }).Settle().Press(Key.Enter);
        // Ends only when the button is enabled, so the picture shows the name after it has been
        // checked.
        r.Type("NameField", "Marlene").Press(Key.Enter).Until(() => r.Find<Button>("ActionButton").IsEnabled);
    }

    public static Rehearsal AtHome(this Rehearsal r) => r.OpenUnseen().LogIn();

    /// <summary>Unfolds the mode's type and chooses the mode.</summary>
    public static Rehearsal Choose(Rehearsal r, int modeId)
    {
        // Buttons are named by the type's place in the list, not by an id. The mode list must be
        // open, and the mode must belong to some type, because FindIndex gives -1 otherwise and no
        // such button can be meant.
        var type = r.Services.GameRulesService.GetGameRules().GameTypes.FindIndex(type => type.GameModes.Exists(mode => mode.Id == modeId));
        return r.Click($"type{type}").Click($"mode{modeId}");
    }
}
