namespace Hollowmere.Core;

public sealed class LocalizationService : ILocalizationService;
