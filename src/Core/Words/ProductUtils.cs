/*
 * Builds string table keys from a product's numeric type and its id, as "ITEM_3_12" for type 3 and
 * id 12, and looks them up.
 */
namespace Hollowmere.Core;

/// <summary>What wares and their kinds are called.</summary>
public static class ProductUtils
{
    public static string GetProductItemName(this ILocalizationService words, ProductItem product) =>
        words.GetLocalizedString($"ITEM_{product.Type:D}_{product.Id}");

    public static string GetProductItemTypeName(this ILocalizationService words, ProductItem product) =>
        words.GetLocalizedString($"GUI_PRODUCT_TYPE_NAME_{product.Type:D}");
}
