namespace ZaVidaRideva.GameEngine.Scene;

// Other players.
public partial class GScene
{
    // What works on a role for a time and shows as soon as its body is there.
    private const int HiddenBody = 50, FirstTowerBuff = 59, LastTowerBuff = 61;

    private const int FightStateKey = 13;

    /// <summary>Shows another player, the fallen too. Who stands there already and looks the same stays as he is.</summary>
    public void ToLoadOtherRole(RoleData role, double x, double y, double direction, long fightState)
    {
        if (!EnableChangMap || role.RoleID == Leader?.RoleID)
            return;
        var wears = WornBy(role);
        if (ObjectsManager.FindSprite(role.RoleID) is { } before)
        {
            if (!before.IsDeath && before.VLife > 0 && before.Wears.SequenceEqual(wears))
                return;
            RemoveOtherRole(before);
        }
        var sprite = LoadRole(role, x, y, direction, fightState);
        sprite.Wears = wears;
        AddWaitingLoadOtherRole(sprite);
    }

    private static List<int> WornBy(RoleData role) => [.. (role.GoodsDataList ?? []).Select(static item => item.GoodsID).Order()];

    /// <summary>Makes the being of another player. Its body waits for its turn.</summary>
    public GSprite LoadRole(RoleData roleData, double x, double y, double direction, long fightState)
    {
        var sprite = new GSprite { BattleWhichSide = roleData.BattleWhichSide, SpriteType = GSpriteTypes.Other, FightState = fightState };
        sprite.CoordinateChanged += UpdateRoleEvent;
        sprite.SpriteChangeAction += ProcessOtherChangeAction;
        sprite.SpriteDead += ProcessOtherDead;
        LoadSprite(sprite, roleData.RoleID, roleData.RoleSex, $"Role_{roleData.RoleID}", FactionOf(roleData),
            sname: roleData.RoleName, occupation: ViceOccUtils.GetOtherRoleOcc(roleData),
            snameColor: Global.Data.SnameBrushColor, life: roleData.LifeV, pkMode: PKModeOf(roleData), equipmentBody: roleData.BodyCode, equipmentWeapon: roleData.WeaponCode,
            coordinate: new Point((int)x, (int)y), direction: (int)direction, factionID: roleData.HangHuiID, currAction: roleData.CurrentAction);
        // Whoever comes again does not begin it again.
        roleData.CurrentAction = 0;
        Introduce(sprite, roleData);
        sprite.LoadRoleRoot();
        sprite.ChangeWeaponsPosition(InSafeRegion(sprite));
        sprite.MoveOnGrid();
        return sprite;
    }

    /// <summary>Shows what already works on another role, once its body is there.</summary>
    public void InitOtherRolesDec(GSprite sprite)
    {
        if (!Global.Data.OtherRoles.TryGetValue(sprite.RoleID, out var role))
            return;
        ShowStates(sprite, role, [.. (role.OtherFashionList ?? []).Select(ConfigShiZhuang.GetFshionVOByID).Where(static fashion => fashion?.See == 0)]);
        if (End(role.DongJieStart, role.DongJieSeconds) > Global.GetCorrectLocalTime()) AddDongJieStatus(sprite, role);
        UIEventCenter.Instance.Execute(EventType.Init_OtherDec, sprite, role);
    }

    public void ProcessOtherChangeAction(object? s, SpriteChangeActionEventArgs e)
    {
        // Who gathers, sits or lies goes on, and who strikes again has begun already.
        if (s is GSprite sprite && (GActions)e.Action is not (GActions.Collect or GActions.Zuoxia or GActions.Shuijiao or GActions.Attack) && sprite.Action == (GActions)e.Action)
            sprite.Action = GActions.Stand;
    }

    /// <summary>A role opens a stall.</summary>
    public void ServerOpenMarket(int roleID, string marketName)
    {
        if (EnableChangMap && ObjectsManager.FindSprite(roleID) != null && RoleDataOf(roleID) is { } role) role.StallName = marketName;
    }

