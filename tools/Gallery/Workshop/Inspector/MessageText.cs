using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;

namespace Hollowmere.Gallery;

/// <summary>
/// Writes a message out as markup: all of it, also what the log keeps back, for a developer sits before their own screen. What is in it
/// comes from outside, and is defused.
/// </summary>
public static class MessageText
{
    /// <summary>How deep it looks into records, since one may hold itself.</summary>
    const int Deepest = 8;

    const BindingFlags Own = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>What the heading, the bytes and the list show already, and what only repeats other fields.</summary>
    static readonly string[] Skipped =
    [
        nameof(Server.BaseMessage.MessageType), nameof(Server.BaseMessage.RawData), nameof(Server.BaseMessage.Timestamp),
        nameof(Server.BaseMessage.Seats),
    ];

    public static string GetMessageDetails(Server.BaseMessage message)
    {
        var (heading, bytes) = ($"<align=center><b>{message.MessageType} ({(int)message.MessageType})</b></align><br>", message.RawData);
        return $"{heading}<u><b>Fields</b></u><br>{GetObjectDetails(message, 0)}"
            + $"<br><b><u>Raw Bytes (Hex)</b></u><br>0x{string.Join(" 0x", bytes.Select(one => $"{one:X2}"))}"
            + $"<br><br><u><b>Raw Bytes (Dec)</b></u><br>{string.Concat(bytes.Select(one => $"{one} "))}"
            + $"<br><br><u><b>Raw Bytes (String)</u></b><br>{Markup.Defuse(Encoding.UTF8.GetString(bytes))}";
    }

    public static string GetObjectDetails(object record, int depth) => string.Concat(FieldsOf(record)
        .Where(each => !Skipped.Contains(each.Name))
        .Select(each => new string(' ', 4 * depth) + GetFieldDetails(each.Name, each.Type, each.Value, depth)));

    /// <summary>What the details only name: the entries of dictionaries, and the fields of the records in lists.</summary>
    public static string GetContents(Server.BaseMessage message) => ContentsOf(message, "", 0);

    static string ContentsOf(object record, string path, int depth) => depth > Deepest ? ""
        : string.Concat(FieldsOf(record).Select(each => each.Value switch
        {
            IDictionary { Count: > 0 } map => $"<b>{path}{each.Name}</b> : {EntriesOf(map)}<br>",
            IEnumerable list => string.Concat(list.Cast<object?>().Select((element, index) => !IsRecord(element) ? ""
                : $"<b>{path}{each.Name}[{index}]</b><br>{GetObjectDetails(element, 1)}"
                    + ContentsOf(element, $"{path}{each.Name}[{index}].", depth + 1))),
            var value => IsRecord(value) ? ContentsOf(value, $"{path}{each.Name}.", depth + 1) : "",
        }));

    static string EntriesOf(IDictionary map) =>
        string.Join(", ", map.Keys.Cast<object>().Select(key => $"{TextOf(key)}={TextOf(map[key])}"));

    static bool IsRecord([NotNullWhen(true)] object? value) => value is not (null or string or ValueType);

    static string GetFieldDetails(string name, Type type, object? value, int depth)
    {
        if (value is IEnumerable list && type.GetInterfaces().Append(type).Any(IsList))
        {
            var elements = list.Cast<object?>().Select(TextOf).DefaultIfEmpty("<b><i>Empty</i></b>");
            return $"<b>{name}</b> (List) : [ {string.Join(", ", elements)} ] <br>";
        }
        var text = !IsRecord(value) ? TextOf(value) : depth < Deepest ? "<br>" + GetObjectDetails(value, depth + 1) : "…";
        return $"<b>{name}</b> ({type.ToString().Replace("System.", "")}) : {text}<br>";
    }

    /// <summary>
    /// The fields, those of the record's own class first. What a positional record holds counts as fields too; a message's constants, which
    /// only name its values, do not.
    /// </summary>
    static IEnumerable<(string Name, Type Type, object? Value)> FieldsOf(object record)
    {
        for (var type = record.GetType(); type is not null; type = type.BaseType)
        {
            foreach (var one in type.GetFields(Own).Where(one => !one.IsLiteral || record is not Server.BaseMessage)
                .OrderBy(one => one.MetadataToken))
                yield return (one.Name, one.FieldType, one.GetValue(record));
            foreach (var one in type.GetProperties(Own).Where(one => one.GetMethod?.IsDefined(typeof(CompilerGeneratedAttribute)) == true))
                yield return (one.Name, one.PropertyType, one.GetValue(record));
        }
    }

    static bool IsList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() is var kind
        && (kind == typeof(IList<>) || kind == typeof(IReadOnlyList<>));

    static string TextOf(object? value) => value is null ? "null" : Markup.Defuse(Convert.ToString(value, CultureInfo.InvariantCulture)!);
}
