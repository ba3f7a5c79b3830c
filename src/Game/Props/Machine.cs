namespace Hollowmere.Game;

/// <summary>All that the application gets from outside. The program hands it the real things; a rehearsal hands it its own.</summary>
public sealed record Machine(Clock Clock, Log Log, StoredSettings Settings, PlatformConfig Config, ISoundDevice Sound, Random Random)
{
    /// <summary>Opens the practice town, or finds it open, and tells how to reach it.</summary>
    public required Func<Task<SharedInfoProfile>> LocalProfile { get; init; }

    public Func<TopLevel, bool> ShowsSoftKeyboard { get; init; } = KeyboardController.IsShownOver;

    public Func<Surroundings, IServiceLocator> ServiceLocator { get; init; } = around => new StandardServiceLocator(around);

    /// <summary>What a start ends in, if not the login scene.</summary>
    public Func<Control>? OpeningScene { get; init; }
}
