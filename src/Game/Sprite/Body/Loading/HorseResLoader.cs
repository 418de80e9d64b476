namespace Dawnmere.Game;

public delegate void OnHorseLoadComplete(HorseLoadData data, SceneObject? mount);

/// <summary>A mount and its rider.</summary>
public sealed class HorseLoadData
{
    public SceneObject? leader, leaderParent;
    public GoodsData? horseGoodsData;
    public string guadian = "zuoqi"; // name of the saddle object
    public float scale = 1;
    public int roleSex = -1, roleOcc = -1;

    /// <summary>Whether to use the common model, because too many mounts are visible.</summary>
    public bool fakeHorse;

    /// <summary>Whether to show the effect of mounting.</summary>
    public bool playAdmin = true;
}

/// <summary>Loads a mount. A mount without a model of its own gets the common one.</summary>
public sealed class HorseResLoader : PartLoader
{
    private const string Common = "Monster_300";

    private readonly HorseLoadData _data;
    private readonly OnHorseLoadComplete? _onComplete;

    public HorseResLoader(HorseLoadData data, OnHorseLoadComplete? onComplete)
    {
        _data = data;
        _onComplete = onComplete;
        var row = ConfigGoods.GetGoodsXmlNodeByID(data.horseGoodsData?.GoodsID ?? 0);
        Load("Horse", row == null ? null : data.fakeHorse || row.ResName.Length == 0 ? Common
            : row.ResName, cacheType: CacheType.CacheLongRelease);
    }

    protected override void Finish(SceneObject? mount)
    {
        if (mount != null)
        {
            ApplyForgeLook(mount, Global.GetGoodsShaderIDsByForge(_data.horseGoodsData!.GoodsID, _data.horseGoodsData.Forge_level),
                "_Cube", "_ViewDirTex1");
            EngineUtils.ReplaceLayerInChildren(mount, Layers.ByName("Leader"));
        }
        _onComplete?.Invoke(_data, mount);
    }
}

public delegate void OnHorseModalLoaderComplete(HorseModalLoaderData data, SceneObject? mount);

/// <summary>A mount without a rider, for a panel.</summary>
public sealed class HorseModalLoaderData
{
    public GoodsData? Data;
    public SceneObject? Parent;
    public float Scale, PosY;
}

public sealed class HorseModalLoader(HorseModalLoaderData data, OnHorseModalLoaderComplete? onComplete)
    : PartLoader("Horse", Global.GetGoods3DResNameByID(data.Data?.GoodsID ?? 0), CacheType.CacheLongRelease)
{
    protected override void Finish(SceneObject? mount)
    {
        if (mount != null) ApplyForgeLook(mount, -1, "_Cube", "_ViewDirTex1");
        onComplete?.Invoke(data, mount);
    }
}
