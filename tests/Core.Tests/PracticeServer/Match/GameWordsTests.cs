using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>Many players tell the town word for word what the game told them. No innocent may be hanged for that.</summary>
public class GameWordsTests
{
    /// <summary>The only sentences that speak against somebody, besides those that name an evil role.</summary>
    static readonly Dictionary<string, string> Accusations = new()
    {
        [$"GAME_{(int)Notice.Suspicious}"] = "Silas Proof",
        [$"GAME_{(int)Notice.TargetTooStrong}"] = "Silas Proof",
        [$"GAME_SPY_RESULT_{(int)Notice.AttackShruggedOff}"] = "Silas Proof",
        ["GUI_ROLE_51_NOTIFICATION"] = "Mabel Proof",
        ["GUI_VAMPIRE_VISITED_MESSAGE2"] = "Mabel Proof",
        ["GUI_TRAITOR_PLAYER"] = "Mabel Proof",
        ["GUI_ROLE_49_FEEDBACK1"] = "Silas Suspicion, Mabel Suspicion, Obed Suspicion",
    };

    [Theory]
    [InlineData("en", "I am the Constable. ", "Your", "My")]
    [InlineData("de", "Ich bin Wachtmeister. ", "Dein", "Mein")]
    public void Whoever_repeats_a_finding_accuses_only_whom_it_accuses(string language, string claim, string your, string my)
    {
        using var rig = MatchRig.Cast([Sheriff, Doctor, Lookout, Medium], setup => setup with { BotLines = BotLines.Load(language) });
        var village = rig.Match.Village;
        foreach (var (seat, name) in village.Seats.Zip(["Eve", "Silas Weir", "Mabel Thatcher", "Obed Finch"])) seat.Name = name;
        var words = StringTable.Read(ContentFolder.Find().Read($"XMLData/StringTable.{language}.xml")!);
        var evilRoles = village.Rules.Roles.Values.Where(role => Sides.Of(role).IsEvil()).ToLookup(role => $"GAME_{(int)role.TrueRole}");

        foreach (var key in words.Styles.Where(entry => entry.Value == "notice").Select(entry => entry.Key))
        {
            var finding = words.Texts[key].Replace("%target%", " Silas Weir").Replace("%name%", "Mabel Thatcher")
                .Replace("%name1%", "Silas Weir").Replace("%name2%", "Mabel Thatcher").Replace("%name3%", "Obed Finch");
            var meaning = evilRoles.Contains(key) ? "Silas Proof" : Accusations.GetValueOrDefault(key, "");
            foreach (var line in new[] { claim + finding, claim + finding.Replace(your, my) })
            {
                var remarks = Understanding.Of(line, village.Seats[0], village);
                var accused = remarks.Where(remark => remark is { Gist: Gist.Suspicion or Gist.Proof, About: not null })
                    .Select(remark => $"{BotSpeech.CallName(remark.About!).Split(' ')[0]} {remark.Gist}");
                Assert.Equal($"{key} {line}: {meaning}", $"{key} {line}: {string.Join(", ", accused)}");
                Assert.All(remarks, remark => Assert.Equal(Sheriff, remark.Claim));
            }
        }
    }
}
