namespace Hollowmere.Game;

/// <summary>The fonts that a page may name. Any other name gives the plain one, so a page can never name a file.</summary>
public static class Fonts
{
    static readonly Dictionary<string, string> Names = new() { ["Runcible"] = "HeadingFont", ["Arial"] = "BodyFont" };

    public static FontFamily LoadByName(string name) =>
        (FontFamily)Application.Current!.FindResource(Names.GetValueOrDefault(name, "BodyFont"))!;
}
