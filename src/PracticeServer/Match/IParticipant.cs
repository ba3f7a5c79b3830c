namespace Hollowmere.PracticeServer;

/// <summary>A human in a match: how to reach them, what they bring along, and where their winnings go.</summary>
public interface IParticipant
{
    string AccountName { get; }

    Outfit Outfit { get; }

    /// <summary>Wants to see the others in plain clothes.</summary>
    bool HidesCustomizations => false;

    /// <summary>The name they get if they pick none.</summary>
    string UsualName { get; }

    /// <summary>The town's words in the language that they read, whatever the bots speak.</summary>
    BotLines OwnLines => BotLines.Load("en");

    /// <summary>The roles of the scrolls they carry.</summary>
    IReadOnlyList<int> Scrolls { get; }

    /// <summary>A role they are dealt for certain, to try it out.</summary>
    int? WishedRole { get; }

    void Send(Server.BaseMessage message);

    void SpendScroll(int roleId);

    /// <summary>False if they own none.</summary>
    bool SpendTaunt(int tauntId);

    /// <summary>Books the result, for each of those roles. Whatever this sends arrives before the results screen opens.</summary>
    MatchReward Settle(GameMode mode, EndGameResult result, List<int> roles);
}

public sealed record Outfit(int Character, int House, int? Pet, int DeathAnimation);

public readonly record struct MatchReward(int RatingChange, int MeritPoints);
