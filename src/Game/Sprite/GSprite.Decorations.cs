using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What hangs on it for longer: the light of whole sets of equipment, a soul artifact, and the burst of a new level.</remarks>
public partial class GSprite
{
    private const int LevelUp = 72, MasterHorcruxID = 57;
    private const float HorcruxHeight = 1.2f;

    /// <summary>Other players who show a soul artifact now.</summary>
    public static int HunQiCount;

    // By the number of the effect; null while it loads.
    private readonly Dictionary<int, (FxResLoader? Loader, ManagedObject? Effect)> mTaoZhuangDecos = [];

    private FxResLoader? mUpLevelFxLoader;
    private ManagedObject? mUpLevelFxObj;
    public string oldMasterHorcruxAssetName { get; private set; } = "";
    private ChildResLoader? _horcrux;

    /// <summary>Shows what the role's record says.</summary>
    public void UpdateTaoZhuangEffects()
    {
        if ((RoleID == Global.Data.RoleID ? Global.Data.roleData : Global.FindRoleDataByID(RoleID))?.TaoZhuangIDs is not { Count: > 0 } sets)
        {
            RemoveAllTaoZhuangEffects();
            return;
        }
        foreach (var (code, flag) in sets)
        {
            if (ConfigDecoration.GetDecorationVOByCode(code) is not { } row)
                continue;
            var belonging = row.AddDecos is [> 0 and var first, ..] ? ConfigDecoration.GetDecorationVOByCode(first) : null;
            foreach (var effect in (DecorationVO?[])[row, belonging])
                if (effect == null) continue;
                else if (flag == 1) LoadTaoZhuangDeco(effect);
                else RemoveTaoZhuangEffect(effect.Code);
        }
    }

    public void RemoveAllTaoZhuangEffects()
    {
        foreach (var code in mTaoZhuangDecos.Keys.ToArray()) RemoveTaoZhuangEffect(code);
    }

    public void LoadTaoZhuangDeco(DecorationVO row)
    {
        if (row.ResName.Length == 0 || mTaoZhuangDecos.ContainsKey(row.Code))
            return;
        var parent = row.HangPos == Following ? CurrTrans : row.HangPos == OnAPart ? EngineUtils.FindChildInHierarchy(BodyObject.OrNull()?.Transform, row.DecoPart) : null;
        if (parent == null)
        {
            if (row.HangPos == OnAPart && BodyObject.Exists()) OBDebug.LogError("没有挂载点：" + row.DecoPart);
            return;
        }
        mTaoZhuangDecos[row.Code] = default;
        var loader = new FxResLoader(new FxResLoaderData { assetName = row.ResName, isLimited = row.Limit && !IsLeader, magicID = row.Code, parent = parent }, OnTaoZhuangEffectLoadComplete);
        if (!loader.Stopped) mTaoZhuangDecos[row.Code] = (loader, null);
    }

    /// <summary>Shows the soul artifact that the role carries, as long as not too many others show theirs.</summary>
    public void UpdateRoleHorcruxObj()
    {
        if (!IsPlayer || !IsLeader && oldMasterHorcruxAssetName.Length == 0 && HunQiCount >= ConfigSystemParam.GetSystemParamIntByName("HunQi_XianShi"))
            return;
        ResetHorcrux();
        var goods = RoleRecord?.RoleCommonUseIntPamams.GetValueOrDefault(MasterHorcruxID) ?? 0;
        if (goods < 1 || ConfigGoods.GetGoodsXmlNodeByID(goods) is not { ResName.Length: > 0 } row || ConfigHunQiInfoVO.GetHunQiInfoByID(row.ID) is not { } artifact)
            return;
        oldMasterHorcruxAssetName = row.ResName;
        if (!IsLeader) HunQiCount++;
        _horcrux = EngineUtils.LoadChildRes(row.ResName, QdResourceManager.GetBundleID("UIModel", row.ResName), The3DGameObject, new Vector3(artifact.initPos, HorcruxHeight, 0),
            CacheType.CacheAutoRelease, artifact.initScale, -1, OnRoleHorcruxObjLoadComplete, isSetLocalPos: true);
    }

    /// <summary>Puts the soul artifact away.</summary>
    public void ResetHorcrux()
    {
        if (oldMasterHorcruxAssetName.Length == 0)
            return;
        _horcrux?.Stop();
        RemoveChild(oldMasterHorcruxAssetName);
        (_horcrux, oldMasterHorcruxAssetName) = (null, "");
        if (!IsLeader) HunQiCount--;
    }

    /// <summary>A new level.</summary>
    public void AddUpLevelEffect()
    {
        StopUpLevelEffect();
        if (ConfigDecoration.GetDecorationVOByCode(LevelUp) is not { ResName.Length: > 0 } row)
        {
            OBDebug.LogError("没有配置升级特效的资源");
            return;
        }
        var loader = new FxResLoader(new FxResLoaderData { assetName = row.ResName, parent = CurrTrans, isLeader = IsLeader }, OnUpLevelEffectLoaded);
        mUpLevelFxLoader = loader.Stopped ? null : loader;
    }

    private void StopUpLevelEffect()
    {
        mUpLevelFxLoader?.Stop();
        var shown = mUpLevelFxObj.OrNull();
        (mUpLevelFxLoader, mUpLevelFxObj) = (null, null);
        shown?.Release();
    }

    private void OnUpLevelEffectLoaded(FxResLoaderData data, SceneObject? effect)
    {
        mUpLevelFxLoader = null;
        if (effect == null)
            return;
        if (mDestroyed)
        {
            ManagedObject.RemoveObject(effect);
            return;
        }
        var shown = effect.GetComponent<ManagedObject>();
        mUpLevelFxObj = shown;
        if (effect.GetComponent<FxPlayController>() is { } player)
            player.onEnd += (_, _) =>
            {
                if (mUpLevelFxObj == shown) mUpLevelFxObj = null;
            };
    }

    private void RemoveTaoZhuangEffect(int code)
    {
        if (!mTaoZhuangDecos.Remove(code, out var shown))
            return;
        shown.Loader?.Stop();
        shown.Effect.OrNull()?.Release();
    }

    public void OnTaoZhuangEffectLoadComplete(FxResLoaderData data, SceneObject? effect)
    {
        if (effect == null || mDestroyed || !mTaoZhuangDecos.ContainsKey(data.magicID)) ManagedObject.RemoveObject(effect);
        else mTaoZhuangDecos[data.magicID] = (null, effect.GetComponent<ManagedObject>());
    }

    public void OnRoleHorcruxObjLoadComplete(ChildResLoaderData data, SceneObject? model)
    {
        if (model == null)
            return;
        if (mDestroyed || data.assetName != oldMasterHorcruxAssetName)
        {
            ManagedObject.RemoveObject(model);
            return;
        }
        EngineUtils.SetActive(EngineUtils.FindGameObjectByName(model, "effect"), false);
        model.Transform.LocalScale = new Vector3(data.scale);
        if (model.GetComponent<TweenPosition>() is { } floating) floating.Enabled = false;
        AddChild(data.assetName, model);
    }
}
