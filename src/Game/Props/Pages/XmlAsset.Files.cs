using System.Xml.Linq;

namespace Hollowmere.Game;

// Pictures and movies.
public static partial class XmlAsset
{
    public sealed record File(string name, string state)
    {
        public const string kDefault = "default", kOver = "over", kDown = "down", kDisabled = "disabled";
    }

    public abstract class FileAsset(XElement asset) : Asset(asset)
    {
        public IReadOnlyList<File> files { get; } =
            [.. asset.Elements("File").Select(file => new File(file.Value, (string?)file.Attribute("on") ?? File.kDefault))];

        public string GetFile(string state) => files.FirstOrDefault(file => file.state == state)?.name ?? "";

        public IEnumerable<string> GetFiles() => files.Select(file => file.name).Distinct();
    }

    /// <summary>With more than one "File" it is a button.</summary>
    public sealed class ImageAsset(XElement asset) : FileAsset(asset)
    {
        public bool blocksRaycast { get; } = asset.BoolOf("BlocksRaycast", true);
        public bool fillToParent { get; } = asset.BoolOf("FillToParent");
        public bool preserveAspect { get; } = asset.BoolOf("PreserveAspect");
        public bool useSliced { get; } = asset.BoolOf("UseSliced");
        public bool oneClickOnly { get; } = asset.BoolOf("OneClickOnly");

        /// <summary>The rim that slicing does not stretch, in the picture's pixels.</summary>
        public Thickness Borders { get; } =
            new(asset.FloatOf("BorderL"), asset.FloatOf("BorderT"), asset.FloatOf("BorderR"), asset.FloatOf("BorderB"));

        /// <summary>Null leaves it to the picture.</summary>
        public Size? Size { get; } = SizeOf(asset);

        /// <summary>A key of the string table.</summary>
        public string Tooltip { get; } = asset.TextOf("Tooltip");

        /// <summary>Despite the name, 1 is opaque.</summary>
        public double Transparency { get; } = asset.FloatOf("Transparency", 1);

        static Size? SizeOf(XElement asset)
        {
            var (width, height) = (asset.FloatOf("Width"), asset.FloatOf("Height"));
            return width >= 1 && height >= 1 ? new(width, height) : null;
        }
    }

    public sealed record Looping(int start, int from, int to);

    /// <summary>Its place is that of its middle.</summary>
    public sealed class LwfAsset(XElement asset) : FileAsset(asset)
    {
        public Looping? looping { get; } = asset.Element("Loop") is { } loop
            ? new((int?)loop.Attribute("start") ?? 0, (int?)loop.Attribute("from") ?? 0, (int?)loop.Attribute("to") ?? 0)
            : null;
    }
}
