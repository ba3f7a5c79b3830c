namespace Hollowmere.Gallery;

public static class HomeStates
{
    public static void Square(Rehearsal r) => r.LogIn();

    public static void Modes(Rehearsal r) => r.LogIn().Click("PlayButton").Settle();

    public static void VethraModes(Rehearsal r)
    {
        Modes(r);
        r.Hear(new Server.LastBonusWinTimeMessage { LastBonusWinTime = 4000 }).Click("BrandButton").Settle();
    }

    public static void LockedMode(Rehearsal r)
    {
        r.LogIn().Hear(new Server.UserStatisticsMessage { Statistics = new() { GamesPlayed = 12 } }).Click("PlayButton").Settle();
        Choose(r, GameModeIds.Ranked);
    }

    public static void Rules(Rehearsal r)
    {
        Modes(r);
        r.Click("RulesButton");
    }

    public static void RankedQueue(Rehearsal r) => r.LogIn().Hear(new Server.StartRankedQueueMessage { SecondsUntilQueue = 75 });

    public static void RankedMatchFound(Rehearsal r)
    {
        RankedQueue(r);
        r.Hear(new Server.AcceptRankedPopupMessage());
    }

    public static void RankedTimeout(Rehearsal r) => r.LogIn().Hear(new Server.RankedTimeoutDurationMessage { Duration = 300 });

    public static void NameChange(Rehearsal r)
    {
        r.LogIn().Hear(new Server.NameChangeRequiredMessage { NameChangeRequired = true }).Settle().Press(Key.Enter);
        r.Type("NameField", "Marlene").Press(Key.Enter).Until(() => r.Find<Button>("ActionButton").IsEnabled);
    }

    /// <summary>Unfolds the mode's type and clicks the mode.</summary>
    public static Rehearsal Choose(Rehearsal r, int modeId)
    {
        var type = r.Services.GameRulesService.GetGameRules().GameTypes.FindIndex(type => type.GameModes.Exists(mode => mode.Id == modeId));
        return r.Click($"type{type}").Click($"mode{modeId}");
    }
}
