/*
 * Keeps a grid of HouseData for each house, by seat and then by style, which Load builds in full
 * so that a lookup only indexes it. A lookup repairs what it can: an unknown house becomes house 0
 * and an unknown seat becomes seat 0, each with a warning.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class HouseService(ServiceLogger logger) : IHouseService
{
    /// <summary>The elements of each <see cref="HouseType"/>.</summary>
    static readonly (XName X, XName Y, XName Day, XName Night)[] Styles =
    [
        ("x", "y", "DayFile", "NightFile"),
        ("WinterX", "WinterY", "DayWinterFile", "NightWinterFile"),
        ("FalloutX", "FalloutY", "DayFalloutFile", "NightFalloutFile"),
        ("HolidayX", "HolidayY", "DayHolidayFile", "NightHolidayFile"),
        ("VoxelX", "VoxelY", "DayVoxelFile", "NightVoxelFile"),
    ];

    /// <summary>By id, then seat, then style.</summary>
    Dictionary<int, HouseData[][]> houses = [];

    public override void Load(XDocument data) =>
        houses = data.RootNamed("Houses").Elements("House").ToDictionary(house => house.IntOf("id"), Seats);

    public override bool IsValidHouse(int id) => houses.ContainsKey(id);

    public override HouseData GetHouseData(int id, int position, HouseType type)
    {
        if (!IsValidHouse(id))
        {
            logger.LogWarning($"Unknown House id {id}. Defaulting to House 0");
            id = 0;
        }
        // House 0 can be missing too, as it is before Load. The empty array then lets the seat
        // check and the last fallback run without an exception.
        var seats = houses.GetValueOrDefault(id, []);
        if (position < 0 || position >= seats.Length)
        {
            logger.LogWarning($"Unknown House Position {position}. Defaulting to Position 0");
            position = 0;
        }
        // Type is the index into Styles, so Styles must keep the order of HouseType. A type of 5
        // has no entry and gives a house without pictures.
        return seats.ElementAtOrDefault(position)?.ElementAtOrDefault((int)type) ?? new(id, position);
    }

    /// <summary>
    /// A seat's number is the place of its Position element in the house, counted from 0.
    /// </summary>
    static HouseData[][] Seats(XElement house)
    {
        var id = house.IntOf("id");
        return [.. house.Elements("Position").Select((seat, position) => Array.ConvertAll(Styles, style =>
            new HouseData(id, position, seat.PlaceOf(style.X, style.Y, depth: 1), seat.TextOf(style.Day), seat.TextOf(style.Night))))];
    }
}
