/*
 * Exercises the workshop tools and the state machine. The Avalonia tests open a rehearsal, bring
 * it to a state by a prepared scene or by the workshop's own tabs, and then read services,
 * controls or log lines. The last test needs no window: it steps its own Clock and calls the
 * StateMachine directly.
 */
namespace Hollowmere.Gallery.Tests;

public class WorkshopTests
{
    [AvaloniaFact]
    public void Design_mode_reaches_home_in_its_own_clothes_until_the_server_sends_others()
    {
        using var r = new Rehearsal().WithoutScenery();
        WorkshopStates.DesignModeInAParty(r);
        var (user, design) = (r.Settle().Services.UserService, DesignModeUserAttributes.Load());

        Assert.True(r.Services.FriendService.InParty);
        Assert.Equal((design.selectedCharacter, design.selectedHouse), (user.Selections.character, user.RemoteSelections.house));
        Assert.Equal(design.petsOwned, user.Inventory[ItemType.Pet].Keys);
        // The server's list replaces the design's pets and is not added to them, so only pet 1 is
        // left. Characters, for which no message came, keep the design's stock.
        r.Hear(new Server.PurchasedPetsMessage { pets = [1] });
        Assert.Equal([1], user.Inventory[ItemType.Pet].Keys);
        Assert.Equal(design.charactersOwned, user.Inventory[ItemType.Character].Keys);
    }

    [AvaloniaFact]
    public void The_server_view_mirrors_the_lobby_of_the_moment_and_a_chat_leaves_it_the_keyboard()
    {
        using var r = new Rehearsal().WithoutScenery().OpenWorkshop().LogIn().TurnTo("ServerTab");
        // The second lobby must drop Oda from the first. Of Bram, Lene and Jost at places 0, 1 and
        // 2, the departure from place 1 then removes Lene.
        r.Hear(Lobby(), Joins("Oda", 0)).Hear(Lobby(), Joins("Bram", 0), Joins("Lene", 1), Joins("Jost", 2));
        r.Hear(new Server.UserLeftGameMessage { Position = 1, ShouldRemoveFromLobby = true }).UntilScene(Scene.Lobby);

        Assert.Equal(["Bram", "Jost"], r.Find<ListBox>().Items);
        // The second part is typed without naming a box, so "Greta" comes out only if the focus
        // stayed in the input while the view settled.
        Assert.Equal("Greta", r.Type("UsernameInput", "Gre").Settle().Type("ta").Find<TextBox>("UsernameInput").Text);

        static Server.CreateLobbyMessage Lobby() => new() { GameModeId = GameModeIds.Classic };
        static Server.UserJoinedGameMessage Joins(string name, int place) => new() { Username = name, LobbyPosition = place };
    }

    [AvaloniaFact]
    public void The_tools_start_anew_with_a_reload()
    {
        using var r = new Rehearsal().WithoutScenery().OpenWorkshop();
        ApplicationRoot.ApplicationContext.Reload();
        // OpenWorkshop is not called again; finding the tab shows that the tools came back with
        // the reload.
        r.Pass(0.1).UntilScene(Scene.Login).LogIn().TurnTo("ServerTab");
        Assert.True(r.Sees("Maren"));
    }

    [AvaloniaTheory]
    [InlineData(0.05, "State1 exit,State2 enter: 3,State2 exit,State1 enter,State1 exit,State2 enter: 2,State2 exit,State1 enter,"
        + "State1 exit,State2 enter: 1,State2 exit,State1 enter,State1 exit,State2 enter: 0,Stopping machine.,State2 exit")]
    [InlineData(9, "Interrupt received. Shutting down the machine.,State1 exit,Stopping machine.")]
    public void A_state_machine_takes_four_turns_unless_the_frames_stall(double frameSeconds, string story)
    {
        using var r = new Rehearsal().WithoutScenery();
        TestSceneStates.StateMachine(r);
        // Eighteen seconds make 360 frames of 0.05 or just two of 9. Splitting at the prefix gives
        // two parts only for the machine's own lines, and the second part is the message.
        var told = r.Pass(18, frameSeconds).Lines.Select(line => line.Text.Split("[StateMachineTest] ")).Where(parts => parts.Length == 2);
        Assert.Equal($"Initializing state machine,State1 enter,{story}", string.Join(',', told.Select(parts => parts[1])));
    }

    [Fact]
    public void A_state_machine_counts_from_its_start_through_all_states()
    {
        var clock = new Clock();
        List<string> story = [];
        var second = new State { onEnter = () => story.Add("enter"), onExit = () => story.Add("exit") };
        // Assigned after construction because the state returns itself, which must not cause
        // another exit and enter.
        second.onAdvance = time =>
        {
            story.Add($"{time}");
            return second;
        };
        var machine = new StateMachine(clock);
        // These seven seconds pass before the start and must not count. Of the time after it, 1 +
        // 0.5 seconds reach onAdvance as 1500, although the state was entered only after the first
        // second.
        clock.Step(7);
        machine.Start(new State { onInterrupt = word => word is "go" ? second : null });
        clock.Step(1);
        // The handler answers null to this word, so the machine stays where it is; only "go" leads
        // to the second state.
        machine.SendInterrupt("stay");
        machine.SendInterrupt("go");
        clock.Step(0.5);
        machine.Advance();
        machine.Stop();
        machine.Advance();
        Assert.Equal(["enter", "1500", "exit"], story);
    }
}
