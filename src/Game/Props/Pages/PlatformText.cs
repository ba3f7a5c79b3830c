namespace Hollowmere.Game;

/// <summary>A page's text may keep a run from some players: &lt;HideOnPlatform Linux OSX&gt;…&lt;/HideOnPlatform&gt;.</summary>
public static class PlatformText
{
    const string Opening = "<HideOnPlatform", Closing = "</HideOnPlatform>";

    public static string RunningPlatform => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "OSX" : "Linux";

    public static string RemoveHideOnPlatformText(string text, string platformToFind, Action<string> complain)
    {
        while ((Find(Opening), Find(Closing)) is ( >= 0, >= 0) and var (start, end))
        {
            if (end < start)
            {
                complain($"Unable to clean string: {Closing} stands before its opening. platformToFind = {platformToFind}");
                break;
            }
            var content = text.IndexOf('>', start, end - start) + 1;
            var kept = content == 0 ? text[start..end] : text[start..content].Contains(platformToFind) ? "" : text[content..end];
            text = text[..start] + kept + text[(end + Closing.Length)..];
        }
        return text;

        int Find(string tag) => text.IndexOf(tag, StringComparison.OrdinalIgnoreCase);
    }
}
