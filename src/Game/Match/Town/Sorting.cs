namespace Hollowmere.Game;

/// <summary>What is drawn in front of what. Seat 0 is the farthest; 7 and 8 are the nearest.</summary>
static class Sorting
{
    public const int Background = 0, CharHousePet = 1, Weather = 2, Names = 3;
    public const int GallowsOfTheFirstDay = 0, Gallows = 480, Limelight = 900, AccusedPet = 925, Accused = 1000, Foremost = 1001;

    /// <summary>Seat 0 stands behind the gallows, and passes its neighbours on the way there.</summary>
    public const int FarthestWalker = 470, FarthestWalkersPet = 461;

    public static readonly int[] Characters = [160, 260, 360, 460, 540, 640, 740, 840, 840, 740, 640, 540, 460, 360, 260];
    public static readonly int[] Pets = [155, 255, 355, 455, 545, 645, 745, 845, 845, 745, 645, 545, 455, 355, 255];
    public static readonly int[] Houses = [150, 250, 350, 450, 530, 650, 750, 850, 850, 750, 650, 530, 450, 350, 250];
}
