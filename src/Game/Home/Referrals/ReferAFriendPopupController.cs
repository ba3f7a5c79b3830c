/*
 * Presents one referral award, all of it filled in by the constructor through Load. ItemFor
 * matches the award's type to a gift and looks that up in the shop; the text then names the item,
 * or the town points if there is none. Enter does the same as Escape.
 */
namespace Hollowmere.Game;

/// <summary>The town's thanks for a friend who has come: town points, and for some friends a keepsake.</summary>
public sealed partial class ReferAFriendPopupController : UIController
{
    public ReferAFriendPopupController(FriendReferralAward award)
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => Close();
        Load(award);
    }

    protected override void Start() => FocusSoon(CloseButton);

    protected override bool HandleEnter() => HandleEscape();

    void Load(FriendReferralAward award)
    {
        // Types 1 and 8 pass this check though no gift lists them: they show points without an
        // item.
        if (award.AwardType is < 1 or > 8)
        {
            Logger.LogWarning($"Unrecognized awardType: {award.AwardType}");
            Gifts.IsVisible = false;
            return;
        }
        var item = ItemFor(award.AwardType);
        TownPointAwardText.Text = $"{award.TownPointsAwarded}";
        UnlockedText.Text =
            l10n("GUI_RAFUNLOCKED", ("item", item?.Name ?? l10n("GUI_RAFTOWN_POINTS_AWARD", ("amount", award.TownPointsAwarded))));
        ItemContainer.IsVisible = item is not null;
        Preview.Show(item);
    }

    Shop.CommonItemData? ItemFor(int awardType)
    {
        // Null has two causes: a type without a gift, which is normal and goes unlogged, and a
        // gift that the shop lacks, which is logged. Load treats both alike.
        if (ReferralGift.All.FirstOrDefault(gift => gift.AwardTypes.Contains(awardType)) is not { } gift) return null;
        var item = Wares.Find(gift.Category, gift.Id);
        if (item is null) Logger.LogWarning($"The shop lacks the gift of a referral: {gift.Category} {gift.Id}");
        return item;
    }
}
