/*
 * Names the abstract base from which FacebookService derives.
 */
namespace Hollowmere.Core;

public abstract class IFacebookService;
