using Hollowmere.Game;

// The yardstick of the start: the toolkit, set up as the game does it, and nothing else. It says when its first frame is drawn.
return AppBuilder.Configure<Application>().OnThisMachine().StartWithClassicDesktopLifetime(args, desktop => desktop.Startup += (_, _) =>
{
    var window = desktop.MainWindow = new Window { Width = 1280, Height = 720 };
    window.Opened += (_, _) => window.RequestAnimationFrame(_ => window.RequestAnimationFrame(_ => Console.WriteLine("drawn")));
});
