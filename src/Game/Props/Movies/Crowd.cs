namespace Hollowmere.Game;

/// <summary>A puppet for everybody who is there. They keep still, but for a moment when they come or speak.</summary>
public abstract class Crowd<T> : UIController where T : class
{
    readonly Canvas ground = new();
    readonly List<Member> members = [];

    protected Crowd() => Content = ground;

    /// <summary>In the order in which they are taken.</summary>
    protected abstract IEnumerable<Point> Places { get; }

    /// <summary>One puppet, chosen by chance, hops. The lobby asks for this at each beat of the countdown.</summary>
    public void Stir() => Hop(members.ElementAtOrDefault(Random.Next(members.Count)));

    protected void Show(List<T> present, T? me)
    {
        foreach (var gone in members.FindAll(member => !present.Contains(member.Who)))
        {
            members.Remove(gone);
            After(Wait.For(gone.Puppet.FadeOut()), () => ground.Children.Remove(gone.Puppet));
        }
        var newcomers = present.Except(members.Select(member => member.Who));
        foreach (var (who, place) in newcomers.Zip(Places.Except(members.Select(member => member.Place))).ToList())
            Enter(new(who, place, CharacterFor(isMe: who == me)));
    }

    protected void Clear()
    {
        members.Clear();
        ground.Children.Clear();
    }

    protected void Hop(T? who) => Hop(members.Find(member => member.Who == who));

    protected abstract void Put(Puppet puppet, Point place, T who);

    /// <summary>Decides between characters that are seen equally often.</summary>
    protected virtual int Taste(int character) => 0;

    static void Hop(Member? member)
    {
        member?.Puppet.SlideTo(default, seconds: 0.45, from: new(0, -12));
        member?.Puppet.Stir();
    }

    void Enter(Member member)
    {
        var puppet = member.Puppet;
        Put(puppet, member.Place, member.Who);
        puppet.ZIndex = (int)member.Place.Y;
        members.Add(member);
        ground.Children.Add(puppet);
        puppet.ShowCharacter(member.Character);
        puppet.Pop(0.4);
    }

    /// <summary>The server keeps the others' characters to itself until the match, so they borrow whichever is seen least.</summary>
    int CharacterFor(bool isMe)
    {
        var mine = Services.UserService.Selections.character;
        return isMe ? mine : Services.CustomizationService.GetCommonData(ItemType.Character).Keys.Where(id => id >= 0 && id != mine)
            .OrderBy(id => members.Count(member => member.Character == id)).ThenBy(Taste).FirstOrDefault();
    }

    sealed record Member(T Who, Point Place, int Character)
    {
        public Puppet Puppet { get; } = new();
    }
}
