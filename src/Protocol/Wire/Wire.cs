using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace Hollowmere.Protocol;

public delegate void WireItem<T>(ref Wire wire, ref T item);

/// <summary>
/// A payload that is being read or written. A message names each of its fields once, with its encoding, and that one method serves both
/// directions. A wire runs byte by byte; the one that <see cref="Split"/> gives runs piece by piece, one piece for each field.
/// </summary>
public ref partial struct Wire
{
    readonly List<byte>? output;

    /// <summary>Zero for a wire that runs byte by byte.</summary>
    readonly byte separator;
    ReadOnlySpan<byte> unread;
    bool isPastFirstPiece, isPastLastPiece;

    public Wire(ReadOnlySpan<byte> payload) => unread = payload;

    public Wire(List<byte> output) => this.output = output;

    Wire(ReadOnlySpan<byte> payload, List<byte>? output, char separator)
    {
        unread = payload;
        this.output = output;
        this.separator = (byte)separator;
    }

    public readonly bool IsReading => output is null;

    /// <summary>While reading: how many bytes are left, or how many pieces.</summary>
    public readonly int Left => separator == 0 ? unread.Length : isPastLastPiece ? 0 : unread.Count(separator) + 1;

    /// <summary>While reading: every seat that <see cref="Seat"/> has read so far.</summary>
    public List<int>? Seats { get; private set; }

    /// <summary>Whether an optional field follows: the payload says so when reading, the caller when writing.</summary>
    public readonly bool Has(bool whenWriting) => !IsReading ? whenWriting : separator == 0 ? !unread.IsEmpty : !isPastLastPiece;

    /// <summary>The next piece, or all that is left, cut into pieces of its own. An empty text is one empty piece.</summary>
    public Wire Split(char by)
    {
        if (IsReading) return new(TakePiece(), null, by);
        BeginPiece();
        return new(default, output, by);
    }

    /// <summary>The next piece, or all that is left, as single bytes in which every character above 127 reads as 63.</summary>
    public Wire Ascii()
    {
        var bytes = Split('\0');
        if (!System.Text.Ascii.IsValid(bytes.unread)) bytes.unread = Encoding.ASCII.GetBytes(Encoding.UTF8.GetString(bytes.unread));
        return bytes;
    }

    /// <summary>One byte that holds the value itself.</summary>
    public void Raw(ref int value)
    {
        if (IsReading) value = TakeByte();
        else PutByte(value);
    }

    /// <summary>One byte that holds the value plus one, because a zero would end the frame.</summary>
    public void PlusOne(ref int value)
    {
        if (IsReading) value = TakeByte() - 1;
        else PutByte(value + 1);
    }

    /// <summary>A seat that the match must have, plus one. One that may be missing is a mere <see cref="PlusOne(ref int)"/>.</summary>
    public void Seat(ref int position)
    {
        PlusOne(ref position);
        if (IsReading) (Seats ??= []).Add(position);
    }

    /// <summary>One byte: 2 is true, anything else false. As a piece of a text it may be any character that fits into a byte.</summary>
    public void Flag(ref bool value)
    {
        const int FirstOfCharactersAbove255 = 0xC4;
        var code = Byte(value ? 2 : 1);
        if (separator != 0 && code >= FirstOfCharactersAbove255) throw new FormatException("A field that must be a single byte is not.");
        value = code == 2;
    }

    /// <summary>One byte: 2 is false, anything else true.</summary>
    public void NegatedFlag(ref bool value) => value = Byte(value ? 1 : 2) != 2;

    /// <summary>One byte that is no field of its own: writes the given one, or gives the one that was read.</summary>
    public int Byte(int whenWriting)
    {
        Raw(ref whenWriting);
        return whenWriting;
    }

    /// <summary>UTF-8, up to the next separator or the end.</summary>
    public void Text(ref string value)
    {
        if (IsReading) value = Encoding.UTF8.GetString(TakePiece());
        else PutText(value);
    }

    /// <summary>UTF-8 up to the very end, separators included.</summary>
    public void LastText(ref string value)
    {
        if (!IsReading) PutText(value);
        else value = isPastLastPiece ? throw Missing() : Encoding.UTF8.GetString(unread);
    }

    /// <summary>Decimal digits.</summary>
    public void Number(ref int value)
    {
        if (!TryNumber(ref value)) throw new FormatException("A field that must be a whole number is not.");
    }

    /// <summary>Decimal digits; anything else reads as 0.</summary>
    public void LenientNumber(ref int value) => TryNumber(ref value);

    public bool TryNumber(ref int value)
    {
        if (IsReading) return int.TryParse(TakePiece(), NumberStyles.Integer, NumberFormatInfo.InvariantInfo, out value);
        PutText(value.ToString(CultureInfo.InvariantCulture));
        return true;
    }

    /// <summary>Decimal digits that are no field of their own: writes the given number, or gives the one that was read.</summary>
    public int Digits(int whenWriting)
    {
        Number(ref whenWriting);
        return whenWriting;
    }

    public void Fraction(ref float value)
    {
        if (IsReading) value = float.Parse(TakePiece(), NumberStyles.Float, NumberFormatInfo.InvariantInfo);
        else PutText(value.ToString(CultureInfo.InvariantCulture));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    int TakeByte()
    {
        if (separator != 0) return TakePiece() is [var first, ..] ? first : throw Missing();
        if (unread.IsEmpty) throw Missing();
        var next = unread[0];
        unread = unread[1..];
        return next;
    }

    ReadOnlySpan<byte> TakePiece()
    {
        if (isPastLastPiece) throw Missing();
        var end = separator == 0 ? -1 : unread.IndexOf(separator);
        var piece = end < 0 ? unread : unread[..end];
        unread = end < 0 ? default : unread[(end + 1)..];
        isPastLastPiece = end < 0;
        return piece;
    }

    void BeginPiece()
    {
        if (separator != 0 && isPastFirstPiece) output!.Add(separator);
        isPastFirstPiece = true;
    }

    /// <exception cref="OverflowException">The number does not fit, and cut short it would mean something else.</exception>
    void PutByte(int value)
    {
        BeginPiece();
        output!.Add(checked((byte)value));
    }

    void PutText(string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        BeginPiece();
        // A pasted U+0000 would end the frame and send the rest of the text as a message of its own.
        output!.AddRange(Encoding.UTF8.GetBytes(text.Replace("\0", "")));
    }

    static FormatException Missing() => new("The message ends before its last field.");
}
