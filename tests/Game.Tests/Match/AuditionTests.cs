using static Hollowmere.Core.GameState;
using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Game.Tests;

/// <summary>The screen and the practice town together, over a real line: what is clicked here is what the town holds.</summary>
public sealed class AuditionTests : HudRig
{
    static readonly int[] Homebodies = [Bodyguard, Doctor, Veteran, Arsonist, Survivor, Medusa];

    /// <summary>Roles with a special turn that can also just visit somebody. All roles without a special turn can only visit.</summary>
    static readonly int[] VersatileVisitors = [Bodyguard, Doctor, Arsonist, Medusa, Trapper, SerialKiller, Werewolf, Pestilence];

    readonly Audition town;
    int underWay;

    public AuditionTests()
    {
        var account = r.WithoutScenery().Account();
        account.WishedRole = Sheriff;
        r.Services.LobbyService.JoinGame(GameModeIds.Classic);
        r.Until(() => r.IsShowing(Scene.Game) && Match.CurrentPhase == Phase.FirstDay, within: 300, frameSeconds: 1).RemoveTown();
        town = new(r.Town.Matches.Of(account)!, account.Name);
        r.Services.NetworkService.OnMessageSent.Listen(_ => underWay++);
        r.Town.Backstage.OnHeard.Listen((_, _) => underWay--);
    }

    /// <summary>Clicks by day, clicks at night, and what the town should then hold.</summary>
    sealed record Turn(int Role, string Night, Plans Plans, string Day = "", bool IsDead = false, Action? Given = null);

    [AvaloniaFact]
    public void Every_ability_of_every_role_can_be_used_by_clicking()
    {
        var (me, one, other, grave) = (town.Seat, town.Neighbour, town.Stranger, town.Grave);
        Turn[] special =
        [
            .. Homebodies.Select(role => new Turn(role, "SingleTarget", new(me))),
            new(Trapper, "SingleTarget", new(me), Given: () =>
            {
                town.SetTrap();
                r.Services.GameService.SetPlayerTag(one, PlayerTag.TrapSet);
            }),
            new(Werewolf, $"{me}", new(me)),
            new(Pestilence, $"{me}", new(me)),
            new(SerialKiller, "SingleTarget", new(IsCautious: true)),
            new(GuardianAngel, "SingleTarget", new(one)),
            new(Amnesiac, $"{grave}", new(grave)),
            new(Jailor, "SingleTarget", new(one), Day: $"{one}"),
            new(Pirate, "#2 Confirm", new(DuelMove: 3), Day: $"{one}"),
            new(Disguiser, $"{me} {other}", new(me, other)),
            new(Necromancer, $"{grave} {other}", new(grave, other)),
            new(Necromancer, $"SingleTarget {other}", new(me, other)),
            new(Retributionist, $"{grave} @{other} Confirm", new(grave, other)),
            new(Transporter, $"{one} @{other} Confirm", new(one, other)),
            new(Witch, $"{one} @{other} Confirm", new(one, other)),
            new(VethraLeader, $"{one} @{other} Confirm", new(one, other)),
            new(Hypnotist, $"{one} #0 Confirm", new(one, Illusion: Notices.Illusions.First())),
            new(Forger, $"{one} Confirm", new(one, Forgery: (Retributionist, ""))),
            .. Enumerable.Range(0, 3).Select(bottle =>
                new Turn(PotionMaster, $"{one} #{bottle} Confirm", new(one, Potion: (PotionMasterPotionType)(bottle + 1)))),
            new(Psychic, "", new()),
            new(Executioner, "", new()),
            new(Mayor, "", new(IsRevealed: true), Day: "SingleTarget"),
            new(Medium, "", new(DayTarget: one), Day: $"{one}", IsDead: true),
            new(Jester, $"{one}", new(one), IsDead: true),
        ];
        var playable = r.Town.Rules.Roles.Values.Where(role => role.Type is not null).Select(role => role.Id);
        var visits = playable.Except(special.Select(turn => turn.Role)).Concat(VersatileVisitors)
            .Select(role => new Turn(role, $"{one}", new(one)));

        Assert.All(visits.Concat(special), turn =>
        {
            Cast(turn.Role, turn.IsDead);
            // The own gravestone lacks the picture that its words are to be read on. On the next day it is gone.
            if (turn is { IsDead: true, Day: not "" }) Await(town.BeginDay);
            turn.Given?.Invoke();
            Play(turn.Day);
            if (turn.Night != "") Await(town.BeginNight);
            Play(turn.Night);
            Assert.Equal(turn.Plans, town.Plans);
            Assert.Empty(r.Blemishes());
        });
    }

    [AvaloniaFact]
    public void However_a_menu_is_shut_the_line_stays_up_and_the_rows_show_what_the_town_holds()
    {
        int[] roles = [Retributionist, Transporter, Witch, VethraLeader, Hypnotist, PotionMaster, Forger, Pirate];
        string[] ways = ["Confirm", "Escape", "Close", "Dawn"];
        Assert.All(roles.SelectMany(_ => ways, (role, way) => (Role: role, Way: way)), shut =>
        {
            var (target, isDuel) = ($"{(shut.Role == Retributionist ? town.Grave : town.Neighbour)}", shut.Role == Pirate);
            Cast(shut.Role);
            if (isDuel) Play(target);
            Await(town.BeginNight);
            if (!isDuel) Play(target);
            var menu = r.Pass(0.6, 0.3).All<AbilityMenu>().Single(each => each.IsShown);
            // A duel cannot be waved away, and a second target cannot be confirmed before there is one.
            var stays = shut.Way switch
            {
                "Confirm" => menu is SecondaryTargetController or TransporterAbilityMenuController,
                "Dawn" => false,
                _ => isDuel,
            };

            // The first Escape only warns; in a duel it opens the game's menu.
            if (shut.Way == "Escape" && shut.Role == Forger) r.Press(Key.Escape);
            else if (shut.Way == "Escape") r.Press(Key.Escape).Settle().Press(Key.Escape).Settle();
            else if (shut.Way == "Dawn") Await(town.BeginDay).Await(town.BeginNight);
            else if (menu.FindControl<Button>(shut.Way + "Button") is { IsVisible: true } button) r.Click(button);

            Play("");
            Assert.True(r.Services.NetworkService.IsConnected);
            Assert.Equal(stays, menu.IsShown && menu.Parent is not null);
            Assert.Equal(new[] { town.Plans.Target, town.Plans.Second }.OfType<int>(), SeatsOffering("CancelAbility").Distinct());
        });
    }

    void Cast(int role, bool isDead = false)
    {
        // No real match deals a second role, so the client does not forget these by itself.
        foreach (var player in Match.Players) player.Tags.Unset(PlayerTag.FullmoonAttack, PlayerTag.RecentlyDueled);
        Await(() => town.Cast(role, isDead));
    }

    /// <summary>Has the town do something, and waits until the client has heard all of it.</summary>
    AuditionTests Await(Action stage)
    {
        var hasArrived = false;
        using var waiting = new CancellationTokenSource();
        r.Services.GameService.Heard<Server.IdentifyMessage>().Listen(_ => hasArrived = true, waiting.Token);
        stage();
        r.Account().Send(new Server.IdentifyMessage { Message = "Cue" });
        r.Until(() => hasArrived).Pass(0.1, 0.05);
        waiting.Cancel();
        return this;
    }

    /// <summary>Clicks, and waits until the town has heard all that came of it.</summary>
    void Play(string clicks)
    {
        if (clicks != "") Click(clicks);
        r.Until(() => underWay <= 0).Pass(0.1, 0.05);
    }
}
