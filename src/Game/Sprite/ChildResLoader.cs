using System.Numerics;

namespace Dawnmere.Game;

public delegate void OnLoadChildResComplete(ChildResLoaderData data, SceneObject? thing);

/// <summary>What to load and how to hang it below its parent.</summary>
public sealed class ChildResLoaderData
{
    public SceneObject? parent;
    public string bundleID = "";
    public string assetName = "";
    public Vector3 localPosition;
    public float scale = 1; // of its particles, in the interface
    public int layer = -1; // below 0: the parent's
    public bool isSetLocalPos = true;
    public CacheType cacheObject;
}

/// <summary>Loads one object that hangs below another: shadows, effects of goods, ornaments.</summary>
[Pending]
public partial class ChildResLoader(ChildResLoaderData data, OnLoadChildResComplete? onCompleted)
{
    public ChildResLoaderData Data => data;

    public OnLoadChildResComplete? OnCompleted { get; set; } = onCompleted;
}
