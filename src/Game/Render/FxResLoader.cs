namespace Dawnmere.Game;

/// <summary>Loads an effect and attaches it to its parent. The callback may be called before the constructor returns.</summary>
public sealed class FxResLoader
{
    /// <summary>Name prefix of footstep effects. They are visible regardless of the quality settings.</summary>
    private const string FootstepPrefix = "ZuJi_";

    /// <summary>Number of running effects that count towards the limit.</summary>
    public static int PlayerMagicCount;

    /// <summary>The requested bundle, or "" if the effect was refused.</summary>
    public readonly string bundleID = "";

    private readonly FxResLoaderData _data;
    private readonly OnLoadFxResComplete? _completed;

    /// <summary>The character that the effect is attached to. If he is gone when the effect is loaded, his pooled model may belong to
    /// another character.</summary>
    private readonly IObject? _owner;

    /// <summary>Starts loading, unless the effect is limited and too many are running. Then the callback is never called.</summary>
    public FxResLoader(FxResLoaderData data, OnLoadFxResComplete? completeCallback)
    {
        (_data, _completed, _owner) = (data, completeCallback, FindOwner(data.parent));
        if (data.isLimited && PlayerMagicCount >= QdQualityManager.MaxSkillEffectCount)
            return;
        bundleID = QdResourceManager.GetBundleID(data.BundleFile, data.assetName);
        QdResourceManager.Instance.GameObjectInstantiate(bundleID, OnLoadComplete);
    }

    /// <summary>Whether loading has finished or was cancelled.</summary>
    public bool Stopped { get; set; }

    /// <summary>Cancels loading. An effect that is already loaded has to be released by its owner.</summary>
    public void Stop()
    {
        Stopped = true;
        QdResourceManager.Instance.RemoveLoader(bundleID, OnLoadComplete);
    }

    public void OnLoadComplete(string bundleID, SceneObject? go)
    {
        Stopped = true;
        if (go.Exists() && go.GetComponent<ManagedObject>() is not { } managed)
        {
            OBDebug.LogError($"Effect {_data.assetName} cannot be used: it has no ManagedObject");
            EngineObject.Destroy(go);
            go = null;
        }
        else if (_owner != null && FindOwner(_data.parent) != _owner)
        {
            ManagedObject.RemoveObject(go);
            go = null;
        }
        else if (go.Exists())
            AttachEffect(go, go.GetComponent<ManagedObject>()!);
        _completed?.Invoke(_data, go.OrNull());
    }

    private static IObject? FindOwner(Transform? transform) =>
        transform.OrNull()?.Host.GetComponentInParent<OwnerTypeManager>()?.OwnerObject;

    private void AttachEffect(SceneObject effect, ManagedObject managed)
    {
        managed.fxCtl ??= effect.AddComponent(new FxPlayController { manager = managed });
        if (_data.isLeader || bundleID.Contains(FootstepPrefix, StringComparison.Ordinal))
            managed.fxCtl.isLeaderParticleSystem(true);
        managed.fxCtl.isLimitedEffect = _data.isLimited;
        if (_data.isLimited)
            PlayerMagicCount++;
        // At low quality, skills of other players have no particles. Shadows, rings and telegraphs are particles as well, so only limited
        // effects are reduced.
        if (_data.isLimited && !managed.fxCtl.isLeader && !QdQualityManager.ParticleEnabled)
            managed.fxCtl.DisableWeaponParticle();
        if (_data.parent.Exists())
            effect.Transform.SetParent(_data.parent, keepWorld: false);
        (effect.Transform.LocalPosition, effect.Transform.LocalRotation) = (_data.localPosition, _data.localRotation);
    }
}
