namespace Hollowmere.PracticeServer;

/// <summary>Tells the town of a death, and waits for as long as the client takes to show cause, will, note and role.</summary>
static class DeathReport
{
    const double Headline = Server.TellLastWillMessage.HeadlineSeconds;

    /// <summary>Time for the client's panels to close, and for a character's own longer death.</summary>
    const double Breather = 1;

    /// <summary>How long before the client shows the role it must know that this was the traitor.</summary>
    const double SecondsToUnmask = 2;

    public static void Die(Village village, Seat seat, Death death)
    {
        if (village.Setup.HidesWillsAndRoles) death.ShownRole = RoleIds.Hidden;
        death.Hour = 2 * village.Day + (death.WasLynched ? 0 : 1);
        seat.Death = death;
        seat.DayTarget = null;
        village.LastDayWithDeath = death.WasLynched ? village.Day : village.Day + 1;
        seat.Tell(new Server.UserDiedMessage());
    }

    public static Wait FindBody(Village village, Seat seat) => Announce(village, seat, village.Seconds(Timings.NoticeWhoDied));

    /// <param name="whenDead">Called before will and role are told: after that, little is left of the day.</param>
    public static IEnumerable<Wait> Execute(Village village, Seat seat, Action whenDead)
    {
        village.Seats.Tell(new Server.LynchUserMessage());
        var untilDead = Math.Min(Headline, village.Seconds(Timings.Execute) / 2.0);
        yield return Wait.Seconds(untilDead);
        Die(village, seat, new() { WasLynched = true });
        village.Clock.Guard(whenDead);
        yield return Announce(village, seat, village.Seconds(Timings.Execute) - untilDead);
    }

    /// <param name="secondsUntilWill">How long the client speaks of the death alone, before it turns to will, note and role.</param>
    static Wait Announce(Village village, Seat seat, double secondsUntilWill)
    {
        var death = seat.Death!;
        var will = death.IsConcealed || death.IsBloody ? "" : death.ForgedWill ?? seat.Will;
        village.Seats.Tell(new Server.WhoDiedAndHowMessage
        {
            Position = seat.Position, Role = death.ShownRole ?? seat.Role.Id, WasLynched = death.WasLynched, How = [.. death.Causes],
        });
        village.Seats.Tell(new Server.TellLastWillMessage
        {
            Position = seat.Position, HasLastWill = will != "", WillText = will, CoveredInBlood = death.IsBloody,
        });
        var note = NoteOn(village, seat, hasWill: will != "");
        if (note is not null) village.Seats.Tell(note);
        var secondsUntilRole = secondsUntilWill + Headline + (will == "" ? 0 : village.Seconds(Timings.NoticeLastWill))
            + (note is null ? 0 : village.Seconds(Timings.NoticeDeathNote));
        // Any earlier, the client's list would unmask them before the stone does.
        if (seat.TraitorTo is not null)
            village.Clock.After(secondsUntilRole - SecondsToUnmask,
                () => village.Seats.Tell(new Server.TraitorMessage { Position = seat.Position }));
        return Wait.Seconds(secondsUntilRole + village.Seconds(Timings.NoticeRoleReveal) + Breather);
    }

    /// <summary>A henchman who has written no card of his own leaves his master's.</summary>
    static Server.BaseMessage? NoteOn(Village village, Seat body, bool hasWill)
    {
        if (body.Death is not { Killer: { } killer, KillersRole: { } role }) return null;
        if (role.NoteType == DeathNoteType.Jailor)
            return new Server.JailorDeathNoteMessage { Position = body.Position, HasLastWill = hasWill, Choice = killer.ExecutionReason };
        var master = role.Id == RoleIds.Mafioso ? village.AllOf(Side.Mafia).FirstOrDefault(seat => seat.Is(RoleIds.Godfather)) : null;
        var note = killer.DeathNote == "" && master is not null ? master.DeathNote : killer.DeathNote;
        return note == "" || role.NoteAvailable == Role.MurderNoteAvailability.Never ? null
            : new Server.DeathNoteMessage { Position = body.Position, HasLastWill = hasWill, DeathNote = note };
    }
}
