/*
 * Loads hand-written catalogues into the services for characters, pets, houses, backgrounds and
 * taunts, and checks the movies, places and sounds they work out for a seat. Characters and Seats
 * build the shared XML, and each test then asks for one combination of id, seat and variant. Much
 * of it is about gaps: some unknown ids and seats fall back to the first, some combinations give
 * null, and a missing taunt element throws.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

/// <summary>Characters, pets, houses, backgrounds and taunts.</summary>
public sealed class TownCatalogueTests : IDisposable
{
    readonly ServiceRig rig = new();

    public void Dispose() => rig.Dispose();

    /// <summary>
    /// Fifteen equal seats, numbered 0 to 14, so seat 15 is the first that does not exist.
    /// </summary>
    static string Seats(string fields) => string.Concat(Enumerable.Repeat($"<Position>{fields}</Position>", 15));

    ICharacterService Characters()
    {
        // Fields are left out on purpose: IdleY and the walking height must read as 0, and there
        // is no entry for BlastOff.
        var common = $"""
            <PositionData>{Seats("<IdleX>3000</IdleX><WalkBackwardScaleX>-0.5</WalkBackwardScaleX>")}</PositionData>
            <SharedData><TopIdleX>0</TopIdleX><HangingX>0</HangingX><BurningX>0</BurningX><RockX>1600</RockX><RockY>700</RockY></SharedData>
            """;
        rig.Services.CharacterService.Load(XDocument.Parse($"""
            <Characters>
              <Character><id>5</id><File>five</File>{common}
                <SpecialDeath>1</SpecialDeath><DeathSound>own</DeathSound><IsMale>true</IsMale></Character>
              <Character><id>0</id><File>zero</File>{common}<Animations><Animation name="TopIdle" loopTo="12" /></Animations></Character>
            </Characters>
            """));
        return rig.Services.CharacterService;
    }

    /// <summary>
    /// The seat picks the side a character faces, and walking backward takes the opposite one,
    /// except at the side, where both are Right. The loop point 12 belongs to TopIdle alone, so the
    /// other seats get 0.
    /// </summary>
    [Theory]
    [InlineData(0, "Top", "Bottom", 12)]
    [InlineData(7, "Bottom", "Top", 0)]
    [InlineData(11, "Right", "Right", 0)]
    public void A_character_faces_the_square_from_its_seat(int seat, string forward, string backward, int idleLoop)
    {
        var movies = Characters().GetCharacterData(0, seat, DeathAnimation.Rock)!.Animations;
        Assert.Equal(($"zero/{forward}Idle", idleLoop), (movies[ActorAnimation.Idle].FileName, movies[ActorAnimation.Idle].LoopTo));
        Assert.Equal(new($"{backward}Walking", $"zero/{backward}Walking", new(-0.5f, 0)) { Persistent = true },
            movies[ActorAnimation.WalkingBackward]);
        // Waiting for the rock uses the movie of the death itself, stopped at frame 1 and not
        // looped.
        Assert.Equal(new("RockIdle", "zero/Rock", default) { Looping = false, EndFrame = 1 }, movies[ActorAnimation.ExecuteIdle]);
    }

    /// <summary>
    /// Without IsMale a character is a she and burns with the female sound. The unknown id 99
    /// answers like character 0, not like 5, which stands first in the file. Character 5 brings its
    /// own sound for its special death.
    /// </summary>
    [Theory]
    [InlineData(0, DeathAnimation.Burning, "Sound/Game/BurningSoundFemale", "GUI_SHE")]
    [InlineData(99, DeathAnimation.Rock, "Sound/Game/RockDeathSound", "GUI_SHE")]
    [InlineData(5, DeathAnimation.Rock, "own", "GUI_HE")]
    public void Each_death_has_its_sound(int id, DeathAnimation death, string sound, string pronoun) => Assert.Equal(
        (sound, pronoun),
            (Characters().GetCharacterData(id, 2, death)!.DeathAnimationSound, Characters().GetCharacterGenderStringTableKey(id)));

    /// <summary>
    /// NaN becomes 0, what is too large or infinite is held to 10,000 either way, and spaces around
    /// a number do no harm.
    /// </summary>
    [Theory, InlineData("NaN", 0), InlineData("INF", 10_000), InlineData("-1e30", -10_000), InlineData(" 1.5 ", 1.5f)]
    public void A_number_that_nothing_can_be_drawn_with_is_tamed(string text, float number) =>
        Assert.Equal(number, new XElement("House", new XElement("x", text)).FloatOf("x"));

    [Fact]
    public void Places_are_in_world_units_and_what_the_file_lacks_gives_no_actor()
    {
        var places = Characters().GetCharacterData(0, 2, DeathAnimation.Rock)!.Positions;
        // File units have their origin at 1500, 800, a hundred to one world unit, with y turned
        // upward: IdleX 3000 gives (3000 - 1500) / 100 = 15, the missing IdleY gives (800 - 0) /
        // 100 = 8, and the rock at 1600, 700 gives 1, 1.
        Assert.Equal((new Vector3(15, 8, 0), new Vector3(1, 1, 0)), (places[ActorPositions.Town], places[ActorPositions.Hanging]));
        Assert.Null(Characters().GetCharacterData(0, 15, DeathAnimation.Rock));
        Assert.Null(Characters().GetCharacterData(0, 0, DeathAnimation.BlastOff));
    }

    /// <summary>
    /// HangingLoopFrom decides both things: with 14 the movie loops back to that frame, and without
    /// it the movie plays once. Pet 7 does not exist and gets the cat, which has id 0.
    /// </summary>
    [Theory]
    [InlineData(0, "cat/Hanging", false, 0)]
    [InlineData(1, "owl/Hanging", true, 14)]
    [InlineData(7, "cat/Hanging", false, 0)]
    public void A_pet_mourns_once_or_in_a_loop(int id, string file, bool loops, int loopTo)
    {
        var seats = $"<PositionData>{Seats("")}</PositionData>";
        rig.Services.PetService.Load(XDocument.Parse(
            $"<Pets><Pet><id>0</id><File>cat</File>{seats}</Pet>"
            + $"<Pet><id>1</id><File>owl</File><HangingLoopFrom>14</HangingLoopFrom>{seats}</Pet></Pets>"));
        var mourning = rig.Services.PetService.GetPetData(id, 7)!.Animations[ActorAnimation.Execute];
        Assert.Equal((file, loops, loopTo), (mourning.FileName, mourning.Looping, mourning.LoopTo));
    }

    [Fact]
    public void Unknown_houses_seats_and_backgrounds_fall_back_to_the_first()
    {
        var (houses, backgrounds) = (rig.Services.HouseService, rig.Services.BackgroundService);
        var winter =
            "<DayWinterFile>day</DayWinterFile><NightWinterFile>night</NightWinterFile><WinterX>1500</WinterX><WinterY>800</WinterY>";
        houses.Load(XDocument.Parse($"<Houses><House><id>0</id>{Seats(winter)}</House></Houses>"));
        // House 9 and seat 20 both fall back to 0, and the file position 1500, 800 is the origin
        // of the world, at depth 1.
        Assert.Equal(new(0, 0, Vector3.UnitZ, "day", "night"), houses.GetHouseData(9, 20, HouseType.Winter));
        // An unknown house type keeps house and seat but has neither files nor a place.
        Assert.Equal(new(0, 2), houses.GetHouseData(0, 2, (HouseType)9));

        backgrounds.Load(XDocument.Parse("<Backgrounds><Background><Name>first</Name><HouseType>7</HouseType></Background></Backgrounds>"));
        Assert.Equal(("first", HouseType.Standard), (backgrounds.GetBackground(3).Name, backgrounds.GetBackground(3).HouseType));
    }

    [Fact]
    public void A_taunt_forgives_bad_whole_numbers_and_unknown_phases_but_no_missing_element()
    {
        const string Place = "<Position><X>1600</X><Y>700</Y><ScaleX>2</ScaleX><ScaleY>3</ScaleY></Position>";
        var document = XDocument.Parse($"""
            <Taunts><Taunt><id>4</id><File /><SoundFile /><Name /><RemoveCharacterAt /><TargetAllowed /><TimeAllowed>x</TimeAllowed>
              <PositionData phase="Day">{Place}</PositionData><PositionData phase="night">{Place}</PositionData></Taunt></Taunts>
            """);
        rig.Services.TauntService.Load(document);
        var taunt = rig.Services.TauntService.GetTauntData(4);
        Assert.False(taunt.IsDayTaunt() || taunt.IsNightTaunt());
        // Neither phase is recognised as it is spelt here, so both blocks fall under one key, and
        // one place is left instead of two.
        Assert.Equal([new(Vector3.One, new(2, 3))], Assert.Single(taunt.Positions).Value);

        // An empty SoundFile was accepted above; only its absence makes the load fail.
        document.Descendants("SoundFile").Remove();
        Assert.Throws<System.Xml.XmlException>(() => rig.Services.TauntService.Load(document));
    }
}
