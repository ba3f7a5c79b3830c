/*
 * Checks what a seat says, whispers or taunts, and delivers it through Seat.Tell. For Say,
 * AudienceOf chooses the listeners by phase, by whether the speaker lives, and at night by jail,
 * séance, league and role. It yields Ears, each a listener with an optional alias that hides the
 * speaker's position. Say and Whisper then raise OnSpoken, while taunts and the chat after the
 * match do not.
 */
using static Hollowmere.Protocol.Server.ChatBoxMessage;
using static Hollowmere.Protocol.Server.PrivateMessage;
using static Hollowmere.Protocol.Server.TauntResultMessage;

namespace Hollowmere.PracticeServer;

/// <summary>Carries each spoken line to those who may hear it, and whispers and taunts too.</summary>
sealed class Talk(Village village)
{
    /// <summary>
    /// How long a line may take to arrive. One that comes this soon after dawn was said at night, and is not meant for the town.
    /// </summary>
    const double SecondsOnTheWay = 0.3;

    public Signal<Spoken> OnSpoken { get; } = new(village.Clock.Guard);

    public void Say(Seat speaker, string line)
    {
        // The spam filter judges the raw line, before Checked.Speech changes it; a line that comes
        // out empty is dropped without a word.
        if (IsSpamming(speaker, line) || (line = Checked.Speech(line)) == "") return;
        if (village.IsAfterGame)
        {
            village.Seats.Tell(new Server.AfterGameScreenChatMessage { Position = speaker.Position, Message = line });
            return;
        }
        // A seat can turn up twice, as a host does once for each spirit. The first Ear wins, so
        // the order in which audiences are joined decides which alias a listener sees.
        var audience = AudienceOf(speaker).DistinctBy(ear => ear.Listener).ToList();
        if (audience.Count == 0)
        {
            speaker.Tell(WhyUnheard(speaker));
            speaker.SpamFilter.ForgetLastLine();
        }
        foreach (var (listener, alias) in audience)
            listener.Tell(new Server.ChatBoxMessage
            {
                Position = alias is null ? speaker.Position : -1, Source = alias ?? speaker.Position, Text = line,
            });
        // Raised even when nobody heard the line; the audience is then empty.
        OnSpoken.Raise(new(speaker, line, [.. audience.Select(ear => ear.Listener)]));
    }

    /// <summary>The town sees who whispers to whom; a blackmailer also hears what.</summary>
    public void Whisper(Seat from, Seat? to, string line)
    {
        if (to is null || to == from || IsSpamming(from, line) || (line = Checked.Speech(line)) == "") return;
        // Has is true if any of the marks is set, so either one stops the sender. A silenced seat
        // can still be whispered to.
        if (!village.IsDaylight || !from.IsAlive || !to.IsAlive || from.Has(Mark.Silenced | Mark.Revealed) || to.Has(Mark.Revealed))
        {
            from.Tell(Notice.NoWhispersNow);
            return;
        }
        foreach (var seat in village.Seats)
        {
            // Sender and receiver are tested first, so a blackmailer who is one of them gets the
            // ordinary copy. The dead get only the notice, whatever their role.
            seat.Tell(seat == from ? new Server.PrivateMessage { SourceType = Sent, Position = to.Position, Message = line }
                : seat == to ? new Server.PrivateMessage { SourceType = Received, Position = from.Position, Message = line }
                : seat.IsAlive && seat.Is(RoleIds.Blackmailer) ? new Server.PrivateMessage
                {
                    SourceType = Overheard, Position = from.Position, Position2 = to.Position, Message = line,
                }
                : new Server.NotifyPrivateMessage { FromPosition = from.Position, ToPosition = to.Position });
        }
        // Only the receiver counts as audience here, not the blackmailers who overheard.
        OnSpoken.Raise(new(from, line, [to]));
    }

    public void Taunt(Seat taunter, Client.TauntTargetMessage taunt)
    {
        if (village.Phase == Phase.PickNames || village.At(taunt.Position) is null) return;
        if (!taunter.SpamFilter.TakeBreath(village.Clock))
        {
            taunter.Tell(new Server.DoNotSpamMessage { SpamType = (int)Spam.TooFast });
            return;
        }
        var result = NotNow;
        // The taunt is spent only inside this branch, so one tried in another phase costs nothing.
        if (village.Phase is Phase.Discussion or Phase.Night)
        {
            // A bot's pockets are never empty.
            var hasOne = taunter.Human?.SpendTaunt(taunt.TauntId) ?? true;
            result = hasOne ? Done : NotOwned;
        }
        taunter.Tell(new Server.TauntResultMessage
        {
            Position = taunt.Position, SubTarget = taunt.SubTarget, TauntId = taunt.TauntId, Result = result,
        });
        if (result != Done) return;
        // Everybody learns the target and the taunt, but this message does not name the taunter.
        village.Seats.Tell(new Server.TauntActivatedMessage
        {
            Position = taunt.Position, SubTarget = taunt.SubTarget, TauntId = taunt.TauntId,
        });
        taunter.Tell(new Server.TauntConsumedMessage { TauntId = taunt.TauntId });
    }

