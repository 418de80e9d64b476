using System.Globalization;
using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Villagers, statues, and what is gathered.</remarks>
public partial class GSprite
{
    private const int Statue = 131, FirstStatue = 101211, WorkModel = 2, Statues = 3;

    private static readonly (int Row, Vector3 Size)[] LargeVillagers =
        [(70000, new(2.85f, 2.4f, 7.44f)), (70001, new(2.85f, 2.4f, 7.44f)), (70002, new(2.85f, 2.4f, 7.44f)), (70011, new(5.59f, 2.4f, 13)), (70012, new(5.59f, 2.4f, 5.55f))];

    /// <summary>Puts a villager on the map.</summary>
    public void ComposeNPC()
    {
        var row = ConfigNPCs.GetNPCVOByID(ExtensionID);
        if (Array.Find(LargeVillagers, large => large.Row == ExtensionID) is { Row: > 0 } large) PutRoot(UsualMiddle, large.Size);
        else if (row is { IsCollide: true }) PutRoot(row.CollideCenter, row.CollideSize);
        else PutRoot(UsualMiddle, UsualSize);
        _reach = GScene.IsInTheWay(this) ? OwnReach : 0;
        LoadVillagerBody();
    }

    private void LoadVillagerBody()
    {
        var data = BodyOfVillager(IsGatherStateModel ? GatheringModel(ConfigNPCs.GetNPCVOByID(ExtensionID)) : ExtensionID == Statue
            ? GetMoBaiDiaoXiang(RoleSex, Occupation) : ConfigNPCs.GetNPC3DResNameByID(ExtensionID));
        if (!IsGatherStateModel) Global.GetHandWeaponIDs(ExtensionID, GSpriteTypes.NPC, data);
        MonsterLoader = new MonsterNPCResLoader(data, OnNPCLoadCompleted);
    }

    /// <summary>The statue of the best of an occupation.</summary>
    public static string GetMoBaiDiaoXiang(int sex, int occupation) =>
        ConfigNPCs.GetNPCVOByID(occupation is 0 or 1 or 2 ? FirstStatue + 2 * occupation + (sex == 0 ? 0 : 1) : Statue)?.ResName ?? "";

    public void OnNPCLoadCompleted(MonsterNPCLoaderData data, SceneObject? body)
    {
        MonsterLoader = null;
        if (body == null)
        {
            // Some have none at all.
            if (data.resName is { Length: > 0 })
                AskLater(() =>
                {
                    if (!BodyObject.Exists()) LoadVillagerBody();
                });
            return;
        }
        PutCreature(body, (float)ConfigNPCs.GetNPC3DResScaleByID(ExtensionID));
        Global.ReplaceMaterials4NPC(body, ExtensionID);
        if (ConfigMoBaiChengZhu.Instance.IsChengZhuDiaoXiang(ExtensionID)) body.GetOrAddComponent<MoBaiEffectController>();
        NameVillager();
        if (ConfigNPCs.GetNPCVOByID(ExtensionID) is { IsZhuoZiCaiJiNPC: true }) body.GetOrAddComponent<DuChengYanHuiZhuoZiStatusNotify>().SetData(ExtensionID);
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
        if (pet != null) PetLoader = new ShouHuChongResLoader(new ShouHuChongLoadData { data = pet, parent = body, HideGameEffect = HidesEffects }, OnShouHuChongLoadCompleted);

        static GoodsData? Extra(string? goods) => int.TryParse(goods, CultureInfo.InvariantCulture, out var id) && id > 0 ? Global.GetFakeEquipGoodsData(id, 0, 0) : null;
    }

    private MonsterNPCLoaderData BodyOfVillager(string? model) => new()
    {
        spriteType = GSpriteTypes.NPC,
        typeID = ExtensionID,
        parent = The3DGameObject,
        layer = The3DGameObject.OrNull()?.Layer ?? 0,
        resName = model,
    };

    internal static string? GatheringModel(NPCInfoVO? row) => row?.GatherCondition.Split(',') is { Length: 4 } parts ? parts[WorkModel] : row?.ResName;

    /// <summary>Statues of the best have a title; graves and the fallen have the name of their guild.</summary>
    private void NameVillager()
    {
        if (SpriteType == GSpriteTypes.FakeRole && FakeRoleType is FakeRoleTypes.DiaoXiang2 or FakeRoleTypes.MuBei or FakeRoleTypes.DeadBody)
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
        if (ConfigPaiHang.GetPaiHangChengHao()?.ElementAtOrDefault(place) is > 0 and var title) NPCChengHao = title.ToString(CultureInfo.InvariantCulture);
    }
}
