namespace Hollowmere.Core.Tests;

public sealed class TextHelperTests
{
    [Theory]
    [InlineData(4.99f, float.NaN, "$4.99", "0%")]
    [InlineData(float.PositiveInfinity, 0.5f, "$0.00", "50%")]
    [InlineData(4.99f, 0f, "$4.99", "0%")]
    [InlineData(4.99f, 0.5f, "$2.49", "50%")]
    [InlineData(4f, 0.125f, "$3.50", "12%")]
    [InlineData(1f, 0.29f, "$0.71", "29%")]
    [InlineData(1f, 10 * 0.01f, "$0.90", "10%")]
    public void Prices_and_shares_round_down(float price, float discount, string shown, string percent) =>
        Assert.Equal((shown, percent), (StringUtils.GetCurrencyString(price, discount), StringUtils.ToPercent(discount)));

    [Fact]
    public void Names_stand_where_readers_of_German_look_for_them()
    {
        string[] sorted =
            ["Alte Eiche", "Arzt", "Ärztin", "Assel", "émigré", "Fußvolk", "fusswund", "Öl", "Opa", "Überlebender", "Ufer", "zofe"];

        Assert.Equal(sorted, sorted.Reverse().Order(Alphabet.Order));
    }

    [Theory]
    [InlineData("ada@mere.example", true)]
    [InlineData("ada@mühle.example", true)]
    [InlineData("ada@x@mere.example", false)]
    [InlineData("ada@mere", false)]
    [InlineData("ada@", false)]
    [InlineData("a da@mere.example", false)]
    [InlineData(null, false)]
    public void Mail_addresses(string? address, bool isValid) => Assert.Equal(isValid, StringUtils.IsValidEmail(address));

    [Theory]
    [InlineData("Lantern_12", true, true)]
    [InlineData("Lantern_1", false, true)]
    [InlineData("Lantern_ 12", false, true)]
    [InlineData("Lantern_&12", false, true)]
    [InlineData("lantern_12", false, true)]
    [InlineData("Lanterns12", false, true)]
    [InlineData(" Lamp_12 ", false, false)]
    [InlineData("Lantern_1234567890123456789012345", false, false)]
    public void Passwords(string password, bool isValid, bool isValidInTheOldFormat) => Assert.Equal(
        (isValid, isValidInTheOldFormat), (StringUtils.IsPasswordValidFormat(password), StringUtils.IsPasswordValidOldFormat(password)));

    [Theory]
    [InlineData("see WWW.there", true)]
    [InlineData("short.example/abc", true)]
    [InlineData("well.come in", true)]
    [InlineData("I vote 3: come on", false)]
    public void Links_in_chat(string line, bool isLink) => Assert.Equal(isLink, StringUtils.ContainsLink(line));

    [Theory]
    [InlineData("#F80", 0xFFFF8800)]
    [InlineData("#B23A4880", 0x80B23A48)]
    [InlineData("red", 0xFFFF0000)]
    [InlineData("#12345", 0u)]
    [InlineData("mud", 0u)]
    public void Colours(string text, uint argb) => Assert.Equal(argb, (uint)text.ParseColor().ToArgb());

    [Theory]
    [InlineData("%startlink%a.b%endlink% is a.b", "<link=\"a.b\"><color=blue><u>a.b</u></color></link> is a.b")]
    [InlineData("%startlink%a.b%endlink%%linktext%a.b%endlinktext%", "<link=\"a.b\">a.b</link>")]
    [InlineData("%linktext%%startcolor=#102030%%u%x%uend%%endcolor%%endlinktext%Go %startlink%a%endlink%",
        "Go <link=\"a\"><color=#102030><u>x</u></color></link>")]
    [InlineData("%startlink%a%endlink%%linktext%x%endlinktext% or %startlink%b%endlink%%linktext%y%endlinktext%",
        "<link=\"a\">x</link> or <link=\"b\">y</link>")]
    [InlineData("%startlink%%endlink%", "%startlink%%endlink%")]
    [InlineData("%startlink%a%endlink%%linktext%open", "%startlink%a%endlink%%linktext%open")]
    public void Link_markers(string text, string markup) => Assert.Equal(markup, RichTextUtils.Linkify(text));

    [Theory]
    [InlineData("https://mere.example/a?b", true)]
    [InlineData("mailto:ada@mere.example", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("calculator:run", false)]
    [InlineData("--help", false)]
    public void Only_web_and_mail_links_open(string address, bool opens) => Assert.Equal(opens, RichTextUtils.IsSafeLink(address));
}
