namespace Hollowmere.Core.Tests;

public sealed class PrivateFileTests : IDisposable
{
    readonly TemporaryFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void Whoever_writes_a_file_removes_what_a_killed_program_left_of_it()
    {
        foreach (var left in (string[])["key.pem.77.new", "key.pem.77-4.new", "key.pem.78-1.new", "other.77.new"])
            File.WriteAllText(folder[left], "half");
        foreach (var old in Directory.GetFiles(folder.Path, "*77*")) File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddMinutes(-1));

        PrivateFile.Write(folder["key.pem"], "whole");

        // Another window is still writing the first of the two drafts, and the second belongs to another file.
        Assert.Equal(["key.pem", "key.pem.78-1.new", "other.77.new"],
            Directory.GetFiles(folder.Path).Select(Path.GetFileName).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_lock_that_an_older_version_made_for_everybody_is_closed_to_others()
    {
        if (OperatingSystem.IsWindows()) return;
        File.WriteAllText(folder["town.lock"], "");
        File.SetUnixFileMode(folder["town.lock"], (UnixFileMode)0b110_100_100);

        using var claim = PrivateFile.Claim(folder["town.lock"]);

        Assert.Null(PrivateFile.Claim(folder["town.lock"]));
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(folder["town.lock"]));
    }

    [Fact]
    public void A_folder_that_cannot_be_made_is_told_as_the_reason()
    {
        File.WriteAllText(folder["town"], "no folder");
        Assert.Throws<IOException>(() => PrivateFile.Write(Path.Combine(folder["town"], "key.pem"), ""));
    }
}
