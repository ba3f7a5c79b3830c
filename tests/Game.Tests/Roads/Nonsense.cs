/*
 * Builds server messages by reflection, so that a new message class is covered without being
 * listed here. Messages creates one object for each class, Make fills it field by field and calls
 * itself for whatever is nested, and CanTravel drops those that do not survive being written and
 * read back.
 */
using System.Collections;
using System.Reflection;

namespace Hollowmere.Game.Tests;

/// <summary>Well-formed server messages that make no sense: every seat is one number, and every role, mode and item another.</summary>
sealed record Nonsense(int Seat, int Id)
{
    /// <summary>One message of each kind, but for those that cannot carry these numbers.</summary>
    public IEnumerable<Server.BaseMessage> Messages() =>
        Server.BaseMessage.Classes.OfType<Type>().Distinct().Select(type => (Server.BaseMessage)Make(type, "")!).Where(CanTravel);

    /// <summary>
    /// The four kinds of exception listed mean that the numbers do not fit this message. Others
    /// pass through and fail the test.
    /// </summary>
    static bool CanTravel(Server.BaseMessage message)
    {
        try { return Server.BaseMessage.Parse(message.Serialize()[..^1]) is { IsFlawed: false }; }
        catch (Exception failure) when (failure is NetworkMessageParseException or InvalidOperationException
            or FormatException or OverflowException)
        {
            return false;
        }
    }

    /// <summary>
    /// The name decides between Seat and Id, and usual is the field's default, which only lends an
    /// array its length. A type that contains itself would never come to an end.
    /// </summary>
    object? Make(Type type, string name, object? usual = null)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return "Nobody";
        if (type == typeof(bool)) return Seat == Id;
        if (type.IsEnum) return Enum.ToObject(type, Id);
        // A volume travels as hundredths in one byte.
        if (type == typeof(float)) return Id / 100f;
        // With Seat 3 and Id 99, a byte called "Position" gets 3 and one called "Role" gets 99.
        // Bool and float are primitive too, so they must be handled above.
        if (type.IsPrimitive) return Convert.ChangeType(name.Contains("Position") || name == "Target" ? Seat : Id, type);
        if (type.IsArray)
        {
            // At least one element, so that the code reading the array has something to work on.
            var array = Array.CreateInstanceFromArrayType(type, Math.Max(1, (usual as Array)?.Length ?? 0));
            for (var index = 0; index < array.Length; index++) array.SetValue(Make(type.GetElementType()!, name), index);
            return array;
        }
        var simplest = type.GetConstructors().MinBy(constructor => constructor.GetParameters().Length);
        var made = Activator.CreateInstance(type, simplest?.GetParameters().Select(each => Make(each.ParameterType, each.Name!)).ToArray());
        if (made is IDictionary bySeat) bySeat.Add(Seat, Make(type.GenericTypeArguments[1], name));
        else if (made is IList list) list.Add(Make(type.GenericTypeArguments[0], name));
        else
        {
            // Runs after the constructor and overwrites what it has set in public fields.
            foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
                field.SetValue(made, Make(field.FieldType, field.Name, field.GetValue(made)));
        }
        return made;
    }
}
