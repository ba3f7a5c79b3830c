using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>News that must reach more than the one whom it concerns.</summary>
public class NewsTests
{
    [Fact]
    public void The_dead_of_the_Mafia_hear_of_a_promotion()
    {
        using var rig = MatchRig.Cast([Godfather, Mafioso, Sheriff, Doctor, Lookout]);

        rig.Hang(rig[0]);
        rig.Until<Server.StartNightMessage>();

        Assert.Equal(Godfather, rig[0].State.Players[rig[1].Position].CurrentRole!.Id);
    }

    [Fact]
    public void Whoever_is_hanged_with_the_book_sees_it_pass_on()
    {
        using var rig = MatchRig.Cast([VethraLeader, Medusa, Sheriff, Doctor, Lookout, Mayor]);
        rig.Until<Server.VethraGotNecronomiconMessage>(rig[1]);

        rig.Hang(rig[0]);
        rig.Until<Server.VethraGotNecronomiconMessage>(rig[1]);

        var keeper = Assert.Single(rig[0].State.Players, player => player.Tags.IsSet(PlayerTag.Necronomicon));
        Assert.Equal(rig[1].Position, keeper.Position);
    }

    [Theory, InlineData("", "The master"), InlineData("The servant", "The servant")]
    public void A_henchman_without_a_card_of_his_own_leaves_the_ringleaders(string his, string found)
    {
        using var rig = MatchRig.Cast([Godfather, Mafioso, Sheriff, Doctor, Lookout]);
        rig[0].Do(new Client.SendDeathNoteMessage("The master"));
        rig[1].Do(new Client.SendDeathNoteMessage(his));
        rig.Until<Server.StartNightMessage>();
        rig[0].Game.SetNightTarget(rig[2].Position);

        Assert.Equal(found, rig.Until<Server.DeathNoteMessage>().DeathNote);
    }

    [Fact]
    public void A_hanged_fool_who_has_gone_home_haunts_somebody_all_the_same()
    {
        using var rig = MatchRig.Cast([Jester, Sheriff, Doctor, Lookout, Godfather]);
        rig.Hang(rig[0]);
        rig.Match.Leave(rig[0]);

        Assert.Equal([KillerIds.Jester], rig.Until<Server.WhoDiedAndHowMessage>().How);
    }

    [Fact]
    public void A_corpse_that_one_has_raised_is_offered_to_no_other()
    {
        using var rig = MatchRig.Cast([Sheriff, Retributionist, Necromancer, Doctor, Lookout]);
        rig.Hang(rig[0]);
        rig.Until<Server.StartNightMessage>();
        Assert.True(IsOffered());

        rig[1].Game.TargetPosition(1, rig[0].Position);
        rig[1].Game.TargetPosition(2, rig[3].Position);
        rig.Until<Server.StartNightMessage>();

        Assert.False(IsOffered());

        bool IsOffered() => rig[2].State.Me!.CanTarget(rig[2].State, rig[2].State.Players[rig[0].Position]);
    }

    [Theory]
    [InlineData(true, EndGamePartyMemberStatus.Left)]
    [InlineData(false, EndGamePartyMemberStatus.Disconnected)]
    public void A_bot_that_quits_is_marked_found_dead_and_listed_as_it_went(bool isOnPurpose, EndGamePartyMemberStatus status)
    {
        var eve = new Guest();
        using var rig = new MatchRig(GameModeIds.Classic, seed: 2, eve);
        rig.Until<Server.StartFirstDayMessage>();
        var bot = eve.State.Players.First(player => player != eve.State.Me);

        Assert.True(rig.Match.SendBotAway(bot.Position, isOnPurpose));
        Assert.False(bot.IsConnected);
        rig.Until<Server.AfterGameScreenUserInfoMessage>();

        Assert.Contains(KillerIds.LeftTown, bot.DeathInfo!.How);
        Assert.Equal(status, eve.Game.ActiveEndGameData.GetPlayerInfo(bot.Position)!.UserStatus);
    }
}
