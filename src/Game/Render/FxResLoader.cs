namespace Dawnmere.Game;

/// <summary>Loads an effect and puts it into its place. The first answer may come before the constructor returns.</summary>
public sealed class FxResLoader
{
    /// <summary>Steps show whatever the settings say.</summary>
    private const string FootstepPrefix = "ZuJi_";

    /// <summary>Effects that play now and count towards the limit.</summary>
    public static int PlayerMagicCount;

    /// <summary>What it asks for; empty when it was refused.</summary>
    public readonly string bundleID = "";

    private readonly FxResLoaderData _data;
    private readonly OnLoadFxResComplete? _completed;

    /// <summary>On whom it is to hang. When he has gone, his body and what it stood on serve the next one.</summary>
    private readonly IObject? _owner;

    /// <summary>With too many effects playing a limited one is refused: nothing comes.</summary>
    public FxResLoader(FxResLoaderData data, OnLoadFxResComplete? completeCallback)
    {
        (_data, _completed, _owner) = (data, completeCallback, FindOwner(data.parent));
        if (data.isLimited && PlayerMagicCount >= QdQualityManager.MaxSkillEffectCount)
            return;
        bundleID = QdResourceManager.GetBundleID(data.BundleFile, data.assetName);
        QdResourceManager.Instance.GameObjectInstantiate(bundleID, OnLoadComplete);
    }

    /// <summary>It has come, or nobody wants it any more.</summary>
    public bool Stopped { get; set; }

    /// <summary>Withdraws the request. What has come already is its owner's to release.</summary>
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
            OBDebug.LogError("资源加载出错没有添加管理脚本 资源名为 " + _data.assetName);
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

    private static IObject? FindOwner(Transform? place) => place.OrNull()?.Host.GetComponentInParent<OwnerTypeManager>()?.OwnerObject;

    private void AttachEffect(SceneObject effect, ManagedObject managed)
    {
        managed.fxCtl ??= effect.AddComponent(new FxPlayController { manager = managed });
        if (_data.isLeader || bundleID.Contains(FootstepPrefix, StringComparison.Ordinal))
            managed.fxCtl.isLeaderParticleSystem(true);
        managed.fxCtl.isLimitedEffect = _data.isLimited;
        if (_data.isLimited)
            PlayerMagicCount++;
        // A machine that is too slow does without what the skills of others scatter. Shadows, rings and warnings are particles, too.
        if (_data.isLimited && !managed.fxCtl.isLeader && !QdQualityManager.ParticleEnabled)
            managed.fxCtl.DisableWeaponParticle();
        if (_data.parent.Exists())
            effect.Transform.SetParent(_data.parent, keepWorld: false);
        (effect.Transform.LocalPosition, effect.Transform.LocalRotation) = (_data.localPosition, _data.localRotation);
    }
}
