namespace Hollowmere.Protocol;

/// <summary>Cuts a stream of bytes into frames at its zeros, however the stream was split on its way.</summary>
public sealed class FrameCutter(int limit)
{
    byte[] buffer = new byte[1024];
    int start, searched, end;

    /// <exception cref="InvalidDataException">The bytes that wait for their zero have reached the limit.</exception>
    public void Add(ReadOnlySpan<byte> chunk)
    {
        if (start > 0) buffer.AsSpan(start..end).CopyTo(buffer);
        (start, searched, end) = (0, searched - start, end - start);
        if (end + chunk.Length >= limit) throw new InvalidDataException("Message size overflowed max message size. ");
        if (end + chunk.Length > buffer.Length) Array.Resize(ref buffer, Math.Min(limit, 2 * (end + chunk.Length)));
        chunk.CopyTo(buffer.AsSpan(end));
        end += chunk.Length;
    }

    /// <summary>The next whole frame, without its zero, or null. Empty frames are skipped.</summary>
    public byte[]? Next()
    {
        while (buffer.AsSpan(searched..end).IndexOf((byte)0) is var offset and >= 0)
        {
            var frame = buffer.AsSpan(start..(searched + offset));
            start = searched += offset + 1;
            if (!frame.IsEmpty) return frame.ToArray();
        }
        searched = end;
        return null;
    }
}
