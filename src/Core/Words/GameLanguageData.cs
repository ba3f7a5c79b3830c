using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>One language of content/shipped/GameLanguages.xml. Name characters are in range notation; chat characters are listed.</summary>
public sealed class GameLanguageData(XElement language)
{
    public int id { get; } = int.Parse(language.AttributeText("id"));
    public string Name { get; } = language.AttributeText("name");
    public string l10nTextKey { get; } = language.AttributeText("l10nTextKey");
    public string Code { get; } = language.AttributeText("code");
    public string Description { get; } = language.AttributeText("description");
    public string CharactersAllowed { get; } = language.AttributeText("charactersAllowed");
    public string UCaseCharactersAllowed { get; } = language.AttributeText("ucaseCharactersAllowed");
    public string ChatCharactersAllowed { get; } = language.AttributeText("chatCharactersAllowed");
    public string ChatPunctuationAllowed { get; } = language.AttributeText("chatPunctuationAllowed");

    /// <summary>May be the language of the screens.</summary>
    public bool Active { get; } = (bool?)language.Attribute("active") ?? false;

    /// <summary>May be the language of the matches that the player queues for.</summary>
    public bool QueueActive { get; } = (bool?)language.Attribute("queueActive") ?? false;
}
