namespace Hollowmere.Game;

/// <summary>
/// A view of the home scene. It fills the stage under the header, and is built when it is first shown. Each showing has a lifetime
/// of its own and begins with <c>Start()</c>; a view that was left listens to nothing and holds no pictures.
/// </summary>
public abstract class HomeViewController : UIController;
