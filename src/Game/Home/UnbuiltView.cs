namespace Hollowmere.Game;

/// <summary>Holds the place of a view that is being built. Whoever replaces the last one deletes this file.</summary>
sealed class UnbuiltView : HomeViewController
{
    public UnbuiltView() => Content = new Panel { Children = { new Picture { File = "pictures/home/backdrop.webp" }, new Proscenium() } };
}
