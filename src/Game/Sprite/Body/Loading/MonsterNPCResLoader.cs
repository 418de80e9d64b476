namespace Dawnmere.Game;

public delegate void OnLoadMonsterNPCComplete(MonsterNPCLoaderData data, SceneObject? body);

/// <summary>The body of a monster or a villager, and what it has in its hands.</summary>
public sealed class MonsterNPCLoaderData
{
    public SceneObject? parent;
    public string? resName;
    public GSpriteTypes spriteType;
    public float scale = 1;
    public int leftWeaponID = -1, leftShaderID = -1;
    public int rightWeaponID = -1, rightShaderID = -1;
    public int typeID = -1; // its row
    public int layer;
    public float BirthAnim;
    public bool hideEffect;
    public bool forceNew; // not one from the pool
    public bool isActive = true;
    public OnLoadMonsterNPCComplete? completeFinishCallback;
}

/// <summary>Brings a monster or a villager, complete with what it holds.</summary>
public sealed class MonsterNPCResLoader
{
    private const int Right = 0, Left = 1;

    private readonly MonsterNPCLoaderData mData;
    private readonly OnLoadMonsterNPCComplete? mOnComplete;
    private readonly string bundleID = "";
    private readonly string[] weapons = ["", ""];
    private readonly SceneObject?[] weaponObjs = [null, null];
    private int loadCount;

    /// <summary>Anybody else has no answer.</summary>
    public MonsterNPCResLoader(MonsterNPCLoaderData data, OnLoadMonsterNPCComplete? onComplete)
    {
        (mData, mOnComplete) = (data, onComplete);
        if (data.spriteType is not (GSpriteTypes.Monster or GSpriteTypes.NPC))
            return;
        if (string.IsNullOrEmpty(data.resName))
        {
            Complete();
            return;
        }
        // Light copies are listed under monsters, for villagers too.
        bundleID = QdResourceManager.GetBundleID(data.spriteType == GSpriteTypes.Monster ? "Monster"
            : "NPC", DownLoadUtils.GetResName("Monster", data.resName), UIModelType.UIHigh);
        QdResourceManager.Instance.GameObjectInstantiate(bundleID, OnModelLoadComplete, instanceType: data.forceNew ? InstanceType.ForceNew : InstanceType.Default);
    }

    public SceneObject? Model { get; private set; }

    public bool LoadComplete { get; private set; }

    /// <summary>Withdraws what has not come, and gives back what has.</summary>
    public void Stop()
    {
        if (LoadComplete)
            return;
        QdResourceManager.Instance.RemoveLoader(bundleID, OnModelLoadComplete);
        foreach (var id in weapons) QdResourceManager.Instance.RemoveLoader(id, OnWeaponLoadComplete);
        foreach (var weapon in weaponObjs) ManagedObject.RemoveObject(weapon);
        ManagedObject.RemoveObject(Model);
    }

    public void OnModelLoadComplete(string bundleID, SceneObject? body)
    {
        Model = body.OrNull();
        Model?.SetActive(mData.isActive);
        if (Model != null)
        {
            weapons[Right] = BundleOf(mData.rightWeaponID);
            weapons[Left] = BundleOf(mData.leftWeaponID);
        }
        loadCount = weapons.Count(static id => id.Length > 0);
        if (loadCount == 0)
        {
            Complete();
            return;
        }
        foreach (var id in weapons)
            if (id.Length > 0) QdResourceManager.Instance.GameObjectInstantiate(id, OnWeaponLoadComplete);
    }

    public void OnWeaponLoadComplete(string bundleID, SceneObject? weapon)
    {
        loadCount--;
        // Two alike come one after the other: the first is for the right hand.
        var hand = bundleID == weapons[Right] && (weaponObjs[Right] == null || weapons[Left] != bundleID) ? Right : bundleID == weapons[Left] ? Left : -1;
        if (hand < 0)
            OBDebug.Log("怪物NPC加载武器时出错 " + bundleID);
        else if (weapon.Exists())
            Hold(weapon, hand);
        if (loadCount == 0) Complete();
    }

    private void Hold(SceneObject weapon, int hand)
    {
        var (goods, shader) = hand == Right ? (mData.rightWeaponID, mData.rightShaderID) : (mData.leftWeaponID, mData.leftShaderID);
        weaponObjs[hand] = weapon;
        if (!mData.hideEffect)
        {
            if (shader > 0) EngineUtils.ReplaceMaterials(weapon, shader, isWeaponLoader: true);
            Global.AddSpecialGameObjects4Goods(weapon, goods, mData.layer, mData.scale, 0, null);
        }
        var place = hand == Right ? "youshou" : Global.GetCategoriyByGoodsID(goods) == (int)ItemCategories.WuQi_Dun ? "dun" : "zuoshou";
        if (EngineUtils.FindGameObjectByName(Model, place) is not { } point)
        {
            ManagedObject.RemoveObject(weapon);
            return;
        }
        if (hand == Right && point.Transform.ChildCount > 0) ManagedObject.RemoveObject(point.Transform.GetChild(0).Host);
        EngineUtils.AddChild(point, weapon, takeOldTransform: true);
    }

    private void Complete()
    {
        LoadComplete = true;
        mOnComplete?.Invoke(mData, Model);
    }

    private static string BundleOf(int goodsID) =>
        goodsID > 0 && Global.GetGoods3DResNameByID(goodsID) is { Length: > 0 } model ? QdResourceManager.GetBundleID("Equip", model) : "";
}
