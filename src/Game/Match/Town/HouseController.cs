namespace Hollowmere.Game;

/// <summary>One seat's house; its windows light up as the day picture fades.</summary>
public sealed class HouseController(TownSet set, HouseData house)
    : DayAndNight(set, Sorting.Houses[house.Position], Build(set, house, house.DayFile), Build(set, house, house.NightFile))
{
    /// <summary>The glow around the windows reaches beyond the day picture, so it must not come and go at a stroke.</summary>
    protected override float NightAlpha(float daylight) => Math.Min(1, 4 * (1 - daylight));

    static Sprite Build(TownSet set, HouseData house, string file) =>
        set.Add(new() { Layer = Sorting.CharHousePet, Pivot = Sprite.TopLeft, Position = TownSet.Flat(house.Location) }, file);
}
