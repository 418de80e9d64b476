using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What hangs on it for longer: the light of whole sets of equipment, a soul artifact, and the burst of a new level.</remarks>
public partial class GSprite
{
    private const int LevelUp = 72, MasterHorcruxID = 57;
    private const float HorcruxHeight = 1.2f;

    /// <summary>Other players who show a soul artifact now.</summary>
    public static int HunQiCount;

    /// <summary>The effects of the sets that it wears.</summary>
    private HashSet<int> _sets = [];

    public string oldMasterHorcruxAssetName { get; private set; } = "";
    private ChildResLoader? _horcrux;

    /// <summary>Shows what the role's record says.</summary>
    public void UpdateTaoZhuangEffects()
    {
        if (_sets.Count == 0 && Record?.TaoZhuangIDs is not { Count: > 0 })
            return;
        HashSet<int> worn = [];
        foreach (var (code, flag) in Record?.TaoZhuangIDs ?? [])
        {
            if (flag != 1 || ConfigDecoration.GetDecorationVOByCode(code) is not { } row)
                continue;
            worn.Add(code);
            if (row.AddDecos is [> 0 and var belonging, ..]) worn.Add(belonging);
        }
        foreach (var code in _sets)
            if (!worn.Contains(code)) StatusEffects.End(code);
        _sets = worn;
        foreach (var code in worn) StatusEffects.Show(code, StatusEffects.Always);
    }

    /// <summary>Shows the soul artifact that the role carries, as long as not too many others show theirs.</summary>
    public void UpdateRoleHorcruxObj()
    {
        if (!IsPlayer || !IsLeader && oldMasterHorcruxAssetName.Length == 0 && HunQiCount >= ConfigSystemParam.GetSystemParamIntByName("HunQi_XianShi"))
            return;
        var row = ConfigGoods.GetGoodsXmlNodeByID(Record?.RoleCommonUseIntPamams.GetValueOrDefault(MasterHorcruxID) ?? 0);
        // A new body leaves it where it floats.
        if (row?.ResName == oldMasterHorcruxAssetName && _childGameObjects.ContainsKey(oldMasterHorcruxAssetName))
            return;
        ResetHorcrux();
        if (row is not { ResName.Length: > 0 } || ConfigHunQiInfoVO.GetHunQiInfoByID(row.ID) is not { } artifact)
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
        _horcrux = null;
        oldMasterHorcruxAssetName = "";
        if (!IsLeader) HunQiCount--;
    }

    /// <summary>A new level.</summary>
    public void AddUpLevelEffect()
    {
        if (WishFor(LevelUp, onRoot: true) is { } wish) StatusEffects.Flash(LevelUp, wish);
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
        // Where its owner is left out of the picture, all of it is.
        EngineUtils.ReplaceLayerInChildren(model, model.Layer);
        model.Transform.LocalScale = new Vector3(data.scale);
        if (model.GetComponent<TweenPosition>() is { } floating) floating.Enabled = false;
        AddChild(data.assetName, model);
    }
}
