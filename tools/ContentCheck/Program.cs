/*
 * Checks the checkout named by a single argument, or Checkout.This with any other number of them,
 * prints the findings and returns 1 if there are some, so that a calling script can tell.
 */
namespace Hollowmere.ContentCheck;

/// <summary><c>dotnet run --project tools/ContentCheck [-- another checkout]</c></summary>
static class Program
{
    static int Main(string[] args)
    {
        var findings = (args is [var root] ? new Checkout(root) : Checkout.This).Check();
        findings.ForEach(Console.WriteLine);
        Console.WriteLine(findings.Count == 0 ? "The content is in order." : $"{findings.Count} to mend.");
        return findings.Count == 0 ? 0 : 1;
    }
}
