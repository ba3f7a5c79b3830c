namespace Hollowmere.Game;

/// <summary>On the large screen the menu of a match also says when a setting takes effect.</summary>
public sealed class BigBurgerMenuController(BurgerMenu handle) : BurgerMenuController(handle)
{
    protected override void SetupForScene()
    {
        base.SetupForScene();
        TakeEffectNotes.IsVisible = Application.CurrentScene == Scene.Game;
    }
}
