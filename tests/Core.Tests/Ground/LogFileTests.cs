namespace Hollowmere.Core.Tests;

public sealed class LogFileTests : IDisposable
{
    readonly TemporaryFolder folder = new();
    readonly Log log = new(new Clock());

    public void Dispose() => folder.Dispose();

    [Fact]
    public void A_full_disk_costs_only_the_lines()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "This system has no full disk at hand.");
        using var file = new LogFile(log, folder.Path)
        {
            Create = _ => new("/dev/full", FileMode.Open, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0),
        };

        Assert.Null(Record.Exception(() => log.For("Match").LogError("goes on")));
    }

    [Fact]
    public void It_goes_on_when_the_previous_file_cannot_be_replaced()
    {
        File.WriteAllText(folder[LogFile.Name], "yesterday");
        Directory.CreateDirectory(folder[LogFile.PreviousName]);

        using (new LogFile(log, folder.Path)) log.For("Test").Log("today");

        Assert.EndsWith("today", File.ReadAllLines(folder[LogFile.Name]).Single());
    }

    [Fact]
    public void It_never_passes_its_size_and_takes_nothing_while_switched_off()
    {
        using (new LogFile(log, folder.Path, mostBytes: 1000))
        {
            log.For("Test").Log(new('x', 5000));
            for (var line = 1; line <= 500; line++) log.For("Test").Log($"line {line}");
            log.IsEnabled = false;
            log.For("Test").Log("private");
        }

        Assert.Equal(2, Directory.GetFiles(folder.Path).Count(path => new FileInfo(path).Length <= 1000));
        Assert.EndsWith("line 500", File.ReadAllLines(folder[LogFile.Name])[^1]);
    }
}
