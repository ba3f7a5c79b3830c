using System.Globalization;
using System.Text;

namespace Hollowmere.Protocol;

public ref partial struct Wire
{
    /// <summary>A text in which every kind of line ending reads as a line feed.</summary>
    public void Lines(ref string? value)
    {
        value ??= "";
        Text(ref value);
        value = value.Replace("\r\n", "\n").Replace('\r', '\n');
    }

    /// <summary>A number: 1 is false, any other true.</summary>
    public void DigitFlag(ref bool value) => value = Digits(value ? 2 : 1) != 1;

    /// <summary>A text and the mark that ends it, after which single bytes follow.</summary>
    public void TextUntil(char end, ref string value)
    {
        if (IsReading) value = Encoding.UTF8.GetString(TakeUntil(end));
        else PutText(value + end);
    }

    /// <summary>Decimal digits and the mark that ends them, after which single bytes follow.</summary>
    public void NumberUntil(char end, ref int value)
    {
        if (IsReading) new Wire(TakeUntil(end)).Number(ref value);
        else PutText(value.ToString(CultureInfo.InvariantCulture) + end);
    }

    /// <summary>Writes the marks, or passes over everything up to and including the last of them.</summary>
    public void SkipPast(string marks)
    {
        if (IsReading) TakeUntil(marks[^1]);
        else PutText(marks);
    }

    /// <summary>While reading: whether these marks come next.</summary>
    public readonly bool IsAt(ReadOnlySpan<byte> marks) => unread.StartsWith(marks);

    ReadOnlySpan<byte> TakeUntil(char end)
    {
        var length = unread.IndexOf((byte)end);
        var taken = length < 0 ? throw Missing() : unread[..length];
        unread = unread[(length + 1)..];
        return taken;
    }
}
