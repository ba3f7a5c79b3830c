using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>Each role's night, chosen through a real client, so that what its target rules offer is also what the server takes.</summary>
public class NightTests
{
    /// <summary>
    /// The cast; the nights, parted by "/"; what the first of the cast must hear, or with "!" must not. In a night "0>1" is a choice,
    /// "0>1+2" a choice of two, "0@1" one made the day before; "trap:1" is a trap that their screen shows in the end. A Mayor and a
    /// Framer stand by, to keep the match going.
    /// </summary>
    static readonly TheoryData<int[], string, string> Table = new()
    {
        { [Bodyguard, Sheriff, SerialKiller], "0>1 2>1", "FoughtForWard UserDied dead:0 dead:2 !dead:1" },
        { [Bodyguard, SerialKiller], "0>0 1>0", "VestHeld HowManyAbilitiesLeft !UserDied" },
        { [Doctor, Sheriff, SerialKiller], "0>1 2>1", "PatientAttacked !dead:1" },
        { [Doctor, Sheriff, SerialKiller, Bodyguard], "0>1 2>1 3>1", "PatientAttacked dead:3 !dead:1" },
        { [Doctor, Sheriff, Poisoner], "2>1 / 0>1", "CuredPatient !dead:1" },
        { [Doctor, Sheriff, Poisoner], "0>1 2>1", "PatientAttacked !dead:1" },
        { [Doctor, SerialKiller], "0>0 1>0", "VestHeld !Healed !PatientAttacked !dead:0" },
        { [Sheriff, Escort, Mafioso], "0>2 1>0", "Blocked !Suspicious" },
        { [Escort, SerialKiller], "0>1", "UserDied bloody" },
        { [Investigator, Vigilante], "0>1", "FirstClue" },
        { [Jailor, Mafioso, Sheriff], "0@1 / 0@1 0>1", "JailedTarget dead:1 JailorDeathNote" },
        { [Jailor, Mafioso, Vampire], "0@1 / 0@1 0>1 2>0", "Turned JailorDeathNote" },
        { [Jailor, Pestilence], " / 0@1 0>1", "TargetTooStrong !dead:1" },
        { [Godfather, Jailor, Sheriff], "1@2 0>2", "TargetInJail !dead:2" },
        { [Sheriff, Jailor, Godfather], "1@0 2>0", "SafeInJail !dead:0" },
        { [Sheriff, Jailor, PotionMaster], "1@0 2>0", "SafeInJail !dead:0" },
        { [Sheriff, Jailor, VampireHunter, Vampire, Ambusher], "1@0 2>0 4>0", "BeingJailed !SafeInJail" },
        { [Mafioso, Jailor, Godfather], "1@2", "MafiaWasJailed" },
        { [Mafioso, Jailor, Godfather, Sheriff], "1@0 2>3", "dead:3 !MafiaTargeting" },
        { [Lookout, Sheriff, Doctor], "0>1 2>1", "LookoutNightAbilityMessage !crowd" },
        { [Lookout, Sheriff, Doctor, Escort, Investigator, Tracker, Bodyguard], "0>1 2>1 3>1 4>1 5>1 6>1", "crowd" },
        { [Lookout, Sheriff, Mafioso, Disguiser], "0>1 3>2+1 2>1", "NobodyCame dead:1" },
        { [Lookout, Sheriff, Mafioso, Disguiser], "0>1 3>2+0 2>1", "NobodyCame dead:1" },
        { [Lookout, Sheriff, Mafioso, Disguiser, Doctor, Escort, Tracker, Investigator], "0>1 3>2+4 2>1 4>1 5>1 6>1 7>1", "!crowd" },
        { [Medium, SerialKiller, Sheriff], "1>0 / 0@2", "MediumCommunicating" },
        { [Retributionist, Sheriff, SerialKiller], "2>1 / 0>1+2", "GhoulRotted Suspicious" },
        { [Retributionist, Bodyguard, SerialKiller], "2>1 / 0>1+0 2>0", "Guarded dead:2 !FoughtForWard" },
        { [Sheriff, Mafioso], "0>1", "Suspicious" },
        { [Sheriff, Godfather], "0>1", "Innocent" },
        { [Spy, Sheriff, Consort], "0>1 2>1", "SpyNightInfo SpyNightAbility" },
        { [Spy, Sheriff, Werewolf], " / 0>1 2>1", "overheard:Killed !overheard:QuietNight" },
        { [Spy, SerialKiller, Escort], "0>1 2>1", "overheard:Blocked" },
        { [Spy, Sheriff, Pirate, Doctor], "2@1 0>1 3>1", "overheard:Blocked overheard:Healed" },
        { [Transporter, Sheriff, Doctor, SerialKiller], "0>1+2 3>1", "dead:2 !dead:1" },
        { [VampireHunter, Vampire], "1>0", "VampireVisitedMessage dead:1 VampireHunterPromoted" },
        { [VampireHunter, Vampire], "0>1", "StakedAVampire dead:1" },
        { [Veteran, SerialKiller], "0>0 1>0", "ShotAVisitor AlertHeld dead:1 !dead:0" },
        { [Vigilante, Sheriff], " / 0>1 / ", "VigilanteKilledTown DiedOfGuilt dead:0" },
        { [Crusader, Sheriff, Mafioso], "0>1 2>1", "StruckAVisitor dead:2 !dead:1" },
        { [Tracker, Doctor, Sheriff], "0>1 1>2", "TrackerNightAbility" },
        { [Tracker, Transporter, Sheriff, Doctor], "0>1 1>2+3", "tracks:2 tracks:3" },
        { [Tracker, Sheriff, Jailor, Doctor], "2@3 0>1 1>3", "CalledOnNobody" },
        { [Tracker, Jailor, Doctor, Sheriff], "1@2 0>3 3>2", "CalledOnNobody" },
        { [Trapper, Sheriff, SerialKiller], " / 0>1 2>1", "TrapperTrapReady TrapperNightAbility dead:2 !dead:1" },
        { [Trapper, Sheriff, SerialKiller, Escort], " / 0>1 / 3>0 2>1", "Blocked TrapperNightAbility dead:2 !dead:1" },
        { [Trapper, Sheriff, SerialKiller], " / 0>1 / 2>0 / 2>1", "dead:0 TrapperNightAbility dead:2 !dead:1" },
        { [Trapper, Sheriff, SerialKiller], " / 0>1 / 0>0 2>1", "TrapTakenDown dead:1 !dead:2" },
        { [Trapper, Sheriff, Jailor], " / 0>1 / 2@1 2>1 / / 0>3", "dead:1 !ChoiceRefused" },
        { [Trapper, Sheriff, Transporter, SerialKiller], " / 0>1 2>1+4 3>4", "dead:3 !dead:1" },
        { [Trapper, Witch, Sheriff, SerialKiller], " / 1>0+2 / 0>2 3>2", "Controlled dead:3 !dead:2" },
        { [Trapper, Hypnotist, Sheriff, Godfather], " / 1>0 0>2 / 0>3", "Controlled trap:3 !trap:2" },
        { [Trapper, Sheriff, Vampire], " / 0>1 2>0", "Turned !trap:1" },
        { [Trapper, Sheriff, Vampire], " / 0>1 / 2>0", "Turned !trap:1" },
        { [Psychic, Survivor, Executioner], " / ", "PsychicNightAbility vision2:3 !NoVision" },

        { [Sheriff, Blackmailer, Godfather], "1>0", "Silenced" },
        { [Consigliere, Bodyguard, Godfather], "0>1", "FirstTrueRole" },
        { [Godfather, Consort, Sheriff], "1>2", "OtherMafia MafiaTargeting" },
        { [Sheriff, Disguiser, Mafioso, Doctor], "1>2+3 0>2", "Innocent" },
        { [Forger, Godfather, Sheriff], "0>2 1>2", $"Forged shown:{Doctor}" },
        { [Forger, Godfather, Sheriff, Janitor], "0>2 1>2 3>2", "!Forged shown:200" },
        { [Sheriff, Framer, Godfather, Doctor], "1>3 0>3", "Suspicious" },
        { [Godfather, Mafioso, Sheriff, Doctor], "0>2 1>3", "dead:2 !dead:3" },
        { [Janitor, Godfather, Sheriff], "0>2 1>2", "TellJanitorTargetsRole TellJanitorTargetsWill shown:200" },
        { [Mafioso, Godfather, Veteran, Escort], "3>0 1>2 2>2", "dead:1 MafiosoPromoted" },
        { [Sheriff, Hypnotist, Godfather], "1>0", "Controlled" },
        { [Doctor, Ambusher, Sheriff, Godfather], "1>2 0>2", "AmbusherNightAbility UserDied" },

        { [Sheriff, VethraLeader, Doctor], "1>0+2", "ControlledByVethra Innocent" },
        { [VethraLeader, Sheriff, Doctor, PotionMaster], " / / 0>1+2", "OtherWitches HasNecronomicon VethraGotNecronomicon dead:1" },
        { [PotionMaster, Sheriff, Doctor], "0>1 / 0>2", "PotionMasterPotions dead:1 !dead:2" },
        { [HexMaster, Sheriff], "0>1 / 0>2 / 0>3", "dead:1 dead:2 dead:3" },
        { [HexMaster, Transporter], "0>1 / 0>2 1>2+3 / 0>3", "dead:1 dead:2 dead:3" },
        { [Necromancer, Vigilante, Doctor, SerialKiller], "3>1 / 0>1+2", "GhoulRotted dead:2" },
        { [Necromancer, Veteran], " / / 0>0+1 1>1", "TargetTooStrong !dead:0" },
        { [Necromancer, Sheriff, Bodyguard], " / / 0>0+1 2>1", "dead:2 !dead:0 !dead:1" },
        { [Necromancer, Werewolf, Jailor, Doctor], " / 2@1 2>1 / 0>1+3", "dead:1 dead:3" },
        { [Sheriff, Poisoner], "1>0 / ", "Poisoned DiedOfPoison" },
        { [Sheriff, Poisoner, SerialKiller], "1>0 2>0", "dead:0 !Poisoned" },
        { [Medusa, Sheriff], "0>0 1>0", "StruckAVisitor shown:201" },

        { [Amnesiac, Doctor, SerialKiller], "2>1 / 0>1", "AmnesiacChangedRole TellTownAmnesiacChangedRole" },
        { [Amnesiac, Jailor, Forger, Godfather], "2>1 3>1 / 0>1", $"shown:{Doctor} OneOfAKind !AmnesiacChangedRole" },
        { [Arsonist, Sheriff, Doctor], "0>1 / 0>0 2>1", "GasDoused dead:1" },
        { [Arsonist, Arsonist, Escort], "1>0 2>0", "Doused Blocked WashedOffOil" },
        { [Amnesiac, Doctor, SerialKiller, Vampire], "2>1 / 0>1 3>0", "Turned VampirePromoted !AmnesiacChangedRole" },
        { [Executioner, Sheriff, SerialKiller], "2>1", "ExecutionerConverted" },
        { [SerialKiller, Godfather], "0>1", "TargetTooStrong !dead:1" },
        { [SerialKiller, Sheriff, Escort], "0>1 2>0", "AttackedTheBlocker dead:2 !dead:1 !Blocked" },
        { [Survivor, SerialKiller], "0>0 1>0", "VestHeld" },
        { [Sheriff, Vampire], "1>0 / ", "Turned VampirePromoted OtherVampires VampiresCanConvert" },
        { [Sheriff, Vampire, Vampire, Escort], "1>0 2>0 3>2", "Turned" },
        { [Sheriff, Vampire, Vampire, Vampire, Vampire], "1>0", "Bitten dead:0 !Turned" },
        { [Werewolf, Sheriff, Doctor], " / 0>1 2>1", "FullMoonNight dead:2 !dead:1" },
        { [Witch, SerialKiller, Sheriff], "1>0 / 0>1+2", "BarrierBroke dead:2" },
        { [Witch, Vigilante, Sheriff], "0>1+2", "TargetUnmoved !dead:2" },
        { [Plaguebearer, Sheriff, Doctor, Escort], "0>1 2>1 / 3>0", "sick:1 sick:2 Blocked sick:3" },
        { [Plaguebearer, Sheriff], "0>1 / 0>2 / 0>3", "PlagueSpread PestilenceConversion" },
        { [Juggernaut, Sheriff, Doctor], " / 0>1 / 0>2", "grown:1 grown:2 dead:1 dead:2" },
        { [Juggernaut, Sheriff, Lookout, Escort, Investigator, Doctor], " / 0>1 / 0>2 / 0>3 / 0>4 5>4", "dead:3 dead:4" },
        { [Juggernaut, Sheriff, Werewolf], " / 0>1 2>0", "dead:0 dead:1 !grown:1" },
        { [GuardianAngel], "0>goal", "GuardianAngelProtection" },
        { [Pirate, Sheriff], "0@1", "DuelTarget PirateDuelOutcome dead:1" },
        { [Pestilence, Sheriff], "1>0", "dead:1" },
    };

