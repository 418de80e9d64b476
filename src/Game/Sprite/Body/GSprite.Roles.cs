using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Characters. The body is loaded first; wings, guardian pet, weapons and mount follow.</remarks>
public partial class GSprite
{
    private const int ParadeParam = 67, BossOwnerParam = 76, BossOwnerEffect = 95;
    private const int ArtifactBuff = 27, ItemBuff = 28; // buffs that transform the character
    private const int ModelLoadedEvent = 1000037, DefaultSpeed = 1000;

    /// <summary>The transformation that the scripts have set.</summary>
    private TransformationState _scriptedForm;

    public RoleResLoader? RoleLoader { get; private set; }

    /// <summary>Item ids of the worn equipment.</summary>
    public List<int> WornGoods = [];

    /// <summary>The data of the character; null if it is unknown, and for other kinds of sprites.</summary>
    private RoleData? Record => SpriteType switch
    {
        GSpriteTypes.Leader => Global.Data.roleData,
        GSpriteTypes.Other => Global.FindRoleDataByID(RoleID),
        _ => null,
    };

    /// <summary>Whether the character sits on a cart of the parade. It is hidden then.</summary>
    private bool IsInParade => Record?.RoleCommonUseIntPamams.GetValueOrDefault(ParadeParam) > 0;

    public void LoadRoleRoot()
    {
        CreateRoot(DefaultCenter, RoleSize);
        GangName = HangHuiName;
        SetGangNameColor();
        if (Record is { } role)
        {
            The3DGameObject!.SetActive(!IsInParade);
            FHVLife = role.FangHuZhi;
            FHVLifeMax = role.MaxFangHuZhi;
            SpecialTitleID = role.SpecialTitleID;
            RoleInfoManager.Instance.DisplyBossDiaoLuo(RoleID, role.RoleCommonUseIntPamams.GetValueOrDefault(BossOwnerParam) > 0
                ? BossOwnerEffect : -1);
        }
        if (WornTitle() is { } title) AchievementIconIndex = title.ID;
        RoleInfoUpdated = true;
    }

    /// <summary>Loads the current equipment. The character keeps its old one until then. A hidden character without a body is loaded
    /// later.</summary>
    public void LoadRoleRes()
    {
        if (!Visiblity && !BodyObject.Exists())
            return;
        StopLoading();
        var data = CreateOutfit();
        RoleLoader = new RoleResLoader(data, OnRoleLoadCompleted);
        TunnelManager.Instance.UseSingle(TunnelIds.RoleLoading, TunnelData.Make(RoleID));
    }

    public void OnRoleLoadCompleted(RoleLoaderData data, SceneObject? body)
    {
        if (!The3DGameObject.Exists())
        {
            OBDebug.LogError($"模型加载失败 False | {body != null}");
            ManagedObject.RemoveObject(body);
        }
        else if (body != null) ShowBody(data, body);
        else
        {
            var failed = RoleLoader;
            RetryLater(() =>
            {
                // Do nothing if the equipment has changed again meanwhile.
                if (RoleLoader == failed) LoadRoleRes();
            });
        }
    }

    private void ShowBody(RoleLoaderData data, SceneObject body)
    {
        var isFirst = !BodyObject.Exists();
        var scale = data.scale is 0 or 1 ? (Vector3?)null : new Vector3(data.scale);
        ReplaceBody(body, isRole: true, scale, keepsTransform: CurrentTraState == TransformationState.ShenQiTra);
        LoadWings(data);
        LoadGuardian(data);
        LoadWeapons(data);
        Load3DResOK = true;
        if (VLife <= 0 || currAction == GActions.Death)
        {
            // The character died before the player saw it, so it is already on the ground.
            if (isFirst) _fallenAt = GameTime.Time;
            Action = GActions.Death;
        }
        else if (currAction != GActions.Stand) Action = currAction;
        currAction = GActions.Stand;
        if (AnimationMgr is { PlaysOnce: true }) UseTools(Action);
        else ChangeAction(LastAction);
        if (isFirst) SkipToEndOfAction();
        UpdateTaoZhuangEffects();
        Global.Data.GameScene?.OnBodyLoaded(this);
        UpdateRoleHorcruxObj();
        if (data.IsChangeBody) UnLoadHorse(playAdmin: false, GspriteDestory: false);
        else LoadHorseResource(playAdmin: false, force: true);
        LoadDefenseEffectBuffForLoadSprite();
        Global.ShowVirtualRent(RoleID, true);
        UIEventCenter.Instance.Execute(ModelLoadedEvent, [this]);
        // The sprite may have been hidden while its body was loaded.
        if (IsHidden) HideObject();
    }

