using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>The chat of a match: the box, which holds this day or night, and the log, which holds them all.</summary>
public sealed partial class MatchChat : MatchPanel
{
    /// <summary>
    /// What dusk or night has taught the player. It comes in their last seconds, and is wanted when the next page has been turned.
    /// </summary>
    readonly List<ChatMessage> findings = [];

    bool isAmongFew;

    public MatchChat(ChatLogController log)
    {
        InitializeComponent();
        (Log, Typed) = (log, new(Box, log.Lines));
    }

    public ChatLogController Log { get; }

    /// <summary>All that the player says goes through it. The scene starts it when the town wakes.</summary>
    public TypedMatchChat Typed { get; }

    /// <summary>Confirms what the player has just decided.</summary>
    public void Confirm(string line, bool alsoLog = true)
    {
        if (alsoLog) Write(line, ChatStyle.FeedbackMessage);
        else Box.AddMessage(line, ChatStyle.FeedbackMessage);
    }

    /// <summary>A line of the string table, in the style that it has there, for the box and the log.</summary>
    public void Tell(string key, params (string Name, object? Value)[] placeholders) => Write(l10n(key, placeholders), l10nStyle(key));

    /// <summary>The same for the box alone: help and refusals, which nobody wants to read again.</summary>
    public void Hint(string key, params (string Name, object? Value)[] placeholders) => Box.Tell(key, placeholders);

    /// <summary>
    /// Like <see cref="Tell"/>, for what a night teaches: the morning's box begins with it, whoever has spoken since. In its text
    /// "%target%" stands after the words for whoever was visited, and adds the name.
    /// </summary>
    public void Learn(string key, params (string Name, object? Value)[] placeholders)
    {
        var target = Match.ObservedPlayer is { } observed ? $" {MatchMarkup.SeatName(observed)}" : "";
        var line = new ChatMessage(l10n(key, [.. placeholders, ("target", target)]), l10nStyle(key));
        Write(line);
        if (Match.CurrentPhase is Phase.NightTransition or Phase.Night) findings.Add(line);
    }

    public void Write(string markup, string style) => Write(new ChatMessage(markup, style));

    public void Write(ChatMessage message)
    {
        Box.AddMessage(message);
        // In the log, a mark means the seat that the reader has chosen.
        Log.Lines.AddMessage(message with { IsMention = false });
    }

    /// <summary>A day or night begins: a box with nothing but the night's findings, and a heading in the log.</summary>
    public void TurnPage(string key, int number)
    {
        Box.Clear();
        findings.ForEach(Box.AddMessage);
        findings.Clear();
        Log.Lines.AddMessage($"{l10n(key)} {number}", l10nStyle(key));
    }

    protected override void Start()
    {
        KeepShowing(me =>
        {
            var isAlive = !Match.HasDied;
            var (title, hint) = Audience(me, isAlive);
            (Title.Text, Box.Placeholder) = (l10n(title), l10n(hint));
            // One begun while the dead are being counted can soon be sent.
            if (!isAlive || !(Match.CurrentPhase == Phase.Day || Match.InDayAbilityPhase())) Box.DropWhisper();
            // A line that the living have begun in the cell, by candlelight or in a league is not to be finished before others.
            var wasAmongFew = isAmongFew;
            isAmongFew = isAlive && title is "GUI_CHAT_TITLE_CELL" or "GUI_CHAT_TITLE_SEANCE" or "GUI_CHAT_TITLE_LEAGUE";
            if (wasAmongFew && !isAmongFew) Box.DropLine();
        });
    }

    /// <summary>Says who will hear what is typed now.</summary>
    (string Title, string Hint) Audience(Player me, bool isAlive) => Match.CurrentPhase switch
    {
        Phase.EndGame => ("GUI_CHAT_TITLE_DAY", "GUI_CHAT_HINT_TOWN"),
        Phase.Night when isAlive && (Match.IsJailed || me is { IsJailor: true, FixedTarget: not null }) =>
            ("GUI_CHAT_TITLE_CELL", "GUI_CHAT_HINT_CELL"),
        Phase.Night when Match.IsInSeance || (isAlive && me.IsMedium) =>
            ("GUI_CHAT_TITLE_SEANCE", Match.Players.Any(player => !player.IsAlive) ? "GUI_CHAT_HINT_SEANCE" : HintFor(me)),
        _ when !isAlive => ("GUI_CHAT_TITLE_DEAD", "GUI_CHAT_HINT_DEAD"),
        Phase.Night when me.CurrentRole!.Faction == Factions.Vampire => ("GUI_CHAT_TITLE_LEAGUE", "GUI_CHAT_HINT_VAMPIRE"),
        Phase.Night when me.CurrentRole!.Faction > Factions.Town || me.Tags.IsSet(PlayerTag.Traitor) =>
            ("GUI_CHAT_TITLE_LEAGUE", HintFor(me)),
        Phase.Night => ("GUI_CHAT_TITLE_NIGHT", "GUI_CHAT_HINT_NIGHT"),
        Phase.DayTransition =>
            ("GUI_CHAT_TITLE_MORNING", me.Tags.IsSet(PlayerTag.Blackmailed) ? "GUI_CHAT_HINT_SILENCED" : "GUI_CHAT_HINT_TOWN"),
        Phase.Day => ("GUI_CHAT_TITLE_MORNING", "GUI_CHAT_HINT_MORNING"),
        Phase.LastWords when Match.PlayerOnTrial is { IsAlive: false } => ("GUI_CHAT_TITLE_DAY", "GUI_CHAT_HINT_MORNING"),
        // Even the silenced may defend themselves.
        not Phase.Defense when me.Tags.IsSet(PlayerTag.Blackmailed) => ("GUI_CHAT_TITLE_DAY", "GUI_CHAT_HINT_SILENCED"),
        Phase.Defense or Phase.LastWords =>
            ("GUI_CHAT_TITLE_DAY", Match.PlayerOnTrial == me ? "GUI_CHAT_HINT_ACCUSED" : "GUI_CHAT_HINT_LISTEN"),
        _ => ("GUI_CHAT_TITLE_DAY", "GUI_CHAT_HINT_TOWN"),
    };

    /// <summary>At night a league hears its own, as long as there is another of them. Nobody hears the Town.</summary>
    static string HintFor(Player me) => (me.CurrentRole!.Faction > Factions.Town || me.Tags.IsSet(PlayerTag.Traitor))
        && Match.Players.Any(other => other != me && other.IsAlive && new Target(Match, other).IsTeammate)
            ? "GUI_CHAT_HINT_LEAGUE" : "GUI_CHAT_HINT_NIGHT";
}
