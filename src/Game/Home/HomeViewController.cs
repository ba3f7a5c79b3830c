using Avalonia.LogicalTree;

namespace Hollowmere.Game;

/// <summary>
/// A view of the home scene. It fills the stage under the header, and is built when it is first shown. Each showing has a lifetime
/// of its own and begins with <c>Start()</c>; a view that was left listens to nothing and holds no pictures.
/// </summary>
public abstract class HomeViewController : UIController
{
    /// <summary>The scene that this view belongs to, for whatever outlives a view. It is known from the first showing on.</summary>
    protected HomeSceneController Scene => field ??= this.FindLogicalAncestorOfType<HomeSceneController>()
        ?? throw new InvalidOperationException($"{GetType().Name} has not been shown yet, so it has no scene.");
}
