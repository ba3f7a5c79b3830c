/*
 * Maps the action text of a clicked asset to a web page, the Steam store page or a purchase panel.
 * The constructor wires the loader's activation signal to HandleXmlAssetActivation, which passes
 * shop items on to OpenFeaturedItem. The panel opened there stays in featuredItem, so that a
 * purchase result arriving later can close it.
 */
namespace Hollowmere.Game;

// What a click on a notice leads to.
public partial class LiveTilesController
{
    PurchaseProductController? featuredItem;

    void HandleXmlAssetActivation(XmlAsset.Event click)
    {
        Logger.Log($"LiveTiles : Handle event '{click.action}'");
        switch (click.action)
        {
            case "navigateToUrl":
                URLUtils.OpenWebPage(click.data);
                break;
            case "navigateToSteamUrl" when click.data == Services.NetworkService.Profile.SteamAppId:
                Services.SteamService.ShowSteamStoreAppPage();
                break;
            case "navigateToSteamUrl":
                Logger.Log($"Bad data in navigateToSteamUrl call in LiveTiles. Data: {click.data}");
                break;
            // Exactly three parts match: "item_2_15" gives category "2" and id "15", while "2_15"
            // fits no case and leaves only the log line above.
            case "openFeaturedItem" when click.data.Split('_') is [_, var category, var id]:
                OpenFeaturedItem(category, id);
                break;
        }
    }

    void OpenFeaturedItem(string categoryText, string idText)
    {
        if (!int.TryParse(categoryText, out var category) || !int.TryParse(idText, out var id))
            Logger.LogWarning($"Unrecognized shop item - CategoryType: {categoryText} Id: {idText}");
        else if (Wares.Find((Shop.CategoryType)category, id) is not { } item)
            Logger.LogWarning($"Unrecognized shop item - CategoryType: {(Shop.CategoryType)category} Id: {id}");
        else featuredItem = ShowFeaturedItem?.Invoke(item);
    }

    void HandleOnProductPurchaseResult(ProductPurchaseResult result)
    {
        if (result.Code == ProductPurchaseResult.ResultCode.Eligible) featuredItem?.Close();
    }
}
