namespace Hollowmere.Game.Tests;

/// <summary>Tests that each have a rehearsal of their own. At its end the log must hold no error.</summary>
public abstract class RehearsedTests : IDisposable
{
    Rehearsal? rehearsal;

    /// <summary>The test's own rehearsal. It has no scenery, unless the test sets up another.</summary>
    protected Rehearsal r { get => rehearsal ??= new Rehearsal().WithoutScenery(); set => rehearsal = value; }

    public void Dispose()
    {
        var errors = r.Errors.Select(line => line.Text).ToList();
        r.Dispose();
        Assert.Empty(errors);
    }
}
