using System.Collections;
using System.Reflection;

namespace Hollowmere.Game.Tests;

/// <summary>Compares all that the services hold, public or not, when the gate opens for the first and for the second time.</summary>
public sealed class NextVisitTests
{
    /// <summary>
    /// What outlasts a visit on purpose: the store and its unsettled receipts, the count of scene changes, and the settings, of which
    /// those of the device hold for everybody. The gate's notice has been shown by now, and the root knows the lobby that was left last.
    /// </summary>
    static readonly string[] Kept = ["ShopService.Store.", "PracticeStore.", "ApplicationService.switchesAtOnce"];

    static readonly Type[] Machinery = [typeof(Clock), typeof(SettingsLedger), typeof(PlatformConfig), typeof(SharedInfoProfile)];

    [AvaloniaFact]
    public void Whoever_comes_next_finds_nothing_of_the_last_visit()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        var first = Remembered(r.Services);
        r.AtHome();
        foreach (var message in new Nonsense(1, 1).Messages()) r.Services.NetworkService.Hear(message);
        r.Town.Socket.Connections.Single().CutLine();
        r.UntilScene(Scene.Login).Settle();

        var left = Remembered(r.Services).Except(first).Where(line => !Array.Exists(Kept, line.StartsWith)).ToList();
        Assert.True(left.Count == 0, "The services still remember:\n" + string.Join('\n', left));
    }

    /// <summary>All values that the services hold, a line for each, with the way to it.</summary>
    static HashSet<string> Remembered(IServiceLocator services)
    {
        var lines = new HashSet<string>();
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var all = typeof(IServiceLocator).GetProperties().Select(property => (property.Name, Service: property.GetValue(services)))
            .Where(one => one.Service is not null).ToList();
        // Each service is told by itself, and not once more within those that know it.
        all.ForEach(one => seen.Add(one.Service!));
        foreach (var (name, service) in all)
            if (service is not (INetworkService or IAssetService or Reachability)) TellFields(name, service!);
        return lines;

        void Tell(string path, object? value)
        {
            if (value is string or Enum or DateTime || value?.GetType().IsPrimitive == true) lines.Add($"{path} = {value}");
            else if (value is IDictionary map)
                foreach (DictionaryEntry entry in map) Tell($"{path}[{entry.Key}]", entry.Value);
            else if (value is IEnumerable list and not System.Xml.Linq.XObject)
                foreach (var (index, item) in list.Cast<object>().Index()) Tell($"{path}[{index}]", item);
            else if (value?.GetType() is { Namespace: "Hollowmere.Core" or "Hollowmere.Protocol" } type && !Machinery.Contains(type)
                && (type.IsValueType || seen.Add(value))) TellFields(path, value);
        }

        void TellFields(string path, object value)
        {
            const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            for (var type = value.GetType(); type != typeof(object) && type is not null; type = type.BaseType)
                foreach (var field in type.GetFields(Own))
                    Tell($"{path}.{field.Name.Replace("k__BackingField", "").Trim('<', '>')}", field.GetValue(value));
        }
    }
}
