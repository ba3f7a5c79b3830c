/*
 * Abstract base of ThemeService, the type by which callers can hold it.
 */
namespace Hollowmere.Core;

public abstract class IThemeService;
