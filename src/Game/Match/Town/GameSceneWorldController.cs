/*
 * Puts up the town and keeps it in step with the match. Start ties the listeners first and then
 * calls Rebuild, which builds the scenery and households, catches up with the present phase and
 * raises OnChanged. A town can be replaced during a match: each has its own life in townLife,
 * linked to the panel's, while World and the camera stay. The event handlers, the lights and the
 * name tags all work on the one list of households, which is refilled in place.
 */
namespace Hollowmere.Game;

/// <summary>The town behind the HUD. It follows the match by itself: nobody needs to tell it anything.</summary>
public sealed partial class GameSceneWorldController : MatchPanel
{
    /// <summary>
    /// Ids of characters. Those below ClassicSkins count as classic, and the first two are what
    /// CostumeOf falls back on.
    /// </summary>
    const int MaleSkin = 0, FemaleSkin = 3, ClassicSkins = 6;

    readonly List<Household> households = [];
    CancellationTokenSource? townLife;

    public GameSceneWorldController()
    {
        (Width, Height, Content) = (1280, 720, World);
        CameraController = new(World, Lifetime);
    }

    public WorldView World { get; } = new() { Background = Brushes.Transparent };
    public CameraController CameraController { get; }

    /// <summary>Null until the town is built.</summary>
    public BackgroundController? GameBackgroundController { get; private set; }

    /// <summary>For a trial the town goes dim, but for one beam on the gallows.</summary>
    public Limelight? Limelight { get; private set; }

    public IReadOnlyList<Household> Households => households;

    protected override void Start()
    {
        Logger.Log("Initializing GameSceneWorldController listeners.");
        Lifetime.Register(() => Logger.Log("GameSceneWorldController listeners destroyed."));
        FollowTheMatch();
        KeepShowing(_ => households.ForEach(UpdateNameTag));
        KeepShowing(SetLights);
        Listen(Game.OnCustomizationsReceived, Rebuild);
        Lifetime.Register(Services.AssetService.PurgeTextureCache);
        // The customizations may have come before anybody listened, and a match under way needs a
        // town even without them. Otherwise their event builds it, or at the latest BreakDay.
        if (Game.CustomizationsReceived || Match.CurrentPhase >= GameState.Phase.FirstDayTransition) Rebuild();
    }

    void Rebuild()
    {
        // CatchUp needs the households, and OnChanged comes last so that listeners find the town
        // as it should stand.
        BuildTown();
        CatchUp();
        OnChanged.Raise();
    }

    void BuildTown()
    {
        Logger.Log("All customization received. Adding game components (Background, Characters, Pets, Houses, Taunts).");
        // Ends what hangs on the old set's lifetime, such as its weather and held movies, before
        // the new town goes into the same World.
        townLife?.Cancel();
        townLife = CancellationTokenSource.CreateLinkedTokenSource(Lifetime);
        var set = new TownSet(World, Services.AssetService, AudioController, Logger, townLife.Token);
        // A negative selection is taken as background 0.
        var background = Services.BackgroundService.GetBackground(Math.Max(0, Services.UserService.Selections.background));
        GameBackgroundController =
            new(set, background, IsMobilePlatform, Services.UserService.Preferences.EnvironmentalEffectsEnabled, Random);
        Limelight = new(set, "pictures/town/limelight.webp", default, Sorting.Limelight);
        households.Clear();
        // A player without character data gets no household, so the list can be shorter than the
        // players and an index in it is not a seat.
        households.AddRange(Match.Players.Select(player => BuildHousehold(set, player, background.HouseType)).OfType<Household>());
        InitializeDazzle(set);
        PreloadTaunts(set);
    }

    static Household? BuildHousehold(TownSet set, Player player, HouseType style)
    {
        // The costume is settled before the character data are asked for, so that they are read
        // for the player as dressed here.
        Services.GameService.ChangeCostume(player, CostumeOf(player));
        if (Services.CharacterService.GetCharacterData(player) is not { } character) return null;
        var hasPet = player.PetId >= 0 && !Services.UserService.Preferences.HidePetsEnabled.Value;
        var pet = hasPet ? Services.PetService.GetPetData(player.PetId, player.Position) : null;
        var house = Services.HouseService.GetHouseData(player.HouseId, player.Position, style);
        return new(set, player, new(set, character), pet is null ? null : new(set, pet), new(set, house));
    }

    /// <summary>
    /// An unknown id becomes 0, and ids below 6 stay as they are. From 6 on the id stays too,
    /// unless only classic skins are wanted: then 9 becomes 3 if that character is female, else 0,
    /// also when it has no data.
    /// </summary>
    static int CostumeOf(Player player)
    {
        var characters = Services.CharacterService;
        if (!characters.IsValidCharacter(player.CharacterId)) return MaleSkin;
        if (player.CharacterId < ClassicSkins || !Services.UserService.Preferences.ClassicSkinsOnlyEnabled.Value) return player.CharacterId;
        var gender = characters.GetCharacterData(player.CharacterId, 0, DeathAnimation.Hanging)?.Gender;
        return gender == CharacterGender.Female ? FemaleSkin : MaleSkin;
    }

    static void PreloadTaunts(TownSet set)
    {
        var taunts = Services.TauntService.GetTauntData();
        // The list is needed, not only the query: it requests the movies now and holds them until
        // the town's life ends.
        var movies = taunts.Select(taunt => LWFLoader.GetLWFData(taunt.Path + "/Taunt")).ToList();
        // The asset service keeps a movie only while somebody holds it.
        set.Lifetime.Register(movies.Clear);
        PreloadSounds([.. taunts.Select(taunt => taunt.SoundFile).Where(sound => sound != "")]);
    }

    static void UpdateNameTag(Household home)
    {
        home.Character.NameTag.IsMine = home.Player == Match.Me;
        // Only the name itself is defused; the colour's markup is put round it afterwards.
        home.Character.NameTag.Text =
            MatchMarkup.Coloured(Markup.Defuse(home.Player.Name), Match.GetPlayerRoleColor(home.Player.Position, Game.ActiveGameRules));
    }

    /// <summary>If the town has no such seat, that is logged, and the match goes on.</summary>
    void AtSeat(int seat, Action<Household> act)
    {
        // Searches by the player's position, since the list may have gaps.
        if (households.Find(home => home.Player.Position == seat) is { } home) act(home);
        else Logger.LogWarning($"GameCharacterController not initialized at position: {seat}");
    }
}
