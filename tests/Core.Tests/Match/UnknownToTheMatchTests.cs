using System.Text.RegularExpressions;
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core.Tests;

/// <summary>A seat, role or mode that the match does not know must never cost the player the connection.</summary>
public sealed class UnknownToTheMatchTests : IDisposable
{
    const int Unknown = 90;

    // Their numbers are passed on unread, are not read at all, or are judged by another service.
    static readonly string[] Unchecked =
    [
        "AfterGameScreenChatMessage.Position", "TauntResultMessage.Position", "VampireDiedMessage.DeadPosition", "PrivateMessage.Position2",
        "UserLeftDuringSelectionMessage.Position", "UserLeftGameMessage.Position", "AfterGameScreenDataMessage.GameMode",
    ];

    // These go on without the unknown part, and have tests of their own below.
    static readonly string[] Mended = ["PickNamesMessage.GameMode", "WhoDiedAndHowMessage.Role", "RoleAndPositionMessage.TargetPosition"];

    readonly GameServiceRig rig = new GameServiceRig().Deal(RoleIds.Mafioso);

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Every_message_that_names_one_is_logged_and_changes_nothing()
    {
        var cases =
            from type in BaseMessage.Classes.OfType<Type>().Distinct()
            where ((BaseMessage)Activator.CreateInstance(type)!).MessageType is >= MessageType.PickNames and var id && IsOfTheMatch(id)
            from field in type.GetFields()
            where (field.FieldType == typeof(int) || field.FieldType == typeof(int?))
                && Regex.IsMatch(field.Name, "Position|^Role(Id)?$|^GameMode$")
            where !Unchecked.Concat(Mended).Contains($"{type.Name}.{field.Name}")
            select (type, field);
        var before = Snapshot();

        Assert.NotEmpty(cases);
        Assert.All(cases, it =>
        {
            var message = (BaseMessage)Activator.CreateInstance(it.type)!;
            foreach (var number in it.type.GetFields().Where(field => field.FieldType == typeof(int) && !field.IsLiteral))
                number.SetValue(message, 1);
            it.field.SetValue(message, Unknown);
            typeof(GameServiceRig).GetMethod(nameof(rig.ListenFor))!.MakeGenericMethod(it.type).Invoke(rig, null);
            rig.Client.LogLines.Clear();
            Assert.Equal("", rig.Hear(message));
            Assert.Contains(rig.Client.LogLines, line => line.Level == LogLevel.Warning);
            Assert.Equal(before, Snapshot());
        });
    }

    [Fact]
    public void A_list_loses_only_its_unknown_entries()
    {
        Assert.Equal("CustomizationsReceived, <DayTransition>, DayTransition 1, <EndGame>, GameOver 1 [#3]", rig.Hear(
            new RoleListMessage { Roles = [Unknown, RoleIds.Doctor] },
            new OtherMafiaMessage { Positions = [Unknown, 1, 2], Roles = [RoleIds.Forger, Unknown, RoleIds.Framer] },
            new PetsChosenMessage { Pets = { [Unknown] = 1, [1] = 4 } },
            new StartDayTransitionMessage { DeadPositions = [Unknown, 5] },
            new SomeoneHasWonMessage { WinningFaction = 1, WinningPositions = [Unknown, 3] }));

        Assert.Equal(RoleIds.Doctor, Assert.Single(rig.Match.RoleList).Id);
        Assert.Equal(2, Assert.Single(rig.Match.FactionMembers).Position);
        Assert.Equal(7, rig.Match.Players.Count);
        Assert.Equal(4, rig.Match.Players[1].PetId);
        Assert.False(rig.Match.Players[5].IsAlive);
    }

    [Fact]
    public void An_unknown_mode_and_a_lynching_without_a_trial_leave_the_match_as_it_is()
    {
        var match = rig.Match;
        Assert.Equal($"InvalidGameMode {Unknown}", rig.Hear(new PickNamesMessage { GameMode = Unknown }, new LynchUserMessage()));
        Assert.Same(match, rig.Match);
    }

    [Fact]
    public void A_death_with_an_unknown_role_is_still_a_death()
    {
        Assert.Equal("PlayerDied #2", rig.Hear(new WhoDiedAndHowMessage { Position = 2, Role = Unknown }));
        Assert.Null(rig.Match.Players[2].CurrentRole);
        Assert.Equal(RoleIds.Hidden, rig.Match.Players[2].DeadRole!.Id);
    }

    [Fact]
    public void A_role_with_an_unknown_goal_is_still_dealt() => Assert.Null(rig.Deal(RoleIds.Executioner, goal: Unknown).Me.GoalTarget);

    static bool IsOfTheMatch(MessageType id) => (int)id is <= 186 or (>= 197 and <= 216) or (>= 220 and <= 223) or 225 or 239;

    string Snapshot() => $"{rig.Match.CurrentPhase} {rig.Match.TrialPosition} {rig.Match.FactionMembers.Count} " + string.Join(" | ",
        rig.Match.Players.Select(player => $"{player.Name} {player.CurrentRole} {player.VoteCount} {player.AbilitiesRemaining} " +
            string.Join(' ', Enum.GetValues<PlayerTag>().Where(player.Tags.IsSet))));
}
