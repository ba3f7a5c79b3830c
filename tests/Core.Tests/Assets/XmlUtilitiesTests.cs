/*
 * Checks that FindXPath writes a path which GetElementProperty can follow back to the same
 * element, and that nodes without a place in a document are refused with a message of their own.
 */
using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

public class XmlUtilitiesTests
{
    readonly XDocument shop = XDocument.Parse("<Shop><Item id='4'/><Sale/><Item id='7'><Price>2.5</Price></Item><!--Closed--></Shop>");

    [Fact]
    public void A_path_leads_back_to_where_it_was_taken()
    {
        var item = shop.Root!.Elements("Item").Last();
        // Places count from 1 among siblings of the same name: Sale stands between the two items,
        // yet the second is Item[2], not Item[3].
        Assert.Equal("/Shop[1]/Item[2]/@id", XmlUtilities.FindXPath(item.Attribute("id")!));
        Assert.Equal(2.5f, XmlUtilities.GetElementProperty<float>(shop, XmlUtilities.FindXPath(item), "Price"));
    }

    [Fact]
    public void What_has_no_place_is_refused_by_name()
    {
        // The last node of the shop is the comment, which is neither element nor attribute.
        Assert.Equal("Only elements and attributes are supported", Refusal(() => XmlUtilities.FindXPath(shop.Root!.LastNode!)));
        Assert.Equal("Node was not in a document", Refusal(() => XmlUtilities.FindXPath(new XAttribute("id", 1))));
        Assert.Equal("Couldn't find element within parent", Refusal(() => $"{XmlUtilities.FindElementIndex(new XElement("Item"))}"));

        static string Refusal(Func<object> ask) => Assert.Throws<ArgumentException>(ask).Message;
    }
}
