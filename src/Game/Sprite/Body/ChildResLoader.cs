using System.Numerics;

namespace Dawnmere.Game;

public delegate void OnLoadChildResComplete(ChildResLoaderData data, SceneObject? instance);

/// <summary>What to load, and how to attach it to its parent.</summary>
public sealed class ChildResLoaderData
{
    public SceneObject? parent;
    public string bundleID = "";
    public string assetName = "";
    public Vector3 localPosition;
    public float scale = 1; // scale of the particles in the interface
    public int layer = -1; // negative: the layer of the parent
    public bool isSetLocalPos = true;
    public CacheType cacheObject;
}

/// <summary>Loads an object and attaches it to another one: shadows, effects of items, ornaments. It may be loaded before the constructor
/// returns.</summary>
public sealed class ChildResLoader
{
    public ChildResLoader(ChildResLoaderData data, OnLoadChildResComplete? onCompleted)
    {
        Data = data;
        OnCompleted = onCompleted;
        QdResourceManager.Instance.GameObjectInstantiate(data.bundleID, OnLoadComplete, data.cacheObject);
    }

    public ChildResLoaderData Data { get; }

    public OnLoadChildResComplete? OnCompleted { get; set; }

    /// <summary>Whether the object is loaded or no longer wanted.</summary>
    public bool Stopped { get; private set; }

    public void Stop()
    {
        if (Stopped)
            return;
        Stopped = true;
        QdResourceManager.Instance.RemoveLoader(Data.bundleID, OnLoadComplete);
    }

    private void OnLoadComplete(string bundleID, SceneObject? instance)
    {
        Stopped = true;
        if (instance.Exists() && !IsWanted())
        {
            ManagedObject.RemoveObject(instance);
            instance = null;
        }
        if (instance.Exists())
            Attach(instance, Data.parent!);
        OnCompleted?.Invoke(Data, instance.OrNull());
    }

    /// <summary>Whether the parent still exists and is visible. It may also have been returned to its pool.</summary>
    private bool IsWanted() => Data.parent.Exists() && Data.parent.ActiveInHierarchy
        && ManagedObject.FindInParents(Data.parent.Transform) is not { IsActive: false };

    private void Attach(SceneObject instance, SceneObject parent)
    {
        var position = Data.isSetLocalPos ? Data.localPosition : instance.Transform.Position;
        instance.Transform.SetParent(parent.Transform, keepWorld: false);
        instance.Transform.SetLocal(position, Quaternion.Identity, Vector3.One);
        instance.Layer = Data.layer >= 0 ? Data.layer : parent.Layer;
        if (instance.Layer != Layers.ByName("OBUI"))
            return;
        EngineUtils.ReplaceLayerInChildren(instance, instance.Layer);
        instance.GetComponent<ManagedObject>()?.ScaleParticles(Data.scale);
    }
}
