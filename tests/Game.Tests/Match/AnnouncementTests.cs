using Hollowmere.Protocol.Server;

namespace Hollowmere.Game.Tests;

public sealed class AnnouncementTests : HudRig
{
    [AvaloniaFact]
    public void A_death_is_told_in_turn_each_paper_after_its_headline()
    {
        var timings = r.SeatWithoutTown().Night().Dawn(0).Services.GameService.ActiveGameState.GameMode!.TimingProfile;
        var began = r.Clock.Time;
        r.Hear(
            MatchStates.Death(0, RoleIds.Lookout), new TellLastWillMessage { Position = 0, HasLastWill = true, WillText = "Ask Korbin." },
            new DeathNoteMessage { Position = 0, HasLastWill = true, DeathNote = "Not sorry." });

        var will = timings[Timings.NoticeWhoDied] + 3;
        var note = will + timings[Timings.NoticeLastWill] - 0.75 + 3;
        Assert.Equal(will, When(() => r.Sees("Ask Korbin.")), 0.3);
        Assert.Equal(note, When(() => r.Sees("Not sorry.")), 0.3);
        Assert.Equal(note + timings[Timings.NoticeDeathNote] - 3, When(() => r.Find<RichText>("RoleLabel").PlainText == "Watchman"), 0.3);
        Assert.All(r.Services.GameService.ActiveGameRules.GameModes.Values, mode =>
            Assert.True(mode.TimingProfile[Timings.NoticeDeathNote] - 3 >= 2, "The note must hang long enough to be read."));

        double When(Func<bool> seen) => r.Until(seen).Clock.Time - began;
    }

    [AvaloniaFact]
    public void Three_achievements_join_a_popup_that_shows_fewer()
    {
        var ids = Enumerable.Range(0, 400).Where(id => r.Services.AchievementService.GetAchievement(id) is { isShadowAchievement: false })
            .Except(r.Services.UserService.EarnedAchievements).Take(6).ToList();
        r.SeatWithoutTown().FirstDay();

        foreach (var batch in (List<int>[])[ids[..2], ids[2..]]) r.Hear(new EarnedAchievementsMessage { achievements = batch });

        Assert.Equal(5, r.All<AchievementGameContentItem>().Count());
        Assert.Single(r.Pass(6, 0.5).All<AchievementGameContentItem>());
    }
}
