using System.Numerics;

namespace ZaVidaRideva.GameEngine.GoodsPack;

/// <summary>Loot on the ground: a model, a glow that shows the quality, and a name.</summary>
public partial class GGoodsPack : PlacedObject
{
    private const string RootTemplate = "Prefabs/GGoodsPackRoot/GoodsPack", EquipmentFolder = "Equip", OtherFolder = "Goods3d";
    private const int starEffectID = 44, DefaultHeight = 50, StarredNameText = 2408, UnknownPickUpType = 100, LastSeries = 10,
        FirstSeries = 9;

    /// <summary>Animation of loot that drops: duration in seconds, height in m, and the age in ms up to which it is played.</summary>
    private const float DropTime = 0.45f, DropHeight = 0.9f, FreshTime = 1500;

    /// <summary>Glow effects by quality: for equipment with its own model, and for everything else.</summary>
    private static readonly int[][] QualityEffectIDs = [[32, 33, 34, 35, 42, 42, 38, 38], [32, 39, 36, 37, 42, 42, 38, 38]];

    private static readonly string[] QualityColors = [SHColor.MNum, SHColor.NNum, SHColor.ONum, SHColor.PNum, SHColor.YWNum, SHColor.YWNum,
        SHColor.SNum];

    /// <summary>Category of coins.</summary>
    public const int Coins = 501;

    /// <summary>Coins that the player has gained but not been told about. The next coins that he picks up show them.</summary>
    public static long SubYinLiang;

    private readonly List<ChildResLoader> _loaders = [];
    private readonly List<SceneObject> _parts = [];
    private readonly SceneObject? _root;
    private SceneObject? _body;
    private double _dropStart = double.MaxValue;
    private bool _started, _destroyed;

    public GGoodsPack()
    {
        if (Resources.Load<SceneObject>(RootTemplate) is not { } template)
        {
            OBDebug.LogError("GGoodsPackRoot/GoodsPack  is  Null");
            return;
        }
        _root = SceneObject.Instantiate(template);
        if (_root.GetComponent<OwnerTypeManager>() is { } owner) owner.OwnerObject = this;
    }

    /// <summary>Id of the loot on the server.</summary>
    public int AutoID { get; set; }

    public int GoodsPackID { get; set; }

    /// <summary>Role id of the owner; 0 or less if all players may take it.</summary>
    public int OwnerRoleID { get; set; }

    public int GoodsPackType { get; set; }

    /// <summary>Server time in ms at which the loot dropped. If it is 0 or less, the loot stays until the server removes it.</summary>
    public long ProduceTicks { get; set; }

    public int GoodsID { get; set; }
    public List<ExAttrData>? ExcellenceDic { get; set; }
    public int ForgeLevel { get; set; }
    public int teamid { get; set; }

    /// <summary>Role ids, separated by commas.</summary>
    public string? teamRoleIDs { get; set; }

    public int groupid { get; set; }

    /// <summary>1 if the item was appraised.</summary>
    public int WhetherJianDing { get; set; }

    public int PickUpType { get; set; } = UnknownPickUpType;
    public int Quality { get; set; }

    /// <summary>Whether the settings let the leader, and his pet, pick up the loot automatically. The pet may if there is no setting for
    /// it.</summary>
    public bool Pickable, CWPickable = true;

    /// <summary><see cref="Pickable"/> and <see cref="CWPickable"/> as bits: <see cref="GScene.LeaderPicksUp"/> and
    /// <see cref="GScene.PetFetches"/>.</summary>
    public int PickSpriteType;

    /// <summary>Whether the player wants this item, as the server was last told.</summary>
    internal bool IsWanted { get; set; } = true;

    /// <summary>Game time until which the loot is not requested again.</summary>
    internal double IgnoredUntil { get; set; }

    /// <summary>Game time until which the pet leaves the loot alone, because it has found no path to it.</summary>
    internal double PetIgnoresUntil { get; set; }

    /// <summary>Whether the loot is on its way into the bag.</summary>
    public bool AlreadyPickUpGoodsPack { get; private set; }

    /// <summary>Whether the leader belongs to the team that owns the loot.</summary>
    public bool ContainTeam => teamRoleIDs?.Split(',').Contains($"{Global.Data.RoleID}") == true;

    /// <summary>Whether others may take the loot as well.</summary>
    internal bool IsShared => teamRoleIDs?.Contains(',') == true;

    public override SceneObject? The3DGameObject => _destroyed ? null : _root.OrNull();

    public override Transform? Parent
    {
        get => null;
        set { }
    }

    public override void Start()
    {
        if (_started)
            return;
        _started = true;
        RenderManager.AddObject(this);
        if (ConfigGoods.GetGoodsXmlNodeByID(GoodsID) is not { } row)
            return;
        PickUpType = row.PickUpType;
        Quality = row.GoodsQuality;
        var body = Global.GetFallGoods3DResNameByID(GoodsID);
        var isEquip = body.Length > 0 && Global.IsEquip(GoodsID);
        if (body.Length > 0) Load(isEquip ? EquipmentFolder : OtherFolder, body, Show);
        ShowName();
        if (ExcellenceDic is { Count: > 0 }
            && ConfigSystemParam.GetSystemParamIntArrayByName("StarQuality", ',')?.Contains(Quality) == true)
            PlayEffect(starEffectID);
        PlayEffect(QualityEffectIDs[isEquip ? 0 : 1].ElementAtOrDefault(Quality));
        if (Global.GetCorrectLocalTime() - ProduceTicks >= FreshTime)
            return;
        _dropStart = GameTime.Time;
        if (row.DropSound.Length > 0) KyAudioManager.Instance.PlaySound(row.DropSound);
    }

