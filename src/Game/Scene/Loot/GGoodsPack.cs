using System.Numerics;

namespace ZaVidaRideva.GameEngine.GoodsPack;

/// <summary>Goods that lie on the ground: a body that tells what they are, a glow that tells how good, a name, and who may take them.</summary>
public partial class GGoodsPack : PlacedObject
{
    private const string RootTemplate = "Prefabs/GGoodsPackRoot/GoodsPack", EquipmentFolder = "Equip", OtherFolder = "Goods3d";
    private const int starEffectID = 44, Sky = 50, WithStars = 2408, NotStarted = 100, LastSeries = 10, FirstSeries = 9;

    /// <summary>Seconds and metres of the leap with which goods fall to the ground.</summary>
    private const float LeapTime = 0.45f, LeapHeight = 0.9f, FreshFor = 1500;

    /// <summary>The glow of each quality: of equipment that shows its own body, and of everything else.</summary>
    private static readonly int[][] QualityEffectIDs = [[32, 33, 34, 35, 42, 42, 38, 38], [32, 39, 36, 37, 42, 42, 38, 38]];

    private static readonly string[] QualityColours = [SHColor.MNum, SHColor.NNum, SHColor.ONum, SHColor.PNum, SHColor.YWNum, SHColor.YWNum, SHColor.SNum];

    /// <summary>The category of coins.</summary>
    public const int Coins = 501;

    /// <summary>Coins that were gained and not yet told; the next pack of coins that is taken tells them.</summary>
    public static long SubYinLiang;

    private readonly List<ChildResLoader> _loads = [];
    private readonly List<SceneObject> _parts = [];
    private readonly SceneObject? _root;
    private SceneObject? _body;
    private double _fallen = double.MaxValue;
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

    /// <summary>The server's number of the pack.</summary>
    public int AutoID { get; set; }

    public int GoodsPackID { get; set; }

    /// <summary>Whose it is; 0 or less for nobody's.</summary>
    public int OwnerRoleID { get; set; }

    public int GoodsPackType { get; set; }

    /// <summary>When it fell, on the server's clock; 0 or less when nobody knows, then it lies until the server takes it.</summary>
    public long ProduceTicks { get; set; }

    public int GoodsID { get; set; }
    public List<ExAttrData>? ExcellenceDic { get; set; }
    public int ForgeLevel { get; set; }
    public int teamid { get; set; }

    /// <summary>Joined by commas.</summary>
    public string? teamRoleIDs { get; set; }

    public int groupid { get; set; }

    /// <summary>1 when the goods were appraised.</summary>
    public int WhetherJianDing { get; set; }

    public int PickUpType { get; set; } = NotStarted;
    public int Quality { get; set; }

    /// <summary>What the settings say: the leader takes it by himself, his pet does, and both as bits. For some goods the pet has no setting, and brings them.</summary>
    public bool Pickable, CWPickable = true;
    public int PickSpriteType;

    /// <summary>What the server has heard of that.</summary>
    internal bool IsWanted { get; set; } = true;

    /// <summary>Until then nobody asks for it again.</summary>
    internal double RestsUntil { get; set; }

    /// <summary>Until then it is not left to the pet, which has found no way there.</summary>
    internal double MastersUntil { get; set; }

    /// <summary>It is on its way into the bag.</summary>
    public bool AlreadyPickUpGoodsPack { get; private set; }

    /// <summary>The leader is one of the team that owns it.</summary>
    public bool ContainTeam => teamRoleIDs?.Split(',').Contains($"{Global.Data.RoleID}") == true;

