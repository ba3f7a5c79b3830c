/*
 * Reads one background element into fixed values while it is being constructed. BackgroundService
 * makes one for each element of the catalogue, and one from an empty element when even background
 * 0 is missing. So each field has to cope with an absent element; a number that cannot be read
 * throws and fails the load.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>
/// One landscape by day and night. "Lynch" is the place of execution; the "Mobile" pictures are the same one in two pieces.
/// </summary>
public sealed class BackgroundData(XElement background)
{
    public int Id { get; } = background.IntOf("id");
    public string Name { get; } = background.TextOf("Name");

    public string DayFile { get; } = background.TextOf("DayFile");
    public string DayFileMobile1 { get; } = background.TextOf("DayFileMobile1");
    public string DayFileMobile2 { get; } = background.TextOf("DayFileMobile2");
    public string DayLynchFile { get; } = background.TextOf("DayLynchFile");
    /// <summary>
    /// Absent coordinates are converted as design point 0, 0. The depth is 1, while PlaceOf
    /// otherwise gives 0.
    /// </summary>
    public Vector3 DayLynchPosition { get; } = background.PlaceOf("DayLynchX", "DayLynchY", depth: 1);
    public Vector3 DayLynchScale { get; } = new(background.PairOf("DayLynchScaleX", "DayLynchScaleY"), 0);

    public string NightFile { get; } = background.TextOf("NightFile");
    public string NightFileMobile1 { get; } = background.TextOf("NightFileMobile1");
    public string NightFileMobile2 { get; } = background.TextOf("NightFileMobile2");
    public string NightLynchFile { get; } = background.TextOf("NightLynchFile");
    public Vector3 NightLynchPosition { get; } = background.PlaceOf("NightLynchX", "NightLynchY", depth: 1);
    public Vector3 NightLynchScale { get; } = new(background.PairOf("NightLynchScaleX", "NightLynchScaleY"), 0);

    /// <summary>Its weather; empty for none.</summary>
    public string EnvironmentFile { get; } = background.TextOf("EnvironmentFile");

    /// <summary>
    /// A number that the enum does not define becomes Standard, so a newer catalogue still loads.
    /// </summary>
    public HouseType HouseType { get; } =
        (HouseType)background.IntOf("HouseType") is var type && Enum.IsDefined(type) ? type : HouseType.Standard;
}
