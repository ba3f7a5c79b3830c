namespace Hollowmere.Core;

/// <summary>The files of content/shipped, which travel inside the program instead of coming from the asset server.</summary>
public static class Shipped
{
    public static Stream Open(string fileName) =>
        typeof(Shipped).Assembly.GetManifestResourceStream(fileName)
        ?? throw new FileNotFoundException($"content/shipped has no {fileName}.");

    public static string Text(string fileName)
    {
        using var reader = new StreamReader(Open(fileName));
        return reader.ReadToEnd();
    }
}
