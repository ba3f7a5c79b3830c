namespace Hollowmere.PracticeServer;

/// <summary>Deeds that leave a mark, true or false, on somebody who lives on.</summary>
static class Frame
{
    public static readonly Deed PlantEvidence = new(Effect.Frame, (_, visit) => visit.Target.Tonight.IsFramed = true);

    public static readonly Deed Disguise = new(Effect.Frame, (_, visit) => visit.Target.Tonight.Disguise = visit.Second);

    public static readonly Deed Silence = new(Effect.Frame, (_, visit) =>
    {
        visit.Target.Set(Mark.Silenced);
        visit.Target.Tell(Notice.Silenced);
    });

    public static readonly Deed Hypnotise =
        new(Effect.Frame, (_, visit) => visit.Target.Tell(visit.Mind.Tonight.Illusion ?? Notice.Blocked));

    public static readonly Deed Douse = new(Effect.Frame, (_, visit) =>
    {
        // In the morning the arsonist's client takes the mark off whomever an angel has watched over.
        if (visit.Target.Has(Mark.Blessed)) return;
        visit.Target.Set(Mark.Doused);
        visit.Mind.Tell(new Server.GasDousedMessage { DouseType = 0, Position = visit.Target.Position });
        if (visit.Target.Is(RoleIds.Arsonist)) visit.Target.Tell(Notice.Doused);
    });

    /// <summary>
    /// Hexes the one who was chosen, even if a transporter has put another in their place: the client marks the one who was chosen.
    /// </summary>
    public static readonly Deed Hex = new(Effect.Frame, (night, visit) =>
    {
        visit.Chosen.Set(Mark.Hexed);
        if (visit.Actor.Has(Mark.Book)) night.Also(Kill.Curse, visit);
    });
}
