namespace Hollowmere.PracticeServer;

/// <summary>Deeds that remove or falsify what would have been found.</summary>
static class Clean
{
    public static readonly Deed Scrub = new(Effect.Clean, (night, visit) =>
    {
        if (visit.Target.Tonight.Fate is not { } fate) return;
        fate.ShownRole = RoleIds.Cleaned;
        visit.Mind.Tell(new Server.TellJanitorTargetsRoleMessage { Role = visit.Target.Role.Id });
        // Nobody else can read it at the grave.
        if (visit.Target.Will != "" && visit.Mind.Is(RoleIds.Janitor) && !night.Village.Setup.HidesWillsAndRoles)
            visit.Mind.Tell(new Server.TellJanitorTargetsWillMessage { Position = visit.Target.Position, Will = visit.Target.Will });
    });

    /// <summary>Of two forgeries the first stays. A forger whom a witch has sent may have forged nothing.</summary>
    public static readonly Deed Forge = new(Effect.Clean, (night, visit) =>
    {
        if (visit.Target.Tonight.Fate is not { ForgedWill: null } fate || visit.Mind.Tonight.Forgery is not { } forgery) return;
        fate.ForgedWill = forgery.Will;
        fate.ShownRole ??= forgery.RoleId;
        // A janitor may still come, and then nobody finds it.
        night.Then(Effect.Look, () =>
        {
            if (!fate.IsConcealed && !night.Village.Setup.HidesWillsAndRoles) visit.Mind.Tell(Notice.Forged);
        });
    });

    /// <summary>An arsonist who stays in gets rid of another one's oil.</summary>
    public static readonly Deed WashOffOil = new(Effect.Clean, GoesOnAlone: true, Do: (_, visit) =>
    {
        var arsonist = visit.Actor;
        if (arsonist.Tonight.Target is not null || !arsonist.Has(Mark.Doused)) return;
        arsonist.Clear(Mark.Doused);
        arsonist.Tell(Notice.WashedOffOil);
        arsonist.Tell(new Server.GasDousedMessage { DouseType = 1, Position = arsonist.Position });
    });
}
