using Kind = Hollowmere.Protocol.UserSettings.Type;

namespace Hollowmere.Core;

/// <summary>Knows which settings have changed, and how each is stored on the device and told to the server.</summary>
public sealed class SettingsLedger(StoredSettings device, Signal onAnyChanged)
{
    const Kind LastKeptByServer = Kind.TutorialBehavior;
    const string UnchosenQueueLanguageKey = "UnchosenQueueLanguage";

    sealed record Entry(Action ApplyStored, Action Store, Func<Client.AccountSettingMessage> ToMessage);

    readonly OrderedDictionary<Kind, Entry> entries = [];
    readonly List<Kind> changed = [];

    internal UserSettings Current { get; set; } = new();

    internal Signal OnAnyChanged => onAnyChanged;

    internal bool HasChanges => changed.Count > 0;

    internal Setting<bool> Add(Kind kind, SettingField<bool> place)
    {
        var setting = new Setting<bool>(this, kind, place);
        var doesServerKeepTheOpposite = kind is Kind.HideCustomizationsEnabled or Kind.HidePetsEnabled;
        entries[kind] = new(
            () => setting.Set(device.GetInt(Key(kind)) != 0),
            () => device.SetInt(Key(kind), setting.Value ? 1 : 0),
            () => new(kind, setting.Value != doesServerKeepTheOpposite));
        return setting;
    }

    internal Setting<int> Add(Kind kind, SettingField<int> place)
    {
        var setting = new Setting<int>(this, kind, place);
        entries[kind] = new(
            () => setting.Set(device.GetInt(Key(kind))), () => device.SetInt(Key(kind), setting.Value), () => new(kind, setting.Value));
        return setting;
    }

    internal Setting<float> Add(Kind kind, SettingField<float> place)
    {
        var setting = new Setting<float>(this, kind, place, (one, other) => Hundredths(one) == Hundredths(other));
        entries[kind] = new(
            () => setting.Set(device.GetFloat(Key(kind))), () => device.SetFloat(Key(kind), setting.Value), () => new(kind, setting.Value));
        return setting;
    }

    /// <summary>What a first run starts with is not a change: the server need not hear of it.</summary>
    internal void StartUp()
    {
        if (StoreFirstValue(Kind.FontSize)) Current.FontSize = 1;
        if (StoreFirstValue(Kind.TagIconsNextToName)) Current.TagIconsNextToNameEnabled = true;
        Current.UILanguage = Math.Max(1, device.GetInt(Key(Kind.UILanguage)));
        ApplyStored();
    }

    internal void ApplyStored()
    {
        foreach (var (kind, entry) in entries)
            if (device.HasKey(Key(kind))) entry.ApplyStored();
    }

    internal void MarkChanged(Kind kind)
    {
        if (!changed.Contains(kind)) changed.Add(kind);
    }

    internal void SendChanges(INetworkService network)
    {
        foreach (var kind in changed.FindAll(kind => kind <= LastKeptByServer)) network.SendMessage(entries[kind].ToMessage());
    }

    internal void StoreChanges()
    {
        if (!HasChanges) return;
        changed.ForEach(kind => entries[kind].Store());
        device.Save();
    }

    internal void ForgetChanges() => changed.Clear();

    internal void ClearDevice()
    {
        ForgetChanges();
        device.DeleteAll();
        device.Save();
    }

    /// <summary>
    /// A queue language that was never chosen is the interface's. It is not stored as the setting, which would make it a choice,
    /// but remembered, so that the server's copy of it is not taken for one either.
    /// </summary>
    internal void SendUnchosenQueueLanguage(INetworkService network)
    {
        var isUnchosen = Current.QueueLanguage <= ILocalizationService.DEFAULT_LANGUAGE_ENGLISH
            || Current.QueueLanguage == device.GetInt(UnchosenQueueLanguageKey);
        if (device.HasKey(Key(Kind.QueueLanguage)) || !isUnchosen || Math.Max(1, Current.QueueLanguage) == Current.UILanguage) return;
        Current.QueueLanguage = Current.UILanguage;
        device.SetInt(UnchosenQueueLanguageKey, Current.UILanguage);
        network.SendMessage(entries[Kind.QueueLanguage].ToMessage());
    }

    bool StoreFirstValue(Kind kind)
    {
        if (device.HasKey(Key(kind))) return false;
        device.SetInt(Key(kind), 1);
        device.Save();
        return true;
    }

    static string Key(Kind kind) => UserSettings.USER_SETTING_KEY_PREFIX + kind;

    static int Hundredths(float volume) => float.IsInfinity(volume * 100) ? int.MinValue : (int)(volume * 100);
}
