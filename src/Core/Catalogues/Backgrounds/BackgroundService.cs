/*
 * Keeps the backgrounds by id and answers each lookup with one, even before the first Load.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class BackgroundService(ServiceLogger logger) : IBackgroundService
{
    Dictionary<int, BackgroundData> backgrounds = [];

    /// <summary>
    /// Two backgrounds with one id throw here, before the assignment, so the earlier catalogue
    /// stays in use.
    /// </summary>
    public override void Load(XDocument data) => backgrounds =
        data.RootNamed("Backgrounds").Elements("Background").Select(one => new BackgroundData(one)).ToDictionary(one => one.Id);

    public override BackgroundData GetBackground(int id)
    {
        if (backgrounds.TryGetValue(id, out var background)) return background;
        logger.LogWarning($"Unable to load Background id: {id}. Reverting to background 0.");
        // Without a background 0, the caller gets one with empty file names.
        return backgrounds.GetValueOrDefault(0) ?? new(new XElement("Background"));
    }
}
