using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Roles: the body comes first, in what it wears; wings, companion, weapons and mount hang on it and follow.</remarks>
public partial class GSprite
{
    private const int Parade = 67, BossBelongs = 76, BelongsEffect = 95;
    private const int ByArtifact = 27, ByGoods = 28; // buffs that change what a role looks like
    private const int ModelLoaded = 1000037, DressTunnel = 20000007, UsualSpeed = 1000;

    /// <summary>The shape that the scripts have given it.</summary>
    private TransformationState _shape;

    public RoleResLoader? RoleLoader { get; private set; }

    /// <summary>What a figure wears of whom nothing else is known.</summary>
    public List<int> Wears = [];

    /// <summary>What the game knows of the role, null for figures and other beings.</summary>
    private RoleData? Record => SpriteType switch
    {
        GSpriteTypes.Leader => Global.Data.roleData,
        GSpriteTypes.Other => Global.FindRoleDataByID(RoleID),
        _ => null,
    };

    /// <summary>Who sits on a cart of the parade is not seen himself.</summary>
    private bool IsInParade => Record?.RoleCommonUseIntPamams.GetValueOrDefault(Parade) > 0;

    public void LoadRoleRoot()
    {
        PutRoot(UsualMiddle, RoleSize);
        GangName = HangHuiName;
        SetGangNameColor();
        if (Record is { } role)
        {
            The3DGameObject!.SetActive(!IsInParade);
            FHVLife = role.FangHuZhi;
            FHVLifeMax = role.MaxFangHuZhi;
            SpecialTitleID = role.SpecialTitleID;
            RoleInfoManager.Instance.DisplyBossDiaoLuo(RoleID, role.RoleCommonUseIntPamams.GetValueOrDefault(BossBelongs) > 0 ? BelongsEffect : -1);
        }
        if (WornTitle() is { } title) AchievementIconIndex = title.ID;
        RoleInfoUpdated = true;
    }

    /// <summary>Dresses the role anew. It keeps its old clothes until the new ones are there. Who was not shown yet is dressed when he is.</summary>
    public void LoadRoleRes()
    {
        if (!Visiblity && !BodyObject.Exists())
            return;
        StopLoading();
        var data = Outfit();
        RoleLoader = new RoleResLoader(data, OnRoleLoadCompleted);
        TunnelManager.Instance.UseSingle(DressTunnel, TunnelData.Make(RoleID));
    }

    public void OnRoleLoadCompleted(RoleLoaderData data, SceneObject? body)
    {
        if (!The3DGameObject.Exists())
        {
            OBDebug.LogError($"模型加载失败 False | {body != null}");
            ManagedObject.RemoveObject(body);
            return;
        }
        if (body == null)
        {
            var failed = RoleLoader;
            AskLater(() =>
            {
                // It may have put on something else meanwhile.
                if (RoleLoader == failed) LoadRoleRes();
            });
            return;
        }
        var isFirst = !BodyObject.Exists();
        Exchange(body, isRole: true, data.scale is 0 or 1 ? null : new Vector3(data.scale), asMade: CurrentTraState == TransformationState.ShenQiTra);
        WearWings(data);
        WearGuardian(data);
        WearWeapons(data);
        Load3DResOK = true;
        if (VLife <= 0 || currAction == GActions.Death)
        {
            // It has fallen, and cried out, before anybody came to see it.
            if (isFirst) _lies = GameTime.Time;
            Action = GActions.Death;
        }
        else if (currAction != GActions.Stand) Action = currAction;
        currAction = GActions.Stand;
        if (AnimationMgr is { IsOnce: true }) UseTools(Action);
        else ChangeAction(LastAction);
        if (isFirst) Settle();
        UpdateTaoZhuangEffects();
        Global.Data.GameScene?.OnBodyLoaded(this);
        UpdateRoleHorcruxObj();
        if (data.IsChangeBody) UnLoadHorse(playAdmin: false, GspriteDestory: false);
        else LoadHorseResource(playAdmin: false, force: true);
        LoadDefenseEffectBuffForLoadSprite();
        Global.ShowVirtualRent(RoleID, true);
        UIEventCenter.Instance.Execute(ModelLoaded, [this]);
        // It may have been hidden while its clothes were on the way.
        if (IsHidden) HideObject();
    }

