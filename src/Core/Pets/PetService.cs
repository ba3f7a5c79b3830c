/*
 * A concrete pet service that adds no members to IPetService.
 */
namespace Hollowmere.Core;

public sealed class PetService : IPetService;
