/*
 * Starts the game with the workshop window beside it, or in design mode, where belongings come
 * from a file. What a state changes in the Rehearsal's Machine must be in place before Open or
 * Start, since the program is started from it. Attended decides which window the later clicks and
 * searches work on; TurnTo moves it to the workshop, and TurnToGame moves it back.
 */
namespace Hollowmere.Gallery;

/// <summary>The developers' tools. Each of these opens them all beside the game, with one in front.</summary>
public static class WorkshopStates
{
    public static void Inspector(Rehearsal r)
    {
        r.OpenWorkshop().LogIn().TurnTo("InspectorTab");
        var list = r.Find<ListBox>();
        // Logging in brings the message that is looked for here; without it, First would throw.
        // Selecting the row makes the inspector fill in its details.
        list.SelectedItem = list.Items.Cast<MessageInspectorListItem>().First(row => row.Message is Server.SelectionSettingsMessage);
    }

    public static void DebugPanel(Rehearsal r) =>
        r.OpenWorkshop().TurnTo("PanelTab").Type("UsernameField", "Maren").Type("PasswordField", Rehearsal.Password);

    public static void Popups(Rehearsal r) => r.OpenWorkshop().LogIn().TurnTo("TestersTab");

    public static void ServerView(Rehearsal r) =>
        r.OpenWorkshop().TurnTo("ServerTab").Type("UsernameInput", "Maren").Type("PasswordInput", Rehearsal.Password);

    public static void SoundView(Rehearsal r)
    {
        if (!Headless.IsOn)
        {
            // The loudspeaker goes into the Machine before the program opens, and the town's
            // lifetime disposes of it. A headless run keeps the sound that it had.
            var loudspeaker = new Loudspeaker(r.Clock, r.Machine.Log.For("Sound"));
            r.Town.Lifetime.Register(loudspeaker.Dispose);
            r.Machine = r.Machine with { Sound = loudspeaker };
        }
        r.OpenWorkshop().TurnTo("SoundTab");
    }

    public static void DesignMode(Rehearsal r) => r.Design(makesParties: false);

    /// <summary>
    /// The party is asked for only when the login completes, so the home scene may show before
    /// there is one. Hence the further wait.
    /// </summary>
    public static void DesignModeInAParty(Rehearsal r) => r.Design(makesParties: true).Until(() => r.Services.FriendService.InParty);

    /// <summary>Starts the program with the workshop beside it, where all messages and the shop's warnings are to be seen.</summary>
    public static Rehearsal OpenWorkshop(this Rehearsal r)
    {
        // The old delegate is kept in a local. If the lambda read r.Machine.LocalProfile when
        // called, it would find itself there and call itself without end.
        var town = r.Machine.LocalProfile;
        r.Machine = r.Machine with
        {
            LocalProfile = async () => await town() with { NetworkDebugMessages = true, ShopDebugEnabled = true },
        };
        r.Open();
        (r.Workshop = new(r.Window)).Show();
        return r;
    }

    /// <summary>Takes hands and eyes to a tab of the workshop.</summary>
    public static Rehearsal TurnTo(this Rehearsal r, string tab)
    {
        // Needs OpenWorkshop to have run, since that sets Workshop. The layout is then updated so
        // that the tab can be found by name.
        r.Attended = r.Workshop!;
        r.Attended.UpdateLayout();
        r.Find<TabItem>(tab).IsSelected = true;
        return r.Pass(0.1, 0.05);
    }

    public static Rehearsal TurnToGame(this Rehearsal r)
    {
        r.Attended = r.Window;
        return r;
    }

    static Rehearsal Design(this Rehearsal r, bool makesParties)
    {
        // Whatever the server says of the account's belongings would take the place of the designer's.
        var backstage = r.Town.Backstage;
        backstage.Swallow<Server.SelectionSettingsMessage>();
        backstage.Swallow<Server.PurchasedCharactersMessage>();
        backstage.Swallow<Server.PurchasedPetsMessage>();
        backstage.Swallow<Server.PurchasedHousesMessage>();
        backstage.Swallow<Server.PurchasedDeathAnimationsMessage>();
        backstage.Swallow<Server.PurchasedLobbyIconsMessage>();
        backstage.Swallow<Server.PurchasedBackgroundsMessage>();
        // Written before Start, because DesignModeLoginController reads these credentials and logs
        // in with them.
        new RememberedCredentials(r.Settings, r.Machine.Log.For("Gallery")).Write("Maren", Rehearsal.Password);
        r.Machine = r.Machine with
        {
            ServiceLocator = around => new DesignModeServiceLocator(around),
            OpeningScene = () => new DesignLoadingSceneController(makesParties),
        };
        return r.Start().UntilScene(Scene.Home);
    }
}
