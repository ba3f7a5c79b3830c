namespace Hollowmere.Core;

public abstract class IAssetService;