    public static IEnumerable<TheoryDataRow<int[], string, string>> Nights => Table.Select(row =>
        new TheoryDataRow<int[], string, string>(row.Data.Item1, row.Data.Item2, row.Data.Item3)
        {
            Label = $"{Names(row.Data.Item1)}: {row.Data.Item2} brings {row.Data.Item3}",
        });

    [Theory, MemberData(nameof(Nights))]
    public void A_roles_night_brings_its_messages(int[] cast, string nights, string expected)
    {
        using var rig = MatchRig.Cast([.. cast, Mayor, Framer]);
        rig.Guests.ForEach(guest => guest.Game.SetLastWill("Mine."));
        var dusks = new List<int>();
        foreach (var night in nights.Split('/'))
        {
            dusks.Add(rig[0].Heard.Count);
            var choices = night.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            rig.Until<Server.StartNightTransitionMessage>();
            foreach (var choice in choices.Where(choice => choice.Contains('@'))) Choose(rig, choice);
            rig.Until<Server.StartNightMessage>();
            rig.Guests.ForEach(UseTheMenus);
            foreach (var choice in choices.Where(choice => choice.Contains('>'))) Choose(rig, choice);
            rig.Until<Server.StartDayTransitionMessage>();
        }
        rig.Clock.PassUntil(
            () => rig[0].State.CurrentPhase is not (GameState.Phase.DayTransition or GameState.Phase.Day), within: 200, frameSeconds: 0.5);

        var traps = rig[0].State.Players.Where(player => player.Tags.IsSet(PlayerTag.TrapSet));
        var heard = rig[0].Heard.SelectMany(message => Tell(rig, message))
            .Concat(traps.Select(player => $"trap:{Guest(rig, player.Position)}")).ToHashSet();
        var wrong = expected.Split(' ').Where(news => heard.Contains(news.TrimStart('!')) == news.StartsWith('!')).ToList();
        Assert.True(wrong.Count == 0, $"Expected {string.Join(", ", wrong)}. The {Names(cast[..1])} heard:{string.Concat(dusks.Select(Report))}");

        string Report(int dusk, int night)
        {
            var dawn = night + 1 < dusks.Count ? dusks[night + 1] : rig[0].Heard.Count;
            return $"\nNight {night + 1}: {string.Join(' ', rig[0].Heard[dusk..dawn].SelectMany(message => Tell(rig, message)).Distinct())}";
        }
    }

