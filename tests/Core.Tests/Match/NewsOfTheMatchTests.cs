using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public sealed class NewsOfTheMatchTests
{
    /// <summary>The local player sits at seat 0. Seats and roles travel plus one.</summary>
    [Theory]
    [InlineData(Mayor, "123 1", "", "0:Revealed")]
    [InlineData(Jailor, "116 3 2 2", "", "0:JailorKilledTown")]
    [InlineData(Sheriff, "19 11", "", "0:Blackmailed")]
    [InlineData(Sheriff, "19 11, 202 3, 93", "<Night>, Night 0", "")]
    [InlineData(Sheriff, "203", "", "0:RoleBlocked 0:RecentlyDueled")]
    [InlineData(Escort, "203", "", "0:RecentlyDueled")]
    [InlineData(Sheriff, "215 2, 215 3", "", "2:VIP")]
    [InlineData(Sheriff, "95 3 201 1", "PlayerDied #2", "2:Dead 2:Cleaned")]
    [InlineData(Trapper, "210 1, 210 2", "", "0:TrapReady")]
    [InlineData(Trapper, "210 2, 210 3", "", "")]
    [InlineData(Arsonist, "152 1 2, 152 1 3, 152 2 2, 152 9 3", "", "2:Doused")]
    [InlineData(Juggernaut, "212 3", "", "0:FullmoonAttack")]
    [InlineData(Juggernaut, "212 2", "", "")]
    [InlineData(Juggernaut, "180", "RoleChanged #0", "")]
    [InlineData(Amnesiac, "112 55 5", "RoleChanged #0", "4:GoalTarget")]
    [InlineData(Plaguebearer, "222 2, 211", "RoleChanged #0", "1:Infected")]
    [InlineData(Vampire, "181 1 1 2 2, 182 3 2, 183 2", "", "0:CanConvert 2:YoungestVampire")]
    [InlineData(Vampire, "181 1 1 2 2, 184 2", "", "")]
    [InlineData(Medusa, "213 1 2, 213 2 2 4", "", "3:Necronomicon")]
    public void Frames_raise_their_events_and_leave_their_tags(int role, string frames, string events, string tags)
    {
        using var rig = new GameServiceRig().Deal(role);
        foreach (var frame in frames.Split(", ")) rig.Client.Network.Hear(Frames.Bytes(frame));

        Assert.Equal(events, rig.TakeEvents());
        Assert.Equal(tags, string.Join(' ',
            from player in rig.Match.Players
            from tag in Enum.GetValues<PlayerTag>().Where(player.Tags.IsSet)
            select $"{player.Position}:{tag}"));
    }

    [Fact]
    public void The_log_tells_verdicts_deaths_and_winners()
    {
        using var rig = new GameServiceRig().Deal(Sheriff);
        List<string> lines = [];
        rig.Client.Around.Log.OnLine.Listen(line => lines.Add(line.Text));

        rig.Hear(
            new Server.StartDefenseTransitionMessage { Position = 6 },
            new Server.TrialGuiltyMessage { GuiltyVoteCount = 4, InnocentVoteCount = 1 },
            new Server.WhoDiedAndHowMessage { Position = 6, Role = Doctor, WasLynched = true },
            new Server.SomeoneHasWonMessage { WinningFaction = 2, WinningPositions = [6] });

        foreach (var news in (string[])["Oda is found guilty, by 4 votes", "Oda has been hanged.", "Group 2 has won: Oda"])
            Assert.Single(lines, line => line.Contains(news));
    }
}
