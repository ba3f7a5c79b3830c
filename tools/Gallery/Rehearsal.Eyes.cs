using System.IO.Compression;
using System.Text.RegularExpressions;
using Avalonia.Headless;
using Avalonia.Media.Imaging;

namespace Hollowmere.Gallery;

// What a player sees.
public sealed partial class Rehearsal
{
    /// <summary>The repository's artifacts/pictures, wherever the program was built to, so that nobody commits the pictures.</summary>
    public static string PictureFolder { get; } =
        Path.GetFullPath(Path.Combine(PracticeServer.ContentFolder.Find().Root, "../artifacts/pictures"));

    /// <summary>Every visible label's text, without markup.</summary>
    public IEnumerable<string> Texts() => All<Control>().Select(TextOf).OfType<string>().Where(text => text.Length > 0);

    public bool Sees(string text) => Texts().Any(shown => shown.Contains(text));

    /// <summary>Saves what is on screen as artifacts/pictures/name.png.</summary>
    public Rehearsal Picture(string name)
    {
        if (!Headless.IsOn) return this;
        var path = Path.Combine(PictureFolder, name + ".png");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var frame = Look();
        frame.Save(path, new PngBitmapEncoderOptions { CompressionLevel = CompressionLevel.Fastest });
        return this;
    }

    /// <summary>What is on screen now. Only without a real window.</summary>
    public WriteableBitmap Look() => Attended == Window ? Canvas!.Capture() : Attended.CaptureRenderedFrame()!;

    /// <summary>
    /// What no screen may show: a key in place of its text, a placeholder left open, a broken word, a text that overflows, is too small or
    /// too pale.
    /// </summary>
    /// <param name="isMoving">While scenes fade and curtains close, no word has the colour or the ground that it will have.</param>
    public IEnumerable<string> Blemishes(bool isMoving = false)
    {
        using var frame = Headless.IsOn && !isMoving ? Look() : null;
        var legibility = frame is null ? null : new Legibility(Attended, frame);
        foreach (var label in All<Control>())
        {
            if (TextOf(label) is not { Length: > 0 } text) continue;
            if (Unfilled().IsMatch(text)) yield return $"{label.Name} lacks a text or a value: {text}";
            if (Overflows(label)) yield return $"{label.Name} has no room for: {text}";
            if (BreaksAWord(label)) yield return $"{label.Name} breaks a word of: {text}";
            foreach (var fault in legibility?.Faults(label) ?? []) yield return $"{label.Name} {fault}: {text}";
        }
    }

    static bool BreaksAWord(Control label) => label switch
    {
        RichText rich => rich.BreaksWords,
        TextBlock { Inlines: null or { Count: 0 }, Text: { } text } plain => RichLayout.BreaksAWord(plain.TextLayout, text),
        _ => false,
    };

    static string? TextOf(Control control) => control switch
    {
        RichText rich => rich.PlainText,
        RichLines lines => string.Join('\n', lines.TextsInSight),
        TextBlock plain => plain.Inlines?.Count > 0 ? plain.Inlines.Text : plain.Text,
        _ => null,
    };

    /// <summary>Line boxes are higher than their letters, so a third of a line may stand over.</summary>
    static bool Overflows(Control label) => label.Bounds.Width > 0 && label switch
    {
        RichText rich => rich.TextSize.Height > rich.Bounds.Height + rich.FontSize / 3,
        TextBlock { TextWrapping: TextWrapping.NoWrap } plain when plain.TextTrimming == TextTrimming.None =>
            plain.TextLayout.Width > plain.Bounds.Width + 1,
        _ => false,
    };

    [GeneratedRegex(@"\b(en|de):[A-Z]|%[a-z]+%")]
    private static partial Regex Unfilled();
}
