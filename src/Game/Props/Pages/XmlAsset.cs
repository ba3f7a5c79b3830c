using System.Security;
using System.Xml;
using System.Xml.Linq;

namespace Hollowmere.Game;

/// <summary>
/// The format of a page: a flat list of pictures, texts and movies, placed in pixels from the top left corner. Unknown elements
/// are skipped; a value of the wrong kind fails the whole page.
/// </summary>
public static partial class XmlAsset
{
    const int MostLetters = 256_000, MostAssets = 100, MostMovies = 10, MostFiles = 200;

    /// <summary>Gets a served page and takes from it what is wanted. If that fails, the file is not kept.</summary>
    /// <param name="tokens">Filled into the whole document before it is read; keys come without braces.</param>
    public static Task<T> Fetch<T>(string path, string root, Func<XElement, T> take, IEnumerable<(string Key, string Value)>? tokens = null)
    {
        var services = Services;
        return services.AssetService.GetText(path).ContinueWith(download =>
        {
            var text = (tokens ?? []).Aggregate(download.GetAwaiter().GetResult(),
                (raw, token) => raw.Replace($"{{{token.Key}}}", SecurityElement.Escape(token.Value)));
            try { return take(Read(text, root, services.LocalizationService)); }
            catch (Exception failure)
            {
                services.AssetService.Discard(path);
                throw new UnreadableAssetException(path, failure);
            }
        }, CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
    }

    /// <summary>Reads a downloaded page into the player's language. An element whose key is unknown keeps its own text.</summary>
    public static XElement Read(string text, string root, ILocalizationService words)
    {
        if (text.Length > MostLetters) throw new XmlException($"The page is longer than {MostLetters} letters.");
        var document = ServedXml.Parse(text);
        document.Descendants().Attributes("l10n").Where(key => !words.StringExists(key.Value)).Remove();
        words.LocalizeXML(document);
        return document.RootNamed(root);
    }

    static double Attribute(XElement element, string name, float otherwise = 0) =>
        XmlFields.Tame((float?)element.Attribute(name) ?? otherwise);

    /// <param name="assets">The "Assets" element of a page.</param>
    public sealed class AssetList(XElement? assets)
    {
        public IReadOnlyList<Asset> Assets { get; private init; } = assets is null ? [] : [.. Counted(assets).Select(Bind).OfType<Asset>()];

        /// <summary>
        /// The page of a tile or a ware, one of many in a catalogue. An asset with a fault in it is passed over, so that the view goes on,
        /// and the catalogue is not kept.
        /// </summary>
        public static AssetList OfTile(XElement? assets, ServiceLogger logger)
        {
            return assets is null ? new(null)
                : new(null) { Assets = [.. (Try(assets, Counted) ?? []).Select(asset => Try(asset, Bind)).OfType<Asset>()] };

            T? Try<T>(XElement part, Func<XElement, T?> read) where T : class
            {
                try { return read(part); }
                catch (Exception fault)
                {
                    logger.LogError($"{part.Name} '{part.TextOf("Name")}' cannot be read, and is passed over: {fault.Message}");
                    if (part.Document?.Annotation<string>() is { } catalogue) Services.AssetService.Discard(catalogue);
                    return null;
                }
            }
        }

        static IEnumerable<XElement> Counted(XElement assets)
        {
            if (assets.Elements().Count() > MostAssets || assets.Elements("LwfAsset").Count() > MostMovies
                || assets.Descendants("File").Count() > MostFiles)
                throw new XmlException($"The page has more than {MostAssets} assets, {MostMovies} movies or {MostFiles} files.");
            return assets.Elements();
        }

        static Asset? Bind(XElement asset) => asset.Name.LocalName switch
        {
            "ImageAsset" => new ImageAsset(asset),
            "TextAsset" => new TextAsset(asset),
            "ScrollingTextAsset" => new ScrollingTextAsset(asset),
            "LwfAsset" => new LwfAsset(asset),
            _ => null,
        };
    }

    /// <summary>What an action means is up to the page's owner.</summary>
    public sealed record Event(string on, string action, string data)
    {
        public const string kOnClick = "click";
    }

    public abstract class Asset(XElement asset)
    {
        public string name { get; } = asset.TextOf("Name");

        /// <summary>Degrees, clockwise.</summary>
        public double rotation { get; } = asset.FloatOf("Rotation");

        public double x { get; } = asset.FloatOf("X");
        public double y { get; } = asset.FloatOf("Y");
        public double scaleX { get; } = asset.FloatOf("ScaleX", 1);
        public double scaleY { get; } = asset.FloatOf("ScaleY", 1);

        public IReadOnlyList<Event> events { get; } =
            [.. asset.Elements("Event")
                .Select(one => new Event(one.AttributeText("on"), one.AttributeText("action"), one.AttributeText("data")))];
    }
}
