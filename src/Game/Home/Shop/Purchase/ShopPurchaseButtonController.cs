/*
 * Shows a glyph and a price on a standard button, worded by currency.
 */
namespace Hollowmere.Game;

/// <summary>A button that pays, in the colour of its purse.</summary>
public sealed partial class ShopPurchaseButtonController : Button
{
    public ShopPurchaseButtonController() => InitializeComponent();

    public CurrencyType Currency { get; set; }

    public string Glyph { set => Purse.Glyph = value; }

    public float Price
    {
        // The key is built from Currency at this moment, so Currency has to be set before Price. A
        // later change of currency leaves the label as it was.
        set => PriceLabel.Text = l10n($"GUI_SHOP_PAY_{(int)Currency}", ("price", $"<size=32>{Wares.Figures(value)}</size>"));
    }

    protected override Type StyleKeyOverride => typeof(Button);
}
