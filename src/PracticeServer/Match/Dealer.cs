namespace Hollowmere.PracticeServer;

/// <summary>Turns the role list into roles and hands them out: wishes first, then by lots.</summary>
sealed class Dealer(Village village)
{
    const int LotsOfAScroll = 9;
    const int LargestLeague = 4;

    /// <summary>
    /// How often roles are drawn until there are two sides. Some lists, such as one of nothing but doctors, never have two.
    /// </summary>
    const int MostDraws = 50;

    // The narrowest slots are filled first, so that a wide one never takes a unique role from them.
    readonly List<List<Role>> allSlots = [.. SlotsOf(village.Setup).OrderBy(choices => choices.Count)];
    readonly HashSet<int> unique = [.. Abilities.Roles.Where(id => IsUnique(village.Rules, id))];

    GameRules Rules => village.Rules;

    public static bool IsUnique(GameRules rules, int roleId) => OnOffer(rules).Any(offer => offer.Role.Id == roleId && offer.Limit == 1);

    /// <summary>What each slot of the list can turn out to be. Chance brings no hunter where there can be no vampire.</summary>
    public static List<List<Role>> SlotsOf(MatchSetup setup)
    {
        var slots = setup.RoleList.Select(slot => Candidates(setup.Rules, slot).ToList()).ToList();
        if (!slots.Exists(choices => choices.Exists(role => role.Id == RoleIds.Vampire)))
            foreach (var choices in slots.Where(choices => choices.Count > 1)) choices.RemoveAll(role => role.Id == RoleIds.VampireHunter);
        // Where anything can come up, townsfolk are twice as likely, or the Town would begin outnumbered.
        foreach (var choices in slots.Where(choices => choices.Exists(role => role.Faction != Factions.Town)))
            choices.AddRange(choices.FindAll(role => role.Faction == Factions.Town));
        return slots;
    }

    public void Deal(IReadOnlyDictionary<Seat, int> wishes)
    {
        foreach (var (seat, role) in Draw(wishes, village.Random))
        {
            seat.Become(role);
            if (wishes.ContainsKey(seat) || Lots(seat, role) == 1) continue;
            seat.Human!.SpendScroll(role.Id);
            seat.Tell(new Server.ScrollConsumedMessage { ScrollId = role.Id });
        }
        ModeExtras.Tie(village);
        foreach (var seat in village.Seats) SetGoal(seat);
    }

    /// <summary>One way in which the roles can fall. Everybody has a lot for each role; a scroll adds more.</summary>
    public Dictionary<Seat, Role> Draw(IReadOnlyDictionary<Seat, int> wishes, Random random)
    {
        var deal = wishes.ToDictionary(wish => wish.Key, wish => Rules.Roles[wish.Value]);
        var waiting = village.Seats.Where(seat => !deal.ContainsKey(seat)).ToList();
        // Sought roles are dealt first, or whoever carries their scroll would often have been given another by then.
        foreach (var role in random.Shuffled(RolesBeside([.. deal.Values], waiting.Count, random)).OrderByDescending(IsSought))
        {
            var winner = HolderOf(random.Next(waiting.Sum(seat => Lots(seat, role))), role);
            waiting.Remove(winner);
            deal[winner] = role;
        }
        return deal;

        bool IsSought(Role role) => waiting.Exists(seat => Lots(seat, role) > 1);

        // The lots are numbered from 0, seat by seat.
        Seat HolderOf(int lot, Role role)
        {
            foreach (var seat in waiting)
            {
                lot -= Lots(seat, role);
                if (lot < 0) return seat;
            }
            throw new ArgumentOutOfRangeException(nameof(lot));
        }
    }

    /// <summary>An executioner needs an ordinary townsperson to hate, an angel somebody who wants to live.</summary>
    public static Seat? GoalFor(Village village, Seat seat, int roleId)
    {
        return village.Random.OneOf(village.Living.Without(seat).Where(IsFit));

        bool IsFit(Seat other) => roleId switch
        {
            RoleIds.Executioner => other.Side == Side.Town && !other.Is(RoleIds.Mayor) && !other.Is(RoleIds.Jailor),
            RoleIds.GuardianAngel => other.Role.Id is not (RoleIds.Jester or RoleIds.Executioner or RoleIds.GuardianAngel),
            _ => false,
        };
    }