    /// <summary>A Mayor's and a dead Medium's cards name their single deed otherwise.</summary>
    [Theory]
    [InlineData(Bodyguard, "Once a match")]
    [InlineData(Doctor, "yourself once")]
    [InlineData(Jailor, "three times in all")]
    [InlineData(Veteran, "On three nights")]
    [InlineData(Vigilante, "has three bolts")]
    [InlineData(Forger, "On two nights")]
    [InlineData(Janitor, "On three nights")]
    [InlineData(Medusa, "On three nights")]
    [InlineData(Survivor, "on four nights")]
    [InlineData(GuardianAngel, "On two nights")]
    public void A_role_may_act_as_often_as_its_card_says(int role, string promise)
    {
        var words = StringTable.Read(ContentFolder.Find().Read("XMLData/StringTable.en.xml")!).Texts;
        Assert.Contains(promise, words[$"GUI_ROLE_CARD_ABILITY_{role}"] + words[$"GUI_ROLE_CARD_ATTRIBUTE_{role}"]);

        using var rig = MatchRig.Cast([role, Sheriff, Mayor, Framer]);
        string[] numbers = ["", "once", "two", "three", "four"];
        var uses = rig[0].All<Server.HowManyAbilitiesLeftMessage>().Last().AbilityCount;
        Assert.Contains(numbers[uses], promise.ToLowerInvariant().Split(' '));
    }

