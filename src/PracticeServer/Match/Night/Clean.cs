namespace Hollowmere.PracticeServer;

/// <summary>Deeds that remove or falsify what would have been found.</summary>
static class Clean
{
    public static readonly Deed Scrub = new(Effect.Clean, (_, visit) =>
    {
        if (visit.Target.Tonight.Fate is not { } fate) return;
        fate.ShownRole = RoleIds.Cleaned;
        visit.Mind.Tell(new Server.TellJanitorTargetsRoleMessage { Role = visit.Target.Role.Id });
        if (visit.Target.Will != "")
            visit.Mind.Tell(new Server.TellJanitorTargetsWillMessage { Position = visit.Target.Position, Will = visit.Target.Will });
    });

    public static readonly Deed Forge = new(Effect.Clean, (_, visit) =>
    {
        if (visit.Target.Tonight.Fate is not { } fate) return;
        fate.ForgedWill = visit.Mind.Tonight.Forgery?.Will ?? "";
        fate.ShownRole ??= visit.Mind.Tonight.Forgery?.RoleId;
        visit.Mind.Tell(Notice.Forged);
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
