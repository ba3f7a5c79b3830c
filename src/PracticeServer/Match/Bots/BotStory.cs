namespace Hollowmere.PracticeServer;

/// <summary>What one bot tells the town of itself, in words and in its will. A liar's tale too hangs together.</summary>
sealed class BotStory(
    Seat self, Village village, Suspicions suspicions, BotFindings findings, BotSpeech speech, Action<Client.BaseMessage> act)
{
    static readonly int[] Covers =
    [
        RoleIds.Doctor, RoleIds.Sheriff, RoleIds.Lookout, RoleIds.Escort, RoleIds.Medium, RoleIds.Bodyguard, RoleIds.Vigilante,
        RoleIds.Crusader, RoleIds.Tracker,
    ];

    int? cover;

    public bool IsHonest =>
        self.Side == Side.Town || self.Role.Id is RoleIds.Survivor or RoleIds.GuardianAngel or RoleIds.Amnesiac;

    /// <summary>The role it tells the town. A convert or a traitor keeps to the town role that it knows.</summary>
    public int Role => IsHonest ? self.Role.Id
        : cover ??= self.Roles[0].Faction == Factions.Town ? self.Roles[0].Id
        : HarmlessRole();

    public bool HasClaimed { get; private set; }

    /// <summary>A harmless role to claim, if possible one for which the list has room.</summary>
    public int HarmlessRole(int? except = null) => village.Random.Shuffled(Covers).Where(role => role != except)
        .OrderBy(role => (!village.PossibleRoles.Contains(role), suspicions.IsTaken(role))).First();

    /// <summary>The remark, with the role that the bot claims in it.</summary>
    public Remark Claim(Remark remark)
    {
        // Most liars have not listened: where the list leaves much open, they would otherwise never be found out. But none spoils the tale
        // of a human in their league.
        if (!HasClaimed && !IsHonest && (village.Random.Chance(0.2) ? suspicions.IsTaken(Role)
            : suspicions.Claims.Any(other => other.Value == Role && other.Key.Human is not null && self.IsInLeagueWith(other.Key))))
        {
            cover = null;
            findings.Forget();
            WriteWill();
        }
        HasClaimed = true;
        return remark with { Claim = Role };
    }

    public void WriteWill()
    {
        var nights = findings.Entries.TakeLast(5)
            .Select(entry => $"{speech.Word(new("will.night") { What = $"{entry.Night}" })} {speech.Word(entry.Finding)}");
        var heading = speech.Word(new("will.heading", self) { Claim = Role });
        act(new Client.SendLastWillMessage(string.Join('\n', nights.DefaultIfEmpty(speech.Word(new("will.empty"))).Prepend(heading))));
    }

    public void MakeUpAFinding(IEnumerable<Seat> strangers)
    {
        var victim = self.Is(RoleIds.Executioner) && self.Goal is { IsAlive: true } mark ? mark : village.Random.OneOf(strangers);
        if (victim is null || findings.Entries.Exists(entry => entry.Finding.About == victim)) return;
        // No bot makes up a finding against a human on the first two days: nobody should be hanged by a lie that early.
        var isBold = (victim.Human is null || village.Day > 2) && village.Random.Chance(victim == self.Goal ? 0.6 : 0.2);
        // A hangman takes the role that can prove something only when he means to use it: two constables would be one too many.
        if (isBold && victim == self.Goal && !HasClaimed) cover = RoleIds.Sheriff;
        if (Role == RoleIds.Sheriff && isBold) findings.Write(new("saw.suspicious", victim, Gist.Proof));
        else if (Role == RoleIds.Sheriff && victim != self.Goal)
            findings.Write(new("saw.innocent", village.Random.OneOf(village.Living.Without(self)), Gist.Vouch));
        else if (Role == RoleIds.Lookout) findings.Write(new("saw.nobody", victim));
        else if (Role is not (RoleIds.Sheriff or RoleIds.Medium or RoleIds.Vigilante)) findings.Write(new("did.visit", victim));
    }
}
