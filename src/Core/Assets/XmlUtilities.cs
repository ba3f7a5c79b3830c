/*
 * Turns an element or attribute of a document into an XPath, and reads a value by such a path.
 * FindXPath numbers each step with FindElementIndex; GetElementProperty appends one more step,
 * such as a child's name, and converts the text it finds.
 */
using System.Globalization;
using System.Xml.Linq;
using System.Xml.XPath;

namespace Hollowmere.Core;

/// <summary>Says where in a document something stands, and finds it there again.</summary>
public static class XmlUtilities
{
    /// <summary>Such as "/Shop[1]/Item[3]/@id".</summary>
    public static string FindXPath(XObject node)
    {
        if (node is not (XElement or XAttribute)) throw new ArgumentException("Only elements and attributes are supported");
        if (node.Document is null) throw new ArgumentException("Node was not in a document");
        // Ancestors come innermost first, so they are reversed to begin at the root; an attribute
        // starts from the element that bears it.
        var path = string.Concat((node as XElement ?? node.Parent!).AncestorsAndSelf().Reverse()
            .Select(element => $"/{element.Name}[{FindElementIndex(element)}]"));
        return node is XAttribute attribute ? $"{path}/@{attribute.Name}" : path;
    }

    /// <summary>The element's place among those of its name, counted from 1.</summary>
    public static int FindElementIndex(XElement element) => element is { Parent: null, Document: null }
        ? throw new ArgumentException("Couldn't find element within parent")
        : element.ElementsBeforeSelf(element.Name).Count() + 1;

    /// <summary>
    /// A path that begins with "/" is followed from the document's root, whichever of its nodes is
    /// passed. Text that does not convert throws.
    /// </summary>
    public static T GetElementProperty<T>(XNode baseNode, string basePath, string elementName)
    {
        var path = $"{basePath}/{elementName}";
        var found = baseNode.CreateNavigator().SelectSingleNode(path) ?? throw new ArgumentException($"Nothing stands at {path}");
        return (T)Convert.ChangeType(found.Value, typeof(T), CultureInfo.InvariantCulture);
    }
}
