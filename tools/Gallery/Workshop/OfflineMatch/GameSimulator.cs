/*
 * Plays a whole match as a chain of waits: setup, a first day and night, then a morning, a trial
 * and a night for each player. Play is a lazy iterator, so each step runs only when its caller
 * asks for the next wait, and Wait.For nests the shorter scripts within it. Begin starts a phase
 * and returns how long it lasts, while Pause only lets time pass. Kill may be called from outside
 * once the seats are filled; its victims wait in DeadPlayers until Morning reports them.
 */
using static Hollowmere.Core.GameState;

namespace Hollowmere.Gallery;

/// <summary>A scripted match for watching the screens without a server: one seat is hanged each day, the local player's last.</summary>
public sealed class GameSimulator(DebugGameService game, GameRules rules, UserSelections selections)
{
    /// <summary>
    /// The last seat, so that a loop in seat order reaches the local player at the end.
    /// </summary>
    const int MySeat = MostSeats - 1;

    public DebugGameService Game { get; } = game;

    /// <summary>Who has been killed, and is still to be found at dawn.</summary>
    public List<Player> DeadPlayers { get; } = [];

    /// <summary>Seats that the town acquits when their day comes.</summary>
    public HashSet<int> Pardoned { get; } = [];

    GameState Match => Game.ActiveGameState;

    public IEnumerable<Wait> Play()
    {
        InitGame(GameModeIds.RankedPractice);
        SeatEverybody();
        yield return Wait.Seconds(3);
        Game.RoleLotInfo([.. Match.Players.Select(player => new RoleLotInfo(LotOf(player.Position), 150, 10))]);
        yield return Begin(Phase.RoleInfo, Timings.RoleInfo);
        Game.RoleList();
        yield return Begin(Phase.FirstDayTransition, Timings.FirstDayTransition);
        yield return Begin(Phase.FirstDay, 3);
        yield return Wait.For(Night(5));
        foreach (var accused in Match.Players)
        {
            yield return Wait.For(Morning());
            yield return Wait.For(Trial(accused));
            // Looked up only after the trial, so a seat can still be pardoned while the votes come
            // in. The pardoned player stays alive.
            if (Pardoned.Contains(accused.Position)) yield return Begin(Phase.Innocent, Timings.Innocent);
            else yield return Wait.For(LynchPlayer(accused));
            yield return Wait.For(Night(3));
        }
    }

    public void InitGame(int mode)
    {
        // The rules and the mode come before all else: SeatEverybody reads the mode's role list,
        // and Begin and Pause its timings.
        Game.SetGameRules(rules);
        Game.SetGameMode(rules.GameModes[mode]);
    }

    /// <summary>A death in the night; <paramref name="how"/> are <see cref="KillerIds"/>.</summary>
    public void Kill(int position, params int[] how)
    {
        var player = Match.Players[position];
        // Die copies CurrentRole into DeadRole, so a missing role must be filled in first. A role
        // already given, such as the Jailor's at seat 3, is kept.
        if (player.CurrentRole is null) player.CurrentRole = Match.RoleList[position];
        Die(player, new() { How = [.. how] });
        DeadPlayers.Add(player);
    }

    /// <summary>
    /// Seat 1 and the last seat have fixed roles; for the others the seat number serves as role id,
    /// so seat 4 gets role 4.
    /// </summary>
    static int LotOf(int seat) => seat switch { 1 => RoleIds.SerialKiller, MySeat => RoleIds.Doctor, _ => seat };

    static void Die(Player player, PlayerDeathInfo death)
    {
        player.DeathInfo = death;
        player.WasLynched = death.WasLynched;
        player.DeadRole = player.CurrentRole;
        player.IsAlive = false;
    }

