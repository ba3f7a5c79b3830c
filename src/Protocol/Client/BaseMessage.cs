using System.Security.Cryptography;

namespace Hollowmere.Protocol.Client;

/// <summary>What the client says. To add a message, name its id in <see cref="MessageType"/> and derive a class from this one.</summary>
public abstract class BaseMessage
{
    public abstract MessageType MessageId { get; }

    public bool IsEncrypted => this is SealedMessage;

    /// <summary>Whether its bytes must never reach the log.</summary>
    public virtual bool HoldsSecrets => IsEncrypted;

    /// <summary>The classes of each id. Only sealed messages share one.</summary>
    public static ILookup<MessageType, Type> Classes => Table.Classes;

    /// <summary>Reads a frame without its closing zero, as the server does. Gives null for an id that has no class.</summary>
    /// <exception cref="NetworkMessageParseException"/>
    public static BaseMessage? Parse(byte[] frame, RSA privateKey)
    {
        var candidates = Classes[(MessageType)frame[0]].Select(MessageClasses.Blank<BaseMessage>).ToList();
        if (candidates is not [var message, ..]) return null;
        try
        {
            if (message.IsEncrypted) return SealedMessage.Open(frame.AsSpan(1), privateKey, candidates.Cast<SealedMessage>());
            var wire = new Wire(frame.AsSpan(1));
            message.Fields(ref wire);
            return message;
        }
        catch (Exception failure) when (failure is FormatException or ArgumentException)
        {
            throw new NetworkMessageParseException(NetworkMessageParseException.Report(frame, holdsSecrets: true), failure);
        }
    }

    /// <summary>The whole frame, with its closing zero. Only sealed messages need the server's public key.</summary>
    public byte[] Serialize(string publicKey = "")
    {
        List<byte> frame = [(byte)MessageId];
        var wire = new Wire(frame);
        if (this is SealedMessage secret) frame.AddRange(secret.Seal(publicKey));
        else Fields(ref wire);
        return [.. frame, 0];
    }

    public override string ToString() => HoldsSecrets ? GetType().Name : Convert.ToHexString(Serialize());

    /// <summary>Names the fields in the order in which they travel.</summary>
    protected virtual void Fields(ref Wire wire) { }

    static class Table
    {
        public static readonly ILookup<MessageType, Type> Classes =
            MessageClasses.Of<BaseMessage>().ToLookup(type => MessageClasses.Blank<BaseMessage>(type).MessageId);
    }
}
