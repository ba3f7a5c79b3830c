namespace Hollowmere.Protocol;

/// <summary>What an account has chosen to wear and carry. -1 means that nothing is chosen.</summary>
public sealed class UserSelections
{
    /// <summary>The catalogue has items with these ids too: "none" for pets and scrolls, and "any of mine".</summary>
    public const int NO_PET = -2, NO_SCROLL = -2, RANDOM_SELECTION = -3;

    public string inGameName = "";
    public int character = -1;
    public int pet = -1;
    public int house = -1;
    public int background = -1;
    public int deathAnimation = -1;
    public int lobbyIcon = -1;
    public int uiTheme = -1;
    public int[] scrolls = [NO_SCROLL, NO_SCROLL, NO_SCROLL];

    /// <summary>The theme is not compared.</summary>
    public bool Equals(UserSelections? other) => other is not null && inGameName == other.inGameName && character == other.character
        && pet == other.pet && house == other.house && background == other.background && deathAnimation == other.deathAnimation
        && lobbyIcon == other.lobbyIcon && scrolls.AsSpan().SequenceEqual(other.scrolls);

    public UserSelections Clone()
    {
        var clone = (UserSelections)MemberwiseClone();
        clone.scrolls = [.. scrolls];
        return clone;
    }

    internal void Fields(ref Wire wire)
    {
        var pieces = wire.Split(',');
        // Servers from before the themes send one piece fewer.
        var hasTheme = !wire.IsReading || pieces.Left == 11;
        pieces.LenientNumber(ref character);
        pieces.LenientNumber(ref house);
        pieces.LenientNumber(ref background);
        pieces.LenientNumber(ref pet);
        pieces.LenientNumber(ref lobbyIcon);
        pieces.LenientNumber(ref deathAnimation);
        if (hasTheme) pieces.LenientNumber(ref uiTheme);
        else uiTheme = 0;
        for (var slot = 0; slot < 3; slot++) pieces.Number(ref scrolls[slot]);
        pieces.Text(ref inGameName);
    }
}
