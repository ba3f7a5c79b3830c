namespace Hollowmere.Core;

/// <summary>Says where in the record a setting lives.</summary>
public delegate ref T SettingField<T>(UserSettings settings);

/// <summary>One of the player's settings. A change is told at once, and kept by the next <see cref="IUserService.SaveSettings"/>.</summary>
public sealed class Setting<T>(SettingsLedger ledger, string name, SettingField<T> place, Func<T, T, bool>? isSame = null)
{
    public T Value => place(ledger.Current);

    /// <summary>Only when the value really changes.</summary>
    public Signal<T> OnChanged { get; } = new();

    public void Set(T value)
    {
        if (isSame?.Invoke(Value, value) ?? Equals(Value, value)) return;
        ledger.MarkChanged(name);
        place(ledger.Current) = value;
        OnChanged.Raise(value);
        ledger.OnAnyChanged.Raise();
    }
}
