// Markup names our controls as it names the toolkit's own, without a prefix.
[assembly: Avalonia.Metadata.XmlnsDefinition("https://github.com/avaloniaui", "Hollowmere.Stage")]
