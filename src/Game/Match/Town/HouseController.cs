using System.Numerics;

namespace Hollowmere.Game;

/// <summary>One seat's house; its windows light up as the day picture fades.</summary>
public sealed class HouseController : DayAndNight
{
    // The glow around the windows reaches beyond the day picture, so it must not come and go at a stroke.
    public HouseController(TownSet set, HouseData house)
        : base(set, Sorting.Houses[house.Position], Build(set, house, house.DayFile), Build(set, house, house.NightFile)) =>
        NightFadesIn = 0.25f;

    /// <summary>The foot of the door.</summary>
    public Vector2 Sill => Night.Position + new Vector2(1, -1.8f);

    static Sprite Build(TownSet set, HouseData house, string file) =>
        set.Add(new() { Layer = Sorting.CharHousePet, Pivot = Sprite.TopLeft, Position = TownSet.Flat(house.Location) }, file);
}
