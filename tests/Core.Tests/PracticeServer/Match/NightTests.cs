using static Hollowmere.Core.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>Each role's night, chosen through a real client, so that what its target rules offer is also what the server takes.</summary>
public class NightTests
{
    /// <summary>
    /// The cast; the nights, parted by "/"; what the first of the cast must hear, or with "!" must not. In a night "0>1" is a choice,
    /// "0>1+2" a choice of two, "0@1" one made the day before. A Mayor and a Framer stand by, to keep the match going.
    /// </summary>
    public static TheoryData<int[], string, string> Nights => new()
    {
        { [Bodyguard, Sheriff, SerialKiller], "0>1 2>1", "FoughtForWard UserDied dead:0 dead:2 !dead:1" },
        { [Bodyguard, SerialKiller], "0>0 1>0", "VestHeld HowManyAbilitiesLeft !UserDied" },
        { [Doctor, Sheriff, SerialKiller], "0>1 2>1", "PatientAttacked !dead:1" },
        { [Doctor, Sheriff, Poisoner], "2>1 / 0>1", "CuredPatient !dead:1" },
        { [Sheriff, Escort, Mafioso], "0>2 1>0", "Blocked !Suspicious" },
        { [Escort, SerialKiller], "0>1", "UserDied bloody" },
        { [Investigator, Vigilante], "0>1", "FirstClue" },
        { [Jailor, Mafioso, Sheriff], "0@1 / 0@1 0>1", "JailedTarget dead:1 JailorDeathNote" },
        { [Godfather, Jailor, Sheriff], "1@2 0>2", "TargetInJail !dead:2" },
        { [Mafioso, Jailor, Godfather], "1@2", "MafiaWasJailed" },
        { [Lookout, Sheriff, Doctor], "0>1 2>1", "LookoutNightAbilityMessage !crowd" },
        { [Lookout, Sheriff, Doctor, Escort, Investigator, Tracker, Bodyguard], "0>1 2>1 3>1 4>1 5>1 6>1", "crowd" },
        { [Medium, SerialKiller, Sheriff], "1>0 / 0@2", "MediumCommunicating" },
        { [Retributionist, Sheriff, SerialKiller], "2>1 / 0>1+2", "GhoulRotted Suspicious" },
        { [Sheriff, Mafioso], "0>1", "Suspicious" },
        { [Sheriff, Godfather], "0>1", "Innocent" },
        { [Spy, Sheriff, Consort], "0>1 2>1", "SpyNightInfo SpyNightAbility" },
        { [Transporter, Sheriff, Doctor, SerialKiller], "0>1+2 3>1", "dead:2 !dead:1" },
        { [VampireHunter, Vampire], "1>0", "VampireVisitedMessage dead:1 VampireHunterPromoted" },
        { [VampireHunter, Vampire], "0>1", "StakedAVampire dead:1" },
        { [Veteran, SerialKiller], "0>0 1>0", "ShotAVisitor AlertHeld dead:1 !dead:0" },
        { [Vigilante, Sheriff], " / 0>1 / ", "VigilanteKilledTown DiedOfGuilt dead:0" },
        { [Crusader, Sheriff, Mafioso], "0>1 2>1", "StruckAVisitor dead:2 !dead:1" },
        { [Tracker, Doctor, Sheriff], "0>1 1>2", "TrackerNightAbility" },
        { [Trapper, Sheriff, SerialKiller], " / 0>1 / 2>1", "TrapperTrapReady TrapperNightAbility dead:2 !dead:1" },
        { [Psychic, Sheriff, Doctor], " / ", "PsychicNightAbility !NoVision" },

        { [Sheriff, Blackmailer, Godfather], "1>0", "Silenced" },
        { [Consigliere, Bodyguard, Godfather], "0>1", "FirstTrueRole" },
        { [Godfather, Consort, Sheriff], "1>2", "OtherMafia MafiaTargeting" },
        { [Sheriff, Disguiser, Mafioso, Doctor], "1>2+3 0>2", "Innocent" },
        { [Forger, Godfather, Sheriff], "0>2 1>2", $"Forged shown:{Doctor}" },
        { [Sheriff, Framer, Godfather, Doctor], "1>3 0>3", "Suspicious" },
        { [Godfather, Mafioso, Sheriff, Doctor], "0>2 1>3", "dead:2 !dead:3" },
        { [Janitor, Godfather, Sheriff], "0>2 1>2", "TellJanitorTargetsRole TellJanitorTargetsWill shown:200" },
        { [Mafioso, Godfather, Veteran, Escort], "3>0 1>2 2>2", "dead:1 MafiosoPromoted" },
        { [Sheriff, Hypnotist, Godfather], "1>0", "Swapped" },
        { [Doctor, Ambusher, Sheriff, Godfather], "1>2 0>2", "AmbusherNightAbility UserDied" },

        { [Sheriff, VethraLeader, Doctor], "1>0+2", "ControlledByVethra Innocent" },
        { [VethraLeader, Sheriff, Doctor], " / / 0>1+2", "OtherWitches HasNecronomicon VethraGotNecronomicon dead:1" },
        { [PotionMaster, Sheriff, Doctor], "0>1 / 0>2", "PotionMasterPotions dead:1 !dead:2" },
        { [HexMaster, Sheriff], "0>1 / 0>2 / 0>3", "dead:1 dead:2 dead:3" },
        { [Necromancer, Vigilante, Doctor, SerialKiller], "3>1 / 0>1+2", "GhoulRotted dead:2" },
        { [Sheriff, Poisoner], "1>0 / ", "Poisoned DiedOfPoison" },
        { [Medusa, Sheriff], "0>0 1>0", "StruckAVisitor shown:201" },

        { [Amnesiac, Doctor, SerialKiller], "2>1 / 0>1", "AmnesiacChangedRole TellTownAmnesiacChangedRole" },
        { [Arsonist, Sheriff, Doctor], "0>1 / 0>0 2>1", "GasDoused dead:1" },
        { [Arsonist, Arsonist], "1>0 / ", "Doused WashedOffOil" },
        { [Executioner, Sheriff, SerialKiller], "2>1", "ExecutionerConverted" },
        { [SerialKiller, Godfather], "0>1", "TargetTooStrong !dead:1" },
        { [Survivor, SerialKiller], "0>0 1>0", "VestHeld" },
        { [Sheriff, Vampire], "1>0 / ", "Turned VampirePromoted OtherVampires VampiresCanConvert" },
        { [Werewolf, Sheriff, Doctor], " / 0>1 2>1", "FullMoonNight dead:2 !dead:1" },
        { [Witch, SerialKiller, Sheriff], "1>0 / 0>1+2", "BarrierBroke dead:2" },
        { [Plaguebearer, Sheriff], "0>1 / 0>2 / 0>3", "PlagueSpread PestilenceConversion" },
        { [Juggernaut, Sheriff, Doctor], " / 0>1 / 0>2", "JuggernautKills dead:1 dead:2" },
        { [GuardianAngel], "0>goal", "GuardianAngelProtection" },
        { [Pirate, Sheriff], "0@1", "DuelTarget PirateDuelOutcome dead:1" },
        { [Pestilence, Sheriff], "1>0", "dead:1" },
    };

