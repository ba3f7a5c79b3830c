namespace Hollowmere.Gallery;

// The town, and who else is in it.
public sealed partial class Rehearsal
{
    public PracticeServer.Account Account(string name = "Maren") => Town.Accounts.Find(name)!;

    /// <summary>Gives one of the practice town's own commands.</summary>
    public Rehearsal Command(string command)
    {
        Services.ChatService.SendMessage($"/system reloadconfig {command}");
        return Settle();
    }

    /// <summary>Another real client, without a window, at home in the same town. Drive it through its services.</summary>
    public IServiceLocator SecondPlayer(string name)
    {
        var rules = Town.Rules;
        var services = new StandardServiceLocator(
            new(Town.Profile with { }, new() { DataDirectory = folder.FullName }, Clock, Machine.Log, new(), new(1), new NoScenes()));
        services.GameService.SetGameRules(rules);
        services.LobbyService.SetGameRules(rules);
        services.UserService.SetGameRules(rules);
        Clock.OnPoll.Listen(services.NetworkService.Poll, Town.Lifetime);
        Town.Lifetime.Register(() => services.NetworkService.Disconnect(muteNotification: true));
        services.UserService.LogInAsTester(name, Password);
        Until(() => services.UserService.IsLoggedIn).Settle();
        return services;
    }

    sealed class NoScenes : ISceneLoader
    {
        public void Load(Scene scene, Action loaded) => loaded();

        public void LoadAdditive(Scene scene, Action loaded) => loaded();

        public void Unload(Scene scene) { }
    }
}
