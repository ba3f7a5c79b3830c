/*
 * Opens the program through OpenUnseen and shows a single test scene on a titled stage. Put does
 * both and hands back the Rehearsal, so a state can go on to act on its scene.
 */
namespace Hollowmere.Gallery;

/// <summary>One facility each, with buttons to try it and the log beside it.</summary>
public static class TestSceneStates
{
    public static void Tweens(Rehearsal r) => r.Put("Tweens", new TestTweenController());

    public static void StateMachine(Rehearsal r) => r.Put("State machines", new StateMachineTestController()).Click("SubmitButton");

    public static void Actors(Rehearsal r) => r.Put("Actors", new TestSceneController());

    public static void CustomGame(Rehearsal r) => r.Put("A custom game",
        new DebugCustomGameController(new(RoleIds.Doctor, [RoleIds.Sheriff, RoleIds.Jailor, RoleIds.Godfather, RoleIds.Jester])));

    public static void Dialog(Rehearsal r) => r.Put("The dialog", new TestController());

    public static void StartOrder(Rehearsal r) => r.Put("Start and hide", new TestStartDisableScript());

    public static void Movie(Rehearsal r) => r.Put("A movie", new LwfTestController("lwf/characters/Baker/TopIdle"));

    /// <summary>
    /// The scene is an argument and so is constructed before OpenUnseen runs; its constructor
    /// cannot count on an opened program.
    /// </summary>
    static Rehearsal Put(this Rehearsal r, string title, TestScene scene)
    {
        r.OpenUnseen().Show(new TestStage(title, scene));
        return r;
    }
}