    /// <summary>Others may take it, too.</summary>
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
        if (ExcellenceDic is { Count: > 0 } && ConfigSystemParam.GetSystemParamIntArrayByName("StarQuality", ',')?.Contains(Quality) == true) PlayEffect(starEffectID);
        PlayEffect(QualityEffectIDs[isEquip ? 0 : 1].ElementAtOrDefault(Quality));
        if (Global.GetCorrectLocalTime() - ProduceTicks >= FreshFor)
            return;
        _fallen = GameTime.Time;
        if (row.DropSound.Length > 0) KyAudioManager.Instance.PlaySound(row.DropSound);
    }

    /// <summary>Shows one effect around it.</summary>
    public void PlayEffect(int effectID)
    {
        if (effectID == 0)
            return;
        if (ConfigDecoration.GetDecorationVOByCode(effectID) is not { } row) OBDebug.LogError($"特效号{effectID}没有配置有效的资源");
        else if (row.ResName.Length > 0) Load("Decoration", row.ResName, null);
    }

    /// <summary>Fresh goods that the leader may take draw the eye.</summary>
    public bool IsNeedEffect() => (OwnerRoleID == Global.Data.RoleID || OwnerRoleID == -1) && Global.GetCorrectLocalTime() < ProduceTicks + 5000;

    public override void OnFrameRender()
    {
        if (!_started)
            return;
        Fall();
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
        foreach (var load in _loads) load.Stop();
        RenderManager.RemoveObject(this);
        GoodsInfoManager.Instance.RemoveDisplay(AutoID);
        foreach (var part in _parts) ManagedObject.RemoveObject(part);
        EngineObject.Destroy(_root);
    }

    /// <summary>It goes into the bag: tells what coins were gained, and whoever shows the flight where it begins.</summary>
    public void PickUpGoodsPackByAnimation()
    {
        if (AlreadyPickUpGoodsPack || The3DGameObject is not { } root)
            return;
        AlreadyPickUpGoodsPack = true;
        if (Global.GetCategoriyByGoodsID(GoodsID) == Coins && SubYinLiang != 0)
        {
            var gold = UITools.ParseColor("F3DE5E");
            if (GainInfoManager.Instance is { } gains) Global.ShowTextForExpOrGold(gold, gold, $"{Global.GetLang("金币")} +{SubYinLiang:N0}", 0, gains.InitPosition1, 0, 0);
            SubYinLiang = 0;
        }
        if (!Global.MainCamera.Exists() || !Global.UICamera.Exists())
            return;
        var pixel = Global.MainCamera.WorldToScreen(root.Transform.Position);
        UIEventCenter.Instance.Execute(EventType.TopIconRefreshGoodsPickEffect, [GoodsID, Global.UICamera.ScreenToWorld(pixel with { Z = 0 }), this]);
    }

    protected override void OnMoved()
    {
        if (The3DGameObject is { } root) root.Transform.LocalPosition = EngineUtils.GetGroundPosition2(cx / 100f, cy / 100f, Sky);
    }

    /// <summary>Whoever wants to know how good goods are sees it in the colour of their name. The plainest have none.</summary>
    internal void ShowName()
    {
        if (ConfigGoods.GetGoodsXmlNodeByID(GoodsID) is not { } row)
            return;
        var name = Global.GetLang(row.Title);
        if (ExcellenceDic is { Count: > 0 and var stars }) name = string.Format(LangVO.GetContent(WithStars), stars, name);
        var colour = row.Categoriy is FirstSeries or LastSeries ? row.GoodsColor : QualityColours.ElementAtOrDefault(Quality) ?? SHColor.MNum;
        if (Quality >= 1 && The3DGameObject is { } root) GoodsInfoManager.Instance.AddInfo(root.Transform, name, AutoID, colour, Quality);
    }

    private void Show(SceneObject body)
    {
        _body = body;
        body.Transform.SetLocal(Vector3.Zero, Lying, Vector3.One);
        if (Global.IsEquip(GoodsID) && ForgeLevel > 0 && Global.GetGoodsShaderIDsByID(GoodsID, ForgeLevel) is > 0 and var look) EngineUtils.ReplaceMaterials(body, look, false);
        Fall();
    }

    /// <summary>Weapons are made upright, as hands hold them. Here they lean as they fell.</summary>
    private Quaternion Lying => Global.GetCategoriyByGoodsID(GoodsID) switch
    {
        (int)ItemCategories.WuQi_Dun => Angles.FromEuler(-70, 0, 0),
        var category when GoodsRules.IsWeapon(category) => Angles.FromEuler(0, 0, -74),
        _ => Quaternion.Identity,
    };

    /// <summary>What has just fallen comes down in a bow and turns round once.</summary>
    private void Fall()
    {
        if (_fallen == double.MaxValue || !_body.Exists())
            return;
        var done = Math.Min(1, (float)(GameTime.Time - _fallen) / LeapTime);
        _body.Transform.SetLocal(new Vector3(0, 4 * LeapHeight * done * (1 - done), 0), Angles.FromEuler(0, 360 * done, 0) * Lying, Vector3.One * (0.4f + 0.6f * done));
        if (done >= 1) _fallen = double.MaxValue;
    }

    /// <summary>Hangs something below it, unless it is gone by then.</summary>
    private void Load(string folder, string name, Action<SceneObject>? take)
    {
        if (The3DGameObject is { } root)
            _loads.Add(new ChildResLoader(new ChildResLoaderData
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