    bool IsSpamming(Seat seat, string line)
    {
        if (seat.Human is null || seat.SpamFilter.Objection(village.Clock, line) is not { } objection) return false;
        seat.Tell(objection);
        return true;
    }

    /// <summary>
    /// The phase is tested first, so a silenced speaker at night is told that nobody hears. What
    /// remains by day is a speaker without the floor.
    /// </summary>
    Notice WhyUnheard(Seat speaker) =>
        village.Phase is Phase.Night or Phase.DayTransition ? Notice.NobodyHears
        : speaker.Has(Mark.Silenced) ? Notice.Silenced : Notice.OnlyTheAccusedSpeaks;

    IEnumerable<Ear> AudienceOf(Seat speaker)
    {
        if (village.Phase is <= Phase.FirstDay or Phase.EndGame) return Hear(village.Seats);
        if (!speaker.IsAlive) return AmongTheDead(speaker);
        if (village.Phase == Phase.Night) return InTheDark(speaker);
        // SecondsLeft counts down: if the transition took 5 seconds, a line would go unheard while
        // more than 4.7 were left.
        if (village.Phase == Phase.DayTransition && village.SecondsLeft > village.Seconds(Timings.StartDayTransition) - SecondsOnTheWay)
            return [];
        var hasTheFloor = village.Phase is not (Phase.Defense or Phase.LastWords) || speaker == village.OnTrial;
        // Even the silenced may defend themselves.
        return hasTheFloor && (!speaker.Has(Mark.Silenced) || village.Phase == Phase.Defense) ? Hear(village.Seats) : [];
    }

    IEnumerable<Ear> AmongTheDead(Seat speaker)
    {
        if (village.Phase != Phase.Night) return Hear(Dead);
        // A spirit in a séance reaches only its host and itself; the others reach all the dead and
        // the living mediums who are not jailed.
        return speaker.Tonight.SeanceHost is { } host
            ? Hear([speaker, host], AsMedium) : Hear(Dead.Concat(Free(village.LivingAs(RoleIds.Medium))));
    }

    IEnumerable<Ear> InTheDark(Seat speaker)
    {
        var spirits = Hear(village.Seats.Where(seat => seat.Tonight.SeanceHost == speaker).SelectMany(spirit => new[] { spirit, speaker }));
        // Jail comes before league: a prisoner reaches the jailor and any spirits he hosts, but
        // not his own side. A jailor with a prisoner speaks to him alone, under an alias.
        if (speaker.Tonight.Jailor is { } jailor) return Hear([speaker, jailor]).Concat(spirits);
        if (village.Seats.FirstOrDefault(seat => seat.Tonight.Jailor == speaker) is { } prisoner)
            return Hear([speaker, prisoner], AsJailor);
        var league = Hear(Free(village.LeagueOf(speaker))).Concat(spirits);
        // For a medium the aliased Ears come first, so that DistinctBy in Say keeps the alias on
        // his own copy.
        return speaker.Role.Id switch
        {
            RoleIds.Vampire => league.Concat(Hear(Free(village.LivingAs(RoleIds.VampireHunter)), AsVampire)),
            RoleIds.Medium => Hear(Dead.Append(speaker), AsMedium).Concat(league),
            _ => league,
        };
    }

    IEnumerable<Seat> Dead => village.Seats.Where(seat => !seat.IsAlive);

    static IEnumerable<Seat> Free(IEnumerable<Seat> seats) => seats.Where(seat => seat.Tonight.Jailor is null);

    static IEnumerable<Ear> Hear(IEnumerable<Seat> listeners, int? alias = null) => listeners.Select(listener => new Ear(listener, alias));

    readonly record struct Ear(Seat Listener, int? Alias);
}

/// <summary>A line that has been said or whispered, and who heard it.</summary>
sealed record Spoken(Seat Speaker, string Line, IReadOnlyList<Seat> Audience);
