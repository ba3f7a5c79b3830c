/*
 * Damages copies of four kinds of content and checks that each copy is either refused by its
 * reader or shown without an error, in good time. Run pairs a reader with a show method for each
 * kind, and Fuzz sends every damaged copy through both. An exception from the reader is an
 * accepted end, while one from the show method is a fault. Damaged and ShowMovie draw from the
 * same seeded generator, so the order of the four calls decides which damage each kind gets.
 */
using System.Text;
using System.Text.RegularExpressions;
using Avalonia.Media;
using Avalonia.Media.Imaging;

namespace Hollowmere.Bench;

/// <summary>
/// Damaged copies of our own pages, movies, pictures and markup. A reader that throws has found its file unreadable, which is as good
/// an end as any; what it accepts must then be shown without a fault, and nothing may take long.
/// </summary>
sealed class FileFuzzBenchmark : Benchmark
{
    const int Copies = 1500;

    static readonly string[] Extremes = ["0", "-1", "1e-30", "999", "65535", "2147483647", "-2147483648", "1e38", "1e999", "NaN", ""];

    static readonly string[] Markups =
    [
        "<align=center><size=120%><b>The <color=#FF000080>Mayor</color></b></size></align><br><indent=2em><size=14>spoke</size>",
        "<link=\"tooltip:A\"><u>see</u></link> <sprite=\"PlayerNumbers\" index=3> <icon=moon> <sprite=1> <s><i>נסתר é 😀</i></s>",
    ];

    /// <summary>
    /// The fixed seed repeats the same draws in each run, so that a fault can be met again.
    /// </summary>
    readonly Random random = new(1);

    public override IEnumerable<Figure> Run()
    {
        using var r = new Rehearsal();
        using var target = new RenderTargetBitmap(new(640, 360));
        var stage = r.Show(new ContentControl());
        var (loader, words) = (new XmlAssetLoader(), r.Services.LocalizationService);
        return
        [
            .. Fuzz("pages", Files("data/XMLData/XMLAssetPopups", "*.xml"),
                file => new XmlAsset.AssetList(XmlAsset.Read(Encoding.UTF8.GetString(file), "UI", words).Element("Assets")), ShowPage),
            .. Fuzz("movies", Files("baked/lwf", "*.json"), Movie.Parse, ShowMovie),
            .. Fuzz("pictures", Files("baked", "*.webp"), file => PictureFile.Decode(file, new(100, 100), Stretch.Uniform), ShowPicture),
            .. Fuzz("markups", [.. Markups.Select(Encoding.UTF8.GetBytes)], Encoding.UTF8.GetString, ShowMarkup),
        ];

        void ShowPage(XmlAsset.AssetList page)
        {
            Show(loader);
            loader.Load(page);
            // Failed assets count as well, so a page that names a picture which cannot be loaded
            // still gets past this wait.
            r.Until(() => loader.LoadedCount + loader.FailedCount == loader.TotalCount);
            loader.ShowAllAssets();
            loader.ScaleAndPositionElements(0.9);
            Show(loader);
        }

        void ShowMovie(Movie movie)
        {
            var view = new MovieView { Width = 200, Height = 200 };
            view.LWF.LoadLWF(movie);
            // Frames are chosen from 1 to movie.Frames. A negative count makes Next throw, which
            // Try records as a fault, since the reader had let the movie through.
            view.LWF.GoTo(random.Next(movie.Frames) + 1);
            Show(view);
        }

        void ShowPicture(Bitmap picture)
        {
            Show(new Image { Source = picture });
            // Taken off the stage before it is disposed, so that no later layout or drawing meets
            // a dead bitmap.
            stage.Content = null;
            picture.Dispose();
        }

        void ShowMarkup(string text) => Show(new RichText { Text = text, Width = 300 });

        void Show(Control control)
        {
            // Cleared first, so that an error found below belongs to this control and not to the
            // one before.
            r.Lines.Clear();
            stage.Content = control;
            r.Pass(0.05, frameSeconds: 0.05);
            target.Render(stage);
            // Errors that were only logged become an exception here, because Try notices nothing
            // else.
            if (r.Errors.Any()) throw new InvalidOperationException(r.Errors.First().Text);
        }
    }

    /// <summary>
    /// Sorted, because GetFiles promises no order and the seeded draws pick a model by its index.
    /// </summary>
    static byte[][] Files(string folder, string pattern) =>
        [.. Directory.GetFiles(Path.Combine(ContentFolder.Find().Root, folder), pattern, SearchOption.AllDirectories)
            .Order().Select(File.ReadAllBytes)];

    Figure[] Fuzz<T>(string what, byte[][] models, Func<byte[], T> read, Action<T> show)
    {
        var (shown, slowest, faults) = (0, 0.0, new List<Exception>());
        for (var count = 0; count < Copies; count++)
        {
            var file = Damaged(models[random.Next(models.Length)]);
            // The time covers reading and showing together, and refused files count too.
            slowest = Math.Max(slowest, Milliseconds(() => Try(file)));
        }
        return
        [
            new($"Other ends than shown or unreadable, in {Copies} damaged {what}", faults.Count, 0,
                $"[{shown} shown] {faults.FirstOrDefault()}"),
            new("Seconds that the slowest of them took", slowest / 1000, 2),
        ];

        void Try(byte[] file)
        {
            T result;
            // Running out of memory is no fair refusal: it passes this filter and ends the run.
            try { result = read(file); }
            catch (Exception failure) when (failure is not OutOfMemoryException) { return; }
            try { show(result); }
            catch (Exception failure) { faults.Add(failure); }
            shown++;
        }
    }

    /// <summary>Some numbers driven to an extreme, some bytes changed (most often in the header), or a stretch doubled or lost.</summary>
    byte[] Damaged(byte[] model)
    {
        // The end lies up to 199 bytes after the start, cut off at the end of the model. From
        // 1,000 bytes, a stretch from 100 to 150 gives 1,050 when doubled and 950 when lost.
        var (at, kind) = (random.Next(model.Length), random.Next(4));
        var end = Math.Min(model.Length, at + random.Next(200));
        if (kind == 0) return random.Next(2) == 0 ? [.. model[..end], .. model[at..]] : [.. model[..at], .. model[end..]];
        // Bytes that are not valid UTF-8 cannot go through the text replacement below, so kinds 2
        // and 3 change bytes for them too.
        if (kind == 1 || !System.Text.Unicode.Utf8.IsValid(model))
        {
            var copy = model.ToArray();
            // One to three changes, each with an even chance of being confined to the first 40
            // bytes.
            for (var left = 1 + random.Next(3); left > 0; left--)
                copy[random.Next(random.Next(2) == 0 ? Math.Min(40, copy.Length) : copy.Length)] = (byte)random.Next(256);
            return copy;
        }
        // One rarity holds for the whole copy: 1,000 bytes give 2 to 22, so from every second
        // number to about one in 22 is replaced.
        var rarity = 2 + random.Next(model.Length / 50 + 1);
        return Encoding.UTF8.GetBytes(Regex.Replace(Encoding.UTF8.GetString(model), @"-?\d+(\.\d+)?",
            number => random.Next(rarity) == 0 ? Extremes[random.Next(Extremes.Length)] : number.Value));
    }
}