    /// <summary>Clients mark the doused and the hexed by themselves, and take only the oil off an angel's ward.</summary>
    [Fact]
    public void An_angel_keeps_off_oil_but_not_a_hex()
    {
        using var rig = MatchRig.Cast([Arsonist, HexMaster, GuardianAngel, Sheriff, Mayor]);
        var seats = rig.Match.Village.Seats;
        var ward = seats[rig[2].Position].Goal = seats[rig[3].Position];
        for (var night = 1; night <= 2; night++)
        {
            rig.Until<Server.StartNightMessage>();
            foreach (var guest in rig.Guests.Take(night == 1 ? 2 : 3)) guest.Do(new Client.NightTargetMessage(ward.Position));
            rig.Until<Server.StartDayMessage>();
            Assert.Equal((night == 1, true), (ward.Has(Mark.Doused), ward.Has(Mark.Hexed)));
        }
    }

    [Fact]
    public void A_bewitched_forger_who_has_forged_nothing_leaves_the_true_will()
    {
        using var rig = MatchRig.Cast([Forger, Witch, Godfather, Sheriff, Mayor]);
        rig[3].Game.SetLastWill("Mine.");
        rig.Until<Server.StartNightMessage>();
        rig[1].Do(new Client.NightTargetMessage(rig[0].Position));
        rig[1].Do(new Client.NightTargetSecondMessage(rig[3].Position));
        rig[2].Do(new Client.NightTargetMessage(rig[3].Position));

        Assert.Equal("Mine.", rig.Until<Server.TellLastWillMessage>().WillText);
        Assert.Contains(Notice.Controlled, rig[0].Notices);
        Assert.DoesNotContain(Notice.Forged, rig[0].Notices);
    }

