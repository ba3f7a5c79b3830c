namespace Hollowmere.Core;

public sealed class AssetService : IAssetService;
