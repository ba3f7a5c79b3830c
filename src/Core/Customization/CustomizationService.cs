/*
 * Gives the abstract customization service a concrete, sealed type.
 */
namespace Hollowmere.Core;

public sealed class CustomizationService : ICustomizationService;
