using System.ComponentModel;
using System.Diagnostics;

namespace Hollowmere.Game;

/// <summary>Opens web pages and files outside the game.</summary>
public static class URLUtils
{
    /// <summary>For an address out of a downloaded page: opens it only if it is a web page, and says whether it did.</summary>
    public static bool OpenWebPage(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" && OpenUrl(uri.AbsoluteUri);

    /// <summary>For a clicked link in downloaded text: opens it if it is a safe one, and says whether it did.</summary>
    public static bool OnLinkClick(string address) => RichTextUtils.IsSafeLink(address) && OpenUrl(new Uri(address).AbsoluteUri);

    /// <summary>Hands an address or a file of our own to the system's opener; false where there is none.</summary>
    public static bool OpenUrl(string url)
    {
        var opener = OperatingSystem.IsWindows()
            ? new ProcessStartInfo(url) { UseShellExecute = true }
            : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [url]);
        try
        {
            Process.Start(opener)?.Dispose();
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
