/*
 * Names the abstract type through which ThemeService is given its themes.
 */
namespace Hollowmere.Core;

public abstract class ICustomizationService;