    /// <summary>What stands out of sight of any table: the clothes, the weapon and the wings of the moment.</summary>
    private RoleLoaderData Outfit()
    {
        CurrentTraState = _shape != TransformationState.None ? _shape : TransformationOf(Record);
        var data = new RoleLoaderData { occupation = Occupation, roleSex = RoleSex, skeletonName = Global.GetSkeletonNameByOccupation(Occupation, RoleSex) };
        data.roleName = (RoleID == Global.Data.RoleID ? Global.Data.roleData : Record)?.RoleName ?? Name;
        switch (SpriteType)
        {
            case GSpriteTypes.Leader:
                data.modelType = ModelType.Leader;
                if (Record is { } own) Dress(data, own);
                break;
            case GSpriteTypes.Other:
                (data.modelType, data.hideEffect) = (ModelType.Other, HidesEffects && !BelongsToLeader);
                if (Record is { } other) Dress(data, other);
                else
                {
                    data.goodsDataList = [.. Wears.Select(static id => Global.GetFakeEquipGoodsData(id, 0, 0)).OfType<GoodsData>()];
                    data.wingData = Global.GetWornWings(data.goodsDataList);
                }
                break;
            case GSpriteTypes.Hero:
                var isMine = Global.Data.Heros.TryGetValue(RoleID, out var hero) && hero.OwnerID == Global.Data.RoleID;
                (data.modelType, data.hideEffect) = isMine ? (ModelType.MyHero, false) : (ModelType.OtherHero, HidesEffects);
                data.goodsDataList = ConfigHero.GetHeroGoodsData(RoleID, MasterRoleID);
                if (hero?.MoveData is { Length: > 0 } way) Global.Data.GameScene?.LinearMove(this, way, UsualSpeed);
                break;
            default:
                if (Global.Data.FakeRoles.GetValueOrDefault(FakeRoleID)?.MyRoleDataMini is { } likeness) Dress(data, likeness);
                break;
        }
        data.IsChangeBody = CurrentTraState is TransformationState.TaiTanTra or TransformationState.ShenQiTra;
        return data;
    }

    private void Dress(RoleLoaderData data, RoleData role)
    {
        var isLeader = SpriteType == GSpriteTypes.Leader;
        var occupation = ViceOccUtils.GetOtherRoleOcc(role);
        data.RoleEquipDir = role.roleEquipPartDataDic;
        if (CurrentTraState is TransformationState.ShenQiTra or TransformationState.TaiTanTra)
        {
            var isFashion = CurrentTraState == TransformationState.ShenQiTra && 0 < (isLeader ? Global.GetFashionGoodID(ItemCategories.ShiZhuang_BianShen_Cloth)
                : Global.GetOhterFashionGoodID(ItemCategories.ShiZhuang_BianShen_Cloth, role.OtherFashionList, isLeader: false, RoleSex, Occupation));
            var goods = UIGlobal.GetBianShenEquipGoodsDataList(CurrentTraState == TransformationState.ShenQiTra ? 2 : 1, occupation, 0, 0, RoleID, SpriteType);
            data.goodsDataList = CurrentTraState == TransformationState.ShenQiTra ? Global.GetLastFasionList(goods, SpriteType, role) : goods;
            data.IsFshion = isFashion;
            data.hideEffect = isFashion || data.hideEffect;
            data.ChangeBodyID = UIGlobal.GetTransformationBodyID((int)CurrentTraState, RoleID, SpriteType);
            if (!isLeader)
                return;
            CooldownManager.PublicCd = 0;
            SkillMoveType = GSkillMoveType.None;
            if (CurrentTraState == TransformationState.TaiTanTra) ExtensionID = data.ChangeBodyID;
        }
        else if (isLeader && CurrentTraState == TransformationState.DaoJuTra)
        {
            IsGoodsBianShen = UIGlobal.IsBufferVal(ByGoods);
            (data.goodsDataList, data.wingData, data.RoleEquipDir) = (UIGlobal.GetGoodsBianShenEquipDataList(IsGoodsBianShen),
                UIGlobal.GetGoodsBianShenWing(IsGoodsBianShen), UIGlobal.GetGoodsBianShenRoleEquip(IsGoodsBianShen));
        }
        else if (WearsUniform)
            data.goodsDataList = BattleDress(isLeader ? BattleWhichSide : role.BattleWhichSide, Occupation, RoleSex);
        else if (!isLeader && Global.CurrentSceneUIClass == SceneUIClasses.PKKing)
            data.goodsDataList = Global.GetPKKingEquipGoodsDataList(Occupation, RoleSex);
        else if (isLeader && Global.CanGiveFakeEquips)
            data.goodsDataList = [.. Global.GetTopLevelEquipGoodsDataList(Occupation, 5, 13), .. Global.GetTopLevelWeaponGoodsData(Occupation, 5, 13)];
        else
        {
            data.goodsDataList = data.hideEffect ? Global.GetHideOutLineWeapon(Occupation, RoleSex)
                : Global.GetLastFasionList(ViceOccUtils.OtherRoleCurrentIsOriginalOcc(role) ? role.GoodsDataList
                    : isLeader ? ViceOccUtils.GetRoleViceOccGoods(occupation) : ViceOccUtils.GetOtherRoleViceOccGoods(occupation, role), SpriteType, role);
            data.wingData = Global.GetFashionWings(role, RoleSex, occupation) ?? Global.GetWornWings(data.goodsDataList);
        }
    }

