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
    readonly (LobbyUser User, LWFLoader Puppet)?[] standing = new (LobbyUser, LWFLoader)?[Places.Length];

    public LobbyCrowd() => Content = square;

    public void Show(Lobby lobby)
    {
        foreach (var (place, gone) in standing.Index().Where(each => each.Item is { } one && !lobby.Users.Contains(one.User)))
        {
            standing[place] = null;
            After(Wait.For(gone!.Value.Puppet.FadeOut()), () => square.Children.Remove(gone.Value.Puppet));
        }
        foreach (var user in lobby.Users.Where(user => PuppetOf(user) is null))
            if (Array.IndexOf(standing, null) is >= 0 and var place) standing[place] = (user, Enter(user, Places[place], user == lobby.Me));
    }

    /// <summary>Somebody can hardly wait.</summary>
    public void Stir() => Hop(standing[Random.Next(standing.Length)]?.Puppet);

    protected override void Start() =>
        Listen(Services.ChatService.OnMessageReceived, (position, text, _) => Hop(PuppetOf(LobbySceneChatListener.Speaker(position, text))));

    static void Hop(LWFLoader? puppet)
    {
        puppet?.SlideTo(default, seconds: 0.45, from: new(0, -12));
        if (puppet?.LWF is { IsPlaying: false } movie) movie.Play();
    }

    LWFLoader? PuppetOf(LobbyUser? user) => standing.FirstOrDefault(each => each?.User == user)?.Puppet;

    LWFLoader Enter(LobbyUser user, Point feet, bool isMe)
    {
        var height = feet.Y switch { > 600 => 164, > 500 => 134, _ => 110 };
        var puppet = new LWFLoader { File = CostumeFor(isMe), Width = height, Height = height, ZIndex = (int)feet.Y };
        puppet.LWF.Looping = false;
        puppet.RenderTransformOrigin = new(0.5, 0.94, RelativeUnit.Relative);
        Canvas.SetLeft(puppet, feet.X - height / 2);
        Canvas.SetTop(puppet, feet.Y - height * 0.94);
        ToolTip.SetTip(puppet, Markup.Defuse(user.Username));
        square.Children.Add(puppet);
        puppet.Pop(0.4);
        return puppet;
    }

    /// <summary>The server keeps the others' costumes to itself until the match, so they borrow whichever is worn least.</summary>
    string? CostumeFor(bool isMe)
    {
        var costumes = Services.CustomizationService.GetCommonData(UserItemType.Character).Where(each => each.Key >= 0).ToDictionary();
        var mine = costumes.GetValueOrDefault(Services.UserService.Selections.character)?.PreviewFile;
        return isMe && mine is not null ? mine : costumes.Values.Select(costume => costume.PreviewFile)
            .OrderBy(file => file == mine).ThenBy(file => standing.Count(each => each?.Puppet.File == file)).ThenBy(_ => Random.Next())
            .FirstOrDefault();
    }
}
