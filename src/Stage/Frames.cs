namespace Hollowmere.Stage;

/// <summary>The clock of everything on screen. Markup creates controls without arguments, so they find it here.</summary>
public static class Frames
{
    public static Clock Clock { get; set; } = new();
}