    /// <summary>Plays an effect at the loot.</summary>
    public void PlayEffect(int effectID)
    {
        if (effectID == 0)
            return;
        if (ConfigDecoration.GetDecorationVOByCode(effectID) is not { } row) OBDebug.LogError($"特效号{effectID}没有配置有效的资源");
        else if (row.ResName.Length > 0) Load("Decoration", row.ResName, null);
    }

    /// <summary>Whether the loot is new and the leader may take it, so that it should attract attention.</summary>
    public bool IsNeedEffect() =>
        (OwnerRoleID == Global.Data.RoleID || OwnerRoleID == -1) && Global.GetCorrectLocalTime() < ProduceTicks + 5000;

    public override void OnFrameRender()
    {
        if (!_started)
            return;
        UpdateDrop();
        if (ProduceTicks <= 0 || Global.GetCorrectLocalTime() - ProduceTicks < Global.Data.GoodsDestroytimeTick * 1000L)
            return;
        Global.RemoveObject(this, true);
        Global.Data.GameScene?.Goods.Remove(AutoID);
    }

    public override void Destroy()
    {
        if (_destroyed)
            return;
        _destroyed = true;
        foreach (var load in _loaders) load.Stop();
        RenderManager.RemoveObject(this);
        GoodsInfoManager.Instance.RemoveDisplay(AutoID);
        foreach (var part in _parts) ManagedObject.RemoveObject(part);
        EngineObject.Destroy(_root);
    }

    /// <summary>Shows that the loot goes into the bag, and how many coins were gained.</summary>
    public void PickUpGoodsPackByAnimation()
    {
        if (AlreadyPickUpGoodsPack || The3DGameObject is not { } root)
            return;
        AlreadyPickUpGoodsPack = true;
        if (Global.GetCategoriyByGoodsID(GoodsID) == Coins && SubYinLiang != 0)
        {
            var gold = UITools.ParseColor("F3DE5E");
            if (GainInfoManager.Instance is { } gains)
                Global.ShowTextForExpOrGold(gold, gold, $"{Global.GetLang("金币")} +{SubYinLiang:N0}", 0, gains.InitPosition1, 0, 0);
            SubYinLiang = 0;
        }
        if (!Global.MainCamera.Exists() || !Global.UICamera.Exists())
            return;
        var pixel = Global.MainCamera.WorldToScreen(root.Transform.Position);
        UIEventCenter.Instance.Execute(EventType.TopIconRefreshGoodsPickEffect,
            [GoodsID, Global.UICamera.ScreenToWorld(pixel with { Z = 0 }), this]);
    }

    protected override void OnMoved()
    {
        if (The3DGameObject is { } root) root.Transform.LocalPosition = EngineUtils.GetGroundPosition2(cx / 100f, cy / 100f, DefaultHeight);
    }

    /// <summary>Shows the name in the colour of the quality. Items of the lowest quality have none.</summary>
    internal void ShowName()
    {
        if (ConfigGoods.GetGoodsXmlNodeByID(GoodsID) is not { } row)
            return;
        var name = Global.GetLang(row.Title);
        if (ExcellenceDic is { Count: > 0 and var stars }) name = string.Format(LangVO.GetContent(StarredNameText), stars, name);
        var colour = row.Categoriy is FirstSeries or LastSeries
            ? row.GoodsColor : QualityColors.ElementAtOrDefault(Quality) ?? SHColor.MNum;
        if (Quality >= 1 && The3DGameObject is { } root) GoodsInfoManager.Instance.AddInfo(root.Transform, name, AutoID, colour, Quality);
    }

    private void Show(SceneObject body)
    {
        _body = body;
        body.Transform.SetLocal(Vector3.Zero, GroundRotation, Vector3.One);
        if (Global.IsEquip(GoodsID) && ForgeLevel > 0 && Global.GetGoodsShaderIDsByID(GoodsID, ForgeLevel) is > 0 and var look)
            EngineUtils.ReplaceMaterials(body, look, false);
        UpdateDrop();
    }

    /// <summary>Weapon models stand upright, as hands hold them. On the ground they lean.</summary>
    private Quaternion GroundRotation => Global.GetCategoriyByGoodsID(GoodsID) switch
    {
        (int)ItemCategories.WuQi_Dun => Angles.FromEuler(-70, 0, 0),
        var category when GoodsRules.IsWeapon(category) => Angles.FromEuler(0, 0, -74),
        _ => Quaternion.Identity,
    };

    /// <summary>Moves new loot along an arc to the ground, with one turn.</summary>
    private void UpdateDrop()
    {
        if (_dropStart == double.MaxValue || !_body.Exists())
            return;
        var done = Math.Min(1, (float)(GameTime.Time - _dropStart) / DropTime);
        _body.Transform.SetLocal(new Vector3(0, 4 * DropHeight * done * (1 - done), 0),
            Angles.FromEuler(0, 360 * done, 0) * GroundRotation, Vector3.One * (0.4f + 0.6f * done));
        if (done >= 1) _dropStart = double.MaxValue;
    }

    /// <summary>Loads a part of the model, unless the loot is gone by then.</summary>
    private void Load(string folder, string name, Action<SceneObject>? take)
    {
        if (The3DGameObject is { } root)
            _loaders.Add(new ChildResLoader(new ChildResLoaderData
            {
                parent = root,
                bundleID = QdResourceManager.GetBundleID(folder, name),
                assetName = name,
                cacheObject = CacheType.CacheLongRelease
            }, (_, part) =>
            {
                if (part == null)
                    return;
                _parts.Add(part);
                take?.Invoke(part);
            }));
    }
}
