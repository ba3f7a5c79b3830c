using System.Numerics;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The pictures and place of each house, at each seat, in each style.</summary>
public abstract class IHouseService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    /// <summary>An unknown house or seat gives the first; an unknown style gives a house without pictures.</summary>
    public abstract HouseData GetHouseData(int id, int position, HouseType type);

    public abstract bool IsValidHouse(int id);
}

/// <summary>The style of houses that goes with a background.</summary>
public enum HouseType { Standard, Winter, Fallout, Holiday, Voxel }

public sealed record HouseData(int Id, int Position, Vector3 Location = default, string DayFile = "", string NightFile = "");
