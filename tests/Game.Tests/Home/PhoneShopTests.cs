/*
 * Drives the shop in the phone layout through a Rehearsal, which each test creates and disposes
 * for itself, and measures in window coordinates whether a text field stays clear of the soft
 * keyboard.
 */
using static Hollowmere.Core.Shop;

namespace Hollowmere.Game.Tests;

public sealed class PhoneShopTests
{
    const double TopOfTheKeys = 245;

    [AvaloniaTheory]
    [InlineData(CategoryType.Character, null, "FilterTextInput"), InlineData(CategoryType.RedeemCode, null, "RedeemCode")]
    [InlineData(CategoryType.Scroll, 60, "QuantityInput"), InlineData(CategoryType.Account, NAME_CHANGE_ID, "NameField")]
    public void A_field_rises_over_the_soft_keyboard_and_comes_back(CategoryType category, int? ware, string name)
    {
        using var r = new Rehearsal(layout: ScreenLayout.Phone).InShop(category);
        if (ware is { } id) r.ClickWare(id);
        if (category == CategoryType.Character) r.Click("FilterButton");
        var field = r.Find<TextBox>(name);
        double Foot() => field.TranslatePoint(new(0, field.Bounds.Height), r.Window)!.Value.Y;
        var atRest = Foot();

        r.Click(field).SoftKeyboard(true).Settle();
        // The foot is at least one field height down, so the top edge is not above the window, and
        // at most at 245, where the keys begin.
        Assert.InRange(Foot(), field.Bounds.Height, TopOfTheKeys);
        Assert.Same(field, r.Click(field).Keyboard);
        r.SoftKeyboard(false).Settle();
        Assert.Equal(atRest, Foot());
    }

    [AvaloniaFact]
    public void A_quantity_is_typed_over_the_one_that_stands_there()
    {
        using var r = new Rehearsal(layout: ScreenLayout.Phone).InShop(CategoryType.Scroll).ClickWare(60);
        var field = r.Find<TextBox>("QuantityInput");
        // A tap that only set the caret would leave the old digits next to the 3.
        r.Tap(r.PointAt(field)).Type("3");
        Assert.Equal("3", field.Text);
    }
}