    void SeatEverybody()
    {
        Match.RoleList.AddRange(Match.GameMode!.RoleList!);
        for (var seat = 0; seat < MostSeats; seat++)
        {
            var player = Match.GetOrCreatePlayerAt(seat);
            player.Name = seat == MySeat ? "Me" : $"Player {seat}";
            player.DeathAnimation = seat == MySeat ? DeathAnimation.Pixel : DeathAnimation.Rock;
            // The remainders vary the looks and start over when they run out: seat 13 gets
            // character 1, pet 1 and house 3.
            player.CharacterId = seat % 12;
            player.PetId = seat % 6;
            player.HouseId = seat % 5;
        }
        Match.Me = Match.Players[MySeat];
        Match.Me.CurrentRole = rules.Roles[RoleIds.Doctor];
        Match.Players[3].CurrentRole = rules.Roles[RoleIds.Jailor];
        selections.scrolls = [1, 2, 3];
        selections.background = 0;
        // Set before Start raises the event, so listeners find the seats, the local player and
        // this flag ready.
        Game.CustomizationsReceived = true;
        Game.Start();
    }

    IEnumerable<Wait> Night(double seconds)
    {
        yield return Begin(Phase.NightTransition, Timings.NightTransition);
        yield return Begin(Phase.Night, seconds);
    }

    IEnumerable<Wait> Morning()
    {
        yield return Begin(Phase.DayTransition, Timings.StartDayTransition);
        // Goes through a copy, since the loop removes from the list itself. Somebody killed during
        // these waits is reported the next morning.
        foreach (var player in DeadPlayers.ToList())
        {
            var (hasWill, hasNote) = (player.LastWill != "", player.DeathNote != "");
            DeadPlayers.Remove(player);
            Game.WhoDiedAndHow(player);
            if (hasWill) Game.TellLastWill(player);
            if (hasNote) Game.TellDeathNote(player);
            // Leaves time for what is shown: 14 seconds for a bare death, 20 with a will, 22 with
            // only a note, 28 with both.
            yield return Wait.Seconds((hasWill ? 20 : 14) + (hasNote ? 8 : 0));
        }
        Match.Me!.AbilityTargets.Clear();
        yield return Begin(Phase.Day, 1);
        yield return Begin(Phase.Discussion, 2);
    }

    IEnumerable<Wait> Trial(Player accused)
    {
        yield return Begin(Phase.Voting, 4);
        // Set before the defence begins, since LynchUser later finds the accused by this seat.
        Match.TrialPosition = accused.Position;
        // The seat number is used as role id once more, and replaces whatever role the accused
        // had.
        accused.CurrentRole = rules.Roles[accused.Position];
        yield return Begin(Phase.DefenseTransition, Timings.DefenseTransition);
        yield return Begin(Phase.Defense, 6);
        yield return Begin(Phase.Judgement, 8);
        // Seats 0, 1 and 2 cast the votes 1, 2 and 3.
        for (var juror = 0; juror < 3; juror++) Game.Vote(juror, vote: juror + 1);
    }

    IEnumerable<Wait> LynchPlayer(Player player)
    {
        Game.Guilty();
        yield return Pause(Timings.NoticeJudgement);
        yield return Begin(Phase.LastWords, Timings.LastWords);
        // Must come before WhoDiedAndHow, which sets TrialPosition to -1 for a hanged player and
        // so leaves no seat to look up.
        Game.LynchUser();
        yield return Wait.Seconds(3);
        Die(player, new() { WasLynched = true });
        Game.WhoDiedAndHow(player);
        yield return Pause(Timings.Execute);
        if (player.LastWill != "") yield return Pause(Timings.NoticeLastWill);
        yield return Pause(Timings.NoticeRoleReveal);
    }

    Wait Begin(Phase phase, string timing) => Begin(phase, Match.GameMode!.TimingProfile[timing]);

    Wait Begin(Phase phase, double seconds)
    {
        // The phase starts at once, when Begin is called; the wait returned only delays the step
        // after it.
        Game.StartPhase(phase);
        return Wait.Seconds(seconds);
    }

    Wait Pause(string timing) => Wait.Seconds(Match.GameMode!.TimingProfile[timing]);
}