    /// <summary>Collects the equipment, the weapons and the wings that the character wears now.</summary>
    private RoleLoaderData CreateOutfit()
    {
        CurrentTraState = _scriptedForm != TransformationState.None ? _scriptedForm : TransformationOf(Record);
        var data = new RoleLoaderData
        {
            occupation = Occupation,
            roleSex = RoleSex,
            skeletonName = Global.GetSkeletonNameByOccupation(Occupation, RoleSex)
        };
        data.roleName = (RoleID == Global.Data.RoleID ? Global.Data.roleData : Record)?.RoleName ?? Name;
        switch (SpriteType)
        {
            case GSpriteTypes.Leader:
                data.modelType = ModelType.Leader;
                if (Record is { } own) FillOutfit(data, own);
                break;
            case GSpriteTypes.Other:
                data.modelType = ModelType.Other;
                data.hideEffect = HidesEffects && !BelongsToLeader;
                if (Record is { } other) FillOutfit(data, other);
                else
                {
                    data.goodsDataList = [.. WornGoods.Select(static id => Global.GetFakeEquipGoodsData(id, 0, 0)).OfType<GoodsData>()];
                    data.wingData = Global.GetWornWings(data.goodsDataList);
                }
                break;
            case GSpriteTypes.Hero:
                var isMine = Global.Data.Heros.TryGetValue(RoleID, out var hero) && hero.OwnerID == Global.Data.RoleID;
                (data.modelType, data.hideEffect) = isMine ? (ModelType.MyHero, false) : (ModelType.OtherHero, HidesEffects);
                data.goodsDataList = ConfigHero.GetHeroGoodsData(RoleID, MasterRoleID);
                if (hero?.MoveData is { Length: > 0 } moveData) Global.Data.GameScene?.LinearMove(this, moveData, DefaultSpeed);
                break;
            default:
                if (Global.Data.FakeRoles.GetValueOrDefault(FakeRoleID)?.MyRoleDataMini is { } likeness) FillOutfit(data, likeness);
                break;
        }
        data.IsChangeBody = CurrentTraState is TransformationState.TaiTanTra or TransformationState.ShenQiTra;
        return data;
    }

    private void FillOutfit(RoleLoaderData data, RoleData role)
    {
        var isLeader = SpriteType == GSpriteTypes.Leader;
        var occupation = ViceOccUtils.GetOtherRoleOcc(role);
        data.RoleEquipDir = role.roleEquipPartDataDic;
        if (CurrentTraState is TransformationState.ShenQiTra or TransformationState.TaiTanTra)
        {
            var isArtifactForm = CurrentTraState == TransformationState.ShenQiTra;
            var goods = UIGlobal.GetBianShenEquipGoodsDataList(isArtifactForm ? 2 : 1, occupation, 0, 0, RoleID, SpriteType);
            data.goodsDataList = isArtifactForm ? Global.GetLastFasionList(goods, SpriteType, role) : goods;
            data.IsFshion = isArtifactForm && FindFormFashion(role) > 0;
            data.ChangeBodyID = UIGlobal.GetTransformationBodyID((int)CurrentTraState, RoleID, SpriteType);
            if (!isLeader)
                return;
            CooldownManager.PublicCd = 0;
            SkillMoveType = GSkillMoveType.None;
            if (CurrentTraState == TransformationState.TaiTanTra) ExtensionID = data.ChangeBodyID;
        }
        else if (isLeader && CurrentTraState == TransformationState.DaoJuTra)
        {
            IsGoodsBianShen = UIGlobal.IsBufferVal(ItemBuff);
            data.goodsDataList = UIGlobal.GetGoodsBianShenEquipDataList(IsGoodsBianShen);
            data.wingData = UIGlobal.GetGoodsBianShenWing(IsGoodsBianShen);
            data.RoleEquipDir = UIGlobal.GetGoodsBianShenRoleEquip(IsGoodsBianShen);
        }
        else if (WearsUniform)
            data.goodsDataList = BattleOutfit(isLeader ? BattleWhichSide : role.BattleWhichSide, Occupation, RoleSex);
        else if (!isLeader && Global.CurrentSceneUIClass == SceneUIClasses.PKKing)
            data.goodsDataList = Global.GetPKKingEquipGoodsDataList(Occupation, RoleSex);
        else if (isLeader && Global.CanGiveFakeEquips)
            data.goodsDataList = [.. Global.GetTopLevelEquipGoodsDataList(Occupation, 5, 13),
                .. Global.GetTopLevelWeaponGoodsData(Occupation, 5, 13)];
        else
        {
            data.goodsDataList = data.hideEffect ? Global.GetHideOutLineWeapon(Occupation, RoleSex)
                : Global.GetLastFasionList(ViceOccUtils.OtherRoleCurrentIsOriginalOcc(role) ? role.GoodsDataList
                    : isLeader ? ViceOccUtils.GetRoleViceOccGoods(occupation)
                    : ViceOccUtils.GetOtherRoleViceOccGoods(occupation, role), SpriteType, role);
            data.wingData = Global.GetFashionWings(role, RoleSex, occupation) ?? Global.GetWornWings(data.goodsDataList);
        }
    }

