namespace Hollowmere.Core;

public abstract class ILocalizationService;
