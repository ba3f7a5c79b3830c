namespace Hollowmere.Core;

public static class UserName
{
    /// <summary>Names are typed by hand, so neither case nor blanks around them count.</summary>
    public static bool Same(string one, string other) =>
        one.AsSpan().Trim().Equals(other.AsSpan().Trim(), StringComparison.OrdinalIgnoreCase);
}
