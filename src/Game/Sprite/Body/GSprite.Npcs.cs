using System.Globalization;
using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>NPCs, statues, and objects to gather from.</remarks>
public partial class GSprite
{
    private const int Statue = 131, FirstStatue = 101211, WorkModel = 2, Statues = 3;

    private static readonly (int Row, Vector3 Size)[] LargeNpcs =
        [(70000, new(2.85f, 2.4f, 7.44f)), (70001, new(2.85f, 2.4f, 7.44f)), (70002, new(2.85f, 2.4f, 7.44f)),
            (70011, new(5.59f, 2.4f, 13)), (70012, new(5.59f, 2.4f, 5.55f))];

    /// <summary>Creates the root of an NPC, and loads its body.</summary>
    public void ComposeNPC()
    {
        var row = ConfigNPCs.GetNPCVOByID(ExtensionID);
        if (Array.Find(LargeNpcs, large => large.Row == ExtensionID) is { Row: > 0 } large) CreateRoot(DefaultCenter, large.Size);
        else if (row is { IsCollide: true }) CreateRoot(row.CollideCenter, row.CollideSize);
        else CreateRoot(DefaultCenter, DefaultSize);
        _bodyRadius = GScene.BlocksPath(this) ? PlayerRadius : 0;
        LoadNpcBody();
    }

    private void LoadNpcBody()
    {
        var data = NpcLoaderData(IsGatherStateModel ? GatheringModel(ConfigNPCs.GetNPCVOByID(ExtensionID)) : ExtensionID == Statue
            ? GetMoBaiDiaoXiang(RoleSex, Occupation) : ConfigNPCs.GetNPC3DResNameByID(ExtensionID));
        if (!IsGatherStateModel) Global.GetHandWeaponIDs(ExtensionID, GSpriteTypes.NPC, data);
        MonsterLoader = new MonsterNPCResLoader(data, OnNPCLoadCompleted);
    }

    /// <summary>Returns the statue for the best player of an occupation.</summary>
    public static string GetMoBaiDiaoXiang(int sex, int occupation) =>
        ConfigNPCs.GetNPCVOByID(occupation is 0 or 1 or 2 ? FirstStatue + 2 * occupation + (sex == 0 ? 0 : 1) : Statue)?.ResName ?? "";

    public void OnNPCLoadCompleted(MonsterNPCLoaderData data, SceneObject? body)
    {
        MonsterLoader = null;
        if (body == null)
        {
            // No new request for NPCs that have no model at all.
            if (data.resName is { Length: > 0 })
                RetryLater(() =>
                {
                    if (!BodyObject.Exists()) LoadNpcBody();
                });
            return;
        }
        SetCreatureBody(body, (float)ConfigNPCs.GetNPC3DResScaleByID(ExtensionID));
        Global.ReplaceMaterials4NPC(body, ExtensionID);
        if (ConfigMoBaiChengZhu.Instance.IsChengZhuDiaoXiang(ExtensionID)) body.GetOrAddComponent<MoBaiEffectController>();
        UpdateNpcTitle();
        if (ConfigNPCs.GetNPCVOByID(ExtensionID) is { IsZhuoZiCaiJiNPC: true })
            body.GetOrAddComponent<DuChengYanHuiZhuoZiStatusNotify>().SetData(ExtensionID);
        (NpcStateMgr ??= new NpcStateController(this)).SetState(NPCAnimState.Stand);
        ChangeAction(LastAction);
        if (SpriteType == GSpriteTypes.FakeRole) Global.Data.GameScene?.OnBodyLoaded(this);
        var row = ConfigNPCs.GetNPCVOByID(ExtensionID);
        if (Extra(row?.Wing) is { } wings)
        {
            Global.ParseWingsGoodsDataInfo(out var back);
            WingLoader = new WingsResLoader(new WingsLoadData { data = wings, hangPointName = back, parent = body }, OnWingsLoadCompleted);
        }
        if (Extra(row?.FlyPet) is not { } companion)
            return;
        Global.ParseShouHuChongGoodsDataInfo(companion, out var pet, out _);
        if (pet != null)
            PetLoader = new ShouHuChongResLoader(new ShouHuChongLoadData { data = pet, parent = body, HideGameEffect = HidesEffects },
                OnShouHuChongLoadCompleted);

        static GoodsData? Extra(string? goods) =>
            int.TryParse(goods, CultureInfo.InvariantCulture, out var id) && id > 0 ? Global.GetFakeEquipGoodsData(id, 0, 0) : null;
    }

    private MonsterNPCLoaderData NpcLoaderData(string? model) => new()
    {
        spriteType = GSpriteTypes.NPC,
        typeID = ExtensionID,
        parent = The3DGameObject,
        layer = The3DGameObject.OrNull()?.Layer ?? 0,
        resName = model,
    };

    internal static string? GatheringModel(NPCInfoVO? row) =>
        row?.GatherCondition.Split(',') is { Length: 4 } parts ? parts[WorkModel] : row?.ResName;

    /// <summary>Sets the titles of statues of the best players, and the guild names of graves and bodies.</summary>
    private void UpdateNpcTitle()
    {
        if (SpriteType == GSpriteTypes.FakeRole
            && FakeRoleType is FakeRoleTypes.DiaoXiang2 or FakeRoleTypes.MuBei or FakeRoleTypes.DeadBody)
        {
            GangName = HangHuiName;
            if (ConfigNPCs.GetNPCVOByID(ExtensionID) is { Height: > 0 and var height }) RoleInfoDisplayPostion = (float)height;
            SetGangNameColor();
            HasCityLordIcon = LParam1 <= 0 || FakeRoleType == FakeRoleTypes.DiaoXiang2;
            if (!HasCityLordIcon) NameColor = new Color(0, 1, 0);
            return;
        }
        var place = Array.IndexOf(ConfigPaiHang.GetPaiHangBangNpc() ?? [], ExtensionID);
        if (place < 0)
            return;
        place %= Statues;
        if (ConfigPaiHang.GetPaiHangChengHaoGoodsId()?.ElementAtOrDefault(place) is > 0 and var goods) AchievementIconIndex = goods;
        if (ConfigPaiHang.GetPaiHangChengHao()?.ElementAtOrDefault(place) is > 0 and var title)
            NPCChengHao = title.ToString(CultureInfo.InvariantCulture);
    }
}
