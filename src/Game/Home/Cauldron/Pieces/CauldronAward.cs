/*
 * Turns a product item into the texts and the one picture or movie that a prize display needs.
 * Describe looks the item up in the customizations and, for taunts, in the shop, and leaves the
 * wording of the quantity to GetQuantityText.
 */
namespace Hollowmere.Game;

/// <summary>What is said and shown of a prize. One that the catalogues do not know has no picture.</summary>
public static class CauldronAward
{
    const string TP_IMAGE_PATH = "Cauldron/TP.png", MP_IMAGE_PATH = "Cauldron/MP.png";

    /// <summary>
    /// An account without an entry for merit points counts as 1, which adds no note to the
    /// quantity.
    /// </summary>
    public static float MeritMultiplier =>
        Services.UserService.UserInfo.CurrencyMultiplier.GetValueOrDefault(CurrencyType.MeritPoints, 1);

    public sealed record PrizeData(
        int id, ItemType Type, string TitleLabel, string TypeLabel, string NameLabel, string QuantityLabel, int QuantityNum,
        string LWFPath, string Image);

    public static PrizeData Describe(ProductItem award)
    {
        var (words, id) = (Services.LocalizationService, award.Id);
        var thing = ItemKind.Find(award.Type)?.Customization is null ? null : Services.CustomizationService.Find(award.Type, id);
        // At most one of the two is filled, and the display takes an empty movie as the sign to
        // show the image. An undefined currency, or a taunt that the shop lacks, falls through to
        // the last case.
        var (movie, image) = award.Type switch
        {
            ItemType.Currency when Enum.IsDefined((CurrencyType)id) =>
                ("", id == (int)CurrencyType.TownPoints ? TP_IMAGE_PATH : MP_IMAGE_PATH),
            // Only the shop has a movie of what a taunt does.
            ItemType.Taunt when Wares.Find(Shop.CategoryType.Taunt, id) is { } taunt =>
                ($"{taunt.LWFName}/{taunt.PreviewLWFAnimation}", ""),
            _ => thing is { previewType: PreviewType.Lwf } ? (thing.PreviewFile, "") : ("", thing?.PreviewFile ?? ""),
        };
        return new(id, award.Type, words.GetLocalizedString($"GUI_CAULDRON_TITLE{Services.CauldronService.CurrentCauldron.CauldronType}"),
            words.GetProductItemTypeName(award), words.GetProductItemName(award), GetQuantityText(award), award.Quantity, movie, image);
    }

    /// <summary>
    /// Counted kinds are tested first: 3 of them read "x 3" and a single one reads nothing. Merit
    /// points name their multiplier only above 1; other awards show the bare number.
    /// </summary>
    static string GetQuantityText(ProductItem award) => award.Type switch
    {
        _ when ItemKind.Find(award.Type) is { IsCounted: true } => award.Quantity > 1 ? $"x {award.Quantity}" : "",
        ItemType.Currency when award.Id == (int)CurrencyType.MeritPoints && MeritMultiplier > 1 =>
            $"{award.Quantity} (x{Wares.Figures(MeritMultiplier)})",
        _ => $"{award.Quantity}",
    };
}
