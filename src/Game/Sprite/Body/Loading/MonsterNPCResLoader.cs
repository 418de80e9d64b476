/*
 * Loads the body of a monster or NPC first and its hand weapons after it, then reports through the
 * callback given to the constructor. The arrival of the body decides which weapon bundles are
 * requested, and each weapon that arrives is attached to a point on that body. _loadCount holds
 * the weapons still awaited, and loading completes when it reaches zero. Until then Stop cancels
 * and releases; afterwards it does nothing, and the body is left to the receiver of the callback.
 */
namespace Dawnmere.Game;

public delegate void OnLoadMonsterNPCComplete(MonsterNPCLoaderData data, SceneObject? body);

/// <summary>The model of a monster or NPC, and the weapons in its hands.</summary>
public sealed class MonsterNPCLoaderData
{
    public SceneObject? parent;
    public string? resName;
    public GSpriteTypes spriteType;
    public float scale = 1;
    public int leftWeaponID = -1, leftShaderID = -1;
    public int rightWeaponID = -1, rightShaderID = -1;
    public int typeID = -1; // row in the monster or NPC table
    public int layer;
    public float BirthAnim;
    public bool hideEffect;
    public bool forceNew; // creates a new object instead of one from the pool
    public bool isActive = true;
    public OnLoadMonsterNPCComplete? completeFinishCallback;
}

/// <summary>Loads a monster or NPC together with its weapons.</summary>
public sealed class MonsterNPCResLoader
{
    private const int Right = 0, Left = 1;

    private readonly MonsterNPCLoaderData _data;
    private readonly OnLoadMonsterNPCComplete? _onComplete;
    private readonly string _bundleID = "";
    /// <summary>
    /// Indexed by Right and Left. An empty string means that nothing is requested or counted for
    /// that hand.
    /// </summary>
    private readonly string[] _weapons = ["", ""];
    private readonly SceneObject?[] _weaponObjs = [null, null];
    private int _loadCount;

    /// <summary>Starts loading. The callback is called only for monsters and NPCs.</summary>
    public MonsterNPCResLoader(MonsterNPCLoaderData data, OnLoadMonsterNPCComplete? onComplete)
    {
        _data = data;
        _onComplete = onComplete;
        if (data.spriteType is not (GSpriteTypes.Monster or GSpriteTypes.NPC))
            return;
        // Without a model name the callback runs inside this constructor with a null body, before
        // the caller holds the new loader.
        if (string.IsNullOrEmpty(data.resName))
        {
            Complete();
            return;
        }
        // The same rule decides for monsters and NPCs whether a low-detail model is used.
        _bundleID = QdResourceManager.GetBundleID(data.spriteType == GSpriteTypes.Monster ? "Monster"
            : "NPC", DownLoadUtils.GetResName("Monster", data.resName), UIModelType.UIHigh);
        QdResourceManager.Instance.GameObjectInstantiate(_bundleID, OnModelLoadComplete, instanceType: data.forceNew
            ? InstanceType.ForceNew : InstanceType.Default);
    }

    public SceneObject? Model { get; private set; }

    public bool LoadComplete { get; private set; }

    /// <summary>Cancels the requests, and releases what was already loaded.</summary>
    public void Stop()
    {
        if (LoadComplete)
            return;
        QdResourceManager.Instance.RemoveLoader(_bundleID, OnModelLoadComplete);
        foreach (var id in _weapons) QdResourceManager.Instance.RemoveLoader(id, OnWeaponLoadComplete);
        foreach (var weapon in _weaponObjs) ManagedObject.RemoveObject(weapon);
        ManagedObject.RemoveObject(Model);
    }

    public void OnModelLoadComplete(string bundleID, SceneObject? body)
    {
        Model = body.OrNull();
        Model?.SetActive(_data.isActive);
        if (Model != null)
        {
            _weapons[Right] = BundleOf(_data.rightWeaponID);
            _weapons[Left] = BundleOf(_data.leftWeaponID);
        }
        // The count must be final before the first request, because a request may call back at
        // once. With two weapons it goes 2, 1, 0; counting inside the loop could reach 0 after the
        // first and complete too early.
        _loadCount = _weapons.Count(static id => id.Length > 0);
        if (_loadCount == 0)
        {
            Complete();
            return;
        }
        foreach (var id in _weapons)
            if (id.Length > 0) QdResourceManager.Instance.GameObjectInstantiate(id, OnWeaponLoadComplete);
    }

    public void OnWeaponLoadComplete(string bundleID, SceneObject? weapon)
    {
        // A weapon that failed to load counts down too, otherwise the callback would not come.
        _loadCount--;
        // If both weapons are the same, the first one goes into the right hand.
        var hand = bundleID == _weapons[Right] && (_weaponObjs[Right] == null || _weapons[Left] != bundleID) ? Right
            : bundleID == _weapons[Left] ? Left : -1;
        if (hand < 0)
            OBDebug.Log("怪物NPC加载武器时出错 " + bundleID);
        else if (weapon.Exists())
            AttachWeapon(weapon, hand);
        if (_loadCount == 0) Complete();
    }

    private void AttachWeapon(SceneObject weapon, int hand)
    {
        var (goods, shader) = hand == Right ? (_data.rightWeaponID, _data.rightShaderID) : (_data.leftWeaponID, _data.leftShaderID);
        // Stored before attaching, so that Stop can release it, and so that a second weapon from
        // the same bundle finds the right hand taken and goes to the left.
        _weaponObjs[hand] = weapon;
        if (!_data.hideEffect)
        {
            if (shader > 0) EngineUtils.ReplaceMaterials(weapon, shader, isWeaponLoader: true);
            Global.AddSpecialGameObjects4Goods(weapon, goods, _data.layer, _data.scale, 0, null);
        }
        var place = hand == Right ? "youshou" : Global.GetCategoriyByGoodsID(goods) == (int)ItemCategories.WuQi_Dun ? "dun" : "zuoshou";
        if (EngineUtils.FindGameObjectByName(Model, place) is not { } point)
        {
            ManagedObject.RemoveObject(weapon);
            return;
        }
        // Runs before AddChild, so child 0 is an object that was already at the point and not the
        // new weapon.
        if (hand == Right && point.Transform.ChildCount > 0) ManagedObject.RemoveObject(point.Transform.GetChild(0).Host);
        EngineUtils.AddChild(point, weapon, takeOldTransform: true);
    }

    private void Complete()
    {
        // Set before the callback, so that a Stop called from within it leaves the delivered body
        // alone.
        LoadComplete = true;
        _onComplete?.Invoke(_data, Model);
    }

    /// <summary>
    /// Gives an empty string for IDs of 0 or less, such as the default -1, and for items without a
    /// model name.
    /// </summary>
    private static string BundleOf(int goodsID) =>
        goodsID > 0 && Global.GetGoods3DResNameByID(goodsID) is { Length: > 0 } model ? QdResourceManager.GetBundleID("Equip", model) : "";
}
