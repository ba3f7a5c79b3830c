/*
 * Turns asset manifests from JSON bytes into hashes and back. Both readers go through Parse, which
 * keeps the JsonDocument open only while its callback runs and reports broken JSON or a wrong
 * shape as an UnreadableAssetException. Both writers go through WriteObject, which supplies the
 * outer braces and returns the finished bytes. What Write produces, Read takes back, and WriteInfo
 * pairs with ReadInfo in the same way.
 */
using System.Buffers;
using System.Text.Json;

namespace Hollowmere.Core;

/// <summary>The JSON of manifests: {"files":[{"filename":…,"hash":…}]}, and {"hash":…} for the stamp of a whole one.</summary>
public static class Manifest
{
    public const string InfoFile = "AssetManifest.info", DataFile = "AssetManifest.dat", CacheFile = "AssetCache.dat";

    /// <summary>Hashes by file name; of a name listed twice the last holds.</summary>
    public static Dictionary<string, string> Read(byte[] json) => Parse(json, root =>
    {
        Dictionary<string, string> hashes = [];
        foreach (var file in root.GetProperty("files").EnumerateArray())
            hashes[file.GetProperty("filename").ToString()] = file.GetProperty("hash").ToString();
        return hashes;
    });

    /// <summary>
    /// An empty file, or an object without "hash", gives ""; a root that is no object fails.
    /// </summary>
    public static string ReadInfo(byte[] json) =>
        json.Length == 0 ? "" : Parse(json, root => root.TryGetProperty("hash", out var hash) ? hash.ToString() : "");

    public static byte[] Write(IEnumerable<KeyValuePair<string, string>> hashes) => WriteObject(json =>
    {
        json.WriteStartArray("files");
        foreach (var (filename, hash) in hashes)
        {
            json.WriteStartObject();
            json.WriteString("filename", filename);
            json.WriteString("hash", hash);
            json.WriteEndObject();
        }
        json.WriteEndArray();
    });

    public static byte[] WriteInfo(string hash) => WriteObject(json => json.WriteString("hash", hash));

    static T Parse<T>(byte[] json, Func<JsonElement, T> read)
    {
        try
        {
            // The stream overload skips a UTF-8 byte-order mark. The document is disposed on
            // return, so the callback must hand out plain strings, not a JsonElement.
            using var document = JsonDocument.Parse(new MemoryStream(json));
            return read(document.RootElement);
        }
        catch (Exception failure) when (failure is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            throw new UnreadableAssetException("The asset manifest", failure);
        }
    }

    static byte[] WriteObject(Action<Utf8JsonWriter> writeMembers)
    {
        var buffer = new ArrayBufferWriter<byte>();
        // Disposing of the writer flushes it, so the buffer may only be read after this block.
        using (var json = new Utf8JsonWriter(buffer))
        {
            json.WriteStartObject();
            writeMembers(json);
            json.WriteEndObject();
        }
        return buffer.WrittenSpan.ToArray();
    }
}