    /// <summary>Returns the item id of the outfit that the character wears while transformed by an artifact; -1 or 0 if none.</summary>
    private int FindFormFashion(RoleData role) => SpriteType == GSpriteTypes.Leader
        ? Global.GetFashionGoodID(ItemCategories.ShiZhuang_BianShen_Cloth)
        : Global.GetOhterFashionGoodID(ItemCategories.ShiZhuang_BianShen_Cloth, role.OtherFashionList, isLeader: false, RoleSex,
            Occupation);

    /// <summary>Sets the equipment of a statue, or of an absent player.</summary>
    private static void FillOutfit(RoleLoaderData data, RoleDataMini role)
    {
        data.roleName = role.RoleName;
        data.RoleEquipDir = UIGlobal.RoleEquipPartDataDic(role);
        data.goodsDataList = WearsUniform ? BattleOutfit(role.BattleWhichSide, role.Occupation, role.RoleSex)
            : [.. (role.GoodsIDList ?? []).Select(static shown => Global.GetFakeEquipGoodsData(shown.GoodsID, 0, 0)).OfType<GoodsData>()];
        if (!WearsUniform)
            data.wingData = role.MyWingLevel >= 1
                ? new WingData { Using = 1, WingID = role.MyWingLevel } : Global.GetWornWings(data.goodsDataList);
    }

    /// <summary>Whether all characters look alike, as in battles between two sides.</summary>
    private static bool WearsUniform => Global.IsBattleMap() && Global.Data.roleData is { BattleWhichSide: > 0 }
        || Global.CurrentSceneUIClass == SceneUIClasses.RaidersLostVault || Global.IsUniformShapeMap();

    private static bool HidesEffects => Global.Data.SysSetting is { HideGameEffect: true };

    private static List<GoodsData> BattleOutfit(int side, int occupation, int sex) =>
        [.. Global.GetBattleEquipGoodsDataList(side, occupation, sex), .. Global.GetBattleWeaponGoodsDataList(side, occupation, sex)];

    private TransformationState TransformationOf(RoleData? role) =>
        role == null ? TransformationState.None : Global.IsBufferExist(ArtifactBuff, role) ? TransformationState.ShenQiTra
        : SpriteType == GSpriteTypes.Leader && UIGlobal.IsBufferVal(ItemBuff) >= 1 ? TransformationState.DaoJuTra
        : TransformationState.None;

    private ShiZhuangVO? WornTitle() =>
        SpriteType == GSpriteTypes.Leader ? ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.ShiZhuang_ChengHao)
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

    /// <summary>Releases the wings, weapons and tools. The body stays.</summary>
    private void RemoveOutfit()
    {
        RemoveWings();
        RemoveWeapons();
        ReleaseFishingPole();
        ReleaseChuTouPole();
        ReleaseHYDPole();
    }
}
