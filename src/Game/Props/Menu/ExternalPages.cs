using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The makers' pages on the web. Their addresses are texts of the string table.</summary>
public static class ExternalPages
{
    /// <summary>A phone, on which the game would be put away, asks first.</summary>
    public static void OpenExternalPage(this UIController opener, string addressKey)
    {
        var address = l10n(addressKey);
        if (!Services.ApplicationService.IsMobilePlatform) opener.NavigateToUrl(address);
        else opener.Ask(l10n("GUI_TITLE_LINK_EXTERNAL"), $"{l10n("GUI_BLURB_LINK_EXTERNAL")}\n\n{address}",
            () => opener.NavigateToUrl(address));
    }

    public static void NavigateToUrl(this UIController opener, string address)
    {
        if (URLUtils.OpenWebPage(address)) return;
        opener.Tell(l10n("GUI_TARNATION"), $"{l10n("GUI_LINK_NOT_OPENED")}\n\n{address}", IconType.WARNING);
    }
}