    /// <summary>Statues and the stalls of those who are away look like their roles did.</summary>
    private static void Dress(RoleLoaderData data, RoleDataMini role)
    {
        (data.roleName, data.RoleEquipDir) = (role.RoleName, UIGlobal.RoleEquipPartDataDic(role));
        data.goodsDataList = WearsUniform ? BattleDress(role.BattleWhichSide, role.Occupation, role.RoleSex)
            : [.. (role.GoodsIDList ?? []).Select(static shown => Global.GetFakeEquipGoodsData(shown.GoodsID, 0, 0)).OfType<GoodsData>()];
        if (!WearsUniform) data.wingData = role.MyWingLevel >= 1 ? new WingData { Using = 1, WingID = role.MyWingLevel } : Global.GetWornWings(data.goodsDataList);
    }

    /// <summary>Everybody looks alike where sides fight.</summary>
    private static bool WearsUniform => Global.IsBattleMap() && Global.Data.roleData is { BattleWhichSide: > 0 }
        || Global.CurrentSceneUIClass == SceneUIClasses.RaidersLostVault || Global.IsUniformShapeMap();

    private static bool HidesEffects => Global.Data.SysSetting is { HideGameEffect: true };

    private static List<GoodsData> BattleDress(int side, int occupation, int sex) =>
        [.. Global.GetBattleEquipGoodsDataList(side, occupation, sex), .. Global.GetBattleWeaponGoodsDataList(side, occupation, sex)];

    private TransformationState TransformationOf(RoleData? role) =>
        role == null ? TransformationState.None : Global.IsBufferExist(ByArtifact, role) ? TransformationState.ShenQiTra
        : SpriteType == GSpriteTypes.Leader && UIGlobal.IsBufferVal(ByGoods) >= 1 ? TransformationState.DaoJuTra : TransformationState.None;

    private ShiZhuangVO? WornTitle() => SpriteType == GSpriteTypes.Leader ? ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.ShiZhuang_ChengHao)
        : Record?.OtherFashionList is { } worn ? ConfigShiZhuang.GetOtherRoleChengHao(worn) : null;

    private void StopLoading()
    {
        RoleLoader?.Stop();
        MonsterLoader?.Stop();
        WingLoader?.Stop();
        WeaponLoader?.Stop();
        PetLoader?.Stop();
        _svPetLoader?.Stop();
        RoleLoader = null;
        MonsterLoader = null;
        WingLoader = null;
        WeaponLoader = null;
        PetLoader = null;
        _svPetLoader = null;
    }

    /// <summary>Gives back wings, weapons and tools, and their places among those of other players. The body stays.</summary>
    private void TakeOffOutfit()
    {
        TakeOffWings();
        TakeOffWeapons();
        ReleaseFishingPole();
        ReleaseChuTouPole();
        ReleaseHYDPole();
    }
}
