/*
 * Shows a preview of each gift in ReferralGift.All, looked up among the shop's wares, and leads on
 * to further information through an action that the caller supplies.
 */
namespace Hollowmere.Game;

/// <summary>Tells a player who has been given more invitations what they are good for.</summary>
public sealed partial class FriendReferralExplainerPopupController : UIController
{
    public FriendReferralExplainerPopupController(Action showMoreInfo)
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => Close();
        MoreInfoButton.Click += (_, _) =>
        {
            // Closes before the action runs, so that this popup does not linger beside whatever
            // the action opens.
            Close();
            showMoreInfo();
        };
        foreach (var gift in ReferralGift.All)
        {
            var preview = new WarePreview { Width = 130, Height = 140 };
            preview.Show(Wares.Find(gift.Category, gift.Id));
            Gifts.Children.Add(preview);
        }
    }

    protected override void Start() => FocusSoon(MoreInfoButton);
}