    [Theory, MemberData(nameof(Nights))]
    public void A_roles_night_brings_its_messages(int[] cast, string nights, string expected)
    {
        using var rig = MatchRig.Cast([.. cast, Mayor, Framer]);
        rig.Guests.ForEach(guest => guest.Game.SetLastWill("Mine."));
        foreach (var night in nights.Split('/'))
        {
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

        var heard = rig[0].Heard.SelectMany(message => Tell(rig, message)).ToHashSet();
        foreach (var news in expected.Split(' '))
        {
            if (news[0] == '!') Assert.DoesNotContain(news[1..], heard);
            else Assert.Contains(news, heard);
        }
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

    /// <summary>A role that does what another does needs no night of its own.</summary>
    [Fact]
    public void The_table_leaves_out_no_ability_but_that_of_a_hanged_jester()
    {
        var playable = MatchRig.Rules.Roles.Values.Where(role => role.Type is not null).Select(role => role.Id);
        var shown = Nights.SelectMany(row => row.Data.Item1).Select(AbilityOf).ToHashSet();

        Assert.Equal([Jester], playable.Where(role => !shown.Contains(AbilityOf(role))));

        static Ability AbilityOf(int role) => Abilities.Of(role) with { Uses = 0 };
    }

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
        guest.Game.HypnotistSelection((int)Notice.Swapped);
        guest.Game.SetForgedInformation(Doctor, sendToServer: true, "Theirs.");
        guest.Game.PirateSelection(guest.State.Me!.IsPirate ? (int)PirateDuelAttack.Rapier : (int)PirateDuelDefense.Chainmail);
    }

    static string[] Tell(MatchRig rig, Server.BaseMessage message) => message switch
    {
        Server.StringTableMessage notice => [$"{(Notice)notice.StringTableId}"],
        Server.WhoDiedAndHowMessage death =>
            [$"dead:{rig.Guests.FindIndex(guest => guest.Position == death.Position)}", $"shown:{death.Role}"],
        Server.TellLastWillMessage { CoveredInBlood: true } => ["bloody"],
        Server.LookoutNightAbilityMessage { Position: GameState.Anonymous } => ["crowd"],
        _ => [$"{message.MessageType}"],
    };
}
