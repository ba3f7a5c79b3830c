using Avalonia.Metadata;

namespace Hollowmere.Stage;

/// <summary>
/// Holds a view that is shown and hidden. Hidden, it is off the stage: its lifetime has ended, so it listens to nothing and costs nothing,
/// and it starts anew at its next showing.
/// </summary>
public sealed class Wings : Decorator
{
    [Content]
    public Control? View { get; set { field = value; Follow(); } }

    public bool IsShown { get; set { field = value; Follow(); } } = true;

    void Follow() => (Child, IsVisible) = (IsShown ? View : null, IsShown);
}
