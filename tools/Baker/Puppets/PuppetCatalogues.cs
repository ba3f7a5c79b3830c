/*
 * Writes three XML catalogues from the cast and a single list of places. Catalogue makes an entry
 * for each member of one kind, and Character, Pet or Taunt fills it, using Seats to repeat a
 * description for every seat. Place and Scale write pairs of fields whose prefix names the pose.
 * Folders and the names of deaths come from PuppetStep, so that they agree with the movies baked
 * there.
 */
using System.Numerics;
using System.Text;
using System.Xml.Linq;

namespace Hollowmere.Baker;

/// <summary>The catalogues repeat every seat's places for every member of the cast; places.xml says them once.</summary>
sealed class PuppetCatalogues(XElement cast, XElement places)
{
    const int MourningLoopsFrom = 25;

    /// <summary>
    /// A movie has Fineness pixels to one unit, so the scale is divided by it: a person of 1 is
    /// shown at .25.
    /// </summary>
    readonly float person = (float)places.Attribute("person")! / Lottie.Fineness, pet = (float)places.Attribute("pet")! / Lottie.Fineness;
    readonly XElement middle = places.Element("Middle")!;

    public Dictionary<string, byte[]> All => new()
    {
        ["XMLData/Characters.xml"] = Catalogue("Character", Character),
        ["XMLData/Pets.xml"] = Catalogue("Pet", Pet),
        ["XMLData/Taunts.xml"] = Catalogue("Taunt", Taunt),
    };

    byte[] Catalogue(string kind, Func<XElement, int, object[]> describe)
    {
        // A member without an id gets its position among its kind, counted from 0, so a change of
        // order in the cast renumbers it. The describing method receives the position in either
        // case.
        var entries = cast.Elements(kind).Select((member, id) =>
            new XElement(kind, Field("id", (int?)member.Attribute("id") ?? id), Field("File", PuppetStep.FolderOf(member)),
                describe(member, id)));
        var lines = entries.Select(entry => entry.ToString(SaveOptions.DisableFormatting));
        return Encoding.UTF8.GetBytes($"<{kind}s>\n{string.Join('\n', lines)}\n</{kind}s>\n");
    }

    /// <summary>
    /// XElement unfolds nested arrays into its content, so the groups of fields need no flattening.
    /// </summary>
    object[] Character(XElement member, int id) =>
    [
        Field("Name", (string)member.Attribute("name")!),
        Field("IsMale", (bool?)member.Attribute("male") ?? false),
        Seats(seat =>
        [
            Place("Idle", seat, "owner"), Scale("Idle", person, Facing(seat, "owner", middle, "accused")), Walks(seat, "owner", person),
            Place("Dead", seat, "owner"), Scale("Dead", person, 1), Place("Name", seat, "name"),
        ]),
        new XElement("SharedData", Place("TopIdle", middle, "accused"), Scale("TopIdle", person * Limelight, 1),
            PuppetStep.Deaths.Select(death =>
                new[] { Place(death, middle, death == "Hanging" ? "trapdoor" : "ground"), Scale(death, person * Limelight, 1) })),
    ];

    /// <summary>
    /// The pet's places in the middle are written into every Position, where a character's stand
    /// once in SharedData.
    /// </summary>
    object[] Pet(XElement member, int id) =>
    [
        Field("HangingLoopFrom", MourningLoopsFrom),
        Seats(seat =>
        [
            Place("Idle", seat, "pet"), Scale("Idle", pet, Facing(seat, "pet", middle, "accused")), Walks(seat, "pet", pet),
            Place("TopIdle", middle, "pet"), Scale("TopIdle", pet, -1), Place("Hanging", middle, "mourner"), Scale("Hanging", pet, 1),
        ]),
    ];

    object[] Taunt(XElement member, int id) =>
    [
        new XElement("Name", new XAttribute("l10n", $"ITEM_25_{id}")),
        Field("SoundFile", (string)member.Attribute("sound")!),
        Field("RemoveCharacterAt", (int?)member.Attribute("removes") ?? 0),
        Field("TargetAllowed", 3),
        Field("TimeAllowed", (int)member.Attribute("time")!),
        TauntPlaces("day", "owner"), TauntPlaces("night", "door"), TauntPlaces("dead", "owner"),
    ];

    /// <summary>
    /// Enlarges characters in the middle only; pets and taunts keep their scale there.
    /// </summary>
    float Limelight => (float)middle.Attribute("larger")!;

    XElement TauntPlaces(string phase, string place)
    {
        // The empty prefix gives plain X, Y, ScaleX and ScaleY.
        var seats = Seats(seat => [Place("", seat, place), Scale("", person, 1)]);
        seats.SetAttributeValue("phase", phase);
        return seats;
    }

    /// <summary>
    /// A Position bears no seat number; it follows the order of the seats in the places.
    /// </summary>
    XElement Seats(Func<XElement, object[]> describe) =>
        new("PositionData", places.Elements("Seat").Select(seat => new XElement("Position", describe(seat))));

    static object[] Walks(XElement seat, string goal, float scale)
    {
        // Walking forward looks from the door to the goal, and walking backward is its mirror
        // image.
        var facing = Facing(seat, "door", seat, goal);
        return [Place("WalkForward", seat, "door"), Scale("WalkForward", scale, facing), Scale("WalkBackward", scale, -facing)];
    }

    /// <summary>
    /// 1 looks to the right and -1 to the left; an equal X counts as right. Scale applies it to the
    /// width alone, so .25 with -1 gives -.25 and .25, a mirrored figure.
    /// </summary>
    static int Facing(XElement from, string place, XElement to, string goal) => Point(to, goal).X >= Point(from, place).X ? 1 : -1;

    static XElement[] Place(string prefix, XElement spot, string place) =>
        [Field(prefix + "X", Point(spot, place).X), Field(prefix + "Y", Point(spot, place).Y)];

    static XElement[] Scale(string prefix, float scale, int facing) =>
        [Field(prefix + "ScaleX", MathF.Round(scale * facing, 3)), Field(prefix + "ScaleY", MathF.Round(scale, 3))];

    /// <summary>
    /// Each spot must state the places asked of it, since a missing attribute throws.
    /// </summary>
    static Vector2 Point(XElement spot, string place) => Track.Vector((string)spot.Attribute(place)!);

    /// <summary>
    /// XElement writes numbers and booleans in XML's own form, whatever the culture of the machine.
    /// </summary>
    static XElement Field(string name, object value) => new(name, value);
}
