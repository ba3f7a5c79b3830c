using System.Text;

namespace Hollowmere.Core.Tests;

public class RecordedMatchTests
{
    /// <summary>Each frame as the server sends it, in decimal bytes and text, and the events that it must raise.</summary>
    static readonly (object[] Frame, string Events)[] Recording =
    [
        ([90, 6, 2], "GameStarted 1"),
        ([168, 1, 3], ""),
        ([153, 1, 4, 5, 2], ""),
        ([150, 5, 3], ""),
        ([165, 2, 6], "CustomizationsReceived"),
        ([175, "23,22,4*9,15,1"], ""),
        ([109, 4, 1, "Wilma"], ""),
        ([157, 5], ""),
        ([91, 2, "Bram"], ""),
        ([131, 3], ""),
        ([92, 24, 1], "<RoleInfo>, RoleInfo"),
        ([108, 24, 22, 10], ""),
        ([110, 2, 22], ""),
        ([151], "<FirstDayTransition>, FirstDayTransition"),
        ([114], "<FirstDay>, FirstDay"),
        ([145], "AbilityTargetsChanged [], <NightTransition>, NightTransition 1"),
        ([93], "<Night>, Night 1"),
        ([115], ""),
        ([94], "AbilityTargetsChanged [], <Day>, Day 2"),
        ([146, 2], "<DayTransition>, DayTransition 2"),
        ([95, 2, 202, 1, 26], "PlayerDied #1"),
        ([130, 2, 2, "Avenge me"], ""),
        ([148, 2, 2, "Sorry"], ""),
        ([136], "RoleChanged #0"),
        ([96], "<Discussion>, Discussion"),
        ([123, 4], ""),
        ([97, 30], "<Voting>, Voting 30"),
        ([103, 4, 3, 3], ""),
        ([98, 3], "<DefenseTransition>, DefenseTransition"),
        ([155], "<Defense>, StartDefense"),
        ([99], "<Judgement>, StartJudgement"),
        ([117, 4], ""),
        ([120, 4, 2], ""),
        ([101, 2, 4], ""),
        ([97, 12], "<Voting>, Voting 12"),
        ([103, 1, 3, 1], ""),
        ([104, 1, 3, 1], ""),
        ([98, 4], "<DefenseTransition>, DefenseTransition"),
        ([100, 3, 1], "<LastWords>"),
        ([147], "PlayerLynched #3"),
        ([95, 4, 7, 2], "PlayerDied #3"),
        ([135, 2, 1, 2], "<EndGame>, GameOver 2 [#0 #1]"),
    ];

    [Fact]
    public void A_whole_match_raises_its_events_in_order_and_leaves_its_story_in_the_state()
    {
        using var rig = new GameServiceRig();
        foreach (var (frame, events) in Recording)
        {
            rig.Client.Network.Hear([.. frame.SelectMany(part => part is string text ? Encoding.UTF8.GetBytes(text) : [(byte)(int)part])]);
            Assert.Equal($"{frame[0]}: {events}", $"{frame[0]}: {rig.TakeEvents()}");
        }

        var (me, partner, mayor, leaver) = (rig.Me, rig.Match.Players[1], rig.Match.Players[3], rig.Match.Players[4]);
        Assert.Equal(ServiceRig.Start.AddSeconds(20), rig.Game.PickNamesEndTime);
        Assert.Equal(("Wilma", 3, DeathAnimation.Rock, UserSelections.NO_PET, 2),
            (me.Name, me.CharacterId, me.DeathAnimation, me.PetId, me.AbilitiesRemaining));
        Assert.Equal((RoleIds.Godfather, DefenseType.Basic), (me.CurrentRole!.Id, me.DefenseType));
        Assert.False(me.Tags.IsSet(PlayerTag.RoleBlocked));
        Assert.Equal([partner], rig.Match.FactionMembers);
        Assert.Equal(RoleIds.Godfather, partner.CurrentRole!.Id);
        Assert.Equal(RoleIds.Stoned, partner.DeadRole!.Id);
        Assert.False(partner.IsRoleKnown);
        Assert.Equal([KillerIds.Medusa], partner.DeathInfo!.How);
        Assert.Equal(("Avenge me", "Sorry"), (partner.LastWill, partner.DeathNote));
        Assert.Equal(0, partner.DeathOrder);
        Assert.Equal(1, partner.DeathDate);
        Assert.Equal(Player.DiedByNight, partner.DeathPhase);
        Assert.Equal(1, mayor.DeathOrder);
        Assert.Equal(2, mayor.DeathDate);
        Assert.Equal(Player.DiedByDay, mayor.DeathPhase);
        Assert.False(leaver.IsConnected);
        Assert.DoesNotContain(rig.Client.LogLines, line => line.Level != LogLevel.Log);
    }
}
