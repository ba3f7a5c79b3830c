namespace Hollowmere.Gallery;

/// <summary>Quick ways past what a rehearsal is not about.</summary>
public static class Shortcuts
{
    /// <summary>Starts the program, and leaves the stage empty for the scene that the next message calls.</summary>
    public static Rehearsal OpenUnseen(this Rehearsal r) => GlobalServiceLocator.IsReady ? r : Unseen(r, () => r.Open());

    /// <summary>The same, logged in.</summary>
    public static Rehearsal LogInUnseen(this Rehearsal r) => Unseen(r, () => r.LogIn());

    /// <summary>Presses a button by keyboard. A click has the whole window drawn several times.</summary>
    public static Rehearsal Push(this Rehearsal r, string name) =>
        r.Find<Button>(name).Focus() ? r.Press(Key.Enter) : throw new InvalidOperationException($"{name} does not take the keyboard.");

    // What is hidden is not laid out, and so asks for no pictures.
    static Rehearsal Unseen(Rehearsal r, Action passScenes)
    {
        var stage = r.Window.Theatre.Scenes;
        stage.IsVisible = false;
        passScenes();
        stage.Children.Clear();
        stage.IsVisible = true;
        return r;
    }
}
