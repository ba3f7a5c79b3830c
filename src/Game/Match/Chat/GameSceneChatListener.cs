namespace Hollowmere.Game;

/// <summary>Writes the match into the chat: one row per event, in files by theme. Deaths are told by <see cref="Mourning"/>.</summary>
/// <param name="adviceFor">What the player should do right now.</param>
public sealed partial class GameSceneChatListener(MatchChat chat, Func<Player, string?> adviceFor) : MatchListener
{
    /// <summary>Nightfall empties the chat box, so what is said of a night before it begins waits here.</summary>
    readonly List<(string Text, string Style)> queuedNightMessages = [];

    MatchChat Chat => chat;

    protected override void Start()
    {
        FollowSeats();
        FollowPhases();
        FollowTrials();
        FollowNightResults();
        HoldBackForTheNight();
        FollowGoals();
        FollowRoleChanges();
        FollowTalk();
        Listen(Game.Heard<Server.MafiaTargetingMessage>(), message => TellFactionTargeting(message.TargetInfo));
    }

    static string SeatName(int position, string colour = MatchMarkup.NameInk) => MatchMarkup.SeatName(Match.PlayerAt(position), colour);

    static string RoleName(int roleId) => Game.ActiveGameRules.Roles.TryGetValue(roleId, out var role) ? MatchMarkup.RoleName(role) : "?";

    static bool IsMe(int position) => position == Match.Me?.Position;

    static bool IsIgnored(int position) => Match.PlayerAt(position)?.Ignored == true;

    void Tell(string key, params (string Name, object? Value)[] placeholders) => Chat.Tell(key, placeholders);

    void TellOf(int position, string key) => Tell(key, ("name", SeatName(position)));

    void TellOf(int first, int second, string key) => Tell(key, ("name1", SeatName(first)), ("name2", SeatName(second)));

    void Queue(string key, params (string Name, object? Value)[] placeholders) =>
        queuedNightMessages.Add((l10n(key, placeholders), l10nStyle(key)));

    /// <summary>A row for a message that always says the same. If it names a seat, whoever sits there fills "%name%".</summary>
    void Row<T>(params string[] keys) where T : Server.BaseMessage, new() =>
        Listen(Game.Heard<T>(), message => Array.ForEach(keys, key => Tell(key, NameIn(message))));

    /// <summary>The same for what a night has taught, which the morning keeps.</summary>
    void Finding<T>(string key) where T : Server.BaseMessage, new() =>
        Listen(Game.Heard<T>(), message => Chat.Learn(key, NameIn(message)));

    static (string, object?)[] NameIn(Server.BaseMessage message) =>
        message is Server.SeatMessage { Position: var seat } ? [("name", SeatName(seat))] : [];
}
