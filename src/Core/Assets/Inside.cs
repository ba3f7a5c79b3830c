namespace Hollowmere.Core;

public static class Inside
{
    /// <summary>The path of a file within a folder. Names come from outside, and "../x" or "/x" must not lead out of it.</summary>
    public static string Folder(string folder, string name)
    {
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(name, root);
        return path.StartsWith(root, StringComparison.Ordinal) ? path : throw new ArgumentException($"\"{name}\" leads out of {folder}.");
    }
}
