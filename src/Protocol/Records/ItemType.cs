namespace Hollowmere.Protocol;

/// <summary>The kinds of things that can be granted. Nearly all of them can be owned.</summary>
public enum ItemType
{
    Default = 0, Character = 1, House = 2, Background = 3, Pet = 4, Pack = 5, LobbyIcon = 8, DeathAnimation = 9,
    UITheme = 10, Scroll = 16, AccountItem = 23, Currency = 24, Taunt = 25, Potion = 26, Promotion = 98, AccountFeature = 99,
}
