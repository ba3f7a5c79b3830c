using System.Text;
using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

public sealed class LocalizationTests : IDisposable
{
    readonly ServiceRig rig = new();
    readonly ILocalizationService words;

    public LocalizationTests()
    {
        words = rig.Services.LocalizationService;
        var languages = XDocument.Parse(Shipped.Text("GameLanguages.xml"));
        languages.Root!.Add(XElement.Parse("<GameLanguage id='7' code='xx' />"));
        words.LoadGameLanguages(languages);
        Load("<Entry key='A'>One</Entry><Entry key='A' style='info'>Two</Entry><Entry key='SAYS'>%name% says %what%, 100% %odd%</Entry>");
    }

    public void Dispose() => rig.Dispose();

    void Load(string entries) => words.Load(Encoding.UTF8.GetBytes($"<StringTable>{entries}</StringTable>"));

    [Theory, InlineData("3", 1, true), InlineData("2", 1, false), InlineData("2", 2, true), InlineData("1", 3, false)]
    [InlineData("many", 1, false), InlineData(null, 1, false)]
    public void A_client_flag_is_on_only_when_all_its_bits_are(string? entry, int flag, bool isOn)
    {
        if (entry is not null) Load($"<Entry key='CLIENT_XML_FLAGS'>{entry}</Entry>");
        Assert.Equal(isOn, words.GetClientXmlFlagSetting((ClientXMLFlags.ClientXmlFlag)flag));
    }

    [Fact]
    public void The_first_text_of_a_key_holds_and_a_missing_one_names_itself()
    {
        words.SetUILanguageId(2);
        Assert.Equal(("One", "info", "de:X"), (words.Text("A"), words.GetLocalizedStyle("A"), words.Text("X")));
        Assert.Single(rig.LogLines, line => line.Text.EndsWith("Duplicate String Table Key \"A\"!"));
    }

    [Fact]
    public void What_fills_a_placeholder_is_not_filled_again() =>
        Assert.Equal("%what% says 1.5, 100% %odd%", words.Text("SAYS", ("name", "%what%"), ("what", 1.5)));

    [Theory]
    [InlineData("")]
    [InlineData("<Entry>keyless</Entry>")]
    public void A_broken_table_leaves_the_old_one(string entries)
    {
        Assert.Throws<System.Xml.XmlException>(() => Load(entries));
        Assert.Equal("One", words.Text("A"));
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(7, 1)]
    [InlineData(0, 1)]
    public void Only_a_language_on_offer_can_be_chosen(int wanted, int chosen)
    {
        words.SetUILanguageId(wanted);
        words.SetQueueLanguage(wanted);
        Assert.Equal((chosen, chosen), (rig.Settings.GetInt("UserSetting.UILanguage"), words.GetQueueLanguageId()));
    }

    [Fact]
    public void Names_follow_the_queue_language_and_talk_takes_every_languages_letters()
    {
        words.SetUILanguageId(2);
        words.SetQueueLanguage(1);
        Assert.Equal(98, words.GetValidChatInputCharacters(true).Length);
        var (talk, names) = (words.GetValidChatInputCharacters(false), words.GetValidInputCharacters(false, true));
        words.SetQueueLanguage(2);
        Assert.Equal(("A-Z", "A-ZÄÖÜ", "A-Z"), (names, words.GetValidInputCharacters(false, true), words.GetValidInputCharacters(true, true)));
        Assert.Equal(words.GetValidChatInputCharacters(false), talk);
    }

    [Fact]
    public void Every_marked_element_of_a_document_gets_its_text()
    {
        var document = XDocument.Parse("<r><a l10n='A'><b l10n='A' />old</a><c l10n=''>|kept|</c><d l10n='X' /></r>");
        words.LocalizeXML(document);
        Assert.Equal("One|kept|en:X", document.Root!.Value);
    }

    [Fact]
    public void A_start_that_may_not_write_says_what_the_player_can_do()
    {
        var isFull = new IOException("It is full.", 28);
        Assert.All((Exception[])[isFull, new IOException("No words.", isFull), new UnauthorizedAccessException("It is full.")],
            failure => Assert.Equal($"en:GUI_START_DENIED ({failure.Message})", words.Explain(failure)));
        Assert.Equal("No answer.", words.Explain(new IOException("No answer.")));
    }
}
