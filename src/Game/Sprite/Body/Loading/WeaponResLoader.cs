namespace Dawnmere.Game;

public delegate void OnWeaponLoadComplete(WeaponLoadData data, List<SceneObject?>? weapons);

/// <summary>Everything that somebody holds.</summary>
public sealed class WeaponLoadData
{
    public SceneObject? parent;
    public List<GoodsData>? dataList;
    public List<string>? hangPointList; // for each of them its place on the body
    public Dictionary<int, RoleEquipData>? roleEquipData;
    public int occupation, roleSex;
    public float scale = 1;
    public bool HideGameEffect;
    public OnLoadChildResComplete? EffectCallBack;
    public SceneObject? WeapEffect;
    public PlayRoleActionsType BianShenShenQi;
    public List<SceneObject?>? WeaponObjs;
    public Modal3DShow? mModal3DShow;
    public UIModelType UIModelType;
}

/// <summary>Brings weapons, all together when the last is there.</summary>
public sealed partial class WeaponResLoader
{
    private readonly WeaponLoadData mData;
    private readonly OnWeaponLoadComplete? mOnComplete;
    private readonly List<string> bundleIDs = [];
    private readonly List<SceneObject?> weapons = [];

    public WeaponResLoader(WeaponLoadData data, OnWeaponLoadComplete? onComplete)
    {
        (mData, mOnComplete) = (data, onComplete);
        if (!data.parent.Exists() || data.dataList == null)
            return;
        foreach (var goods in data.dataList)
        {
            var model = goods.Using < 1 ? null : ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID);
            bundleIDs.Add(model is { ResName.Length: > 0 } ? QdResourceManager.GetBundleID("Equip", RoleResLoader.ModelOf(model, data.roleSex), data.UIModelType) : "");
            weapons.Add(null);
        }
        LoadCount = bundleIDs.Count(static id => id.Length > 0);
        foreach (var id in bundleIDs.ToArray())
            if (id.Length > 0) QdResourceManager.Instance.GameObjectInstantiate(id, OnLoadComplete);
    }

    /// <summary>How many have not come yet.</summary>
    public int LoadCount { get; private set; }

    public bool loadComplete { get; private set; }

    /// <summary>Withdraws what has not come, and gives back what has.</summary>
    public void Stop()
    {
        if (loadComplete)
            return;
        loadComplete = true;
        foreach (var id in bundleIDs)
            if (id.Length > 0) QdResourceManager.Instance.RemoveLoader(id, OnLoadComplete);
        foreach (var weapon in weapons) ManagedObject.RemoveObject(weapon);
    }

    public void OnLoadComplete(string bundleID, SceneObject? weapon)
    {
        if (loadComplete)
        {
            ManagedObject.RemoveObject(weapon);
            return;
        }
        if (!weapon.Exists())
        {
            Stop();
            mOnComplete?.Invoke(mData, null);
            return;
        }
        LoadCount--;
        weapon.SetActive(true);
        var slot = bundleIDs.FindIndex(bundleID.Equals);
        while (slot >= 0 && weapons[slot] != null) slot = bundleIDs.FindIndex(slot + 1, bundleID.Equals);
        if (slot >= 0) weapons[slot] = weapon;
        if (!mData.parent.Exists())
        {
            Stop();
            return;
        }
        if (slot >= 0 && !mData.HideGameEffect) Decorate(weapon, mData.dataList![slot]);
        if (LoadCount != 0)
        {
            // It lies nowhere yet, and a light would follow it from there.
            weapon.SetActive(false);
            return;
        }
        loadComplete = true;
        foreach (var one in weapons) one.OrNull()?.SetActive(true);
        mOnComplete?.Invoke(mData, weapons);
    }

    static partial void Outline(SceneObject weapon, int level);

    private void Decorate(SceneObject weapon, GoodsData goods)
    {
        var level = UIGlobal.GetRoleEquipDataByEquipType(goods, mData.roleEquipData)?.byForge_lv ?? 0;
        EngineUtils.ReplaceMaterials(weapon, Global.GetGoodsShaderIDsByID(goods.GoodsID, level), isWeaponLoader: true);
        Global.AddSpecialGameObjects4Goods(weapon, goods.GoodsID, mData.parent!.Layer, mData.scale, level, mData.EffectCallBack);
        Outline(weapon, level);
        mData.WeapEffect = EngineUtils.FindGameObjectByName(weapon, "guang");
    }
}
