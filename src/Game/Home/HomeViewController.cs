namespace Hollowmere.Game;

/// <summary>A view of the home scene. It fills the stage, is built when it is first shown, and stays until the scene ends.</summary>
public abstract class HomeViewController : UIController
{
    /// <summary>What must happen at every showing and hiding goes into an override.</summary>
    public virtual void SetActive(bool show) => IsVisible = show;
}
