namespace Hollowmere.Gallery;

/// <summary>Marks a state, or all of a class, that the phone shows otherwise: the tests run it in both layouts.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class BothLayoutsAttribute : Attribute;