    /// <summary>The role itself, or what it comes to if there is nobody to be its goal.</summary>
    public static int WithoutGoal(int roleId) => roleId switch
    {
        RoleIds.Executioner => RoleIds.Jester,
        RoleIds.GuardianAngel => RoleIds.Survivor,
        _ => roleId,
    };

    static IEnumerable<RoleConfig> OnOffer(GameRules rules) =>
        rules.Catalogs.Values.SelectMany(catalog => catalog.Entries).SelectMany(entry => entry.RoleConfigs);

    static int Lots(Seat seat, Role role) => 1 + LotsOfAScroll * (seat.Human?.Scrolls.Count(scroll => scroll == role.Id) ?? 0);

    static IEnumerable<Role> Candidates(GameRules rules, int slot) =>
        rules.RandomRoles.TryGetValue(slot, out var choices) ? choices.SelectMany(choice => Candidates(rules, choice.Id)).Distinct()
        : Abilities.Knows(slot) ? [rules.Roles[slot]]
        : [];

    /// <summary>The roles for those without a wish. They are drawn again while everybody would be on one side.</summary>
    List<Role> RolesBeside(List<Role> wished, int count, Random random)
    {
        var slots = allSlots.ToList();
        foreach (var wish in wished) slots.Remove(PlaceFor(wish));
        for (var draw = 1; ; draw++)
        {
            var roles = wished.ToList();
            for (var slot = 0; slot < count; slot++) roles.Add(OneWithRoom(slots.ElementAtOrDefault(slot) ?? [], roles, random));
            if (draw == MostDraws || HasEnemies(roles)) return roles[wished.Count..];
        }

        // The place that a wish uses up: one that can be its role, or else one of its faction, or else any; but not that of the only enemy.
        List<Role> PlaceFor(Role wish)
        {
            if (slots.Find(choices => choices.Contains(wish)) is { } itsOwn) return itsOwn;
            var spare = slots.FindAll(place =>
                HasEnemies(wished.Concat(slots.Where(choices => choices != place).SelectMany(choices => choices))));
            return spare.FindLast(choices => choices.Exists(role => role.Faction == wish.Faction))
                ?? spare.LastOrDefault() ?? slots.LastOrDefault() ?? [];
        }
    }

    static bool HasEnemies(IEnumerable<Role> roles) => roles.Select(Sides.Of).Where(side => side != Side.None).Distinct().Skip(1).Any();

    /// <summary>
    /// Picks a role for which there is room. The first pick nearly always has some; it is quick, because the odds take thousands of picks.
    /// </summary>
    Role OneWithRoom(List<Role> choices, List<Role> dealt, Random random) =>
        choices.Count > 0 && choices[random.Next(choices.Count)] is var pick && HasRoomFor(pick, dealt) ? pick
        : random.OneOf(choices.Where(role => HasRoomFor(role, dealt))) ?? Rules.Roles[RoleIds.Sheriff];

    bool HasRoomFor(Role role, List<Role> dealt) =>
        !(unique.Contains(role.Id) && dealt.Contains(role))
        && !(Sides.Of(role).IsLeague() && dealt.Count(other => other.Faction == role.Faction) >= LargestLeague && !IsListed(role));

    bool IsListed(Role role) => allSlots.Count(choices => choices.TrueForAll(other => other.Faction == role.Faction)) > LargestLeague;

    void SetGoal(Seat seat)
    {
        var instead = WithoutGoal(seat.Role.Id);
        seat.Goal = GoalFor(village, seat, seat.Role.Id);
        if (seat.Goal is not null || seat.Is(instead)) return;
        seat.Roles.Clear();
        seat.Become(Rules.Roles[instead]);
    }
}
