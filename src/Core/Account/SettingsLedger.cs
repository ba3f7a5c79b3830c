using Kind = Hollowmere.Protocol.AccountSettings.Type;

namespace Hollowmere.Core;

/// <summary>Knows which settings have changed, and how each is stored on the device and told to the server.</summary>
public sealed class SettingsLedger(StoredSettings device, Signal onAnyChanged)
{
    /// <summary>Without a message, the setting never leaves the device.</summary>
    sealed record Entry(Action ApplyStored, Action Store, Func<Client.AccountSettingMessage>? ToMessage);

    readonly OrderedDictionary<string, Entry> entries = [];
    readonly List<string> changed = [];

    internal UserSettings Current { get; set; } = new();

    internal Signal OnAnyChanged => onAnyChanged;

    internal bool HasChanges => changed.Count > 0;

    internal string Changes => string.Join(", ", changed);

    internal Setting<bool> Add(Kind kind, SettingField<bool> place)
    {
        var doesServerKeepTheOpposite = kind is Kind.HideCustomizationsEnabled or Kind.HidePetsEnabled;
        return Add($"{kind}", place, isOn => new(kind, isOn != doesServerKeepTheOpposite));
    }

    internal Setting<int> Add(Kind kind, SettingField<int> place) => Add($"{kind}", place, value => new(kind, value));

    internal Setting<float> Add(Kind kind, SettingField<float> place)
    {
        var setting = new Setting<float>(this, $"{kind}", place, (one, other) => Hundredths(one) == Hundredths(other));
        entries[setting.Name] = new(
            () => setting.Set(device.GetFloat(Key(setting.Name))),
            () => device.SetFloat(Key(setting.Name), setting.Value),
            () => new(kind, setting.Value));
        return setting;
    }

    internal Setting<bool> Add(string name, SettingField<bool> place, Func<bool, Client.AccountSettingMessage>? toMessage = null)
    {
        var setting = new Setting<bool>(this, name, place);
        entries[name] = new(
            () => setting.Set(device.GetInt(Key(name)) != 0),
            () => device.SetInt(Key(name), setting.Value ? 1 : 0),
            toMessage is null ? null : () => toMessage(setting.Value));
        return setting;
    }

    internal Setting<int> Add(string name, SettingField<int> place, Func<int, Client.AccountSettingMessage>? toMessage = null)
    {
        var setting = new Setting<int>(this, name, place);
        entries[name] = new(
            () => setting.Set(device.GetInt(Key(name))),
            () => device.SetInt(Key(name), setting.Value),
            toMessage is null ? null : () => toMessage(setting.Value));
        return setting;
    }

    /// <summary>What a first run starts with is not a change: the server need not hear of it.</summary>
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

    internal void StoreChanges()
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
}
