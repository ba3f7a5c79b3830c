// This gives classes that are no controls the services, words and sounds as well.
global using static Hollowmere.Game.UIController;

using Avalonia.LogicalTree;
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The base of the game's screens, popups, rows and widgets: services, words, sounds and dialogs at hand.</summary>
public abstract class UIController : Controller
{
    protected internal static ApplicationRoot Root => ApplicationRoot.ApplicationContext;

    protected internal static IServiceLocator Services =>
        GlobalServiceLocator.Instance ?? throw new InvalidOperationException("The services are not built yet.");

    protected internal static AudioController AudioController => Root.AudioController;

    /// <summary>The phone's layout. Markup asks the resources IsPhoneLayout and IsLargeLayout, or the selector Theatre.phone.</summary>
    protected internal static bool IsMobilePlatform => Root.PlatformConfig.Layout == ScreenLayout.Phone;

    protected static Random Random => Root.Machine.Random;

    protected ServiceLogger Logger => field ??= Root.Machine.Log.For(GetType().Name);

    /// <summary>The text of a key, with its placeholders filled: <c>l10n("GUI_HELLO", ("name", "Ada"))</c> fills "%name%".</summary>
    public static string l10n(string key, params (string Name, object? Value)[] placeholders) =>
        Root.Words.Text(key, placeholders);

    /// <summary>For the few texts that say "{0}" and "{1}". A served text may hold any other braces.</summary>
    public static string l10n(string key, object formatArg1, object? formatArg2 = null) =>
        l10n(key).Replace("{1}", $"{formatArg2}").Replace("{0}", $"{formatArg1}");

    public static string l10nItem(string productType, int itemId) =>
        GlobalServiceLocator.Instance is null ? "[Item]" : l10n($"ITEM_{productType}_{itemId}");

    /// <summary>The first of the keys that the string table has, or else the last.</summary>
    public static string FirstKnown(params string[] keys) => keys.FirstOrDefault(Services.LocalizationService.StringExists) ?? keys[^1];

    public static string? TextOrNull(string key) => Services.LocalizationService.StringExists(key) ? l10n(key) : null;

    /// <summary>The chat style that the string table gives a key.</summary>
    public static string l10nStyle(string key, string defaultStyle = "") =>
        Services.LocalizationService.GetLocalizedStyle(key, defaultStyle);

    public DialogController ShowDialog(DialogDetails details) => ShowPopup(new DialogController(details));

    /// <summary>Without an icon the preset's own is shown.</summary>
    public DialogController ShowDialog(string title, string message, Preset preset, IconType? icon = null) =>
        ShowDialog(Presets[preset] with { title = title, message = message, iconType = icon ?? Presets[preset].iconType });

    /// <summary>Buttons click by themselves (see <see cref="ButtonClicks"/>).</summary>
    public static void PlaySound(string sound)
    {
        if (sound.Length > 0) AudioController.PlaySoundEffect(sound);
        else Root.Machine.Log.For(nameof(UIController)).LogWarning("Unable to play sound due to sound string empty or null.");
    }

    protected internal static void PreloadSounds(params string[] sounds)
    {
        foreach (var sound in sounds) AudioController.CacheSound(sound);
    }

    /// <summary>Starts rules that show nothing. They end when this controller is taken off the stage.</summary>
    protected void StartAll(params ReadOnlySpan<Listener> listeners)
    {
        foreach (var listener in listeners) listener.Start(Lifetime);
    }

    /// <summary>Hears what the player does anywhere in the window, before anybody else does.</summary>
    protected internal void Watch<T>(RoutedEvent<T> input, Action<T> handle) where T : RoutedEventArgs
    {
        var window = this.FindLogicalAncestorOfType<TopLevel>()!;
        var watching = window.AddDisposableHandler(input, (_, e) => handle(e), RoutingStrategies.Tunnel, handledEventsToo: true);
        Lifetime.Register(watching.Dispose);
    }

    /// <summary>Goes on with a file once it has come, unless this controller has gone by then. A failure is logged.</summary>
    protected void When<T>(Task<T> loading, Action<T> use) => After(Wait.For(loading), () => use(loading.GetAwaiter().GetResult()));
}
