namespace Hollowmere.PracticeServer;

/// <summary>Turns the role list into roles and hands them out: wishes first, then by lots.</summary>
sealed class Dealer(Village village)
{
    const int LotsOfAScroll = 9;
    const int LargestLeague = 4;

    GameRules Rules => village.Rules;
    Random Random => village.Random;

    public static bool IsUnique(GameRules rules, int roleId) => Offers(rules).Any(offer => offer.Role.Id == roleId && offer.Limit == 1);

    /// <summary>Every role that a slot can turn out to be.</summary>
    public static IEnumerable<Role> Candidates(GameRules rules, int slot) =>
        rules.RandomRoles.TryGetValue(slot, out var choices) ? choices.SelectMany(choice => Candidates(rules, choice.Id)).Distinct()
        : Abilities.Knows(slot) ? [rules.Roles[slot]]
        : [];

    /// <summary>Everybody has a lot for each role that may come up; a scroll adds more.</summary>
    public List<RoleLotInfo> LotsOf(Seat seat) =>
    [
        .. village.PossibleRoles.Order().Select(id => Rules.Roles[id])
            .Select(role => new RoleLotInfo(role.Id, village.Seats.Sum(other => Lots(other, role)), Lots(seat, role))),
    ];

    public void Deal(IReadOnlyDictionary<Seat, int> wishes)
    {
        // The narrowest slots are filled first, so that a wide one never takes a unique role from them.
        var slots = village.Setup.RoleList.Select(slot => Candidates(Rules, slot).ToList()).OrderBy(choices => choices.Count).ToList();
        var roles = new List<Role>();
        foreach (var (seat, wish) in wishes)
        {
            seat.Become(Rules.Roles[wish]);
            roles.Add(seat.Role);
            slots.Remove(slots.Find(choices => choices.Contains(seat.Role))
                ?? slots.FindLast(choices => choices.Exists(role => role.Faction == seat.Role.Faction)) ?? slots.LastOrDefault() ?? []);
        }
        var waiting = village.Seats.Where(seat => seat.Roles.Count == 0).ToList();
        for (var slot = 0; slot < waiting.Count; slot++)
            roles.Add(Random.OneOf((slots.ElementAtOrDefault(slot) ?? []).Where(role => HasRoomFor(role, roles)))
                ?? Rules.Roles[RoleIds.Sheriff]);
        foreach (var role in Random.Shuffled(roles.Skip(wishes.Count))) HandOut(role, waiting);
        ChooseTraitor();
        foreach (var seat in village.Seats) SetGoal(seat);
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

    static IEnumerable<RoleConfig> Offers(GameRules rules) =>
        rules.Catalogs.Values.SelectMany(catalog => catalog.Entries).SelectMany(entry => entry.RoleConfigs);

    static int Lots(Seat seat, Role role) => 1 + LotsOfAScroll * (seat.Human?.Scrolls.Count(scroll => scroll == role.Id) ?? 0);

    bool HasRoomFor(Role role, List<Role> dealt) =>
        !(dealt.Contains(role) && IsUnique(Rules, role.Id))
        && !(Sides.Of(role).IsLeague() && dealt.Count(other => other.Faction == role.Faction) >= LargestLeague && !IsListed(role));

    bool IsListed(Role role) =>
        village.Setup.RoleList.Count(slot => Candidates(Rules, slot).All(other => other.Faction == role.Faction)) > LargestLeague;

    void HandOut(Role role, List<Seat> waiting)
    {
        var seat = Random.OneOf(waiting.SelectMany(seat => Enumerable.Repeat(seat, Lots(seat, role))))!;
        waiting.Remove(seat);
        seat.Become(role);
        if (Lots(seat, role) == 1) return;
        seat.Human!.SpendScroll(role.Id);
        seat.Tell(new Server.ScrollConsumedMessage { ScrollId = role.Id });
    }

    void ChooseTraitor()
    {
        var side = village.Setup.Mode.Id switch
        {
            GameModeIds.MafiaTraitor => Side.Mafia, GameModeIds.VethraTraitor => Side.Vethra, _ => Side.None,
        };
        if (side != Side.None && Random.OneOf(village.LivingOf(Side.Town).Where(seat => !seat.Is(RoleIds.Jailor))) is { } traitor)
            traitor.TraitorTo = side;
    }

    void SetGoal(Seat seat)
    {
        var instead = WithoutGoal(seat.Role.Id);
        if ((seat.Goal = GoalFor(village, seat, seat.Role.Id)) is not null || seat.Is(instead)) return;
        seat.Roles.Clear();
        seat.Become(Rules.Roles[instead]);
    }
}
