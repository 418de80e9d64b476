namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>How long unused instances or templates are kept.</summary>
public enum CacheType
{
    NotCache = 0,
    CacheAutoRelease = 1,
    CacheLongRelease = 2,
    CacheNotRelease = 3,
}

/// <summary>Only <see cref="ForceNew"/> has an effect: it never takes an idle instance.</summary>
public enum InstanceType
{
    Default = 0,
    Force = 1,
    ForceNew = 2,
}
