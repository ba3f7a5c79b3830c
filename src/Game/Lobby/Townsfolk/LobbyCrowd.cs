/*
 * Places a puppet for each member on fixed spots in the square, sized by how near the spot is. A
 * puppet is made to hop by the test that also decides whether its owner's line is shown in the
 * chat.
 */
namespace Hollowmere.Game;

/// <summary>The lobby's members, in the square. It grows from the middle.</summary>
public sealed class LobbyCrowd : Crowd<LobbyUser>
{
    /// <summary>Where feet stand.</summary>
    protected override IEnumerable<Point> Places { get; } =
    [
        new(642, 556), new(566, 652), new(716, 648), new(442, 646), new(830, 650), new(548, 560), new(736, 558), new(600, 466),
        new(684, 464), new(460, 554), new(822, 556), new(518, 472), new(766, 470), new(436, 468), new(846, 472),
    ];

    public void Show(Lobby lobby) => Show(lobby.Users, lobby.Me);

    protected override void Start() =>
        Listen(Services.ChatService.OnMessageReceived, line => Hop(LobbySceneChatListener.Speaker(line)));

    protected override void Put(Puppet puppet, Point feet, LobbyUser user)
    {
        const double Soles = 0.94;
        // Lower on the screen is nearer and so larger: feet at 652 give 164, at 556 give 134, at
        // 466 give 110.
        puppet.Width = puppet.Height = feet.Y switch { > 600 => 164, > 500 => 134, _ => 110 };
        puppet.RenderTransformOrigin = new(0.5, Soles, RelativeUnit.Relative);
        Canvas.SetLeft(puppet, feet.X - puppet.Width / 2);
        // The soles lie at 0.94 of the height, so feet at 556 with a height of 134 put the top at
        // about 430.
        Canvas.SetTop(puppet, feet.Y - puppet.Height * Soles);
        ToolTip.SetTip(puppet, Markup.Defuse(user.Username));
    }

    protected override int Taste(int character) => Random.Next();
}
