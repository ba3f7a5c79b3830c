namespace Hollowmere.Core;

/// <summary>Keeps the list of those in a party or lobby whom the player does not want to read. The server never hears of it.</summary>
sealed class Mutes(Func<List<string>> muted, Signal<string, bool> onChanged, ServiceLogger logger, string membersName, string mutedName)
{
    public void Toggle(string name) => Set(name, !IsMuted(name));

    public void Mute(string name, IEnumerable<string> members)
    {
        if (IsMuted(name)) return;
        if (members.Contains(name, StringComparer.OrdinalIgnoreCase)) Set(name, true);
        else logger.Log($"Unable to mute user {name}. User was not in {membersName} list.");
    }

    public void Unmute(string name)
    {
        if (IsMuted(name)) Set(name, false);
        else logger.Log($"Unable to unmute user {name}. User was not in {mutedName} list.");
    }

    public bool IsMuted(string name) => muted().Contains(name.ToLowerInvariant());

    void Set(string name, bool isMuted)
    {
        logger.Log($"{(isMuted ? "Muting" : "Unmuting")} user {name}");
        if (isMuted) muted().Add(name.ToLowerInvariant());
        else muted().Remove(name.ToLowerInvariant());
        onChanged.Raise(name, isMuted);
    }
}
