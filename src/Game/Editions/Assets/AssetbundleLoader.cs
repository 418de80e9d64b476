namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>Loads an object from a bundle and attaches it to its own scene object.</summary>
public sealed class AssetbundleLoader : VoZadaRezavidiv
{
    public delegate void CompleteHandler(AssetbundleLoader loader, SceneObject? obj);

    public string BundleID = "";

    /// <summary>Passed on to the effect: its owner and what triggered it.</summary>
    public string OwnerName = "";
    public int TriggerType = -1;

    /// <summary>Layer for the loaded object. Below 0: the layer of this object.</summary>
    public int ToLayer = -1;

    /// <summary>Scale of the particles. World effects are too small between UI panels.</summary>
    public float ParticleScale = 1;

    public bool AutoDestroySelf;

    /// <summary>Called with the loaded object instead of placing it.</summary>
    [NotSerialized] public CompleteHandler? Complete;

    /// <summary>Called when the object has been placed.</summary>
    [NotSerialized] public CompleteHandler? LoadOK;

    [NotSerialized] public bool bCompleted;
    [NotSerialized] public SceneObject? handleObj;

    /// <summary>Multiplies size and speed of all particles below an object while it is in use.</summary>
    public void SetParticleSize(SceneObject go) => go.GetOrAddComponent<ManagedObject>().ScaleParticles(ParticleScale);

    public void OnLoadComplete(string bundleID, SceneObject? obj)
    {
        if (obj == null)
            Complete?.Invoke(this, null);
        else
            Take(obj);
        bCompleted = true;
    }

    protected override void OnStarted()
    {
        if (BundleID.Length == 0)
            Complete?.Invoke(this, null);
        else
            QdResourceManager.Instance.GameObjectInstantiate(BundleID, OnLoadComplete);
    }

    protected override void OnDestroyed()
    {
        if (!bCompleted)
            QdResourceManager.Instance.RemoveLoader(BundleID, OnLoadComplete);
    }

    private void Take(SceneObject obj)
    {
        handleObj = obj;
        if (OwnerName.Length > 0 || TriggerType >= 0)
            EngineUtils.SetEffectManagerParams(obj, OwnerName, TriggerType);
        if (Complete != null)
        {
            Complete(this, obj);
            return;
        }
        Place(obj);
        EngineUtils.ReplaceLayerInChildren(obj, ToLayer < 0 ? Host.Layer : ToLayer);
        LoadOK?.Invoke(this, obj);
        if (obj.Layer == Layers.ByName("UI"))
            SetParticleSize(obj);
        if (AutoDestroySelf)
            Destroy(this);
    }

    /// <summary>Attaches the object below this one, with its own position, rotation and scale.</summary>
    private void Place(SceneObject obj)
    {
        var managed = obj.GetComponentInChildren<ManagedObject>();
        var shape = (obj.Transform.LocalPosition, obj.Transform.LocalRotation, obj.Transform.LocalScale);
        if (managed != null)
        {
            managed.ManualEnable();
            shape = (managed.InitPos, managed.InitRotation, managed.InitScale);
        }
        obj.Transform.SetParent(Transform, keepWorld: false);
        obj.Transform.SetLocal(shape.Item1, shape.Item2, shape.Item3);
    }
}
