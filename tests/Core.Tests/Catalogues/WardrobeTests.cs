/*
 * Checks the shop, the cosmetics and the themes against the XML that is really served, so a change
 * to the content can break these tests as well as a change to the code. The constructor loads the
 * customization catalogue once for each test; shop documents are read where they are needed and
 * may be altered before loading. Two services keep state between calls, the wardrobe its last
 * previewed character and the themes a running blend, so the order of calls matters there.
 */
using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

/// <summary>The shop, the cosmetics and the themes, as they are served.</summary>
public sealed class WardrobeTests : IDisposable
{
    readonly ServiceRig rig = new();
    readonly ICustomizationService wardrobe;

    public WardrobeTests()
    {
        wardrobe = rig.Services.CustomizationService;
        wardrobe.Load(Served("Customization"));
    }

    public void Dispose() => rig.Dispose();

    static XDocument Served(string name) => XDocument.Load(new MemoryStream(ContentFolder.Find().Read($"XMLData/{name}.xml")!));

    /// <summary>
    /// An id below zero is kept only by the kinds that have an entry for it; the others fall back
    /// to 0. So -2 means something to pets and scrolls, and -3 to characters and pets.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, 0, 0, 0)]
    [InlineData(-2, 0, -2, -2, 0)]
    [InlineData(-3, -3, -3, 0, 0)]
    public void Each_kind_knows_its_own_special_ids(int id, int character, int pet, int scroll, int background) => Assert.Equal(
        (character, pet, scroll, background),
        (wardrobe.GetCharacterData(id)!.id, wardrobe.GetPetData(id)!.id, wardrobe.GetScrollData(id)!.id,
            wardrobe.GetBackgroundData(id)!.id));

    [Fact]
    public void A_death_is_previewed_on_the_last_character_that_exists()
    {
        // Nobody has been previewed yet, so a random selection shows character 0.
        Assert.Equal($"{wardrobe.GetCharacterData(0)!.File}/Lightning",
            wardrobe.GetDeathAnimationData(3, UserSelections.RANDOM_SELECTION)!.PreviewFile);
        // These two calls are made for their effect alone: the wardrobe remembers 8 as the last
        // character found, and the unknown 999 then gets it.
        wardrobe.GetDeathAnimationData(3, 7);
        wardrobe.GetDeathAnimationData(3, 8);
        Assert.Equal($"{wardrobe.GetCharacterData(8)!.File}/Lightning", wardrobe.GetDeathAnimationData(3, 999)!.PreviewFile);
    }

    [Fact]
    public void A_theme_blends_in_unless_another_takes_over()
    {
        var themes = rig.Services.ThemeService;
        var (from, to) = (wardrobe.GetUIThemeData(0)!.PrimaryTint, wardrobe.GetUIThemeData(1)!.PrimaryTint);
        themes.LoadTheme(1, transition: true);
        rig.Clock.Turn(0.125);
        // After an eighth of a second the tint is halfway, so a blend takes a quarter. The
        // tolerance allows for rounding to a whole colour value.
        Assert.Equal((from.R + to.R) / 2.0, themes.PrimaryTint.R, tolerance: 0.5);
        themes.LoadTheme(99, transition: false);
        // Theme 99 is unknown and gives theme 0 at once. The second that passes shows that the
        // earlier blend was dropped, or it would by now have ended at theme 1.
        rig.Clock.Pass(1);
        Assert.Equal(from, themes.PrimaryTint);
        themes.LoadTheme(1, transition: true);
        rig.Clock.Pass(0.3);
        Assert.Equal(to, themes.PrimaryTint);
    }

    [Fact]
    public void Whatever_is_sold_can_be_worn_and_has_a_product_for_each_price()
    {
        var shop = new ShopCatalogue(Served("Shop"));
        foreach (var (category, items) in shop.Items)
            foreach (var item in items.Values)
            {
                // Categories and item types are matched by name; a category whose name is no item
                // type, or of which the wardrobe has nothing, is skipped.
                if (Enum.TryParse<ItemType>($"{category}", out var kind) && wardrobe.GetCount(kind) > 0)
                    Assert.Equal(category, wardrobe.GetCommonData(kind, item.id).ShopCategoryType);
                (float, string)[] offers =
                    [(item.FreeCurrency, item.FreeProductId), (item.PaidCurrency, item.PaidProductId), (item.USD, item.USDProductId)];
                foreach (var (price, product) in offers)
                    if (price > 0) Assert.Same(item, shop.Products[product]);
            }
    }

    [Fact]
    public void A_category_has_defaults_and_hands_its_fit_to_its_items()
    {
        var document = Served("Shop");
        var taunts = document.Descendants("Category").Single(category => category.AttributeText("type") == "11");
        // ReplaceAll takes away all that the category had, so the rest must come from defaults: 0
        // columns become 5, the missing scale becomes 1, and the 3 rows stay.
        taunts.ReplaceAll(new XAttribute("type", 11), new XAttribute("columns", 0), new XAttribute("rows", 3),
            new XElement("FitBehavior", 4));
        var shop = rig.Services.ShopService;
        shop.Load(document);
        var (category, taunt) = (shop.GetCategory(Shop.CategoryType.Taunt)!, shop.GetCommonData(Shop.CategoryType.Taunt, 0));
        Assert.Equal(5, category.Columns);
        Assert.Equal(3, category.Rows);
        Assert.Equal(1, category.ItemScale);
        Assert.Equal((Shop.FitBehavior.Fill, "Preview", "FullPreview"), (taunt.FitBehavior, taunt.PreviewLWFAnimation, taunt.LWFAnimation));

        taunts.Remove();
        // A category may be bare but not absent.
        Assert.Throws<System.Xml.XmlException>(() => shop.Load(document));
    }
}
