using System.Text;

namespace Hollowmere.Game;

/// <summary>A page's text may keep a run from some players: &lt;HideOnPlatform Linux OSX&gt;…&lt;/HideOnPlatform&gt;.</summary>
public static class PlatformText
{
    const string Opening = "<HideOnPlatform", Closing = "</HideOnPlatform>";

    public static string RunningPlatform => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "OSX" : "Linux";

    public static string RemoveHideOnPlatformText(string text, string platformToFind, Action<string> complain)
    {
        var kept = new StringBuilder();
        // Each opening takes the first closing that is still free; all before `closed` are taken.
        var (at, closed) = (0, 0);
        while (true)
        {
            var start = Find(Opening, at);
            var end = Find(Closing, closed);
            if (start < 0 || end < 0) break;
            if (end < start)
            {
                var removeEntireEntry = text[start..].Split('>', 2)[0].Contains(platformToFind);
                complain($"Unable to clean string. removeEntireEntry = {removeEntireEntry} | platformToFind = {platformToFind} | "
                    + $"Exception: {Closing} stands before its opening.");
                break;
            }
            KeepUpTo(start);
            var content = text.IndexOf('>', start, end - start) + 1;
            closed = end + Closing.Length;
            // An opening tag that never ends is kept as text.
            if (content == 0) KeepUpTo(closed);
            else at = text[start..content].Contains(platformToFind) ? closed : content;
        }
        KeepUpTo(closed);
        return kept.Append(text.AsSpan(at)).ToString();

        int Find(string tag, int from) => text.IndexOf(tag, from, StringComparison.OrdinalIgnoreCase);

        void KeepUpTo(int end)
        {
            kept.Append(text[at..end].Replace(Closing, "", StringComparison.OrdinalIgnoreCase));
            at = end;
        }
    }
}
