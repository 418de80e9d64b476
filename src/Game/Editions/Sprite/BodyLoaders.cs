namespace Dawnmere.Game;

// Objects that scripts attach to characters or place next to them.

public delegate void OnNvShenLoadComplete(NvShenLoadData data, SceneObject? goddess);

/// <summary>A goddess that accompanies a character.</summary>
public sealed class NvShenLoadData
{
    public SceneObject? parent;
    public GoodsData? data;
    public int ID;
    public string resName = "";
    public float scale = 1;
    public bool forceNew, HideGameEffect;
}

public sealed class NvShenResLoader(NvShenLoadData data, OnNvShenLoadComplete? onComplete) : PartLoader("Monster", data.resName)
{
    protected override void Finish(SceneObject? goddess) => onComplete?.Invoke(data, goddess);
}

public delegate void OnShiekdLoadComplete(ShieldLoaderData data, SceneObject? shield);

/// <summary>A shield of a character.</summary>
public sealed class ShieldLoaderData
{
    public SceneObject? parent, GameEffect;
    public GoodsData? data;
    public string resName = "", hangPointName = "";
    public float scale = 1;
    public bool HideGameEffect;
}

public sealed class ShieldResLoader(ShieldLoaderData data, OnShiekdLoadComplete? onComplete) : PartLoader("Equip", data.resName)
{
    protected override void Finish(SceneObject? shield) => onComplete?.Invoke(data, shield);
}

public delegate void OnCloakLoadComplete(CloakLoaderData data, SceneObject? cloak);

public sealed class CloakLoaderData
{
    public SceneObject? parent; // body that wears the cloak
    public string resName = "";
    public float scale = 1;
    public bool HideGameEffect;
}

/// <summary>Attaches a cloak to a body. Without a body the request has no effect.</summary>
public sealed class CloakResLoader : PartLoader
{
    private readonly CloakLoaderData _data;
    private readonly OnCloakLoadComplete? _onComplete;

    public CloakResLoader(CloakLoaderData data, OnCloakLoadComplete? onComplete)
    {
        _data = data;
        _onComplete = onComplete;
        if (data.parent.Exists()) Load("Equip", data.resName);
    }

    protected override void Finish(SceneObject? cloak)
    {
        if (cloak != null && !_data.parent.Exists())
        {
            ManagedObject.RemoveObject(cloak);
            cloak = null;
        }
        if (cloak != null)
        {
            EngineUtils.AddChild(_data.parent, cloak, takeOldTransform: false);
            cloak.Transform.LocalScale = new(_data.scale);
        }
        _onComplete?.Invoke(_data, cloak);
    }
}

public delegate void OnLoadJunQiComplete(JunQiLoaderData data, SceneObject? banner);

/// <summary>A banner, optionally on its own render layer.</summary>
public sealed class JunQiLoaderData
{
    public string name = "";
    public SceneObject? Parent;
    public bool ReplaceChildLayer;
    public int Layer = -1;
}

public sealed class JunQiResLoader(JunQiLoaderData data, OnLoadJunQiComplete? onComplete) : PartLoader("Monster", data.name)
{
    protected override void Finish(SceneObject? banner)
    {
        if (data.ReplaceChildLayer) EngineUtils.ReplaceLayerInChildren(banner, data.Layer);
        onComplete?.Invoke(data, banner);
    }
}
