namespace Hollowmere.PracticeServer;

/// <summary>From the empty seats to the end of the first day: names, lots, roles, and who knows whom.</summary>
sealed class MatchStart(Village village)
{
    const int LongestName = 16;
    const int NameIsOdd = 1, NameIsTaken = 2, NotNow = 3;

    readonly Dealer dealer = new(village);
    readonly Dictionary<Seat, int> wishes = [];
    readonly HashSet<Seat> spokenWishes = [];

    public IEnumerable<Wait> Play()
    {
        SetTheTable();
        yield return village.Pause(Timings.PickNames);
        foreach (var seat in village.Seats.Where(seat => seat.Name == "")) Name(seat, FreeName(village, seat));
        foreach (var seat in village.Seats)
            village.Seats.Tell(new Server.NamesAndPositionsMessage { Position = seat.Position, PlayerName = seat.Name });
        NoteWishes();
        dealer.Deal(wishes);
        foreach (var seat in village.Seats) TellRole(seat);
        foreach (var seat in village.Seats) RoleSuccession.IntroduceLeague(village, seat);
        village.Enter(Phase.RoleInfo);
        yield return village.Pause(Timings.RoleInfo);
        village.Enter(Phase.FirstDayTransition, new Server.FirstDayTransitionMessage());
        yield return village.Pause(Timings.FirstDayTransition);
        village.Enter(Phase.FirstDay, new Server.StartFirstDayMessage());
        ModeExtras.Announce(village);
        RoleSuccession.FillVacancies(village);
        yield return village.Pause(Timings.FirstDay);
    }

    /// <summary>A human's usual name if it can be had, else one of the town's that fits the costume.</summary>
    public static string FreeName(Village village, Seat seat)
    {
        var isWoman = village.Setup.Catalogues.Women.Contains(seat.Outfit.Character);
        return village.Random.Shuffled(village.Setup.BotLines[isWoman ? "names.women" : "names.men"])
            .Prepend(seat.Human?.UsualName ?? "").First(name => Objection(village, seat, name) is null);
    }

    /// <summary>While names are picked, every wish has its answer, also one that comes too fast, or over which the town stumbles.</summary>
    public void PickName(Seat seat, string wanted)
    {
        if (village.Phase != Phase.PickNames) return;
        var name = string.Join(' ', wanted.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        int? objection = NotNow;
        village.Clock.Guard(() => objection = seat.SpamFilter.TakeBreath(village.Clock) ? Objection(village, seat, name) : NotNow);
        if (objection is { } reason) seat.Tell(new Server.InvalidNameMessage { Reason = reason });
        else Name(seat, name);
    }

    /// <summary>Takes a line such as "role Doctor" while names are picked, in place of the chat.</summary>
    public bool IsWish(Seat seat, string line)
    {
        if (village.Phase != Phase.PickNames || RoleWish.In(line, village.Rules) is not { } role) return false;
        wishes[seat] = role.Id;
        spokenWishes.Add(seat);
        seat.Tell(Notice.WishGranted);
        return true;
    }

    void SetTheTable()
    {
        var seats = village.Seats;
        seats.Tell(new Server.PickNamesMessage { PlayerCount = seats.Count, GameMode = village.Setup.Mode.Id });
        foreach (var seat in seats) ShowOutfits(seat);
        NoteWishes();
        var odds = new Odds(village, dealer, wishes);
        foreach (var seat in seats.Where(seat => seat.Human is not null))
            seat.Tell(new Server.RoleLotsInfoMessage { RoleLots = odds.Of(seat) });
        village.Enter(Phase.PickNames);
    }

    /// <summary>Of several who ask for a role that exists only once, only one gets it. Those who asked in the lobby come first.</summary>
    void NoteWishes()
    {
        foreach (var seat in village.Seats)
        {
            // Whoever has gone home leaves the role to the next who asked.
            if (seat.Presence == Presence.Gone) wishes.Remove(seat);
            else if (seat.Human?.WishedRole is { } wish && Abilities.Knows(wish) && !spokenWishes.Contains(seat)) wishes[seat] = wish;
        }
        foreach (var rivals in wishes.GroupBy(wish => wish.Value, wish => wish.Key))
            if (Dealer.IsUnique(village.Rules, rivals.Key))
                foreach (var seat in rivals.Skip(1)) wishes.Remove(seat);
    }

    /// <summary>Who hides customizations sees all others in the first two costumes, in the first house, and without a pet.</summary>
    void ShowOutfits(Seat viewer)
    {
        viewer.Tell(new Server.DeathAnimationsChosenMessage { DeathAnimations = BySeat(outfit => outfit.DeathAnimation) });
        viewer.Tell(new Server.CharactersChosenMessage { Characters = BySeat(outfit => outfit.Character) });
        viewer.Tell(new Server.HousesChosenMessage { Houses = BySeat(outfit => outfit.House) });
        // The pets are sent last, because the client builds the town when they come.
        viewer.Tell(new Server.PetsChosenMessage { Pets = BySeat(outfit => outfit.Pet) });

        Outfit Seen(Seat seat) => seat != viewer && viewer.Human?.HidesCustomizations == true
            ? seat.Outfit with { Character = seat.Position % 2, House = 0, Pet = null, DeathAnimation = 0 }
            : seat.Outfit;

        Dictionary<int, int> BySeat(Func<Outfit, int?> item) =>
            village.Seats.Where(seat => item(Seen(seat)) >= 0).ToDictionary(seat => seat.Position, seat => item(Seen(seat))!.Value);
    }

    static int? Objection(Village village, Seat seat, string name) =>
        name.Length is < 2 or > LongestName || !char.IsLetter(name[0]) || Checked.NameInMatch(name) != name
            ? NameIsOdd
            : village.Seats.Without(seat).Any(other => other.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) ? NameIsTaken : null;

    void Name(Seat seat, string name)
    {
        seat.Name = name;
        village.Seats.Tell(new Server.UserChosenNameMessage
        {
            StringTableId = (int)Notice.Joined, Position = seat.Position, PlayerName = name,
        });
    }

    void TellRole(Seat seat)
    {
        if (seat.Uses != Seat.Uncounted) seat.SetUses(seat.Uses);
        seat.Tell(new Server.RoleAndPositionMessage
        {
            RoleId = seat.Role.Id, Position = seat.Position, TargetPosition = seat.Goal?.Position,
        });
        seat.Tell(new Server.RoleListMessage { Roles = [.. village.Setup.RoleList] });
    }
}