    [Fact]
    public void Of_two_forgeries_the_town_finds_one_and_only_its_forger_is_told()
    {
        using var rig = MatchRig.Cast([Forger, Forger, Godfather, Sheriff, Mayor]);
        rig.Until<Server.StartNightMessage>();
        foreach (var guest in rig.Guests.Take(3))
        {
            guest.Do(new Client.SendForgedWillMessage(guest == rig[0] ? Doctor : Escort, guest.AccountName));
            guest.Do(new Client.NightTargetMessage(rig[3].Position));
        }

        var role = rig.Until<Server.WhoDiedAndHowMessage>().Role;
        var forger = Assert.Single(rig.Guests, guest => guest.Notices.Contains(Notice.Forged));
        Assert.Equal((forger == rig[0] ? Doctor : Escort, forger.AccountName),
            (role, rig[3].All<Server.TellLastWillMessage>().Single().WillText));
    }

    [Fact]
    public void Whoever_has_left_town_by_nightfall_keeps_no_appointment()
    {
        using var rig = MatchRig.Cast([Pirate, Jailor, Sheriff, Doctor, Mayor]);
        rig[0].Do(new Client.DayTargetMessage(rig[2].Position));
        rig[1].Do(new Client.DayTargetMessage(rig[3].Position));
        rig.Match.Leave(rig[0]);
        rig.Match.Leave(rig[1]);
        rig.Until<Server.StartNightMessage>();

        Assert.Empty(rig[2].All<Server.PirateDuelMessage>());
        Assert.Empty(rig[3].All<Server.BeingJailedMessage>());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_pirate_who_has_won_stays_a_pirate_under_a_bite(bool winsTonight)
    {
        using var rig = MatchRig.Cast([Pirate, Vampire, Sheriff, Mayor, Framer]);
        var pirate = rig.Match.Village.Seats[rig[0].Position];
        (pirate.Kills, pirate.HasReachedGoal) = (winsTonight ? 1 : 2, !winsTonight);
        rig.Until<Server.StartNightTransitionMessage>();
        if (winsTonight) Choose(rig, "0@2");
        rig.Until<Server.StartNightMessage>();
        rig.Guests.ForEach(UseTheMenus);
        Choose(rig, "1>0");
        rig.Until<Server.StartDayMessage>();
        Assert.Equal((true, winsTonight, Pirate), (pirate.HasReachedGoal, pirate.IsAlive, pirate.Role.Id));
    }

    /// <summary>A role that does what another does needs no night of its own.</summary>
    [Fact]
    public void The_table_leaves_out_no_ability_but_that_of_a_hanged_jester()
    {
        var playable = MatchRig.Rules.Roles.Values.Where(role => role.Type is not null).Select(role => role.Id);
        var shown = Table.SelectMany(row => row.Data.Item1).Select(AbilityOf).ToHashSet();

        Assert.Equal(nameof(Jester), Names(playable.Where(role => !shown.Contains(AbilityOf(role)))));

        static Ability AbilityOf(int role) => Abilities.Of(role) with { Uses = 0 };
    }

    static string Names(IEnumerable<int> roles) => string.Join(", ", roles.Select(role =>
        typeof(RoleIds).GetFields().First(constant => role.Equals(constant.GetRawConstantValue())).Name));

    static void Choose(MatchRig rig, string choice)
    {
        var parts = choice.Split('>', '@', '+');
        var (game, me) = (rig[int.Parse(parts[0])].Game, rig[int.Parse(parts[0])].State.Me!);
        foreach (var (slot, name) in parts.Index().Skip(1))
        {
            var target = name == "goal" ? me.GoalTarget! : game.ActiveGameState.Players[rig[int.Parse(name)].Position];
            Assert.True(me.CanTarget(game.ActiveGameState, target), $"The client does not offer {choice}.");
            game.TargetPosition(slot, target.Position, preventServerTargetNotification: false);
        }
    }

    /// <summary>Everybody makes every menu's choice; it counts only for those whose role has that menu.</summary>
    static void UseTheMenus(Guest guest)
    {
        guest.Game.ChoosePotion(PotionMasterPotionType.Attack);
        guest.Game.HypnotistSelection((int)Notice.Controlled);
        guest.Game.SetForgedInformation(Doctor, sendToServer: true, "Theirs.");
        guest.Game.PirateSelection(guest.State.Me!.IsPirate ? (int)PirateDuelAttack.Rapier : (int)PirateDuelDefense.Chainmail);
    }

    static string[] Tell(MatchRig rig, Server.BaseMessage message) => message switch
    {
        Server.StringTableMessage notice => [$"{(Notice)notice.StringTableId}"],
        Server.WhoDiedAndHowMessage death =>
            [$"dead:{Guest(rig, death.Position)}", $"shown:{death.Role}"],
        Server.TellLastWillMessage { CoveredInBlood: true } => ["bloody"],
        Server.LookoutNightAbilityMessage { Position: GameState.Anonymous } => ["crowd"],
        Server.TrackerNightAbilityMessage track => [$"{message.MessageType}", $"tracks:{Guest(rig, track.Position)}"],
        Server.PlagueSpreadMessage plague => [$"{message.MessageType}", $"sick:{Guest(rig, plague.Position)}"],
        Server.JuggernautKillsMessage growth => [$"grown:{growth.Kills}"],
        Server.SpyNightInfoMessage spy =>
            [$"{message.MessageType}", .. spy.SpyMessageIds.Select(notice => $"overheard:{(Notice)notice}")],
        Server.PsychicNightAbilityMessage vision =>
            [$"{message.MessageType}", .. vision.Positions.Select(position => $"vision{vision.Type}:{Guest(rig, position)}")],
        _ => [$"{message.MessageType}"],
    };

    static int Guest(MatchRig rig, int position) => rig.Guests.FindIndex(guest => guest.Position == position);
}
