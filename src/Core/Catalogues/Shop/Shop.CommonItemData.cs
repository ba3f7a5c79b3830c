using System.Xml.Linq;

namespace Hollowmere.Core;

public static partial class Shop
{
    /// <summary>One thing for sale. A price of 0 means that it is not sold for that currency.</summary>
    public sealed class CommonItemData(XElement item, ItemKind kind)
    {
        public ItemKind Kind { get; } = kind;
        public CategoryType ItemCategoryType => Kind.Shelf;

        /// <summary>Unique within the category; the inventory and the customization catalogue use the same.</summary>
        public int id { get; } = item.IntOf("id");

        public string Name { get; } = item.TextOf("Name");
        public int ManualSortId { get; } = item.IntOf("ManualSortId");

        /// <summary>The price in merit points.</summary>
        public int FreeCurrency { get; } = item.IntOf("FreeCurrency");
        public string FreeProductId { get; } = item.TextOf("FreeProductId");

        /// <summary>The price in town points.</summary>
        public int PaidCurrency { get; } = item.IntOf("PaidCurrency");
        public string PaidProductId { get; } = item.TextOf("PaidProductId");

        public float USD { get; } = item.FloatOf("USD");
        public string USDProductId { get; } = item.TextOf("USDProductId");

        public bool IsReferAFriend { get; } = item.BoolOf("IsReferAFriend");
        public int ReferralsNeeded { get; } = item.IntOf("ReferralsNeeded");

        /// <summary>Sold only as a part of the pack <see cref="PackId"/>.</summary>
        public bool IsPack { get; } = item.BoolOf("IsPack");
        public int PackId { get; } = item.IntOf("PackId");

        public bool IsConsumable { get; } = item.BoolOf("Consumable");

        /// <summary>The town points that a purse holds.</summary>
        public int PaidCurrencyValue { get; } = item.IntOf("PaidCurrencyValue");

        public bool AvailableOnSteam { get; } = item.BoolOf("AvailableOnSteam");

        /// <summary>A <see cref="PromotionType"/>, or a higher number for what the shop does not list.</summary>
        public int PromotionalItemType { get; } = item.IntOf("PromotionalItemType");

        /// <summary>The folder of its movies, and which of them plays on the tile and in the purchase panel.</summary>
        public string LWFName { get; init; } = "";
        public string PreviewLWFName => LWFName;
        public string PreviewLWFAnimation { get; init; } = "";
        public string LWFAnimation { get; init; } = "";
        public FitBehavior PreviewFitBehavior { get; init; }
        public FitBehavior FitBehavior { get; init; }

        /// <summary>The pictures of the ware. If there are two, the first shows it by day, the second by night.</summary>
        public List<string> Images { get; init; } = [];

        /// <summary>The "Assets" element of an item whose face is a little page.</summary>
        public XElement? XMLAssetList { get; } = item.Element("XmlAssetList")?.Element("Assets");
        public bool ApplyXmlSizeAndPositioning { get; } = item.BoolOf("ApplyXmlSizeAndPositioning", otherwise: true);
        public bool IsHorizontalLayout { get; } = item.BoolOf("IsHorizontalLayout");

        /// <summary>The price of one, and the product to order. Null if it is not sold for that currency.</summary>
        public (float Price, string ProductId)? OfferIn(CurrencyType currency)
        {
            (float Price, string ProductId) offer = currency switch
            {
                CurrencyType.MeritPoints => (FreeCurrency, FreeProductId),
                CurrencyType.TownPoints => (PaidCurrency, PaidProductId),
                _ => (USD, USDProductId),
            };
            return offer is { Price: > 0, ProductId: not "" } ? offer : null;
        }

        /// <summary>Which purse the order of a product empties. One that is not for points is paid at the store.</summary>
        public CurrencyType CurrencyOf(string productId) =>
            productId == FreeProductId ? CurrencyType.MeritPoints : productId == PaidProductId ? CurrencyType.TownPoints : CurrencyType.USD;
    }
}
