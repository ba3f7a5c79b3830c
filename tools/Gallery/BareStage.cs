namespace Hollowmere.Gallery;

/// <summary>A scene with nothing in it, over which a popup can be shown by itself.</summary>
public sealed class BareStage : UIController;
