/*
 * Decides which files the cast needs and bakes them. Playbill pairs each file with a list of moves
 * and a costume; Bake then builds an Act from them, has MovieWriter write it, and either keeps the
 * movie or lets Photograph take one frame. The catalogues come last, from the same cast. Parts and
 * moves are read once and shared by all the movies.
 */
using System.Xml.Linq;
using SkiaSharp;
using SkiaSharp.Skottie;

namespace Hollowmere.Baker;

/// <summary>Bakes the cast of content/puppets into movies, and into the catalogues that say where each stands.</summary>
static class PuppetStep
{
    /// <summary>
    /// Each name serves as a file name, as the id of a move and as a prefix in the catalogues, so a
    /// new one needs a move with exactly that id.
    /// </summary>
    public static readonly string[] Deaths = ["Hanging", "Burning", "Rock", "Lightning", "Drowning", "Guillotine", "Pixel", "BlastOff"];
    /// <summary>
    /// Top and Idle must stay first, because a role gets only the first pairing, TopIdle.json.
    /// </summary>
    static readonly string[] Directions = ["Top", "TopRight", "Right", "BottomRight", "Bottom"], Gaits = ["Idle", "Walking"];

    public static void Bake(Oven oven)
    {
        var cast = XElement.Load(oven.PathOf("puppets/cast.xml"));
        var parts = new Parts(Read("puppets/parts"));
        var repertoire = Read("puppets/moves").ToDictionary(move => (string)move.Attribute("id")!);
        // Two entries for one file throw here, before any movie is made.
        var playbill = Playbill(cast).ToDictionary(movie => movie.File);
        oven.BakeEach(playbill.Keys, file =>
        {
            var (_, moves, costume) = playbill[file];
            var movie = new MovieWriter(new Act(moves, costume, repertoire), costume, parts).Write();
            // Whatever is not .json becomes a picture, and its costume must have the word "still",
            // the number of the frame to show.
            oven.Write(file, file.EndsWith(".json") ? movie : Photograph(movie, int.Parse(costume.Words["still"]), file));
        });

        var catalogues = new PuppetCatalogues(cast, XElement.Load(oven.PathOf("puppets/places.xml"))).All;
        oven.BakeEach(catalogues.Keys, file => oven.Write(file, catalogues[file]));

        IEnumerable<XElement> Read(string folder) =>
            oven.Sources(folder, "*.xml").SelectMany(file => XElement.Load(oven.PathOf(file)).Elements());
    }

    /// <summary>
    /// A Pet named Cat gets "lwf/pets/Cat". The catalogues use the same method, so their File
    /// fields match.
    /// </summary>
    public static string FolderOf(XElement member) =>
        $"lwf/{member.Name.LocalName.ToLowerInvariant()}s/{(string?)member.Attribute("name")}";

    static IEnumerable<(string File, string Moves, Costume Costume)> Playbill(XElement cast)
    {
        var colours = cast.Element("Colours")!;
        foreach (var member in cast.Elements().Where(member => member != colours && member.Name != "Piece"))
        {
            // Later sources win, so a taunt is played by the first character of the cast, but
            // under the taunt's own name and with its own words.
            var costume = member.Name == "Taunt" ? Costume.Of(colours, cast.Element("Character")!, member) : Costume.Of(colours, member);
            foreach (var (file, moves) in Repertoire(member.Name.LocalName)) yield return ($"{FolderOf(member)}/{file}", moves, costume);
        }
        // A piece states its file and moves itself and needs no repertoire.
        foreach (var piece in cast.Elements("Piece"))
            yield return ((string)piece.Attribute("file")!, (string)piece.Attribute("moves")!, Costume.Of(colours, piece));
    }

    static IEnumerable<(string File, string Moves)> Repertoire(string kind) => kind switch
    {
        "Character" => [.. Comings("person"), .. Deaths.Concat(["Afraid", "Dead"]).Select(fate => ($"{fate}.json", $"person {fate}"))],
        "Role" => Comings("person").Take(1),
        "Pet" => [.. Comings("pet"), ("Hanging.json", "pet mourning")],
        "Taunt" =>
        [
            ("Taunt.json", "{name}"), ("Dead.json", "{name}"),
            ("Preview.json", Rehearsal), ("FullPreview.json", Rehearsal), ("SmallPreview.webp", Rehearsal),
        ],
        _ => throw new InvalidDataException($"cast.xml: a {kind} is no member of the cast."),
    };

    /// <summary>
    /// Costume.Fill puts the taunt's name into the blanks, so a taunt Wave plays "person Wave
    /// Wave-victim".
    /// </summary>
    const string Rehearsal = "person {name} {name}-victim";

    /// <summary>
    /// Five directions by two gaits make ten movies. TopRightWalking.json plays "person
    /// person-Walking person-TopRight-Walking": the rig, then what all directions share, then what
    /// this one adds.
    /// </summary>
    static IEnumerable<(string, string)> Comings(string rig) =>
        from direction in Directions
        from gait in Gaits
        select ($"{direction}{gait}.json", $"{rig} {rig}-{gait} {rig}-{direction}-{gait}");

    static byte[] Photograph(byte[] movie, int frame, string file)
    {
        const int Side = 384;
        using var animation = Animation.Create(new MemoryStream(movie))!;
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side));
        // Render draws the frame that was last sought, so this must come first.
        animation.SeekFrame(frame);
        animation.Render(surface.Canvas, SKRect.Create(Side, Side));
        using var picture = surface.Snapshot();
        // The file's ending chooses the format, and all but .png become WebP.
        using var bytes = picture.Encode(file.EndsWith(".png") ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Webp, 90);
        return bytes.ToArray();
    }
}
