using static Hollowmere.Protocol.RoleIds;
using Phase = Hollowmere.Core.GameState.Phase;

namespace Hollowmere.Core.Tests;

/// <summary>What honest bots tell the town and write in their wills must have happened.</summary>
public class HonestFindingsTests
{
    /// <summary>A town in which nobody falsifies a finding, but somebody sends others astray.</summary>
    static readonly int[] Town =
    [
        Sheriff, Sheriff, Investigator, Investigator, Lookout, Lookout, Tracker, Doctor, Jailor, Witch, Godfather, Mafioso, Consigliere,
        SerialKiller,
    ];

    [Theory]
    [InlineData(Escort)]
    [InlineData(Transporter)]
    public void An_honest_finding_is_true(int guest)
    {
        var findings = 0;
        for (var seed = 1; seed <= 12; seed++)
        {
            using var rig = new MatchRig(MatchRig.SetupOf(GameModeIds.VethraCustom) with { RoleList = [.. Town, guest] }, seed);
            var village = rig.Match.Village;
            rig.Clock.PassUntil(() => village.Phase == Phase.FirstDay, 200, 0.25, "the first day");
            foreach (var seat in village.Seats.Where(seat => seat.Side == Side.Town))
            {
                // It hears what the bot in that seat hears.
                var found = new BotFindings(village, seat, new(village, seat, new(village)));
                seat.OnTold.Listen(message =>
                {
                    if (village.Phase == Phase.Night) found.Note(message);
                }, CancellationToken.None);
                village.OnPhase.Listen(() =>
                {
                    if (village.Phase != Phase.DayTransition) return;
                    found.Review();
                    var news = found.Entries.Select(entry => entry.Finding).Where(finding => finding.About is not null).ToList();
                    Assert.All(news, finding => Assert.True(IsTrue(village, seat, finding), $"Match {seed}: {seat.Name} says {finding}"));
                    findings += news.Count;
                    found.Forget();
                }, CancellationToken.None);
            }
            rig.Clock.PassUntil(() => rig.Match.Winner is not null, 3600, 0.25, "the end");
        }
        Assert.True(findings > 100, "Hardly anything was found.");
    }

    static bool IsTrue(Village village, Seat self, Remark finding)
    {
        var (about, isSwapped) = (finding.About!, village.Seats.Any(seat => seat.Tonight.Notices.Contains(Notice.Swapped)));
        return finding.Topic switch
        {
            "did.visit" => !self.Tonight.IsControlled && about == (self.Tonight.Second ?? self.Tonight.Target),
            "did.jail" or "saw.jailed" => about.Tonight.Jailor is not null,
            _ when isSwapped => true,
            "saw.suspicious" => about.Side.IsEvil(),
            "saw.innocent" => about.Side != Side.Mafia || about.Is(Godfather),
            "saw.clue" or "saw.liar" => finding.What.Contains(village.Setup.BotLines.RoleName(about.Role.Id)),
            // A Henchman may go where the Ringleader sends him.
            "saw.call" or "saw.at-the-body" => about.Tonight.IsControlled || about.Is(Mafioso)
                || IsCalled(about.Tonight.Target, finding.What) || IsCalled(about.Tonight.Second, finding.What),
            _ => true,
        };

        static bool IsCalled(Seat? host, string name) => host is not null && BotSpeech.CallName(host) == name;
    }
}
