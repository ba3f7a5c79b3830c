namespace Hollowmere.Game;

/// <summary>The match on the large screen.</summary>
public sealed class BigGameSceneUIController() : GameSceneUIController(panels => new LargeHud(panels));
