namespace Hollowmere.Game;

/// <summary>The round button that opens the menu. A scene only gives it its place.</summary>
public sealed partial class BurgerMenu : UIController
{
    public BurgerMenu()
    {
        InitializeComponent();
        MenuButton.Click += (_, _) => ShowPopup(new MenuPopupController(this));
    }
}
