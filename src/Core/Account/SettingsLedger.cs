using Kind = Hollowmere.Protocol.AccountSettings.Type;

namespace Hollowmere.Core;

/// <summary>Knows which settings have changed, and how each is stored on the device and told to the server.</summary>
public sealed class SettingsLedger(StoredSettings device, Signal onAnyChanged)
{
    static readonly Dictionary<Type, object> Ways = new()
    {
        [typeof(bool)] = new Keeping<bool>(
            (device, key) => device.GetInt(key) != 0,
            (device, key, isOn) => device.SetInt(key, isOn ? 1 : 0),
            // For customizations and pets, the server keeps whether they are shown, not whether they are hidden.
            (kind, isOn) => new(kind, isOn != (kind is Kind.HideCustomizationsEnabled or Kind.HidePetsEnabled))),
        [typeof(int)] = new Keeping<int>(
            (device, key) => device.GetInt(key), (device, key, value) => device.SetInt(key, value), (kind, value) => new(kind, value)),
        [typeof(float)] = new Keeping<float>(
            (device, key) => device.GetFloat(key), (device, key, value) => device.SetFloat(key, value), (kind, value) => new(kind, value),
            (one, other) => Hundredths(one) == Hundredths(other)),
    };

    readonly OrderedDictionary<string, Entry> entries = [];
    readonly List<string> changed = [];

    internal UserSettings Current { get; set; } = new();

    internal Signal OnAnyChanged => onAnyChanged;

    internal bool HasChanges => changed.Count > 0;

    internal string Changes => string.Join(", ", changed);

    internal Setting<T> Add<T>(Kind kind, SettingField<T> place) => Add($"{kind}", place, kind);

    /// <param name="kind">Without one, the setting never leaves the device.</param>
    internal Setting<T> Add<T>(string name, SettingField<T> place, Kind? kind = null)
    {
        var keeping = (Keeping<T>)Ways[typeof(T)];
        var setting = new Setting<T>(this, name, place, keeping.AreSame);
        entries[name] = new(
            () => setting.Set(keeping.Read(device, Key(name))),
            () => keeping.Write(device, Key(name), setting.Value),
            kind is { } known ? () => keeping.Tell(known, setting.Value) : null);
        return setting;
    }

    /// <summary>Takes what the device has stored. The values of a first run are no changes, so the server does not hear of them.</summary>
    internal void StartUp()
    {
        StoreFirstValue("FontSize");
        StoreFirstValue("TagIconsNextToName");
        Current.UILanguage = Math.Max(1, device.GetInt(Key(nameof(Kind.UILanguage))));
        ApplyStored();
    }

    internal void ApplyStored()
    {
        foreach (var (name, entry) in entries)
            if (device.HasKey(Key(name))) entry.ApplyStored();
    }

    internal void MarkChanged(string name)
    {
        if (!changed.Contains(name)) changed.Add(name);
    }

    internal void SendChanges(INetworkService network)
    {
        foreach (var name in changed)
            if (entries[name].ToMessage is { } toMessage) network.SendMessage(toMessage());
    }

    public void StoreChanges()
    {
        if (!HasChanges) return;
        changed.ForEach(name => entries[name].Store());
        device.Save();
    }

    internal void ForgetChanges() => changed.Clear();

    internal void ClearDevice()
    {
        ForgetChanges();
        device.DeleteAll();
        device.Save();
    }

    void StoreFirstValue(string name)
    {
        if (device.HasKey(Key(name))) return;
        device.SetInt(Key(name), 1);
        device.Save();
    }

    static string Key(string name) => UserSettings.USER_SETTING_KEY_PREFIX + name;

    static int Hundredths(float volume) => float.IsInfinity(volume * 100) ? int.MinValue : (int)(volume * 100);

    /// <summary>How settings of one type are stored on the device and told to the server, and which of them count as the same.</summary>
    sealed record Keeping<T>(Func<StoredSettings, string, T> Read, Action<StoredSettings, string, T> Write,
        Func<Kind, T, Client.AccountSettingMessage> Tell, Func<T, T, bool>? AreSame = null);

    sealed record Entry(Action ApplyStored, Action Store, Func<Client.AccountSettingMessage>? ToMessage);
}
