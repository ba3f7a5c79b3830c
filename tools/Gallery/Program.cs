namespace Hollowmere.Gallery;

/// <summary>
/// dotnet run --project tools/Gallery: a list of all states; each opens in a window, to play on from.
/// With -- --pictures [--german] [--phone] [Login]: saves their pictures under artifacts/pictures, without a display.
/// With -- --places [--phone] [Login]: prints where to click, a line for each named control: "Login/Empty/LoginButton 640 480".
/// All take settings, by their names in <see cref="Preferences"/>: BigChatEnabled=true FontSize=2.
/// </summary>
static class Program
{
    [STAThread]
    static int Main(string[] args)
    {
        var settings = args.Where(word => word.Contains('=')).ToArray();
        if (args is not ["--pictures" or "--places", ..])
            return Game.Program.BuildAvaloniaApp().StartWithClassicDesktopLifetime(args,
                desktop => desktop.Startup += (_, _) => desktop.MainWindow = new GalleryWindow(settings));
        Headless.Start();
        var names = args.Except(settings).Where(word => !word.StartsWith('-')).ToList();
        var chosen = ScreenState.All
            .Where(state => names.Count == 0 || names.Exists(name => state.Name.Contains(name, StringComparison.OrdinalIgnoreCase)))
            .ToList();
        if (chosen.Count == 0)
        {
            var screens = ScreenState.All.Select(state => state.Name.Split('/')[0]).Distinct().Order();
            Console.Error.WriteLine($"No state is called that. Name one, or a whole screen: {string.Join(", ", screens)}");
            return 1;
        }
        var layout = args.Contains("--phone") ? ScreenLayout.Phone : ScreenLayout.Desktop;
        if (args[0] == "--places")
        {
            chosen.ForEach(state => PrintPlaces(state, layout, settings));
            return 0;
        }
        return chosen.Count(state => !SavePicture(state, args.Contains("--german") ? 2 : 1, layout, settings));
    }

    static bool SavePicture(ScreenState state, int languageId, ScreenLayout layout, string[] settings)
    {
        List<string> faults;
        try { faults = state.Rehearse(languageId, layout, settings); }
        catch (Exception failure) { faults = [failure.ToString()]; }
        Console.WriteLine(string.Join("\n    ", [state.Name, .. faults]));
        return faults.Count == 0;
    }

    static void PrintPlaces(ScreenState state, ScreenLayout layout, string[] settings)
    {
        using var rehearsal = new Rehearsal(layout: layout).With(settings);
        state.Bring(rehearsal);
        foreach (var (name, spot) in rehearsal.Settle().Places()) Console.WriteLine($"{state.Name}/{name} {spot.X:0} {spot.Y:0}");
    }
}
