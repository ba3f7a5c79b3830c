/*
 * Seats the party's puppets at fixed points and keeps them in step with the friend service: a
 * change of members shows the list anew, and a chat line that counts as heard makes its sender's
 * puppet hop.
 */
namespace Hollowmere.Game;

/// <summary>The party's members at their table: five sit, the others stand behind them.</summary>
public sealed class PartyTable : Crowd<PartyMember>
{
    /// <summary>The top middle of each puppet.</summary>
    protected override IEnumerable<Point> Places { get; } =
    [
        new(640, 296), new(552, 300), new(728, 300), new(466, 306), new(814, 306),
        new(596, 256), new(684, 256), new(509, 260), new(771, 260), new(640, 214),
        new(552, 216), new(728, 216), new(466, 222), new(814, 222), new(596, 176),
    ];

    static IFriendService Friends => Services.FriendService;

    protected override void Start()
    {
        Clear();
        Friends.FollowMembers(() => Show(Friends.PartyMembers, Friends.PartyMembers.Find(member => member.IsMe)), Lifetime);
        Listen(Friends.OnPartyChatMessage, line =>
        {
            if (PartyChatListener.IsHeard(line)) Hop(Friends.PartyMembers.Find(member => member.Username == line.From));
        });
    }

    protected override void Put(Puppet puppet, Point top, PartyMember member)
    {
        puppet.Width = puppet.Height = 226;
        // The point marks the top middle, while the canvas wants the left edge: x 640 with width
        // 226 gives 640 - 113 = 527.
        Canvas.SetLeft(puppet, top.X - puppet.Width / 2);
        Canvas.SetTop(puppet, top.Y);
    }
}
