namespace Dawnmere.Game;

/// <summary>Whose character is shown.</summary>
public enum ModelType
{
    None = 0,
    Leader = 1,
    Other = 2,
    MyHero = 3,
    OtherHero = 4,
}

public delegate void OnLoadRoleComplete(RoleLoaderData data, SceneObject? body);

/// <summary>Equipment and properties of a character. The loader uses them to choose the body; the rest is for the caller.</summary>
public sealed class RoleLoaderData
{
    public SceneObject? parent;
    public List<GoodsData>? goodsDataList, petDataList;
    public WingData? wingData;
    public ShieldData? MyShieldData;
    public Dictionary<int, RoleEquipData>? RoleEquipDir; // forge level of each equipment part
    public string skeletonName = "";
    public float scale = 1;
    public int occupation, roleSex;
    public string roleName = ""; // determines the hair
    public int layer = -1;
    public int fashionWingGoodsID;
    public bool hideEffect;
    public OnLoadRoleComplete? CallBack;
    public ModelType modelType;
    public GoodsData? horseGoodsData;
    public UIScenePivot m_Pivot = UIScenePivot.Center;
    public object? Tag;
    public UIModelType UIModelType;
    public PlayRoleActionsType PlayRoleActionsType;
    public Dictionary<int, byte>? TaoZhuangIDs;
    public List<Dictionary<int, byte>>? TaoZhuangIDList;
    public WeaponLoadData? WeaponLoadData;

    /// <summary>Whether the character is transformed into a monster.</summary>
    public bool IsChangeBody;
    public int ChangeBodyID;

    /// <summary>Whether the character wears an outfit for transformations. Then this outfit is shown, and not the monster.</summary>
    public bool IsFshion, isHaveFashionBianShenCloth;
}

/// <summary>Loads the body of a character. Its armour or its outfit decides which one.</summary>
public sealed partial class RoleResLoader : PartLoader
{
    private const int StarterSuitCount = 6;

    private readonly RoleLoaderData _data;
    private readonly OnLoadRoleComplete? _onComplete;

    public RoleResLoader(RoleLoaderData data, OnLoadRoleComplete? onComplete)
    {
        _data = data;
        _onComplete = onComplete;
        bodydata = ChooseBody();
        var row = bodydata == null ? null : ConfigGoods.GetGoodsXmlNodeByID(bodydata.GoodsID);
        if (row is { Categoriy: (int)ItemCategories.ShiZhuang_Cloth or (int)ItemCategories.KaiJia, CloakResName.Length: > 0 })
            data.wingData ??= new WingData { WingResouce = row.CloakResName };
        if (data is { IsChangeBody: true, IsFshion: false, isHaveFashionBianShenCloth: false }
            && ConfigMonsters.GetMonster3DResNameByID(data.ChangeBodyID) is { Length: > 0 } monster)
            Load("Monster", monster, data.UIModelType, CacheType.CacheLongRelease);
        else if ((row == null ? "" : ModelOf(row, data.roleSex)) is { Length: > 0 } clothes || TryFindStarterClothes(out clothes))
            Load("Equip", clothes, data.UIModelType, CacheType.CacheLongRelease);
    }

    /// <summary>The item that decides how the body looks.</summary>
    public GoodsData? bodydata { get; }

    /// <summary>Returns the model of an item for a sex, if there are two.</summary>
    public static string ModelOf(GoodVO row, int sex) =>
        row.ResNameList is { Length: > 1 } forms && (uint)sex < forms.Length ? forms[sex] : row.ResName;

    protected override void Finish(SceneObject? body)
    {
        // The body may have been shown in a panel before, with other animations.
        EngineObject.Destroy(body.OrNull()?.GetComponent<PlayRoleActions>());
        if (body != null && _data.IsChangeBody)
            SetEffectsVisible(body, _data.modelType is ModelType.Leader or ModelType.MyHero);
        // An item that causes an error must not leave the character without a body.
        else if (body != null)
            UI.SafeInvoke.Run(() => Dress(body));
        _onComplete?.Invoke(_data, body);
    }

    private void Dress(SceneObject body)
    {
        // All bodies of one sex use the same animations.
        if (body.GetComponentInChildren<Animator>() is { } animator
            && SkeletonManaged.GetAnimatorController(_data.occupation, _data.roleSex) is { } clips)
            animator.Controller = clips;
        body.GetComponent<ManagedObject>()?.SaveMaterial(body);
        Gear.Apply(body, _data.goodsDataList);
        Hair.Apply(body, _data.roleName);
        if (!_data.hideEffect && bodydata != null)
            ApplyForgeLook(body, UIGlobal.GetRoleEquipDataByEquipType(bodydata, _data.RoleEquipDir) is { } part
                ? Global.GetGoodsShaderIDsByID(bodydata.GoodsID, part.byForge_lv) : -1, "_ViewDirTex1");
    }

    /// <summary>Returns the first outfit that is worn, else the last armour.</summary>
    private GoodsData? ChooseBody()
    {
        GoodsData? chosen = null;
        foreach (var goods in _data.goodsDataList ?? [])
        {
            if (goods is not { Using: > 0 })
                continue;
            switch ((ItemCategories)Global.GetGoodsCatetoriy(goods.GoodsID))
            {
                case ItemCategories.ShiZhuang_Cloth:
                    return goods;
                case ItemCategories.ShiZhuang_BianShen_Cloth:
                    _data.isHaveFashionBianShenCloth = true;
                    return goods;
                case ItemCategories.KaiJia:
                    chosen = goods;
                    break;
            }
        }
        return chosen;
    }

    /// <summary>Finds the clothes of new players, for a character without equipment. Returns false if they are not configured
    /// correctly.</summary>
    private bool TryFindStarterClothes(out string clothes)
    {
        clothes = SkeletonManaged.GetNudeBodyName(_data.occupation, _data.roleSex);
        if (ConfigSystemParam.GetSystemParamIntByName("CreatPlayerSuit") != 1)
            return true;
        if (ConfigSystemParam.GetSystemParamIntArrayByName("CreatPlayerSuitTypes") is not { Length: >= StarterSuitCount } suits)
        {
            OBDebug.LogError("模型参数配置错误，策划：CreatPlayerSuitTypes");
            return false;
        }
        var first = _data.occupation is 1 or 2 ? _data.occupation * 2 : 0;
        clothes = Global.GetGoods3DResNameByID(suits[first + (_data.roleSex == 0 ? 0 : 1)]);
        return true;
    }

    /// <summary>Shows or hides the effects of a transformed body. For other players they are hidden.</summary>
    private static void SetEffectsVisible(SceneObject body, bool shown)
    {
        foreach (var renderer in body.GetComponentsInChildren<Renderer>())
            if (renderer is not SkinnedMeshRenderer) renderer.Enabled = shown;
    }
}
