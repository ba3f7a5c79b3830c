using System.Net;

namespace Hollowmere.PracticeServer;

/// <summary>
/// Opens accounts, but only so many an hour for each other machine: no account is ever removed, and all are written whenever one changes.
/// </summary>
sealed class Newcomers(TownBase town)
{
    const int MostInAnHour = 20;

    readonly List<(IPAddress Machine, double OpenedAt)> fromOtherMachines = [];

    /// <summary>Whether this visitor may open another. This machine always may: all its windows share an address.</summary>
    public bool AreWelcomeFrom(Visitor visitor)
    {
        fromOtherMachines.RemoveAll(earlier => town.Clock.Time - earlier.OpenedAt > 3600);
        return fromOtherMachines.Count(earlier => earlier.Machine.Equals(visitor.Line.OtherMachine)) < MostInAnHour;
    }

    /// <summary>The name must be checked, and free.</summary>
    public Account Open(Visitor visitor, string name, PasswordHash password)
    {
        if (visitor.Line.OtherMachine is { } machine) fromOtherMachines.Add((machine, town.Clock.Time));
        return town.Accounts.Open(name, password);
    }
}
