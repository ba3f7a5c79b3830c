namespace Hollowmere.PracticeServer;

/// <summary>Lets the bots speak one at a time, at a pace that a human can read.</summary>
sealed class BotSpeech(Village village, Action<Seat, Client.BaseMessage> act)
{
    const double LettersASecond = 28, SecondsBetweenLines = 1.1;

    readonly List<(Seat Speaker, Func<Remark?> Think)> waiting = [];
    readonly Dictionary<string, Wordings> wordings = [];
    readonly HashSet<Remark> said = [];
    int answersWaiting;

    /// <summary>What the line that is being spoken right now means.</summary>
    public Remark? Current { get; private set; }

    /// <summary>A bot is about to say this.</summary>
    public Signal<(Seat Speaker, Remark Remark)> OnSpeaking { get; } = new();

    /// <summary>Gives a bot a turn to speak. It thinks of what to say only when that has come.</summary>
    public void Add(Seat? speaker, Func<Remark?> think)
    {
        if (speaker is not null) waiting.Add((speaker, think));
    }

    /// <summary>Has a bot answer before everything that waits but other answers.</summary>
    public void Answer(Seat speaker, Remark remark)
    {
        if (!waiting.Take(answersWaiting).Any(turn => turn.Speaker == speaker)) waiting.Insert(answersWaiting++, (speaker, () => remark));
    }

    public bool IsAnswering => answersWaiting > 0;

    /// <summary>Whether one of them is about to answer. Others may, whom these do not hear, as a prisoner in jail.</summary>
    public bool IsAnsweringAmong(IReadOnlyList<Seat> listeners) =>
        waiting.Take(answersWaiting).Any(turn => listeners.Contains(turn.Speaker));

    public void Hush()
    {
        waiting.Clear();
        answersWaiting = 0;
    }

    public IEnumerable<Wait> Play()
    {
        while (true)
        {
            yield return Wait.Until(() => waiting.Count > 0);
            yield return Wait.Seconds(SecondsBetweenLines);
            string? line = null;
            // A bot that stumbles does not silence the others.
            village.Clock.Guard(() => line = NextLine());
            if (line is not null) yield return Wait.Seconds(line.Length / LettersASecond);
        }
    }

    /// <summary>Bots call each other by their first names.</summary>
    public static string CallName(Seat seat) => seat.Human is null ? seat.Name.Split(' ')[0] : seat.Name;

    /// <summary>Nobody has made this very point yet. Reasons are given once; hunches bear repeating.</summary>
    public bool IsNew(Remark remark) => !said.Contains(remark);

    public bool IsUsedUp(string topic) => wordings.GetValueOrDefault(topic) is { AreUsedUp: true };

    public string Word(Remark remark)
    {
        var (lines, topic) = (village.Setup.BotLines, remark.Topic);
        if (!wordings.TryGetValue(topic, out var choice)) wordings[topic] = choice = new(village.Random, lines[topic]);
        var line = choice.Next().Replace("{name}", remark.About is { } about ? CallName(about) : "").Replace("{what}", remark.What);
        if (remark.Claim is not null && !line.Contains("{role}")) line = $"{Word(new("intro"))} {line}";
        return (remark.Claim ?? remark.Disputed) is { } role ? line.Replace("{role}", lines.RoleName(role)) : line;
    }

    string? NextLine()
    {
        while (waiting is [var (speaker, think), ..])
        {
            waiting.RemoveAt(0);
            answersWaiting = Math.Max(0, answersWaiting - 1);
            if (speaker.Presence == Presence.Gone) continue;
            Current = think();
            if (Current is null) continue;
            // The living do not hear the dead, and may still say the same.
            if (speaker.IsAlive) said.Add(Current);
            OnSpeaking.Raise((speaker, Current));
            var line = Word(Current);
            act(speaker, Current.WhisperedTo is { } ear ? new Client.PrivateMessage(ear.Position, line) : new Client.ChatMessage(line));
            return line;
        }
        return null;
    }
}
