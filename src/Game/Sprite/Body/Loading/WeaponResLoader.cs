namespace Dawnmere.Game;

public delegate void OnWeaponLoadComplete(WeaponLoadData data, List<SceneObject?>? weapons);

/// <summary>The weapons of a character.</summary>
public sealed class WeaponLoadData
{
    public SceneObject? parent;
    public List<GoodsData>? dataList;
    public List<string>? hangPointList; // place on the body for each weapon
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

/// <summary>Loads the weapons of a character, and passes them to the caller when all are loaded.</summary>
public sealed partial class WeaponResLoader
{
    private readonly WeaponLoadData _data;
    private readonly OnWeaponLoadComplete? _onComplete;
    private readonly List<string> _bundleIDs = [];
    private readonly List<SceneObject?> _weapons = [];

    public WeaponResLoader(WeaponLoadData data, OnWeaponLoadComplete? onComplete)
    {
        _data = data;
        _onComplete = onComplete;
        if (!data.parent.Exists() || data.dataList == null)
            return;
        foreach (var goods in data.dataList)
        {
            var model = goods.Using < 1 ? null : ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID);
            _bundleIDs.Add(model is { ResName.Length: > 0 }
                ? QdResourceManager.GetBundleID("Equip", RoleResLoader.ModelOf(model, data.roleSex), data.UIModelType) : "");
            _weapons.Add(null);
        }
        LoadCount = _bundleIDs.Count(static id => id.Length > 0);
        foreach (var id in _bundleIDs.ToArray())
            if (id.Length > 0) QdResourceManager.Instance.GameObjectInstantiate(id, OnLoadComplete);
    }

    /// <summary>Number of weapons that are not loaded yet.</summary>
    public int LoadCount { get; private set; }

    public bool loadComplete { get; private set; }

    /// <summary>Cancels the requests, and releases what was already loaded.</summary>
    public void Stop()
    {
        if (loadComplete)
            return;
        loadComplete = true;
        foreach (var id in _bundleIDs)
            if (id.Length > 0) QdResourceManager.Instance.RemoveLoader(id, OnLoadComplete);
        foreach (var weapon in _weapons) ManagedObject.RemoveObject(weapon);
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
            _onComplete?.Invoke(_data, null);
            return;
        }
        LoadCount--;
        weapon.SetActive(true);
        var slot = _bundleIDs.FindIndex(bundleID.Equals);
        while (slot >= 0 && _weapons[slot] != null) slot = _bundleIDs.FindIndex(slot + 1, bundleID.Equals);
        if (slot >= 0) _weapons[slot] = weapon;
        if (!_data.parent.Exists())
        {
            Stop();
            return;
        }
        if (slot >= 0 && !_data.HideGameEffect) Decorate(weapon, _data.dataList![slot]);
        if (LoadCount != 0)
        {
            // Hide the weapon until it is attached, or its trail would begin at the wrong place.
            weapon.SetActive(false);
            return;
        }
        loadComplete = true;
        foreach (var one in _weapons) one.OrNull()?.SetActive(true);
        _onComplete?.Invoke(_data, _weapons);
    }

    static partial void Outline(SceneObject weapon, int level);

    private void Decorate(SceneObject weapon, GoodsData goods)
    {
        var level = UIGlobal.GetRoleEquipDataByEquipType(goods, _data.roleEquipData)?.byForge_lv ?? 0;
        EngineUtils.ReplaceMaterials(weapon, Global.GetGoodsShaderIDsByID(goods.GoodsID, level), isWeaponLoader: true);
        Global.AddSpecialGameObjects4Goods(weapon, goods.GoodsID, _data.parent!.Layer, _data.scale, level, _data.EffectCallBack);
        Outline(weapon, level);
        _data.WeapEffect = EngineUtils.FindGameObjectByName(weapon, "guang");
    }
}
