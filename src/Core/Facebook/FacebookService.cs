/*
 * Gives the abstract Facebook service a concrete, sealed type without further members.
 */
namespace Hollowmere.Core;

public sealed class FacebookService : IFacebookService;
