namespace Hollowmere.Core;

public static class UserName
{
    public static bool HasGoodLength(string name) => name.Length is >= 3 and <= 20;

    /// <summary>Names are typed by hand, so neither case nor blanks around them count.</summary>
    public static bool Same(string one, string other) =>
        one.AsSpan().Trim().Equals(other.AsSpan().Trim(), StringComparison.OrdinalIgnoreCase);
}
