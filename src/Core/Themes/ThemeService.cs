/*
 * Concrete, sealed form of IThemeService, adding no members of its own.
 */
namespace Hollowmere.Core;

public sealed class ThemeService : IThemeService;
