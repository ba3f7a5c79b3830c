namespace Hollowmere.PracticeServer;

/// <summary>What is on in town: the modes that are open and the special events. Everybody is told of a change.</summary>
public sealed class GameCalendar
{
    readonly TownBase town;
    readonly HashSet<int> closedModes = [];
    readonly List<string> events = [];

    internal GameCalendar(TownBase town) => this.town = town;

    /// <summary>Null for a mode that is closed or unknown.</summary>
    public GameMode? OpenMode(int id) => closedModes.Contains(id) ? null : town.Rules.GameModes.GetValueOrDefault(id);

    public void ToggleMode(int id)
    {
        if (!closedModes.Remove(id)) closedModes.Add(id);
        town.TellAll(Modes);
    }

    /// <summary>Begins or ends the event; the notices whose filter is its tag hang while it lasts.</summary>
    public void ToggleEvent(string tag)
    {
        if (!events.Remove(tag)) events.Add(tag);
        town.TellAll(Events);
    }

    internal Server.ActiveGameModesMessage Modes => new() { activeModes = [.. town.Rules.GameModes.Keys.Except(closedModes)] };

    internal Server.ActiveSpecialEventsMessage Events => new() { specialEvents = events.ConvertAll(tag => new SpecialEvent(0, tag, 0, 0)) };
}
