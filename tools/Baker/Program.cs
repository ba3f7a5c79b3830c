namespace Hollowmere.Baker;

/// <summary>Turns the sources in content/ into content/baked: <c>dotnet run --project tools/Baker [-- step [part of a name]]</c>.</summary>
static class Program
{
    static readonly (string Name, Action<Oven> Bake)[] Steps =
    [
        // Puppets are baked first, because the cast stands in some of the pictures.
        ("puppets", PuppetStep.Bake),
        ("pictures", PictureStep.Bake),
        ("sounds", SoundStep.Bake),
    ];

    static int Main(string[] args)
    {
        var steps = Steps.Where(step => args.Length == 0 || step.Name == args[0]).ToList();
        if (steps.Count == 0 || args.Length > 2)
        {
            Console.Error.WriteLine($"Usage: Baker [{string.Join('|', Steps.Select(step => step.Name))} [part of a name]]");
            return 2;
        }

        var oven = new Oven((string)AppContext.GetData("ContentFolder")!, args.ElementAtOrDefault(1) ?? "");
        foreach (var step in steps) step.Bake(oven);
        Console.WriteLine(oven.Summary);
        return oven.HasFailed ? 1 : 0;
    }
}
