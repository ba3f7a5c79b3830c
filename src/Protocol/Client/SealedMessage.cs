using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Hollowmere.Protocol.Client;

/// <summary>
/// A message that carries an account's secrets. Its members travel as JSON inside an envelope: encrypted with a fresh AES key, which in
/// turn is encrypted with the server's public key.
/// </summary>
public abstract class SealedMessage : BaseMessage
{
    // The strict encoder would turn the "+" of Base64 into an escape.
    static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Names the members in the order in which they travel.</summary>
    protected abstract void Members(JsonMembers json);

    internal byte[] Seal(string publicKey)
    {
        var (key, iv) = (RandomNumberGenerator.GetBytes(32), RandomNumberGenerator.GetBytes(16));
        return Bytes(new JsonObject
        {
            ["key"] = Crypto.PublicKeyEncrypt(publicKey, key),
            ["iv"] = Convert.ToBase64String(iv),
            ["payload"] = Convert.ToBase64String(Crypto.AESEncrypt(Bytes(Record()), key, iv)),
        });
    }

    /// <summary>Of the messages that share an id, fills the one whose members the envelope holds.</summary>
    internal static SealedMessage Open(ReadOnlySpan<byte> payload, RSA privateKey, IEnumerable<SealedMessage> candidates)
    {
        try
        {
            var envelope = JsonNode.Parse(payload);
            byte[] Member(string name) => Convert.FromBase64String((string?)envelope?[name] ?? "");
            var key = privateKey.Decrypt(Member("key"), RSAEncryptionPadding.Pkcs1);
            var record = JsonNode.Parse(Crypto.AESDecrypt(Member("payload"), key, Member("iv"))) as JsonObject ?? [];
            var names = record.Select(member => member.Key).ToHashSet();
            var message = candidates.First(candidate => names.SetEquals(candidate.Record().Select(member => member.Key)));
            message.Members(new(record, isReading: true));
            return message;
        }
        catch (Exception failure)
            when (failure is JsonException or CryptographicException or InvalidOperationException or ArgumentException)
        {
            // One answer for every cause, and without the cause, whose text may quote what was decrypted.
            throw new FormatException("The envelope cannot be opened.");
        }
    }

    JsonObject Record()
    {
        JsonObject record = [];
        Members(new(record, isReading: false));
        return record;
    }

    static byte[] Bytes(JsonObject json) => Encoding.UTF8.GetBytes(json.ToJsonString(Plain));

    /// <summary>A JSON object that is being read or written.</summary>
    protected sealed class JsonMembers(JsonObject record, bool isReading)
    {
        public void Text(string name, ref string value)
        {
            if (isReading) value = (string?)record[name] ?? "";
            else record[name] = value ?? "";
        }

        public int Number(string name, int whenWriting)
        {
            if (!isReading) record[name] = whenWriting;
            return (int?)record[name] ?? 0;
        }
    }
}
