using static Hollowmere.Core.PlayerTag;
using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>
/// A player chooses at random, over a slow line, up to the night's last moment and beyond. What their client then says of a neighbour must
/// be true of the one whom the town held. What other roles are there to falsify is left out.
/// </summary>
public class ChoiceTests
{
    const int NightsForEach = 40;
    const double LineSeconds = 0.2;

    static readonly int[] ChoosesNobodyAtNight = [Mayor, Medium, Psychic, Executioner];

    readonly Guest eve = new() { LineSeconds = LineSeconds };
    readonly List<string> wrong = [];
    Random random = null!;

    /// <summary>Whom the player has chosen in the list, while the menu that completes the choice is still open.</summary>
    Player? asked;
    double lastClick;

    IGameService Game => eve.Game;
    GameState State => eve.State;
    Player Me => State.Me!;
    Role Role => Me.CurrentRole!;

    [Fact]
    public void Whatever_a_night_says_of_a_neighbour_is_true_of_the_one_whom_the_town_held()
    {
        Guest[] others = [.. Enumerable.Range(0, 9).Select(index => new Guest($"guest{index}", hasClient: false))];
        using var rig = MatchRig.Cast(new int[10], setup => setup with { Humans = [eve, .. others] });
        var town = new Audition(rig.Match, eve.AccountName);
        rig.Match.Village.Seats[town.Stranger].Become(MatchRig.Rules.Roles[Escort]);
        // The jester haunts from the grave, from which nobody comes back.
        foreach (var role in Abilities.Roles.Except(ChoosesNobodyAtNight).OrderBy(role => role == Jester))
            for (var seed = 0; seed < NightsForEach; seed++)
            {
                random = new(100 * role + seed);
                PlayNight(rig, town, role);
                if (seed == NightsForEach - 1 && Environment.GetEnvironmentVariable("HELD") != null) Console.WriteLine($"{role}: {Held.GetValueOrDefault(role)} names {Named.GetValueOrDefault(role)}");
                Assert.True(wrong.Count == 0, $"{MatchRig.Rules.Roles[role].Type} {role}, seed {seed}:\n{string.Join('\n', wrong.Concat(wrongTrace))}");
            }
    }

    Dictionary<int, int> Held = [], Named = [];
    List<string> wrongTrace = [];
    bool traced;
    void Trace(MatchRig rig)
    {
        wrongTrace.Clear();
        if (traced) return;
        traced = true;
        eve.Rig!.Network.OnMessageSent.Listen(m => wrongTrace.Add($"{rig.Clock.Time:F2} > {m.GetType().Name} {string.Join(' ', m.GetType().GetFields().Where(f => !f.IsStatic).Select(f => f.GetValue(m)))}"));
        eve.Rig!.Network.OnAnyMessage.Listen(m => wrongTrace.Add($"{rig.Clock.Time:F2} < {m.MessageType} {(m is Server.StringTableMessage s ? (Notice)s.StringTableId : "")}"));
    }

    void PlayNight(MatchRig rig, Audition town, int role)
    {
        Trace(rig);
        var (village, me) = (rig.Match.Village, rig.Match.Village.Seats[town.Seat]);
        Prepare(village, () => town.Cast(role, isDead: role == Jester));
        rig.Pass(1);
        if (role is Jailor or Pirate) Choose();
        rig.Pass(1);
        // Each audition brings a day of its own, and marks go by the number of the night.
        State.NightNumber = State.DayNumber - 1;
        town.BeginNight();
        rig.Pass(1);
        // One neighbour is in jail, and sometimes another keeps the player busy.
        var prisoner = random.OneOf(village.Seats.Without(me))!;
        if (role != Jailor) prisoner.Tonight.Jailor = village.Seats[town.Grave];
        if (random.Chance(0.3)) village.Seats[town.Stranger].Tonight.Target = me;

        Click(rig.Clock, random.Next(6));
        var (uses, isHalfMade) = (me.Uses, asked is not null && rig.Clock.Time > lastClick + LineSeconds);
        wrongTrace.Add($"{rig.Clock.Time:F2} END {town.Plans}");
        town.EndNight();
        var held = town.Plans;
        if (held.Target is not null || held.DuelMove != 1) Held[role] = Held.GetValueOrDefault(role) + 1;
        if (isHalfMade) Same("the uses left after half a choice", uses, me.Uses);
        using (var news = new CancellationTokenSource())
        {
            Game.Heard<Server.StringTableMessage>().Listen(message => CheckName((Notice)message.StringTableId), news.Token);
            var (sent, refusals) = (eve.Rig!.Sent.Count, Refusals());
            Click(rig.Clock, random.Next(-2, 3));
            rig.Pass(3);
            if (eve.Rig.Sent.Count > sent) Same("whether late clicks are refused", true, Refusals() > refusals);
            if (asked is null) Same("the card", (held.Target, held.Second), (Chosen(0), Chosen(1)));
            // Now and then somebody still clicks as day breaks.
            if (random.Chance(0.2)) Choose();
            wrongTrace.Add($"{rig.Clock.Time:F2} DAY");
            town.BeginDay();
            rig.Pass(1);
            news.Cancel();
        }
        if (role == HexMaster) SameMarks(Hexed, village.Seats.Where(seat => seat.Has(Mark.Hexed)));
        if (role == Poisoner) SameMarks(Poisoned, village.Poisonings.Select(poisoning => poisoning.Victim));
        if (role == Trapper) SameMarks(TrapSet, village.Seats.Where(seat => seat == me.Memory.TrappedHouse));

        int Refusals() => eve.Notices.Count(notice => notice == Notice.ChoiceTooLate);

        int? Chosen(int slot) => Me.AbilityTargets.ElementAtOrDefault(slot)?.Position;

        void CheckName(Notice notice)
        {
            if (!Notices.IsFinding(notice) || State.ObservedPlayer is not { } named) return;
            Named[role] = Named.GetValueOrDefault(role) + 1;
            Same($"whom {notice} names", role is Retributionist or Necromancer ? held.Second : held.Target, named.Position);
            if (notice == Notice.TargetInJail) Same("who was in jail", prisoner.Position, named.Position);
        }
    }

