namespace Hollowmere.PracticeServer;

/// <summary>The bots of a match, by what they can still do. Each list is shuffled anew, so that nobody is always the first.</summary>
sealed class BotRoster(Village village, List<Bot> all)
{
    public List<Bot> All => all;

    public List<Bot> Living => village.Random.Shuffled(all.Where(bot => bot.Seat is { IsAlive: true, Presence: Presence.Here }));

    public List<Bot> Ghosts => village.Random.Shuffled(all.Where(bot => bot.Seat is { IsAlive: false, Presence: Presence.Here }));

    public List<Bot> Talkers => Living.FindAll(bot => !bot.Seat.Has(Mark.Silenced));
}
