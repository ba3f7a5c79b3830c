using System.Xml.Linq;
using static Hollowmere.Protocol.ProductPurchaseResult;

namespace Hollowmere.Core;

/// <summary>The place of a kind's choice among all that the player wears.</summary>
public delegate ref int SelectionsField(UserSelections selections);

/// <summary>
/// A kind of thing that can be bought or owned. All that differs between the kinds stands in the rows of <see cref="All"/>:
/// catalogues, inventory, shop, wardrobe, cauldron and practice town read it there.
/// </summary>
public sealed partial class ItemKind(ItemType type)
{
    public ItemType Type { get; } = type;

    /// <summary>Where the shop sells it; Undefined if it is not for sale.</summary>
    public Shop.CategoryType Shelf { get; init; }

    public bool IsSold => Shelf != Shop.CategoryType.Undefined;

    /// <summary>Its list in Shop.xml, and the elements in it.</summary>
    public string ShopList { get; init; } = $"Shop{type}s";
    public string ShopElement { get; init; } = $"{type}";

    /// <summary>What the result of a purchase calls it.</summary>
    public ResultCategory ResultCategory { get; init; } = ResultCategory.Item;

    /// <summary>The movies that show a ware on its tile and in the purchase panel; null if it has <see cref="Pictures"/>.</summary>
    public Func<XElement, (string OnTile, string InPanel)>? Movies { get; init; }

    /// <summary>The elements that name a ware's pictures.</summary>
    public IReadOnlyList<string> Pictures { get; init; } = [];

    /// <summary>Reads an item of the customization catalogue. Null for what has no look there.</summary>
    public Func<ItemKind, XElement, ICustomizationData>? Customization { get; init; }

    /// <summary>Null for what is used at once, such as money.</summary>
    public OwnedList? Owned { get; init; }

    /// <summary>Used up one by one, so that more than one can be owned.</summary>
    public bool IsCounted => Owned is { IsCounted: true };

    /// <summary>Null for what is not worn. The rest has a drawer in the wardrobe.</summary>
    public SelectionsField? Choice { get; init; }

    /// <summary>Its catalogue has an item that stands for "any of mine", or for "none".</summary>
    public bool HasRandom { get; init; }
    public bool HasNone { get; init; }

    /// <summary>The moderators' command that gives one away.</summary>
    public int? GrantCommand { get; init; }

    /// <summary>The text on its drawer.</summary>
    public string Heading { get; init; } = "";

    public static ItemKind Of(ItemType type) => Find(type) ?? throw new ArgumentException($"{nameof(ItemKind)} has no row for {type}.");

    /// <summary>Null for a type that is unknown here, which a server may send.</summary>
    public static ItemKind? Find(ItemType type) => All.FirstOrDefault(kind => kind.Type == type);
}
