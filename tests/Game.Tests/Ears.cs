namespace Hollowmere.Game.Tests;

/// <summary>What is said in a rehearsal.</summary>
static class Ears
{
    public static string[] ChatLines(this Rehearsal r) => [.. r.Find<ChatController>().Messages.Select(line => line.PlainText)];

    /// <summary>All that the town hears from now on.</summary>
    public static List<Protocol.Client.BaseMessage> Overhear(this Rehearsal r)
    {
        List<Protocol.Client.BaseMessage> heard = [];
        r.Town.Backstage.OnHeard.Listen((_, message) => heard.Add(message));
        return heard;
    }
}