    /// <summary>Forgets the night before, which no real match does, and lets nobody be killed, so that it can go on.</summary>
    void Prepare(Village village, Action cast)
    {
        village.Poisonings.Clear();
        foreach (var player in State.Players) player.Tags.Unset(FullmoonAttack, RecentlyDueled, Hexed, Poisoned, TrapSet, Infected, Rotten);
        cast();
        foreach (var seat in village.Seats)
        {
            seat.Clear(Mark.Doused | Mark.Hexed | Mark.Infected | Mark.Rotten);
            seat.Defense = Me.IsPoisoner && random.Chance(0.5) ? DefenseType.None : DefenseType.Invincible;
        }
        asked = null;
    }

    void Click(Clock clock, int times)
    {
        for (; times > 0; times--)
        {
            lastClick = clock.Time;
            switch (random.Next(6))
            {
                case 0: Withdraw(); break;
                case 1 when Role.Id == SerialKiller: Game.SendSpecialAbility(random.Chance(0.5)); break;
                case 1 when Role.Id == Pirate: Game.PirateSelection(random.Next(1, 4)); break;
                case < 4 when asked is not null: Answer(asked); break;
                default: Choose(); break;
            }
            clock.Pass(random.Chance(0.5) ? 1.5 : 0.1 * random.Next(4), frameSeconds: 0.1);
        }
    }

    void Withdraw()
    {
        if (Me.AbilityTargets.Count == 0) return;
        asked = null;
        Game.CancelTarget(1);
    }

    void Choose()
    {
        var slot = Role.SecondTargetingMenuInPlace && Me.AbilityTargets.Count > 0 ? 2 : 1;
        var rule = Role.TargetBehaviors[slot - 1]!;
        var target = random.OneOf(State.Players.Where(player =>
            !Me.AbilityTargets.Contains(player) && rule.IsValidAbilityTarget(State, Me, player)));
        if (target is null) return;
        Game.TargetPosition(slot, target.Position, preventServerTargetNotification: Role.Id is Hypnotist or PotionMaster);
        if (!string.IsNullOrEmpty(Role.AuxAbilityMenu) && !Role.SecondTargetingMenuInPlace) asked = target;
    }

    /// <summary>Sends what the role's menu does when it is confirmed.</summary>
    void Answer(Player target)
    {
        asked = null;
        switch (Role.Id)
        {
            case Forger: Game.SetForgedInformation(Doctor, sendToServer: true, "Theirs."); break;
            case Hypnotist: Game.HypnotistSelection((int)Notice.Blocked); Game.SetNightTarget(target.Position); break;
            case PotionMaster: Game.ChoosePotion((PotionMasterPotionType)random.Next(1, 4)); Game.SetNightTarget(target.Position); break;
            default: Game.TargetPosition(2, random.OneOf(State.Players.Where(player => Me.CanTarget(State, player)))!.Position); break;
        }
    }

    void SameMarks(PlayerTag mark, IEnumerable<Seat> inTown) => Same($"who is {mark}",
        string.Join(' ', inTown.Positions()), string.Join(' ', State.Players.Where(player => player.Tags.IsSet(mark)).Select(player => player.Position)));

    void Same<T>(string what, T town, T client)
    {
        if (!Equals(town, client)) wrong.Add($"{what}: in town {town}, on the screen {client}");
    }
}
