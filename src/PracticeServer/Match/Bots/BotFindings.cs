namespace Hollowmere.PracticeServer;

/// <summary>Turns what a bot is told at night into findings, which it can share by day and leave in its will.</summary>
sealed class BotFindings(Village village, Seat self, Suspicions suspicions)
{
    readonly List<Server.BaseMessage> news = [];

    public List<(int Night, Remark Finding)> Entries { get; } = [];
    public List<Remark> Untold { get; } = [];
    public HashSet<Seat> Visited { get; } = [];

    /// <summary>Those on whom an attack has failed.</summary>
    public HashSet<Seat> TooStrong { get; } = [];

    public void Note(Server.BaseMessage message) => news.Add(message);

    /// <summary>Turns the night's news into findings. That waits for dawn, when it is known who has died.</summary>
    public void Review()
    {
        // Whoever was sent by another does not know to whose house.
        var wasSent = self.Tonight.Notices.Exists(notice => notice is Notice.Controlled or Notice.ControlledByVethra);
        var target = wasSent ? null
            : self.Tonight.Second ?? self.Tonight.Target ?? village.Seats.FirstOrDefault(seat => seat.Tonight.Jailor == self);
        var findings = news.Select(message => Read(message, target)).OfType<Remark>().Distinct().ToList();
        news.Clear();
        if (target is not null && !self.Tonight.IsBlocked && !self.Tonight.Notices.Contains(Notice.TargetInJail)) Visited.Add(target);
        if (findings.Count == 0 && target is not null && target != self && !self.Tonight.IsBlocked)
            findings.Add(new(self.Is(RoleIds.Jailor) ? "did.jail" : "did.visit", target));
        foreach (var finding in findings.OrderByDescending(finding => finding.Gist == Gist.Proof))
        {
            if (finding.About is { } about)
                suspicions.Blame(about, finding.Gist switch { Gist.Proof => 4, Gist.Suspicion => 1, Gist.Vouch => -1.5, _ => 0 });
            if (self.Side == Side.Town && Entries.Count(entry => entry.Night == village.Day - 1) < 2) Write(finding);
        }
    }

    public void Write(Remark finding)
    {
        Entries.Add((Math.Max(1, village.Phase == Phase.Night ? village.Day : village.Day - 1), finding));
        if (finding.Topic is not ("did.visit" or "did.jail")) Untold.Add(finding);
    }

    /// <summary>Drops all findings, because they belong to a role that the bot no longer claims.</summary>
    public void Forget()
    {
        Entries.Clear();
        Untold.Clear();
    }

    static bool DiedTonight(Seat seat) => seat.Tonight.Fate is not null;

    Remark? Read(Server.BaseMessage message, Seat? target) => message switch
    {
        Server.StringTableMessage notice => Remember((Notice)notice.StringTableId)
            ?? (target is null ? null : Read((Notice)notice.StringTableId, target)),
        Server.LookoutNightAbilityMessage visit when target is not null && village.At(visit.Position) is { } caller => Call(caller, target),
        Server.TrackerNightAbilityMessage house when target is not null => Call(target, village.Seats[house.Position]),
        Server.AmbusherNightAbilityMessage ambusher => new("saw.ambusher", village.Seats[ambusher.Position], Gist.Proof),
        Server.SpyNightAbilityMessage call when village.Seats[call.Position] is { IsAlive: true } host && host != self =>
            new("saw.evil-call", host, Gist.Vouch),
        Server.PsychicNightAbilityMessage vision => Vision([.. vision.Positions.Select(position => village.Seats[position])]),
        _ => null,
    };

    /// <summary>What has befallen it in person, or what it believes has: each such notice has a topic of its own.</summary>
    Remark? Remember(Notice notice) => village.Setup.BotLines.Topics.Contains($"was.{notice}") ? new($"was.{notice}") : null;

    Remark? Read(Notice notice, Seat target)
    {
        if (notice == Notice.TargetTooStrong) TooStrong.Add(target);
        return notice switch
        {
            Notice.Suspicious => new("saw.suspicious", target, Gist.Proof),
            Notice.Innocent => new("saw.innocent", target, Gist.Vouch),
            Notice.PatientAttacked when target != self && target.IsAlive => new("saw.saved", target, Gist.Vouch),
            Notice.TargetTooStrong => new("saw.too-strong", target, Gist.Proof),
            Notice.NobodyCame => new("saw.nobody", target),
            Notice.CalledOnNobody => new("saw.no-calls", target),
            // A coachman is not told which of the two it was.
            Notice.TargetInJail when !self.Is(RoleIds.Transporter) => new("saw.jailed", target),
            _ => village.Rules.Roles.Values.Where(role => role.Clue == notice).Select(role => role.Id).ToList() is { Count: > 0 } clue
                ? Clue(target, clue) : null,
        };
    }

    static Remark Call(Seat caller, Seat host) =>
        (DiedTonight(host) ? new Remark("saw.at-the-body", caller, Gist.Proof) : new("saw.call", caller))
            with { What = BotSpeech.CallName(host) };

    Remark Clue(Seat target, List<int> clue)
    {
        var inPlay = clue.Where(village.PossibleRoles.Contains).DefaultIfEmpty(clue[0]).ToList();
        var townShare = inPlay.Average(id => village.Rules.Roles[id].Faction == Factions.Town ? 1 : 0);
        var finding = suspicions.Claims.TryGetValue(target, out var claim)
            ? clue.Contains(claim) ? new Remark("saw.clue", target, Gist.Vouch) : new("saw.liar", target, Gist.Proof)
            : new("saw.clue", target, townShare <= 0.5 ? Gist.Suspicion : Gist.Nothing);
        return finding with { What = string.Join(" / ", inPlay.Select(village.Setup.BotLines.RoleName)) };
    }

    Remark Vision(List<Seat> seen)
    {
        var isEvil = seen.Count == 3;
        var finding = isEvil
            ? new Remark("saw.evil-vision", seen.MaxBy(seat => suspicions[seat]), Gist.Suspicion)
            : new("saw.good-vision", seen.MinBy(seat => suspicions[seat]), Gist.Vouch);
        return finding with { What = string.Join(", ", seen.Select(BotSpeech.CallName)) };
    }
}
