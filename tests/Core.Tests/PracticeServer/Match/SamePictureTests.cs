using Phase = Hollowmere.Core.GameState.Phase;

namespace Hollowmere.Core.Tests;

/// <summary>Clients choose at random among all that they offer, and lose their lines; the town must see the match as they do.</summary>
public class SamePictureTests
{
    public static TheoryData<int> Modes => [.. MatchRig.Rules.GameModes.Keys];

    [Theory, MemberData(nameof(Modes))]
    public void The_clients_and_the_town_agree_in_every_phase_and_after_a_rejoin(int mode)
    {
        for (var seed = 0; seed < 4; seed++)
        {
            var random = new Random(100 * mode + seed);
            // One role is wished for, so that the rare ones come up in every mode.
            var guests = Enumerable.Range(0, 5).Select(index => new Guest($"guest{index}")
            {
                WishedRole = index == 0 && seed % 2 == 1 ? random.Shuffled(Abilities.Roles)[0] : null,
            });
            using var rig = new MatchRig(mode, 100 * mode + seed, [.. guests]);
            var (village, players) = (rig.Match.Village, rig.Guests.ToList());
            rig.Until<Server.StartFirstDayMessage>();
            while (rig.Match.Winner is null)
            {
                if (random.Chance(0.01)) Rejoin(rig, players, random.Next(players.Count));
                foreach (var player in players)
                {
                    Play(player, village, random);
                    Compare(player, rig.Match, $"Game {mode}, seed {seed}");
                }
                rig.Clock.Pass(3, frameSeconds: 1);
            }
        }
    }

    static void Rejoin(MatchRig rig, List<Guest> players, int who)
    {
        rig.Match.LoseLine(players[who]);
        rig.Guests.Add(players[who] = new(players[who].AccountName));
        players[who].Enter(rig);
        Assert.True(rig.Match.Rejoin(players[who]));
        if (rig.Match.Village.Phase == Phase.Voting)
            Assert.Equal(Math.Max(1, rig.Match.Village.SecondsLeft),
                players[who].All<Server.StartVotingMessage>().Last().TimeRemainingSeconds, 1.0);
    }

    static void Play(Guest player, Village village, Random random)
    {
        var (game, state, me) = (player.Game, player.State, player.State.Me!);
        if (!random.Chance(0.3) || (village.Phase == Phase.Night && village.IsNightOver)) return;
        if (me.IsAlive && random.Chance(0.1)) game.SetLastWill($"Day {state.DayNumber}");
        if (me.IsAlive && village is { Phase: Phase.Voting, OnTrial: null }
            && random.OneOf(state.Players.Where(other => other != me.VoteTarget && me.CanVoteFor(state, other))) is { } accused)
            game.VoteForPlayer(accused.Position);
        if (me.IsAlive && village.Phase == Phase.Judgement) game.JudgeGuilty();
        if (me.AbilityTargets.Count > 0 && (me.AbilityTargets.Count == me.CurrentRole!.TargetBehaviors.Count || random.Chance(0.2)))
            game.CancelTarget(1);
        if (random.OneOf(state.Players.Where(other => me.CanTarget(state, other))) is not { } target) return;
        var told = player.Notices.Count();
        game.TargetPosition(me.AbilityTargets.Count + 1, target.Position);
        Assert.False(player.Notices.Skip(told).Contains(Notice.ChoiceRefused),
            $"{me.CurrentRole} (alive: {me.IsAlive}) may not choose {village.Seats[target.Position].Role} on day {village.Day}.");
    }

    static void Compare(Guest player, Match match, string where)
    {
        var (village, state, me) = (match.Village, player.State, player.State.Me!);
        var own = village.Seats[me.Position];
        List<string> differences = [];
        Same("the own role", own.Role.Id, me.CurrentRole!.Id);
        // Whoever comes back has a blank paper, and their will stays sealed in the town until they write anew.
        if (own.IsAlive && me.MyLastWill != "") Same("the own will", own.Will, me.MyLastWill);
        // What the night has changed is known by then.
        if (village.Phase == Phase.Discussion && own.IsAlive)
        {
            if (!own.Is(RoleIds.Mayor)) Same("the uses left", own.Uses, me.AbilitiesRemaining);
            Same("the own defence", own.Defense, me.DefenseType);
            Same("whether the goal is reached", own.HasReachedGoal, me.HasWon);
            // The town forgets a trap at a dead neighbour's house only at dusk. It does nothing any more.
            Same("where the own trap stands", own.Memory.TrappedHouse is { IsAlive: true } house ? house.Position : null,
                state.Players.FirstOrDefault(player => player.Tags.IsSet(PlayerTag.TrapSet))?.Position);
        }
        Same("the number of teammates", state.FactionMembers.Distinct().Count(), state.FactionMembers.Count());
        // The night's dead are told only at dawn, and the morning's one by one.
        if (village.Phase is not (Phase.DayTransition or Phase.Day) && !(village.Phase == Phase.Night && village.IsNightOver)) CompareSeats();
        Assert.True(differences.Count == 0,
            $"{where}, {village.Phase} of day {village.Day}, as seat {me.Position} sees it:\n{string.Join('\n', differences)}");

        void CompareSeats()
        {
            foreach (var (seat, seen) in village.Seats.Zip(state.Players))
            {
                var who = $"seat {seat.Position}";
                Same($"{who} is alive", seat.IsAlive, seen.IsAlive);
                Same($"{who} is there", seat.Presence != Presence.Gone, seen.IsConnected);
                if (seat.IsAlive) Same($"{who} has stepped forward", seat.Has(Mark.Revealed), seen.Tags.IsSet(PlayerTag.Revealed));
                if (seen.CurrentRole is { } role && seat.Death?.ShownRole is null) Same($"{who}'s role", seat.Role.Id, role.Id);
                if (seat.IsAlive && seat != own && own.IsInLeagueWith(seat) && seat.TraitorTo is null)
                    Same($"{who} is known to the team", true, seen.CurrentRole is not null);
                // The stone unmasks whoever has just been hanged.
                if ((!seat.IsAlive && village.Phase != Phase.LastWords)
                    || (seat != own && own.IsInLeagueWith(seat) && seat.TraitorTo is not null))
                    Same($"{who} is a traitor", seat.TraitorTo is not null, seen.Tags.IsSet(PlayerTag.Traitor));
                if (village.Phase == Phase.Voting) Same($"votes against {who}", match.Court.VotesAgainst(seat), seen.VoteCount);
            }
            if (village is { Phase: Phase.Voting, OnTrial: null })
                Same("whom one accuses", match.Court.AccusedBy(own)?.Position, me.VoteTarget?.Position);
            Seat?[] targets = village.Phase == Phase.Night ? [own.Tonight.Target, own.Tonight.Second] : [own.DayTarget];
            if (own.IsAlive && !own.Is(RoleIds.Mayor))
                Same("whom one has chosen", string.Join(' ', targets.OfType<Seat>().Positions()),
                    string.Join(' ', me.AbilityTargets.Select(target => target!.Position)));
        }

        void Same<T>(string what, T town, T client)
        {
            if (!Equals(town, client)) differences.Add($"{what}: in town {town}, on the screen {client}");
        }
    }
}
