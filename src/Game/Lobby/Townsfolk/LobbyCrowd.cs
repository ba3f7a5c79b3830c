namespace Hollowmere.Game;

/// <summary>A puppet in the square for each member. They stand still, but for a moment when they come or speak.</summary>
public sealed class LobbyCrowd : UIController
{
    /// <summary>Where feet stand, in the order in which places are taken: the crowd grows from the middle.</summary>
    static readonly Point[] Places =
    [
        new(642, 556), new(566, 652), new(716, 648), new(442, 646), new(830, 650), new(548, 560), new(736, 558), new(600, 466),
        new(684, 464), new(460, 554), new(822, 556), new(518, 472), new(766, 470), new(436, 468), new(846, 472),
    ];

    readonly Canvas square = new();
    readonly List<Member> members = [];

    public LobbyCrowd() => Content = square;

    public void Show(Lobby lobby)
    {
        foreach (var gone in members.FindAll(member => !lobby.Users.Contains(member.User)))
        {
            members.Remove(gone);
            After(Wait.For(gone.Puppet.FadeOut()), () => square.Children.Remove(gone.Puppet));
        }
        var newcomers = lobby.Users.Except(members.Select(member => member.User));
        foreach (var (user, feet) in newcomers.Zip(Places.Except(members.Select(member => member.Feet))).ToList())
            Enter(new(user, feet, CharacterFor(isMe: user == lobby.Me)));
    }

    /// <summary>Somebody can hardly wait.</summary>
    public void Stir() => Hop(members.ElementAtOrDefault(Random.Next(members.Count)));

    protected override void Start() => Listen(Services.ChatService.OnMessageReceived, (position, text, _) =>
        Hop(members.Find(member => member.User == LobbySceneChatListener.Speaker(position, text))));

    static void Hop(Member? member)
    {
        member?.Puppet.SlideTo(default, seconds: 0.45, from: new(0, -12));
        member?.Puppet.Stir();
    }

    void Enter(Member member)
    {
        const double Soles = 0.94;
        var (puppet, feet) = (member.Puppet, member.Feet);
        puppet.Width = puppet.Height = feet.Y switch { > 600 => 164, > 500 => 134, _ => 110 };
        (puppet.ZIndex, puppet.RenderTransformOrigin) = ((int)feet.Y, new(0.5, Soles, RelativeUnit.Relative));
        Canvas.SetLeft(puppet, feet.X - puppet.Width / 2);
        Canvas.SetTop(puppet, feet.Y - puppet.Height * Soles);
        ToolTip.SetTip(puppet, Markup.Defuse(member.User.Username));
        members.Add(member);
        square.Children.Add(puppet);
        puppet.ShowCharacter(member.Character);
        puppet.Pop(0.4);
    }

    /// <summary>The server keeps the others' characters to itself until the match, so they borrow whichever is seen least.</summary>
    int CharacterFor(bool isMe)
    {
        var mine = Services.UserService.Selections.character;
        return isMe ? mine : Services.CustomizationService.GetCommonData(UserItemType.Character).Keys.Where(id => id >= 0 && id != mine)
            .OrderBy(id => members.Count(member => member.Character == id)).ThenBy(_ => Random.Next()).FirstOrDefault();
    }

    sealed record Member(LobbyUser User, Point Feet, int Character)
    {
        public Puppet Puppet { get; } = new();
    }
}
