namespace Hollowmere.Core;

/// <summary>The kinds of things that a player can own.</summary>
public enum UserItemType
{
    Undefined = -1, Character = 1, House = 2, Background = 3, Pet = 4, Pack = 5, LobbyIcon = 8, DeathAnimation = 9, UITheme = 10,
    Scroll = 16, AccountItem = 23, Currency = 24, Taunt = 25, Potion = 26,
}
