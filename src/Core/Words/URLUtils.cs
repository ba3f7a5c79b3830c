using System.ComponentModel;
using System.Diagnostics;

namespace Hollowmere.Core;

public static class URLUtils
{
    /// <summary>For an address out of a downloaded page: opens it only if it is a web page, and says whether it did.</summary>
    public static bool OpenWebPage(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" && OpenUrl(uri.AbsoluteUri);

    /// <summary>
    /// Hands an address or a file of our own to the system's opener; false where there is none.
    /// Addresses out of downloaded text go through <see cref="RichTextUtils.OnLinkClick"/>.
    /// </summary>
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
