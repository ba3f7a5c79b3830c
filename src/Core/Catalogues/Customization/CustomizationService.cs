/*
 * Reads the customization catalogue into a table by id for each kind of item that has a look; the
 * base class's getters all search these tables.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class CustomizationService(ServiceLogger logger) : ICustomizationService
{
    Dictionary<ItemType, Dictionary<int, ICustomizationData>> items = [];

    public override void Load(XDocument data)
    {
        var root = data.RootNamed("Customization");
        // ToDictionary throws on an id that a kind has twice, and the old tables then stay.
        items = ItemKind.All.Where(kind => kind.Customization is not null).ToDictionary(kind => kind.Type, kind =>
            root.Required($"Customization{kind.Type}s").Elements($"{kind.Type}")
                .Select(item => kind.Customization!(kind, item)).ToDictionary(item => item.id));
        // The map packs are not used, but a catalogue without them has been cut off.
        root.Required("CustomizationMapPacks");
        logger.Log($"Added {GetCount(ItemType.UITheme)} UI Themes!");
    }

    /// <summary>
    /// A kind without a table, such as Currency, gives an empty one.
    /// </summary>
    public override IReadOnlyDictionary<int, ICustomizationData> GetCommonData(ItemType itemType) =>
        items.GetValueOrDefault(itemType) ?? [];
}
