namespace Hollowmere.Gallery;

/// <summary>It can only be shown and closed, and only the developers' panel shows it.</summary>
public sealed partial class ChangePasswordPopupController : UIController
{
    public ChangePasswordPopupController()
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => Close();
    }
}
