using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>One setting: a coin, its name, a word on what it does, and its controls. The coin is pale while its switch is off.</summary>
public sealed class SettingRow : HeaderedContentControl
{
    public static readonly StyledProperty<string?> GlyphProperty = Icon.GlyphProperty.AddOwner<SettingRow>();
    public static readonly StyledProperty<string?> NoteProperty = AvaloniaProperty.Register<SettingRow, string?>(nameof(Note));

    public string? Glyph { get => GetValue(GlyphProperty); set => SetValue(GlyphProperty, value); }
    public string? Note { get => GetValue(NoteProperty); set => SetValue(NoteProperty, value); }

    protected override void OnApplyTemplate(TemplateAppliedEventArgs e)
    {
        base.OnApplyTemplate(e);
        if ((Content as ToggleSwitch ?? (Content as Panel)?.Children.OfType<ToggleSwitch>().FirstOrDefault()) is not { } toggle) return;
        toggle.IsCheckedChanged += (_, _) => Follow();
        Follow();

        void Follow() => PseudoClasses.Set(":off", toggle.IsChecked != true);
    }
}
