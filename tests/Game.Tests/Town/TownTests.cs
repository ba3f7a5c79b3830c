/*
 * Plays whole days and nights of the town and checks what is then seen of actors, houses, camera
 * and landscape. Gather, Build and Accuse set the stage, Hear passes on the server's messages, and
 * Pass lets time go by so that walks and animations can end before the checks. The rehearsal r is
 * shared through the base class. The last tests watch what a town leaves in memory and load the
 * movies that the catalogues name.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Avalonia.Headless;
using Hollowmere.Protocol.Server;
using SkiaSharp;
using static Hollowmere.Gallery.TownStates;

namespace Hollowmere.Game.Tests;

public sealed class TownTests : RehearsedTests
{
    /// <summary>
    /// The test framework makes a new instance for each test, so each starts with a fresh
    /// rehearsal. A test that needs another layout disposes this one before it puts its own in r.
    /// </summary>
    public TownTests() => r = new();

    /// <summary>
    /// An actor has arrived when it is seen, plays the animation and is within 0.001 of its place,
    /// which leaves room for rounding.
    /// </summary>
    static void AssertStands(LWFActorController actor, ActorPositions place, ActorAnimation animation)
    {
        Assert.True(actor.IsBodyVisible);
        Assert.Equal(animation, actor.CurrentAnimation);
        Assert.InRange(Vector2.Distance(actor.PlaceOf(place), actor.Position), 0, 0.001);
    }

    [AvaloniaFact]
    public void A_day_with_a_pardon_and_an_execution_then_a_night_and_a_morning()
    {
        var town = Gather(r);
        var (accused, victim, background) = (town.Households[10], town.Households[4], town.GameBackgroundController!);
        Assert.All(town.Households, home => AssertStands(home.Character, ActorPositions.Town, ActorAnimation.Idle));

        Accuse(r, 10);
        AssertStands(accused.Character, ActorPositions.Center, ActorAnimation.Afraid);
        Assert.True(town.Limelight!.IsOn && accused.Character.NameTag.IsForemost);
        // An acquittal has to undo what the trial set: the limelight goes out, the name tag loses
        // its rank, and the pet is back in town.
        r.Hear(new TrialNotGuiltyMessage()).Pass(5, 0.1);
        AssertStands(accused.Pet!, ActorPositions.Town, ActorAnimation.Idle);
        Assert.False(town.Limelight.IsOn || accused.Character.NameTag.IsForemost);

        Accuse(r, 10).Hear(new TrialGuiltyMessage()).Pass(1, 0.1).Hear(new LynchUserMessage()).Pass(5, 0.1);
        r.Hear(new WhoDiedAndHowMessage { Position = 10, Role = RoleIds.Mayor, WasLynched = true }).Pass(1, 0.1);
        AssertStands(accused.Character, ActorPositions.Hanging, ActorAnimation.Execute);
        Assert.Contains("Sound/Game/RockDeathSound", r.Sound.Played);
        // The background's own gallows are hidden while the execution is shown, and return with
        // the night.
        Assert.False(background.Gallows.IsVisible);
        Assert.All(town.Households, home => Assert.Equal(0, home.Character.NameTag.Alpha));

        r.Night();
        Assert.DoesNotContain(town.Households, home => home.Character.IsBodyVisible || home.Character.NameTag.IsVisible);
        Assert.All(town.Households, home => Assert.Equal(0, home.House.Daylight));
        Assert.True(background.Gallows.IsVisible && accused.Player.Tags.IsSet(PlayerTag.Buried));

        // Only seat 4 is reported dead. Its body lies there without the pet, while seat 10, buried
        // in the night, must not come back.
        r.Hear(new StartDayTransitionMessage { DeadPositions = [4] }).Pass(6, 0.1);
        AssertStands(victim.Character, ActorPositions.Dead, ActorAnimation.Dead);
        Assert.False(accused.Character.IsBodyVisible || victim.Pet!.IsBodyVisible);
        Assert.Equal(1, background.Landscape.Daylight);

        // Nobody has told how the victim died.
        r.Night();
        Assert.True(victim.Player.Tags.IsSet(PlayerTag.Buried) && !victim.Character.IsBodyVisible);
    }

    [AvaloniaFact]
    public void Names_of_full_length_are_all_to_be_read_also_beside_the_dead()
    {
        const int Names = 3;
        r.Seat(names: MatchScript.LongNames).FirstDay();
        AssertNoneIsCovered();
        r.Night().Dawn(0, 12, 14);
        AssertNoneIsCovered();

        void AssertNoneIsCovered()
        {
            var world = r.Find<WorldView>();
            Rect[] plates = [.. world.Sprites.Where(sprite => sprite.Layer == Names && sprite.IsVisible).Select(PlateOf)];
            // The count comes first, since an empty list of plates would have no overlaps either.
            Assert.Equal(15, plates.Length);
            Assert.Empty(
                from plate in plates from other in plates where plate != other && plate.Intersects(other) select $"{plate} and {other}");
        }

        // The tip may touch a neighbour's plate.
        static Rect PlateOf(Sprite tag)
        {
            var (width, height) = (tag.Picture!.Width, tag.Picture.Height);
            var (x, y) = (tag.Position.X * tag.PixelsPerUnit, -tag.Position.Y * tag.PixelsPerUnit);
            // Works in picture pixels with y downwards, while the pivot counts from the bottom. A
            // plate of 200 x 50 at position 1, 2 with 100 pixels a unit and pivot 0.5, 0 starts at
            // 100 - 100 = 0 and -200 - 50 = -250; Deflate then takes 6 from each side.
            return new Rect(x - tag.Pivot.X * width, y - (1 - tag.Pivot.Y) * height, width, height).Deflate(6);
        }
    }

    [AvaloniaFact]
    public void Without_costumes_the_town_is_plain_and_dresses_when_they_come()
    {
        var town = Build(r, told: Opening);
        // No costumes have been told yet, so trial, hanging, taunt, night and morning have to work
        // with plain actors.
        r.Hear(new StartDefenseTransitionMessage { Position = 3 }, new TrialGuiltyMessage(), new LynchUserMessage(), Taunt(1, 0));
        r.Hear(new StartNightTransitionMessage(), new StartDayTransitionMessage()).Pass(5, 0.1);
        Assert.Equal(15, town.Households.Count(home => home.Character.IsBodyVisible && home.Pet is null));

        r.Hear(MatchScript.Looks()).Pass(2, 0.1);
        AssertStands(town.Households[0].Pet!, ActorPositions.Town, ActorAnimation.Idle);
        Assert.Equal(15, town.Households.Count(home => home.Character.NameTag.IsVisible));
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_town_that_comes_late_catches_up(bool byNight)
    {
        BaseMessage latest = byNight ? new StartNightMessage() : new StartDiscussionMessage();
        // These messages are past when the town is built, so it must take its state from what was
        // told. The last one decides: by night neither daylight nor bodies, by day both.
        var town = Build(r, told: [.. Opening, .. MatchScript.Looks(), new FirstDayTransitionMessage(), latest]);
        Assert.Equal(byNight ? 0 : 1, town.GameBackgroundController!.Landscape.Daylight);
        Assert.All(town.Households, home => Assert.Equal(!byNight, home.Character.IsBodyVisible));
    }

    [AvaloniaFact]
    public void Unknown_seats_ids_and_verdicts_without_a_trial_change_nothing()
    {
        // Seat 0 gets the id 99 for character, death, house and pet, and must still stand in town
        // like the others.
        var odd = new Dictionary<int, int> { [0] = 99 };
        var town = Build(r, told:
        [
            .. Opening, new CharactersChosenMessage { Characters = odd }, new DeathAnimationsChosenMessage { DeathAnimations = odd },
            new HousesChosenMessage { Houses = odd }, new PetsChosenMessage { Pets = odd },
        ]);
        r.Hear(new FirstDayTransitionMessage(), new TrialGuiltyMessage(), new TrialNotGuiltyMessage(), Taunt(0, 99));
        // These are raised on the service itself and not through Hear: seats 40 and -1 lie outside
        // the fifteen, and a defence begins with nobody accused.
        var game = r.Services.GameService;
        game.Heard<TauntActivatedMessage>().Raise(new() { Position = 40 });
        game.Heard<MayorRevealedMessage>().Raise(new() { Position = -1 });
        game.OnDefenseTransition.Raise();
        r.Pass(6, 0.1);
        Assert.Equal(15, town.Households.Count);
        Assert.All(town.Households, home => AssertStands(home.Character, ActorPositions.Town, ActorAnimation.Idle));
    }

    [AvaloniaFact]
    public void A_second_taunt_takes_the_place_of_the_first_and_breaks_its_spell()
    {
        const int Sheep = 2;
        var target = Gather(r).Households[6];
        r.Hear(Taunt(6, Sheep)).Pass(2, 0.5);
        Assert.False(target.Character.IsBodyVisible);
        Assert.True(target.Character.NameTag.IsVisible);
        // No time passes after the second taunt, so the body has to be back at once.
        r.Hear(Taunt(6, 0));
        Assert.True(target.Character.IsBodyVisible);
    }

    [AvaloniaFact]
    public void The_settings_choose_costumes_pets_and_weather()
    {
        var preferences = r.Open().Services.UserService.Preferences;
        // These two are set before the town is built. The weather is switched off while the town
        // stands, and must go at once.
        preferences.ClassicSkinsOnlyEnabled.Set(true);
        preferences.HidePetsEnabled.Set(true);
        var town = Build(r, background: 2);
        Assert.Equal([0, 5, 0, 3, 3], town.Households.Take(5).Select(home => home.Player.CharacterId));
        Assert.All(town.Households, home => Assert.Null(home.Pet));
        Assert.True(town.GameBackgroundController!.HasWeather);
        preferences.EnvironmentalEffectsEnabled.Set(false);
        Assert.False(town.GameBackgroundController.HasWeather);
    }

    /// <summary>
    /// A phone keeps the default size throughout, so near and resting are the same there. A desktop
    /// goes to 3 for the execution and rests at 6.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(ScreenLayout.Phone, CameraController.DefaultSize, CameraController.DefaultSize)]
    [InlineData(ScreenLayout.Desktop, 3, 6)]
    public void A_large_screen_moves_in_on_an_execution_and_comes_back_at_nightfall(ScreenLayout layout, float near, float resting)
    {
        r.Dispose();
        var town = Gather(r = new(layout: layout));
        Accuse(r).Hear(new TrialGuiltyMessage()).Pass(8, 0.5);
        Assert.Equal(near, town.World.Camera.Size);

        r.Night();

        Assert.Equal((CameraController.DefaultPosition, resting), (town.World.Camera.Position, town.World.Camera.Size));
        Assert.True(town.CameraController.ManualControlEnabled);
    }

    [AvaloniaFact]
    public void The_town_follows_the_pointer_except_while_the_dead_are_shown()
    {
        var town = Gather(r);
        var camera = town.World.Camera;
        Drag();
        // Dragging 120 pixels to the right moves the camera 2 units to the left, that is 60 pixels
        // a unit, or 720 for the 12 units that size 6 shows.
        Assert.Equal(-2, camera.Position.X, 0.01);

        r.Hear(new WhoDiedAndHowMessage { Position = 0, Role = RoleIds.Mayor }).Pass(3, 0.1);
        // While the camera is on the dead, the same drag must change nothing.
        Drag();
        Assert.Equal(town.Households[0].Character.Position, camera.Position);
        Assert.Equal(4, camera.Size);

        r.Hear(new StartDiscussionMessage()).Pass(3, 0.1);
        Assert.Equal(CameraController.DefaultPosition, camera.Position);
        Assert.Equal(6, camera.Size);

        void Drag()
        {
            r.Window.MouseDown(new(600, 300), MouseButton.Left);
            r.Window.MouseMove(new(720, 300));
            r.Window.MouseUp(new(720, 300), MouseButton.Left);
            // The button is up by now, so these 180 pixels must not count; they would add 3 units.
            r.Window.MouseMove(new(900, 300));
        }
    }

    [AvaloniaFact]
    public void A_press_on_the_landscape_is_reported_once_somebody_has_asked()
    {
        var background = Gather(r).GameBackgroundController!;
        List<string> heard = [];
        // The town is gathered before this listener comes, and it must still be told that the
        // background is ready.
        background.onBackgroundLoaded.Listen(() => heard.Add("ready"));
        background.onMousePress.Listen(() => heard.Add("press"));
        background.onMouseRelease.Listen(() => heard.Add("release"));
        r.ClickAt(new(600, 300));

        background.AddMouseDetection();
        r.ClickAt(new(300, 100));

        Assert.Equal(["ready", "press", "release"], heard);
    }

    [AvaloniaFact]
    public void A_phone_stitches_the_halves_into_the_same_landscape()
    {
        const int Fen = 3;
        r.Dispose();
        var landscape = Build(r = new(layout: ScreenLayout.Phone), Fen).GameBackgroundController!.Landscape;
        var loading = r.Services.AssetService.Get(r.Services.BackgroundService.GetBackground(Fen).DayFile, PictureFile.Decode);
        r.Until(() => loading.IsCompleted && landscape.Day.Picture is not null);

        using SKBitmap whole = loading.Result, stitched = SKBitmap.FromImage(landscape.Day.Picture);
        var differences = from x in Enumerable.Range(0, 100)
                          from y in Enumerable.Range(0, 53)
                          select Math.Abs(whole.GetPixel(30 * x, 30 * y).Green - stitched.GetPixel(30 * x, 30 * y).Green);
        // Up to 30 of 255 may differ in green at the sampled points. The floor of 1 fails if both
        // are the same pixels, as they would be if the phone had loaded the whole picture.
        Assert.InRange(differences.Max(), 1, 30);
    }

    [AvaloniaFact]
    public void Nothing_of_the_town_outlives_its_scene()
    {
        var (town, movie) = PlayAndLeave();
        Assert.Equal(0, movie.BytesInMemory);
        r.UntilForgotten(town);
    }

    /// <summary>
    /// Not inlined, so that no local of the caller holds the town. The movie comes back itself, to
    /// be asked for its bytes; of the town only a weak reference does.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    (WeakReference Town, Movie Idle) PlayAndLeave()
    {
        var town = Gather(r, background: 2);
        var movie = LWFLoader.GetLWFData(town.Households[0].Character.ActorData.Animations[ActorAnimation.Idle].FileName).Result;
        Assert.NotEqual(0, movie.BytesInMemory);
        // Leaves 0.9 seconds into a taunt and a trial, when what they began may still hold on to
        // the town.
        r.Hear(Taunt(1, 2), new StartDefenseTransitionMessage { Position = 4 }).Pass(0.9, 0.1).Show(new Panel());
        return (new(town.World), movie);
    }

    [AvaloniaFact]
    public void Every_movie_that_the_catalogues_name_can_be_played()
    {
        var services = r.Open().Services;
        var actors = Enumerable.Range(0, GameState.MostSeats).SelectMany(seat => (IEnumerable<ActorData>)
        [
            .. Ids(services.CharacterService.IsValidCharacter)
                .Select(id => services.CharacterService.GetCharacterData(id, seat, (DeathAnimation)(seat % 8))!),
            .. Ids(services.PetService.IsValidPet).Select(id => services.PetService.GetPetData(id, seat)!),
        ]);
        var files = actors.SelectMany(actor => actor.Animations.Values, (_, animation) => animation.FileName).Distinct().ToList();
        // The floor of 12 x 20 + 6 x 11 = 306 files keeps an empty or shortened catalogue from
        // passing.
        Assert.InRange(files.Count, 12 * 20 + 6 * 11, int.MaxValue);
        var taunts = services.TauntService.GetTauntData().SelectMany(taunt => new[] { taunt.Path + "/Taunt", taunt.Path + "/Dead" });
        // WhenAll waits for the rest even when one movie fails, so its exception holds the
        // failures together.
        var loading = Task.WhenAll(files.Concat(taunts).Select(LWFLoader.GetLWFData));
        r.Until(() => loading.IsCompleted);
        Assert.Null(loading.Exception);

        // Ids are taken to run from 0 without gaps: the first that does not exist ends the search.
        static IEnumerable<int> Ids(Func<int, bool> exists) => Enumerable.Range(0, int.MaxValue).TakeWhile(exists);
    }
}
