/*
 * Fills a world view with characters and lets buttons and presses act on them. The constructor
 * only wires the handlers, which read the shared list when they run; Start fills that list and
 * sets the first animation.
 */
namespace Hollowmere.Gallery;

/// <summary>A character in each of the fifteen seats, all playing the same animation.</summary>
public sealed class TestSceneController : TestScene
{
    const int Seats = 15, Costumes = 12;

    readonly WorldView world = new() { Background = Palette.Brush("Moss"), Camera = { Size = 4, Position = new(0, -2) } };
    readonly List<GameCharacterController> characters = [];

    public TestSceneController()
    {
        Content = world;
        // Buttons are offered in the constructor because TestStage copies the list once, when it
        // is given the scene.
        Offer("AllIdleButton", "All idle", () => PlayOnAll(ActorAnimation.Idle));
        Offer("AllWalkForwardButton", "All walk forward", () => PlayOnAll(ActorAnimation.WalkingForward));
        Offer("AllWalkBackButton", "All walk back", () => PlayOnAll(ActorAnimation.WalkingBackward));
        world.PointerPressed += (_, press) =>
        {
            var point = world.ScreenToWorld(press.GetPosition(world));
            // The press is turned into world units first, to be measured against the characters'
            // positions. On a tie the lower seat wins.
            SelectPlayer(characters.Index().MinBy(each => (each.Item.Position - point).Length()).Index);
        };
    }

    public IReadOnlyList<GameCharacterController> Characters => characters;

    protected override void Start()
    {
        Logger.Log("Child Class IEnumerator Start");
        var set = new TownSet(world, Services.AssetService, AudioController, Logger, Lifetime);
        for (var seat = 0; seat < Seats; seat++)
        {
            // Costumes repeat after twelve: seats 12, 13 and 14 wear 0, 1 and 2. Adding in seat
            // order keeps list index and seat equal, which SelectPlayer's number relies on.
            characters.Add(new(set, Services.CharacterService.GetCharacterData(seat % Costumes, seat, DeathAnimation.Hanging)!));
            characters[^1].PlaceAt(ActorPositions.Town);
        }
        PlayOnAll(ActorAnimation.Idle);
    }

    void PlayOnAll(ActorAnimation animation) => characters.ForEach(character => character.PlayAnimation(animation));

    void SelectPlayer(int seat) => Logger.Log($"{seat}");
}
