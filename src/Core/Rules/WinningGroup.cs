namespace Hollowmere.Core;

/// <summary>A side that can win a match. Its colour is HTML notation.</summary>
public sealed record WinningGroup(int Id, string Name, bool IsDraw, string Color);

public static class WinningGroupIds
{
    public const int Town = 1, Mafia = 2, SerialKiller = 3, Arsonist = 4, Witch = 5, Amnesiac = 6, Executioner = 7, Survivor = 8,
        Neutrals = 9, Jester = 10, Werewolf = 11, Vampire = 12, Vethra = 13, Plaguebearer = 14, Pestilence = 15, Juggernaut = 16,
        GuardianAngel = 17, Pirate = 18, Lovers = 19, Draw = 20;
}
