namespace Hollowmere.Gallery;

/// <summary>Marks a state, or all states of a class, that the phone shows otherwise than the large screen: the tests run it in both.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class BothLayoutsAttribute : Attribute;
