using System.Text.RegularExpressions;

namespace Hollowmere.ContentCheck;

/// <summary>Every folder of the content says whose work it is, and every font and icon set has its licence.</summary>
static partial class LicenceCheck
{
    const string Folder = "content/licences", Register = Folder + "/README.md";

    public static void Run(Checkout checkout)
    {
        var register = File.Exists(checkout.PathOf(Register)) ? File.ReadAllLines(checkout.PathOf(Register)) : [];
        foreach (var folder in checkout.Folders("content").Where(folder => folder != Folder))
            if (!register.Any(line => line.Contains($"`{Path.GetFileName(folder)}`")))
                checkout.Report(Register, 1, $"It does not say whose work {folder} is.");

        foreach (var (index, line) in register.Index())
            foreach (var link in Link().Matches(line).AsEnumerable()) Require(Register, index + 1, link.Groups[1].Value);
        foreach (var font in checkout.Files("content/fonts")) Require(font, 1, Path.GetFileNameWithoutExtension(font).Split('-')[0]);
        foreach (var icon in checkout.Files("content/icons"))
            if (IconSet().Match(File.ReadAllText(checkout.PathOf(icon))) is { Success: true } set) Require(icon, 1, set.Groups[1].Value);

        void Require(string file, int line, string licence)
        {
            if (!File.Exists(checkout.PathOf($"{Folder}/{licence}.txt")))
                checkout.Report(file, line, $"There is no {Folder}/{licence}.txt.");
        }
    }

    [GeneratedRegex(@"\]\(([\w-]+)\.txt\)")]
    private static partial Regex Link();

    /// <summary>The set that an icon comes from, as tools/add-icon notes it. An icon without one is our own drawing.</summary>
    [GeneratedRegex(@"<desc>([\w-]+):")]
    private static partial Regex IconSet();
}
