/*
 * Gives the abstract character service a concrete, sealed type without further members.
 */
namespace Hollowmere.Core;

public sealed class CharacterService : ICharacterService;