    /// <summary>The player's own role or another one.</summary>
    private static RoleData? RoleDataOf(int roleID) => roleID == Global.Data.roleData?.RoleID ? Global.Data.roleData : Global.Data.OtherRoles.GetValueOrDefault(roleID);

    /// <summary>In one tower everybody fights everybody.</summary>
    private static int PKModeOf(RoleData role) => Global.CurrentSceneUIClass == SceneUIClasses.KFHuYueTa ? (int)GPKModes.Whole : role.PKMode;

    /// <summary>Names, titles and life of a role.</summary>
    private void Introduce(GSprite sprite, RoleData role)
    {
        sprite.VLevel = role.Level;
        sprite.GMAuth = role.GMAuth;
        sprite.Ally = role.RoleCommonUseIntPamams.GetValueOrDefault((int)RoleCommonUseIntParamsIndexs.JMBHID, -1);
        (sprite.HasPKKingIcon, sprite.VLifeMax) = (false, role.MaxLifeV);
        RefreshSpriteLife(sprite);
        UpdateNameColor(sprite, role);
        sprite.VPK = role.PKValue;
        UpdatePKValue(role, sprite);
        UpdateTeamFlags(sprite, role.TeamID > 0, role.TeamLeaderRoleID == sprite.RoleID);
        UpdateChengJiuImage(sprite, role);
        UpdateBattleSideImage(sprite, role);
        UpdateSkillTitleImg(sprite, role);
        UpdateShenGeChengHao(sprite, role);
        UpdateGuanYinTitle(sprite, role);
        UpdateLiLianTitle(sprite, role);
        UpdateBiQiBattleHUD(sprite, role);
        sprite.JingMaiIDs = ConfigJingYuanXiaoGuoIcon.Instance.GetBufferXiaoGuoType(role);
        sprite.HuYueTaKillNum = role.HuYueTaKillNum;
    }

    /// <summary>The body of somebody on the map is there: what works on him shows on it.</summary>
    internal void OnBodyLoaded(GSprite sprite)
    {
        // Figures in windows are nobody on the map.
        if (ObjectsManager.FindSprite(sprite.RoleID) != sprite)
            return;
        Targets.UpdateRing(sprite);
        switch (sprite.SpriteType)
        {
            case GSpriteTypes.Leader:
                InitLeaderDec();
                ShowPackUpHanderAraoundCaiJi();
                CanQiangBossBelong();
                break;
            case GSpriteTypes.Other:
                InitOtherRolesDec(sprite);
                break;
            case GSpriteTypes.FakeRole:
                InitFakeRoleDec(sprite);
                if (sprite.FakeRoleType == FakeRoleTypes.DeadBody) ShowPackUpHanderAraoundCaiJi();
                break;
            case GSpriteTypes.Hero:
                InitHeroDec(sprite);
                break;
        }
    }

    /// <summary>Buffs, shields, poison, and the light of fashions.</summary>
    private void ShowStates(GSprite sprite, RoleData role, List<ShiZhuangVO?> fashions)
    {
        AddMingZhongDec(sprite, role);
        if (role.LifeV < 1) sprite.Action = GActions.Death;
        AddFSHuDunDec(sprite, role);
        AddZhongDuStatus(sprite, role);
        if (!Global.IsUniformShapeMap())
            foreach (var fashion in fashions)
                if (fashion is { Effect: > 0 }) UIGlobal.TaoZhuangLoadEffect(sprite, fashion.Effect, add: true);
        if (Global.GetBufferDataByID(HiddenBody, role) is { } veil) AddHideBody(sprite, veil.StartTime, veil.BufferSecs);
        if (role.BufferDataList?.Exists(static buff => buff.BufferID is >= FirstTowerBuff and <= LastTowerBuff) == true)
            PlayHuYueTaBufferEffect(role.RoleID, sprite, sprite == Leader);
    }

    private void ProcessOtherDead(object? sender, EventArgs e)
    {
        var role = (GSprite)sender!;
        ForgetDead(role, SpriteNotifyEventArgs.EventType.Die);
        ForgetPoison(role.RoleID);
        role.DestroyShouHuChong();
    }
}
