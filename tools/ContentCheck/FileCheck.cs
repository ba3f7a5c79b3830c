/*
 * Compares the names mentioned in the content with the files that exist, and reports each that is
 * missing where it is mentioned. It then looks through the baked files for those hidden by a file
 * in content/data, and for too much weight in all.
 */
namespace Hollowmere.ContentCheck;

/// <summary>Every picture, sound, movie, page and icon that is named is there, and all that is baked stays light.</summary>
static class FileCheck
{
    const int MostMegabytes = 40;

    public static void Run(Checkout checkout, List<Mention> mentions)
    {
        HashSet<string> served = [.. new ContentFolder(checkout.PathOf("content")).List().Keys];
        // A movie may also be named by a folder that directly holds a .json file. A file without a
        // slash counts as lying in the folder "", where the -1 of LastIndexOf would break the
        // range.
        HashSet<string> movieFolders =
            [.. served.Where(file => file.EndsWith(".json")).Select(file => file[..Math.Max(0, file.LastIndexOf('/'))])];
        HashSet<string> icons = [.. checkout.Files("content/icons", "*.svg").Select(file => Path.GetFileNameWithoutExtension(file))];
        foreach (var mention in mentions)
        {
            var isThere = mention.Kind switch
            {
                Named.File => mention.IsAmong(served),
                Named.Sound => mention.IsAmong(served, ".mp3"),
                Named.Movie => mention.IsAmong(served, ".json") || mention.IsAmong(movieFolders),
                Named.Icon => mention.IsAmong(icons),
                _ => true,
            };
            if (!isThere)
                checkout.Report(mention.File, mention.Line, $"There is no {$"{mention.Kind}".ToLowerInvariant()} {mention.Name}.");
        }

        // The rest of the path keeps its slash: content/baked/a/b.mp3 is looked for as
        // content/data/a/b.mp3.
        foreach (var file in checkout.Files("content/baked")
            .Where(file => File.Exists(checkout.PathOf("content/data" + file["content/baked".Length..]))))
            checkout.Report(file, 1, "A file of the same name in content/data hides this one.");

        // Megabytes of a million bytes; exactly the limit still passes, and a missing folder
        // weighs 0.
        var megabytes = checkout.Files("content/baked").Sum(file => new FileInfo(checkout.PathOf(file)).Length) / 1e6;
        if (megabytes > MostMegabytes) checkout.Report("content/baked", 1, $"It weighs {megabytes:0} MB; {MostMegabytes} are allowed.");
    }
}
