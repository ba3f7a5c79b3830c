/*
 * Names the abstract base from which CharacterService derives.
 */
namespace Hollowmere.Core;

public abstract class ICharacterService;
