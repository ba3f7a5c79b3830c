using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The records of Shop.xml.</summary>
public static partial class Shop
{
    public enum CategoryType
    {
        Undefined, Character, House, Background, Pet, Pack, TownPoints, Scroll, LobbyIcon, DeathAnimation, Account, Taunt, Potion,
        RedeemCode, DailyDeal,
    }

    /// <summary>The account item that pays for a new name.</summary>
    public const int NAME_CHANGE_ID = 0;

    public enum PromotionType { None, ReferAFriend }

    /// <summary>How a movie is fitted into its place.</summary>
    public enum FitBehavior { None, Fit, FitX, FitY, Fill, Stretch, Center }

    public sealed class Category(XElement category)
    {
        public CategoryType Type { get; } = (CategoryType)((int?)category.Attribute("type") ?? 0);
        public string Name { get; } = category.TextOf("Name");
        public int Columns { get; } = (int?)category.Attribute("columns") is > 0 and int columns ? columns : 5;
        public int Rows { get; } = (int?)category.Attribute("rows") is > 0 and int rows ? rows : 2;

        /// <summary>Its items stand in the order of their <see cref="CommonItemData.ManualSortId"/>.</summary>
        public bool ManualSort { get; } = category.BoolOf("ManualSort");

        public int MaxQuantity { get; } = category.IntOf("MaxQuantity");
        public float ItemScale { get; } = category.FloatOf("ItemScale", otherwise: 1);

        /// <summary>How a ware's movie fits its tile.</summary>
        public FitBehavior PreviewFitBehavior { get; } = (FitBehavior)category.IntOf("PreviewFitBehavior");

        /// <summary>How a ware's movie fits the purchase panel.</summary>
        public FitBehavior FitBehavior { get; } = (FitBehavior)category.IntOf("FitBehavior");
    }
}
