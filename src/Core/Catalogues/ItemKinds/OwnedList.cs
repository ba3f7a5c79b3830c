namespace Hollowmere.Core;

/// <summary>The message that tells all that an account owns of one kind: the client hears it, the practice town writes it.</summary>
public sealed record OwnedList(
    bool IsCounted, Action<INetworkService, Action<Dictionary<int, int>>> Listen, Func<Dictionary<int, int>, Server.BaseMessage> Write)
{
    /// <summary>A list of ids: whatever is on it is owned once.</summary>
    public static OwnedList Once<T>(Func<T, List<int>> ids) where T : Server.BaseMessage, new() => new(
        IsCounted: false,
        (network, take) => network.RegisterCallback<T>(message => take(ids(message).Distinct().ToDictionary(id => id, _ => 1))),
        owned =>
        {
            var message = new T();
            ids(message).AddRange(owned.Keys);
            return message;
        });

    /// <summary>A list of ids with the number of each that is owned.</summary>
    public static OwnedList Counted<T>(Func<T, Dictionary<int, int>> counts) where T : Server.BaseMessage, new() => new(
        IsCounted: true,
        (network, take) => network.RegisterCallback<T>(message => take(new(counts(message)))),
        owned =>
        {
            var message = new T();
            foreach (var (id, count) in owned) counts(message).Add(id, count);
            return message;
        });
}
