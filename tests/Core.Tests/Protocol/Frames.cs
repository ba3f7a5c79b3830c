using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text;

namespace Hollowmere.Core.Tests;

static class Frames
{
    /// <summary>Bytes from decimal numbers and 'quoted texts'.</summary>
    public static byte[] Bytes(string spelling) => [.. spelling.Split('\'').SelectMany((part, index) => index % 2 == 1
        ? Encoding.UTF8.GetBytes(part)
        : part.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(byte.Parse))];

    /// <summary>The values of a message's public fields, in the order of their declaration.</summary>
    public static string Values(object message) =>
        string.Join(' ',
            message.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance).Select(field => Show(field.GetValue(message))));

    static string Show(object? value) => value switch
    {
        null => "null",
        string text => $"'{text}'",
        IConvertible plain => plain.ToString(CultureInfo.InvariantCulture),
        IDictionary map => $"[{string.Join(' ', map.Keys.Cast<object>().Select(key => $"{key}:{Show(map[key])}"))}]",
        IEnumerable items => $"[{string.Join(' ', items.Cast<object>().Select(Show))}]",
        _ => $"({Values(value)})",
    };
}
