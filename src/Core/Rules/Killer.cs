using System.Drawing;

namespace Hollowmere.Core;

/// <summary>Who or what caused a death, as the morning's report names it.</summary>
public sealed record Killer(string Name, Color NameColor, string? IconName);

/// <summary>The keys of <see cref="GameRules.Killers"/>.</summary>
public static class KillerIds
{
    public const int Mafia = 1, SerialKiller = 2, Vigilante = 3, Jailor = 4, Veteran = 5, Bodyguard = 6, DiedGuarding = 7, Guilt = 8,
        Jester = 9, Arsonist = 10, Werewolf = 11, Vampire = 12, VampireHunter = 13, LeftTown = 14, Crusader = 15, Trapper = 16,
        Ambusher = 17, Pestilence = 18, Juggernaut = 19, Pirate = 20, VethraLeader = 21, PotionMaster = 22, HexMaster = 23,
        Necromancer = 24, Poisoner = 25, Medusa = 26, Heartbreak = 27;
}
