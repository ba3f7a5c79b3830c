/*
 * Stages deaths as the player sees them: others found at dawn, a hanging, and the player's own
 * end. Found plays up to the dawn on which seat 0 is found dead, and Told adds that player's will
 * and death note. WithWill, WithNote and Revealed run the same Told script and differ only in what
 * they wait for, so a change to it moves all three.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Gallery.MatchStates;

namespace Hollowmere.Gallery;

public static class DeathStates
{
    /// <summary>
    /// WithWill and OverAnOpenWill wait for "My hat", which stands in the last line, so those words
    /// must stay in the text.
    /// </summary>
    const string Will = "Night 1: I stood by Lene's door. Korbin called, late.\n"
        + "Night 2: off to Bram's. If I am not back by breakfast, ask Korbin.\nMy hat goes to the cat.";

    [BothLayouts]
    public static void WithWill(Rehearsal r) => Told(r).Until(() => r.Sees("My hat"), frameSeconds: 0.5).Settle();

    /// <summary>The will that the player was writing waits at the stage's edge.</summary>
    [BothLayouts]
    public static void OverAnOpenWill(Rehearsal r)
    {
        // The player's own will is opened at night, before the death is heard, so that it is
        // already there when the dead player's will comes.
        r.LogIn().Seat().FirstDay().Night().Click("LastWillButton").Settle();
        r.Dawn(0).Hear(Death(0, RoleIds.Lookout), new TellLastWillMessage { Position = 0, HasLastWill = true, WillText = Will })
            .Until(() => r.Sees("My hat"), frameSeconds: 0.5).Settle();
    }

    /// <summary>Hanged, the Fool has won, and is told what to do next.</summary>
    [BothLayouts]
    public static void HangedFool(Rehearsal r) => r.LogIn().Seat(RoleIds.Jester).FirstDay()
        .Hear(new WhoDiedAndHowMessage { Position = MatchScript.MySeat, Role = RoleIds.Jester, WasLynched = true })
        .Hear(new JesterCompletedGoalMessage { NonInnocentPositions = [4, 10] }).Night().Settle();

    public static void WithNote(Rehearsal r) => Told(r).Until(() => r.Sees("his own door"), frameSeconds: 0.5).Settle();

    public static void Revealed(Rehearsal r) =>
        Told(r).Until(() => r.Find<RichText>("RoleLabel").Text is { Length: > 0 }, frameSeconds: 0.5).Settle();

    /// <summary>
    /// The message carries no text for this will, so the wait is for the hanging paper and not for
    /// words. Three killers are given, to fill the list of causes.
    /// </summary>
    public static void StainedWill(Rehearsal r) => Found(r, RoleIds.Cleaned, KillerIds.SerialKiller, KillerIds.Jailor, KillerIds.Werewolf)
        .Hear(new TellLastWillMessage { Position = 0, CoveredInBlood = true })
        .Until(() => r.All<HangingPaper>().Any(), frameSeconds: 0.5).Settle();

    // Logged in, because the line is tested when the time for last words runs out.
    public static void Lynched(Rehearsal r) => r.LogIn().Seat().FirstDay().Night().Dawn().Voting().Defense().Judgement()
        .Hear(new TrialGuiltyMessage { GuiltyVoteCount = 9, InnocentVoteCount = 3 }, new LynchUserMessage()).Pass(2.5, frameSeconds: 0.5)
        .Hear(new WhoDiedAndHowMessage { Position = MatchScript.Accused, Role = RoleIds.Godfather, WasLynched = true })
        .Pass(5.5, frameSeconds: 0.5);

    public static void Own(Rehearsal r) => r.Seat().FirstDay().Night()
        .Hear(new StringTableMessage { StringTableId = 20 }, new UserDiedMessage()).Settle();

    static Rehearsal Told(Rehearsal r) => Found(r, RoleIds.Lookout, KillerIds.Mafia)
        .Hear(new TellLastWillMessage { Position = 0, HasLastWill = true, WillText = Will })
        .Hear(new DeathNoteMessage { Position = 0, HasLastWill = true, DeathNote = "He should have watched his own door." });

    /// <summary>
    /// Dawn and the message must name the same seat. Told and StainedWill rely on its being 0,
    /// because they send their papers for position 0.
    /// </summary>
    static Rehearsal Found(Rehearsal r, int role, params int[] killers) =>
        r.Seat().FirstDay().Night().Dawn(0).Hear(new WhoDiedAndHowMessage { Position = 0, Role = role, How = [.. killers] });
}
