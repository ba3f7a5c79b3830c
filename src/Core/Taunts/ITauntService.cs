/*
 * Abstract base of TauntService, which overrides its loading and lookups.
 */
namespace Hollowmere.Core;

public abstract class ITauntService;
