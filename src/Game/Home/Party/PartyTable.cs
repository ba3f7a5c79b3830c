namespace Hollowmere.Game;

/// <summary>A puppet at the table for each member. They sit still, but for a moment when they come or speak.</summary>
public sealed class PartyTable : UIController
{
    /// <summary>The top middle of each puppet, in the order in which places are taken: five sit, the others stand behind them.</summary>
    static readonly Point[] Places =
    [
        new(640, 296), new(552, 300), new(728, 300), new(466, 306), new(814, 306),
        new(596, 256), new(684, 256), new(509, 260), new(771, 260), new(640, 214),
        new(552, 216), new(728, 216), new(466, 222), new(814, 222), new(850, 264),
    ];

    readonly Canvas bench = new();
    readonly List<Guest> guests = [];

    public PartyTable() => Content = bench;

    static IFriendService Friends => Services.FriendService;

    protected override void Start()
    {
        guests.Clear();
        bench.Children.Clear();
        Friends.FollowMembers(Show, Lifetime);
        Listen(Friends.OnPartyChatMessage, line =>
        {
            if (!PartyChatListener.IsHeard(line) || guests.Find(guest => guest.Member.Username == line.From) is not { } speaker) return;
            speaker.Puppet.SlideTo(default, seconds: 0.45, from: new(0, -12));
            speaker.Puppet.Stir();
        });
    }

    void Show()
    {
        foreach (var gone in guests.FindAll(guest => !Friends.PartyMembers.Contains(guest.Member)))
        {
            guests.Remove(gone);
            After(Wait.For(gone.Puppet.FadeOut()), () => bench.Children.Remove(gone.Puppet));
        }
        var newcomers = Friends.PartyMembers.Except(guests.Select(guest => guest.Member));
        foreach (var (member, place) in newcomers.Zip(Places.Except(guests.Select(guest => guest.Place))).ToList())
            Seat(new(member, place, CharacterFor(member)));
    }

    void Seat(Guest guest)
    {
        var (puppet, place) = (guest.Puppet, guest.Place);
        (puppet.Width, puppet.Height, puppet.ZIndex) = (226, 226, (int)place.Y);
        Canvas.SetLeft(puppet, place.X - puppet.Width / 2);
        Canvas.SetTop(puppet, place.Y);
        guests.Add(guest);
        bench.Children.Add(puppet);
        puppet.ShowCharacter(guest.Character);
        puppet.Pop(0.4);
    }

    /// <summary>The server does not say what the others wear, so they borrow the first that is seen least.</summary>
    int CharacterFor(PartyMember member)
    {
        var mine = Services.UserService.Selections.character;
        return member.IsMe ? mine : Services.CustomizationService.GetCommonData(UserItemType.Character).Keys
            .Where(id => id >= 0 && id != mine).OrderBy(id => guests.Count(guest => guest.Character == id)).FirstOrDefault();
    }

    sealed record Guest(PartyMember Member, Point Place, int Character)
    {
        public Puppet Puppet { get; } = new();
    }
}
