namespace Hollowmere.Game;

/// <summary>Steam has vouched for somebody whom the town does not know: a new account, or a link with an old one?</summary>
public sealed partial class NotLinkedController : UIController
{
    public NotLinkedController() => InitializeComponent();

    protected override void Start() => FocusSoon(RegisterButton);
}
