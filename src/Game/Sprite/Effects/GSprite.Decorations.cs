using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Effects of equipment sets, the soul artifact, and the effect of a new level.</remarks>
public partial class GSprite
{
    private const int LevelUp = 72, MasterHorcruxID = 57;
    private const float HorcruxHeight = 1.2f;

    /// <summary>Number of other players whose soul artifact is visible.</summary>
    public static int HunQiCount;

    /// <summary>Effects of the equipment sets that the character wears.</summary>
    private HashSet<int> _setEffects = [];

    public string oldMasterHorcruxAssetName { get; private set; } = "";
    private ChildResLoader? _horcrux;

    /// <summary>Updates the effects of the equipment sets.</summary>
    public void UpdateTaoZhuangEffects()
    {
        if (_setEffects.Count == 0 && Record?.TaoZhuangIDs is not { Count: > 0 })
            return;
        HashSet<int> worn = [];
        foreach (var (code, flag) in Record?.TaoZhuangIDs ?? [])
        {
            if (flag != 1 || ConfigDecoration.GetDecorationVOByCode(code) is not { } row)
                continue;
            worn.Add(code);
            if (row.AddDecos is [> 0 and var setID, ..]) worn.Add(setID);
        }
        foreach (var code in _setEffects)
            if (!worn.Contains(code)) StatusEffects.End(code);
        _setEffects = worn;
        foreach (var code in worn) StatusEffects.Show(code, StatusEffects.Endless);
    }

    /// <summary>Shows the soul artifact that the character carries, if not too many others are visible.</summary>
    public void UpdateRoleHorcruxObj()
    {
        if (!IsPlayer || !IsLeader && oldMasterHorcruxAssetName.Length == 0
            && HunQiCount >= ConfigSystemParam.GetSystemParamIntByName("HunQi_XianShi"))
            return;
        var row = ConfigGoods.GetGoodsXmlNodeByID(Record?.RoleCommonUseIntPamams.GetValueOrDefault(MasterHorcruxID) ?? 0);
        // The artifact does not change with the body.
        if (row?.ResName == oldMasterHorcruxAssetName && _childGameObjects.ContainsKey(oldMasterHorcruxAssetName))
            return;
        ResetHorcrux();
        if (row is not { ResName.Length: > 0 } || ConfigHunQiInfoVO.GetHunQiInfoByID(row.ID) is not { } artifact)
            return;
        oldMasterHorcruxAssetName = row.ResName;
        if (!IsLeader) HunQiCount++;
        _horcrux = EngineUtils.LoadChildRes(row.ResName, QdResourceManager.GetBundleID("UIModel", row.ResName), The3DGameObject,
            new Vector3(artifact.initPos, HorcruxHeight, 0),
            CacheType.CacheAutoRelease, artifact.initScale, -1, OnRoleHorcruxObjLoadComplete, isSetLocalPos: true);
    }

    /// <summary>Removes the soul artifact.</summary>
    public void ResetHorcrux()
    {
        if (oldMasterHorcruxAssetName.Length == 0)
            return;
        _horcrux?.Stop();
        RemoveChild(oldMasterHorcruxAssetName);
        _horcrux = null;
        oldMasterHorcruxAssetName = "";
        if (!IsLeader) HunQiCount--;
    }

    /// <summary>Shows the effect of a new level.</summary>
    public void AddUpLevelEffect()
    {
        if (CreateEffectRequest(LevelUp, onRoot: true) is { } request) StatusEffects.PlayOnce(LevelUp, request);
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
        // All parts get the layer of the owner, so that a camera leaves out either everything or nothing.
        EngineUtils.ReplaceLayerInChildren(model, model.Layer);
        model.Transform.LocalScale = new Vector3(data.scale);
        if (model.GetComponent<TweenPosition>() is { } floating) floating.Enabled = false;
        AddChild(data.assetName, model);
    }
}
