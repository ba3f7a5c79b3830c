namespace Hollowmere.Ground;

/// <summary>Keeps the game from starting until its player has done something about it.</summary>
/// <param name="key">The key of the sentence in content/words/*/start.xml that says what to do.</param>
/// <param name="what">The file, folder or port that it names.</param>
public sealed class StartException(string key, string what, Exception? cause = null)
    : IOException($"{key}: {what} ({cause?.Message})", cause)
{
    public string Key => key;
    public string What => what;
}
