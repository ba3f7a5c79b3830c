using Hollowmere.Protocol.Server;

namespace Hollowmere.Core.Tests;

public sealed class PlayerActionTests : IDisposable
{
    readonly GameServiceRig rig = new GameServiceRig().Deal(RoleIds.Jailor);

    IGameService Game => rig.Game;

    /// <summary>Each frame in decimal, without its closing zero. Seats travel plus one.</summary>
    IEnumerable<string> Sent => rig.Client.Sent.Select(message => string.Join(' ', message.Serialize(TestKey.Public)[..^1]));

    public void Dispose() => rig.Dispose();

    [Fact]
    public void A_new_main_target_withdraws_both_slots_but_a_new_second_one_only_replaces()
    {
        rig.Hear(new StartNightMessage());
        Game.TargetPosition(1, 3);
        Game.TargetPosition(2, 5);
        Game.TargetPosition(2, 6);
        Game.TargetPosition(1, 4);

        Assert.Equal(["11 4", "12 6", "12 7", "11 30", "12 30", "11 5"], Sent);
        Assert.Equal([rig.Match.Players[4]], rig.Me.AbilityTargets);
    }

    [Fact]
    public void By_day_the_main_target_is_a_day_target_and_a_menu_can_keep_it_quiet()
    {
        Game.CancelTarget(1);
        Game.TargetPosition(1, 3, preventServerTargetNotification: true);
        Game.TargetPosition(1, 4);
        Game.CancelTarget(1);

        Assert.Equal(["16 5", "16 30"], Sent);
        Assert.Empty(rig.Me.AbilityTargets);
    }

    [Fact]
    public void A_vote_is_withdrawn_once_and_a_note_is_sent_once()
    {
        Game.VoteForPlayer(2);
        Game.CancelVoteForPlayer();
        Game.CancelVoteForPlayer();
        Game.SetMurderNote("2");
        Game.SetMurderNote("2");

        Assert.Equal(["10 3", "10 3", "83 3"], Sent);
    }

    [Fact]
    public void A_report_is_remembered_by_seat_and_by_account()
    {
        Game.ReportPlayer(new() { Position = 2, AccountName = "Bram ", Reason = 1 });

        Assert.True(Game.IsPlayerAlreadyReported(2) && Game.IsPlayerAlreadyReported(" BRAM"));
        Assert.False(Game.IsPlayerAlreadyReported(3) || Game.IsPlayerAlreadyReported("Oda"));
    }
}
