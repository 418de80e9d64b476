namespace ZaVidaRideva.GameEngine.Logic;

// Other players. The server sends less about them than about the player's own character.
public static partial class Global
{
    private const int FirstTitleType = 101, SecondTitleType = 102;
    private const int BossOwnerParameter = (int)RoleCommonUseIntParamsIndexs.LongYueBossBelong;
    private const int BossOwnerEffect = 95;
    private const int WeaponCategory = 0, BodyCategory = 1;

    public static RoleData? FindRoleDataByID(int roleID) => Data.OtherRoles.GetValueOrDefault(roleID);

    public static RoleData? FindRoleDataByName(string name) => Data.OtherRolesByName.GetValueOrDefault(name);

    /// <summary>Converts the short record of a player who appears to a full one.</summary>
    public static RoleData ClientDataToRoleDataMini(RoleDataMini mini)
    {
        var role = new RoleData
        {
            RoleID = mini.RoleID,
            RoleName = mini.RoleName,
            RoleSex = mini.RoleSex,
            Occupation = mini.Occupation,
            Level = mini.Level,
            PKMode = mini.PKMode,
            PKValue = mini.PKValue,
            MapCode = mini.MapCode,
            RoleDirection = mini.RoleDirection,
            PosX = mini.PosX,
            PosY = mini.PosY,
            MaxLifeV = mini.MaxLifeV,
            LifeV = mini.LifeV,
            MaxMagicV = mini.MaxMagicV,
            MagicV = mini.MagicV,
            OtherName = mini.OtherName,
            TeamID = mini.TeamID,
            TeamLeaderRoleID = mini.TeamLeaderRoleID,
            PKPoint = mini.PKPoint,
            StartPurpleNameTicks = mini.StartPurpleNameTicks,
            BattleNameStart = mini.BattleNameStart,
            BattleNameIndex = mini.BattleNameIndex,
            ZoneID = mini.ZoneID,
            BHName = mini.BHName,
            BHVerify = mini.BHVerify,
            BHZhiWu = mini.BHZhiWu,
            FSHuDunStart = mini.FSHuDunStart,
            BattleWhichSide = mini.BattleWhichSide,
            DSHideStart = mini.DSHideStart,
            FSHuDunSeconds = mini.FSHuDunSeconds,
            ZhongDuStart = mini.ZhongDuStart,
            ZhongDuSeconds = mini.ZhongDuSeconds,
            JieriChengHao = mini.JieriChengHao,
            DongJieStart = mini.DongJieStart,
            DongJieSeconds = mini.DongJieSeconds,
            ChangeLifeCount = mini.ChangeLifeCount,
            StallName = mini.StallName,
            VIPLevel = mini.VIPLevel,
            TaoZhuangIDs = mini.TaoZhuangIDs,
            FangHuZhi = mini.FangHuZhi,
            MaxFangHuZhi = mini.MaxFangHuZhi,
            ServerID = mini.ServerID,
            GMAuth = mini.GMAuth,
            GuanYinId = mini.GuanYinId,
            LiLianLevel = mini.LiLianLevel,
            SpecialTitleID = mini.SpecialTitleID,
            CurrentAction = mini.CurrentAction,
            VirtualRentID = mini.VirtualRentID,
            HangHuiID = mini.Faction,
            HorseDbID = mini.HorseGoodsID,
            WangDuGongHuiID = mini.WangDuGongHuiId,
            MiJuanDic = mini.MiJuanGeDic ?? [],
            ViceOccData = mini.viceOccData,
            OtherFashionList = mini.FashionList,
            HuYueTaKillNum = mini.huYueTaKillNum,
            IsVIP = mini.VIPLevel,
            DongJieMills = mini.DongJieSeconds * MillisecondsPerSecond,
            roleEquipPartDataDic = UIGlobal.RoleEquipPartDataDic(mini),
            MyShieldData = new ShieldData { IsEquip = mini.MyShieldLevel > 0, IsOpen = mini.MyShieldLevel > 0, Level = mini.MyShieldLevel },
            GoodsDataList = [.. (mini.GoodsIDList ?? [])
                .Select(static shown => GetFakeEquipGoodsData(shown.GoodsID, 0, 0)).OfType<GoodsData>()],
            BufferDataList = (mini.BufferMiniInfo ?? []).ConvertAll(static buffer => new BufferData
            {
                BufferID = buffer.BufferID,
                StartTime = buffer.StartTime,
                BufferSecs = buffer.BufferSecs,
                BufferVal = buffer.BufferVal,
            }),
        };
        role.DicNvShenInfo[mini.BattleNvShenID] = new NvShenInfo { nNvShenID = mini.BattleNvShenID, nBattleState = 1 };
        if (mini.BufferMiniInfo != null)
            OBDebug.Log("更新其他人数据");
        role.BodyCode = Math.Max(role.RoleSex, UIGlobal.FindEquipCode(role.GoodsDataList, BodyCategory));
        role.WeaponCode = Math.Max(0, UIGlobal.FindEquipCode(role.GoodsDataList, WeaponCategory));
        foreach (var (index, value) in mini.RoleOtherCommonUseIntPamams)
            role.RoleCommonUseIntPamams[index] = value;
        RoleInfoManager.Instance.DisplyBossDiaoLuo(role.RoleID,
            role.RoleCommonUseIntPamams.GetValueOrDefault(BossOwnerParameter) >= 1 ? BossOwnerEffect : -1);
        return role;
    }

    /// <summary>Returns the title that another player wears; 0 if none.</summary>
    public static int GetRoleCommonUseParamsValueForOtherRole(int roleID, int index) => GetWornTitle(FindRoleDataByID(roleID));

    public static int GetRoleCommonUseParamsValueForOtherRole(string roleName, int index) => GetWornTitle(FindRoleDataByName(roleName));

    /// <summary>Loads the models of other players again, with or without weapon effects and wings. Also loads hidden players, so that they
    /// appear in their current equipment.</summary>
    public static void CloseRoleWeaponDunEffect(bool showEffects)
    {
        if (Data.GameScene == null)
            return;
        foreach (var sprite in ObjectsManager.SpriteList.Values.ToArray())
        {
            if (sprite.SpriteType != GSpriteTypes.Other)
                continue;
            sprite.LoadRoleRes();
            if (showEffects)
            {
                sprite.ShowOtherRoleWeaponEffect();
                sprite.ShowWings();
            }
            else
            {
                sprite.HideOtherRoleWeaponEffect();
                sprite.HideWings();
            }
        }
    }

    private static int GetWornTitle(RoleData? role) =>
        role?.FashionDataList?.Find(static fashion => fashion is { Using: > 0, TypeID: FirstTitleType or SecondTitleType })?.FashionID ?? 0;
}
