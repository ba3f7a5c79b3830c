/*
 * An abstract type without members, from which PetService derives.
 */
namespace Hollowmere.Core;

public abstract class IPetService;
