using Avalonia.Styling;

namespace Hollowmere.Game;

/// <summary>Lets markup say <c>Text="{DynamicResource GUI_OKAY}"</c>. A change of language relabels all that is written so.</summary>
sealed class MarkupWords(ILocalizationService words) : ResourceProvider
{
    /// <summary>
    /// Chooses an entry of a closed list anew when its words change: the list shows a copy of them, which it makes only at a choice.
    /// </summary>
    static MarkupWords() => ContentControl.ContentProperty.Changed.AddClassHandler<ComboBoxItem>((item, words) =>
    {
        if (words.OldValue is not string || item.Parent is not ComboBox list || list.SelectedItem != item) return;
        var chosen = list.SelectedIndex;
        list.SelectedIndex = -1;
        list.SelectedIndex = chosen;
    });

    public override bool HasResources => true;

    public static void Offer(ILocalizationService words, CancellationToken lifetime)
    {
        var provider = new MarkupWords(words);
        var resources = Application.Current!.Resources.MergedDictionaries;
        resources.Add(provider);
        lifetime.Register(() => resources.Remove(provider));
        words.OnUILanguageChanged.Listen(provider.RaiseResourcesChanged, lifetime, Frames.Clock.Guard);
    }

    public override bool TryGetResource(object key, ThemeVariant? theme, out object? value)
    {
        value = key is string name && name.StartsWith("GUI_", StringComparison.Ordinal)
            ? RichTextUtils.Linkify(words.GetLocalizedString(name))
            : null;
        return value is not null;
    }
}
