/*
 * Runs the content checker over the real checkout, which must have no findings, and over a tiny
 * one in a temporary folder, into which one fault at a time is written. The constructor lays out
 * the tiny checkout so that it passes; each case then adds or replaces a single file and expects
 * one finding there, with its line. A new rule in the checker may therefore need a new file in the
 * constructor as well as a case below.
 */
using Hollowmere.ContentCheck;

namespace Hollowmere.Core.Tests;

public sealed class ContentCheckTests : IDisposable
{
    readonly TemporaryFolder folder = new();

    public ContentCheckTests()
    {
        Write("content/words/en/a.xml", "<StringTable><Entry key='GUI_HELLO_1'>Hello, %name%</Entry></StringTable>");
        Write("content/words/de/a.xml", "<StringTable><Entry key='GUI_HELLO_1'>%name%, hallo</Entry></StringTable>");
        Write("content/licences/README.md", "`words` `baked` `data` `fonts` `icons` `sounds` `shipped`");
        Write("content/baked/Sound/Bell.mp3", "");
        // The night lasts 5 seconds in the rules written below. Two bars of three beats fit into
        // it; the faulty case has a third and is reported with 6 seconds. Sound/C has three bars
        // too, but it loops and is not tied to a phase.
        Write("content/sounds/fine.txt", "= Sound/B beats 3 during night\nchords: D A\n= Sound/C beats 3 loop\nchords: D A D");
        Write("content/shipped/GameRules.xml", "<TimingProfile id='standard'><Timing id='night' value='5' /></TimingProfile>");
        // Names a text in three ways: whole, with a hole in it, and joined with +. GUI_HELLO_1 has
        // to satisfy them all.
        Write("src/Sound.cs", """Say("GUI_HELLO_1", $"GUI_HELLO_{n}", "GUI_HELLO_" + n); Play("Sound/Bell");""");
    }

    public void Dispose() => folder.Dispose();

    void Write(string name, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(folder[name])!);
        File.WriteAllText(folder[name], text);
    }

    [Fact]
    public void Our_content_is_in_order()
    {
        var findings = Checkout.This.Check();
        // The findings are joined into the message, so that a failing run names each of them.
        Assert.True(findings.Count == 0, string.Join('\n', findings));
    }

    /// <summary>
    /// A hole in a key becomes a star, and a choice of endings is tried ending by ending:
    /// GUI_HELLO_* is found, GUI_HELLO_*_LOUD is not. Names in comments do not count, so GUI_OLD
    /// goes unreported. Where two files disagree, the finding belongs to the file written here and
    /// its text points to the other.
    /// </summary>
    [Theory]
    [InlineData("src/A.cs", "// \"GUI_OLD\"\nSay(\"GUI_GONE\");", 2, "no text for GUI_GONE")]
    [InlineData("src/A.cs", "Say($\"GUI_BYE_{n}\");", 1, "no text for GUI_BYE_*")]
    [InlineData("src/A.cs", "Say($\"GUI_HELLO_{n}{(b ? \"_LOUD\" : \"\")}\");", 1, "no text for GUI_HELLO_*_LOUD")]
    [InlineData("src/A.cs", "Play(\"Sound/Gong\");", 1, "no sound Sound/Gong")]
    [InlineData("src/A.axaml", "<A\n Text=\"{DynamicResource GUI_GONE}\" Fill=\"{DynamicResource Ink}\" />", 2, "GUI_GONE")]
    [InlineData("src/A.axaml", "<x:String x:Key=\"Night\">GUI_GONE</x:String>", 1, "no text for GUI_GONE")]
    [InlineData("src/A.axaml", "<Icon Glyph=\"owl\" />", 1, "no icon owl")]
    [InlineData("src/A.axaml", "<Picture File=\"pictures/gate.webp\" />", 1, "no file pictures/gate.webp")]
    [InlineData("content/data/A.xml", "<A>\n<B l10n='GONE' /></A>", 2, "no text for GONE")]
    [InlineData("content/data/A.xml", "<Taunts><Taunt><File>x</File></Taunt></Taunts>", 1, "no movie x/Taunt")]
    [InlineData("content/data/A.xml", "<A>\n</B>", 2, "does not match")]
    [InlineData("content/shipped/GameRules.xml", "<R><Role id='1' />\n<RuleRole id='1' /><CatalogEntryRole id='2' /></R>", 2, "no Role 2")]
    [InlineData("content/shipped/GameRules.xml", "<R><SingleTargetMenu mode='instnt' /></R>", 1, "no SingleTargetMenu mode instnt")]
    [InlineData("content/shipped/GameRules.xml", "<R><Limit description='GONE' /></R>", 1, "no text for GONE")]
    [InlineData("content/words/en/b.xml", "<S><Entry key='GUI_NEW' /></S>", 1, "missing from content/words/de")]
    [InlineData("content/words/en/b.xml", "<S><Entry key='GUI_HELLO_1' /></S>", 1, "content/words/en/a.xml:1 already")]
    [InlineData("content/words/de/a.xml", "<S><Entry key='GUI_HELLO_1'>%nme%</Entry></S>", 1, "[%nme%]")]
    [InlineData("content/words/en/a.xml", "<S><Entry key='GUI_HELLO_1' style='loud'>%name%</Entry></S>", 1, "no style \"loud\"")]
    [InlineData("content/sounds/a.txt", "# Long\n= Sound/A beats 3 during night\nchords: D A D", 2, "last bar after 6 seconds")]
    [InlineData("content/sounds/a.txt", "= Sound/A beats 3\nchords: D", 1, "neither loops")]
    [InlineData("content/sounds/a.txt", "= Sound/A beats 3 during dinner\nchords: D", 1, "during dinner")]
    [InlineData("content/fonts/Quill-Bold.ttf", "", 1, "licences/Quill.txt")]
    [InlineData("content/icons/owl.svg", "<svg><desc>birds: owl</desc></svg>", 1, "licences/birds.txt")]
    public void A_fault_is_named_with_its_file_and_line(string file, string text, int line, string what)
    {
        var checkout = new Checkout(folder.Path);
        // Clean before the fault is written, so the finding below can only come from that one
        // file.
        Assert.Empty(checkout.Check());
        Write(file, text);
        // Findings elsewhere are let pass, since a fault can spread: replacing GameRules.xml also
        // takes away the night by which fine.txt is timed.
        var finding = Assert.Single(checkout.Check(), finding => finding.File == file);
        Assert.Equal(line, finding.Line);
        Assert.Contains(what, finding.What);
    }
}
