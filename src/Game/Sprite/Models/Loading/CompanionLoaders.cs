namespace Dawnmere.Game;

// Companions, and what scripts hang on bodies: each is one model, handed over as it is.

public delegate void OnShouHuChongLoadComplete(ShouHuChongLoadData data, SceneObject? pet);

/// <summary>The guardian pet beside a role.</summary>
public sealed class ShouHuChongLoadData
{
    public SceneObject? parent;
    public GoodsData? data;
    public float scale = 1;
    public bool HideGameEffect;
}

public sealed class ShouHuChongResLoader : PartLoader
{
    private readonly ShouHuChongLoadData mData;
    private readonly OnShouHuChongLoadComplete? mOnComplete;

    public ShouHuChongResLoader(ShouHuChongLoadData data, OnShouHuChongLoadComplete? onComplete)
    {
        (mData, mOnComplete) = (data, onComplete);
        Load("Equip", Global.GetGoods3DResNameByID(data.data?.GoodsID ?? 0));
    }

    protected override void Finish(SceneObject? pet) => mOnComplete?.Invoke(mData, pet);
}

/// <summary>A pet that walks the map by itself, as it is or in a fashion.</summary>
public sealed class PetResLoadData
{
    public int PetCode { get; set; }
    public int Scale { get; set; }
    public int PetFashionCode { get; set; }
}

public sealed class PetResLoader : PartLoader
{
    private readonly PetResLoadData mLoadData;
    private readonly Action<PetResLoadData, SceneObject?>? mLoadCompleteCallBack;

    public PetResLoader(PetResLoadData data, Action<PetResLoadData, SceneObject?>? onComplete)
    {
        (mLoadData, mLoadCompleteCallBack) = (data, onComplete);
        Load("Pet", data.PetFashionCode >= 1
            ? Global.GetGoods3DResNameByID(data.PetFashionCode)
            : ConfigCWZongBiao.Instance.GetCWZongBiaoVODataById(data.PetCode)?.MoXing);
    }

    protected override void Finish(SceneObject? pet) => mLoadCompleteCallBack?.Invoke(mLoadData, pet);
}

public delegate void OnNvShenLoadComplete(NvShenLoadData data, SceneObject? goddess);

/// <summary>A goddess who accompanies a role.</summary>
public sealed class NvShenLoadData
{
    public SceneObject? parent;
    public GoodsData? data;
    public int ID;
    public string resName = "";
    public float scale = 1;
    public bool forceNew, HideGameEffect;
}

public sealed class NvShenResLoader : PartLoader
{
    private readonly NvShenLoadData mData;
    private readonly OnNvShenLoadComplete? mOnComplete;

    public NvShenResLoader(NvShenLoadData data, OnNvShenLoadComplete? onComplete)
    {
        (mData, mOnComplete) = (data, onComplete);
        Load("Monster", data.resName);
    }

    protected override void Finish(SceneObject? goddess) => mOnComplete?.Invoke(mData, goddess);
}

public delegate void OnShiekdLoadComplete(ShieldLoaderData data, SceneObject? shield);

/// <summary>A shield of light around a role.</summary>
public sealed class ShieldLoaderData
{
    public SceneObject? parent, GameEffect;
    public GoodsData? data;
    public string resName = "", hangPointName = "";
    public float scale = 1;
    public bool HideGameEffect;
}

public sealed class ShieldResLoader : PartLoader
{
    private readonly ShieldLoaderData mData;
    private readonly OnShiekdLoadComplete? mOnComplete;

    public ShieldResLoader(ShieldLoaderData data, OnShiekdLoadComplete? onComplete)
    {
        (mData, mOnComplete) = (data, onComplete);
        Load("Equip", data.resName);
    }

    protected override void Finish(SceneObject? shield) => mOnComplete?.Invoke(mData, shield);
}

public delegate void OnCloakLoadComplete(CloakLoaderData data, SceneObject? cloak);

public sealed class CloakLoaderData
{
    public SceneObject? parent; // the body that wears it
    public string resName = "";
    public float scale = 1;
    public bool HideGameEffect;
}

/// <summary>Puts a cloak on a body; without one it is asked for in vain.</summary>
public sealed class CloakResLoader : PartLoader
{
    private readonly CloakLoaderData mData;
    private readonly OnCloakLoadComplete? mOnComplete;

    public CloakResLoader(CloakLoaderData data, OnCloakLoadComplete? onComplete)
    {
        (mData, mOnComplete) = (data, onComplete);
        if (data.parent.Exists()) Load("Equip", data.resName);
    }

    protected override void Finish(SceneObject? cloak)
    {
        if (cloak != null && !mData.parent.Exists())
        {
            ManagedObject.RemoveObject(cloak);
            cloak = null;
        }
        if (cloak != null)
        {
            EngineUtils.AddChild(mData.parent, cloak, takeOldTransform: false);
            cloak.Transform.LocalScale = new(mData.scale);
        }
        mOnComplete?.Invoke(mData, cloak);
    }
}

public delegate void OnLoadJunQiComplete(JunQiLoaderData data, SceneObject? banner);

/// <summary>A banner, if wanted on a layer of its own.</summary>
public sealed class JunQiLoaderData
{
    public string name = "";
    public SceneObject? Parent;
    public bool ReplaceChildLayer;
    public int Layer = -1;
}

public sealed class JunQiResLoader : PartLoader
{
    private readonly JunQiLoaderData mData;
    private readonly OnLoadJunQiComplete? mOnComplete;

    public JunQiResLoader(JunQiLoaderData data, OnLoadJunQiComplete? onComplete)
    {
        (mData, mOnComplete) = (data, onComplete);
        Load("Monster", data.name);
    }

    protected override void Finish(SceneObject? banner)
    {
        if (mData.ReplaceChildLayer) EngineUtils.ReplaceLayerInChildren(banner, mData.Layer);
        mOnComplete?.Invoke(mData, banner);
    }
}
