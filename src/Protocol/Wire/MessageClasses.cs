using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Hollowmere.Protocol;

/// <summary>Finds all message classes, so that a new one is an id and a class, and stands in no list.</summary>
[UnconditionalSuppressMessage("Trimming", "IL2026", Justification = KeptWhole)]
[UnconditionalSuppressMessage("Trimming", "IL2067", Justification = KeptWhole)]
static class MessageClasses
{
    const string KeptWhole = "ILLink.Descriptors.xml has every publisher keep all of this assembly.";

    public static IEnumerable<Type> Of<T>() =>
        typeof(T).Assembly.GetTypes().Where(type => type.IsSealed && type.IsSubclassOf(typeof(T)));

    public static T New<T>(Type type) => (T)Activator.CreateInstance(type)!;

    /// <summary>
    /// Makes a message without its constructor, which demands what a sender must give: one that is read gets it all from the wire.
    /// </summary>
    public static T Blank<T>(Type type) => (T)RuntimeHelpers.GetUninitializedObject(type);
}
