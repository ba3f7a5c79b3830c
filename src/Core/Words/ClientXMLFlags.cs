namespace Hollowmere.Core;

/// <summary>Switches that travel in the string table, so that they can be thrown without a new client.</summary>
public static class ClientXMLFlags
{
    public const string KEY = "CLIENT_XML_FLAGS";

    [Flags]
    public enum ClientXmlFlag { AutoreportHostServerDisconnects = 1, OverridePlayerLoggingToEnabled = 2 }

    public static bool GetClientXmlFlagSetting(this ILocalizationService words, ClientXmlFlag flag) =>
        words.StringExists(KEY) && ((ClientXmlFlag)(StringUtils.TryParseNullable(words.GetLocalizedString(KEY)) ?? 0)).HasFlag(flag);
}
