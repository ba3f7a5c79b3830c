using static Hollowmere.Core.PlayerTag;
using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>
/// A player chooses at random, over a slow line, up to the night's last moment and beyond. What their client then says of a neighbour must
/// be true of the one whom the town held. What other roles are there to falsify is left out.
/// </summary>
public class ChoiceTests
{
    const int NightsForEach = 80;
    const double LineSeconds = 0.2;

    readonly Guest eve = new() { LineSeconds = LineSeconds };
    readonly List<string> wrong = [];
    Random random = null!;
    double lastClick;

    /// <summary>Whom the player has chosen in the list, while the menu that completes the choice is still open.</summary>
    Player? asked;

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
        // A refusal closes the menu.
        Game.Heard<Server.StringTableMessage>().Listen(message =>
            asked = (Notice)message.StringTableId is Notice.ChoiceTooLate or Notice.ChoiceRefused ? null : asked);
        rig.Match.Village.Seats[town.Stranger].Become(MatchRig.Rules.Roles[Escort]);
        // The jester haunts from the grave, from which nobody comes back.
        foreach (var role in Abilities.Roles.OrderBy(role => role == Jester))
            for (var seed = 0; seed < NightsForEach; seed++)
            {
                random = new(100 * role + seed);
                PlayNight(rig, town, role);
                Assert.True(wrong.Count == 0, $"The night of role {role} with seed {seed}:\n{string.Join('\n', wrong)}");
            }
    }

    void PlayNight(MatchRig rig, Audition town, int role)
    {
        var (village, me) = (rig.Match.Village, rig.Match.Village.Seats[town.Seat]);
        ForgetTheLastNight(village);
        town.Cast(role, isDead: role == Jester);
        // Nobody can be killed, or the match would soon be over. Only some are proof against poison.
        foreach (var seat in village.Seats)
            seat.Defense = role == Poisoner && random.Chance(0.5) ? DefenseType.None : DefenseType.Invincible;
        rig.Pass(1);
        if (role is Jailor or Pirate) Choose();
        rig.Pass(1);
        town.BeginNight();
        rig.Pass(1);

        Click(rig.Clock, random.Next(7));
        // Some are chosen in vain, and sometimes somebody keeps the player busy.
        var prisoner = random.Chance(0.5) ? random.OneOf(new[] { me.Tonight.Target, me.Tonight.Second }.OfType<Seat>().Without(me)) : null;
        prisoner?.Tonight.Jailor ??= village.Seats[town.Grave];
        if (random.Chance(0.2)) village.Seats[town.Stranger].Tonight.Target = me;
        var (uses, isHalfMade) = (me.Uses, asked is not null && rig.Clock.Time > lastClick + LineSeconds);
        town.EndNight();
        var held = town.Plans;
        if (isHalfMade) Same("the uses left after half a choice", uses, me.Uses);

        using var news = new CancellationTokenSource();
        Game.Heard<Server.StringTableMessage>().Listen(message => CheckName((Notice)message.StringTableId), news.Token);
        var (sent, refusals) = (eve.Rig!.Sent.Count, Refusals());
        Click(rig.Clock, random.Next(-2, 3));
        rig.Pass(3);
        if (eve.Rig.Sent.Count > sent) Same("whether late clicks are refused", true, Refusals() > refusals);
        if (asked is null) Same("who is shown as chosen", (held.Target, held.Second), (Chosen(0), Chosen(1)));
        // Now and then somebody still clicks as day breaks.
        if (random.Chance(0.2)) Choose();
        town.BeginDay();
        rig.Pass(1);
        news.Cancel();
        if (role == HexMaster) SameMarks(Hexed, village.Seats.Where(seat => seat.Has(Mark.Hexed)));
        if (role == Poisoner) SameMarks(Poisoned, village.Poisonings.Select(poisoning => poisoning.Victim));
        if (role == Trapper) SameMarks(TrapSet, village.Seats.Where(seat => seat == me.Memory.TrappedHouse));

        int Refusals() => eve.Notices.Count(notice => notice == Notice.ChoiceTooLate);

        int? Chosen(int slot) => Me.AbilityTargets.ElementAtOrDefault(slot)?.Position;

        void CheckName(Notice notice)
        {
            if (!Notices.IsFinding(notice) || State.ObservedPlayer is not { } named) return;
            Same($"whom {notice} names", role is Retributionist or Necromancer ? held.Second : held.Target, named.Position);
            if (notice == Notice.TargetInJail) Same("who was in jail", prisoner?.Position, named.Position);
        }
    }

    /// <summary>No real match deals a player role after role, so neither side forgets by itself.</summary>
    void ForgetTheLastNight(Village village)
    {
        asked = null;
        village.Poisonings.Clear();
        foreach (var seat in village.Seats) seat.Clear(Mark.Doused | Mark.Hexed | Mark.Infected | Mark.Rotten);
        foreach (var player in State.Players) player.Tags.Unset(FullmoonAttack, RecentlyDueled, Hexed, Poisoned, TrapSet, Infected, Rotten);
        // Each audition brings a day of its own, and marks go by the number of the night.
        State.NightNumber = State.DayNumber;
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
                case < 5 when asked is not null: Answer(asked); break;
                // Is content, and waits.
                case < 4 when Me.AbilityTargets.Count > 0: break;
                default: Choose(); break;
            }
            clock.Pass(random.Chance(0.5) ? 2.5 : 0.1 * random.Next(4), frameSeconds: 0.1);
        }
    }

    void Withdraw()
    {
        if (Me.AbilityTargets.Count > 0) Game.CancelTarget(1);
        asked = null;
    }

    void Choose()
    {
        var slot = Role.SecondTargetingMenuInPlace && Me.AbilityTargets.Count > 0 ? 2 : 1;
        var rule = Role.TargetBehaviors.ElementAtOrDefault(slot - 1);
        var open = State.Players.Where(player =>
            !Me.AbilityTargets.Contains(player) && rule?.IsValidAbilityTarget(State, Me, player) == true);
        if (random.OneOf(open) is not { } target) return;
        Game.TargetPosition(slot, target.Position, preventServerTargetNotification: Role.Id is Hypnotist or PotionMaster);
        if (!string.IsNullOrEmpty(Role.AuxAbilityMenu) && !Role.SecondTargetingMenuInPlace) asked = target;
    }

    /// <summary>Does what the role's menu does when it is confirmed.</summary>
    void Answer(Player target)
    {
        asked = null;
        if (Role.Id == Hypnotist) Game.HypnotistSelection((int)Notice.Blocked);
        if (Role.Id == PotionMaster) Game.ChoosePotion((PotionMasterPotionType)random.Next(1, 4));
        if (Role.Id is Hypnotist or PotionMaster) Game.SetNightTarget(target.Position);
        else if (Role.Id == Forger) Game.SetForgedInformation(Doctor, sendToServer: true, "Theirs.");
        else Game.TargetPosition(2, random.OneOf(State.Players.Where(other => other != target && Me.CanTarget(State, other)))!.Position);
    }

    void SameMarks(PlayerTag mark, IEnumerable<Seat> marked) => Same($"who is {mark}",
        string.Join(' ', marked.Positions()),
        string.Join(' ', State.Players.Where(player => player.Tags.IsSet(mark)).Select(player => player.Position)));

    void Same<T>(string what, T town, T client)
    {
        if (!Equals(town, client)) wrong.Add($"{what}: in town {town}, on the screen {client}");
    }
}
