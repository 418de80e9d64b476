namespace ZaVidaRideva.GameEngine.Scene;

// Other players.
public partial class GScene
{
    // Buffs that become visible as soon as the body is loaded.
    private const int HiddenBodyBuff = 50, FirstTowerBuff = 59, LastTowerBuff = 61;

    private const int FightStateKey = 13;

    /// <summary>Shows another player, even a dead one. If he is already there, alive and in the same equipment, nothing changes.</summary>
    public void ToLoadOtherRole(RoleData role, double x, double y, double direction, long fightState)
    {
        if (!EnableChangMap || role.RoleID == Leader?.RoleID)
            return;
        var wornGoods = WornGoodsOf(role);
        if (ObjectsManager.FindSprite(role.RoleID) is { } before)
        {
            if (!before.IsDeath && before.VLife > 0 && before.WornGoods.SequenceEqual(wornGoods))
                return;
            RemoveOtherRole(before);
        }
        var sprite = LoadRole(role, x, y, direction, fightState);
        sprite.WornGoods = wornGoods;
        AddWaitingLoadOtherRole(sprite);
    }

    private static List<int> WornGoodsOf(RoleData role) => [.. (role.GoodsDataList ?? []).Select(static item => item.GoodsID).Order()];

    /// <summary>Creates the sprite of another player. Its body is loaded later.</summary>
    public GSprite LoadRole(RoleData roleData, double x, double y, double direction, long fightState)
    {
        var sprite = new GSprite { BattleWhichSide = roleData.BattleWhichSide, SpriteType = GSpriteTypes.Other, FightState = fightState };
        sprite.CoordinateChanged += UpdateRoleEvent;
        sprite.SpriteChangeAction += ProcessOtherChangeAction;
        sprite.SpriteDead += ProcessOtherDead;
        LoadSprite(sprite, roleData.RoleID, roleData.RoleSex, $"Role_{roleData.RoleID}", GuildTitleOf(roleData),
            sname: roleData.RoleName, occupation: ViceOccUtils.GetOtherRoleOcc(roleData),
            snameColor: Global.Data.SnameBrushColor, life: roleData.LifeV, pkMode: PKModeOf(roleData), equipmentBody: roleData.BodyCode,
            equipmentWeapon: roleData.WeaponCode,
            coordinate: new Point((int)x, (int)y), direction: (int)direction, factionID: roleData.HangHuiID,
            currAction: roleData.CurrentAction);
        // Reset the action, or it would start again when the player comes back into sight.
        roleData.CurrentAction = 0;
        InitRoleInfo(sprite, roleData);
        sprite.LoadRoleRoot();
        sprite.ChangeWeaponsPosition(InSafeRegion(sprite));
        sprite.MoveOnGrid();
        return sprite;
    }

    /// <summary>Called when the body of another player is loaded. Shows his active effects.</summary>
    public void InitOtherRolesDec(GSprite sprite)
    {
        if (!Global.Data.OtherRoles.TryGetValue(sprite.RoleID, out var role))
            return;
        ShowActiveEffects(sprite, role,
            [.. (role.OtherFashionList ?? []).Select(ConfigShiZhuang.GetFshionVOByID).Where(static fashion => fashion?.See == 0)]);
        if (End(role.DongJieStart, role.DongJieSeconds) > Global.GetCorrectLocalTime()) AddDongJieStatus(sprite, role);
        UIEventCenter.Instance.Execute(EventType.Init_OtherDec, sprite, role);
    }

    public void ProcessOtherChangeAction(object? s, SpriteChangeActionEventArgs e)
    {
        // Gathering, sitting and lying continue, and a repeated attack has already begun.
        if (s is GSprite sprite && (GActions)e.Action is not (GActions.Collect or GActions.Zuoxia or GActions.Shuijiao or GActions.Attack)
            && sprite.Action == (GActions)e.Action)
            sprite.Action = GActions.Stand;
    }

    /// <summary>Called when a character has opened a stall.</summary>
    public void ServerOpenMarket(int roleID, string marketName)
    {
        if (EnableChangMap && ObjectsManager.FindSprite(roleID) != null && RoleDataOf(roleID) is { } role) role.StallName = marketName;
    }

    /// <summary>Returns the data of the leader or of another player, or null.</summary>
    private static RoleData? RoleDataOf(int roleID) =>
        roleID == Global.Data.roleData?.RoleID ? Global.Data.roleData : Global.Data.OtherRoles.GetValueOrDefault(roleID);

    /// <summary>Returns a character's PK mode. In one event all players fight each other.</summary>
    private static int PKModeOf(RoleData role) =>
        Global.CurrentSceneUIClass == SceneUIClasses.KFHuYueTa ? (int)GPKModes.Whole : role.PKMode;

    /// <summary>Sets the names, titles and life of a character.</summary>
    private void InitRoleInfo(GSprite sprite, RoleData role)
    {
        sprite.VLevel = role.Level;
        sprite.GMAuth = role.GMAuth;
        sprite.Ally = role.RoleCommonUseIntPamams.GetValueOrDefault((int)RoleCommonUseIntParamsIndexs.JMBHID, -1);
        sprite.HasPKKingIcon = false;
        sprite.VLifeMax = role.MaxLifeV;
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

    /// <summary>Called when the body of a character, companion or statue is loaded. Shows its active effects.</summary>
    internal void OnBodyLoaded(GSprite sprite)
    {
        // Ignore models in panels, which are not on the map.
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

    /// <summary>Shows buffs, shields, poison, and the effects of outfits.</summary>
    private void ShowActiveEffects(GSprite sprite, RoleData role, List<ShiZhuangVO?> fashions)
    {
        AddMingZhongDec(sprite, role);
        if (role.LifeV < 1) sprite.Action = GActions.Death;
        AddFSHuDunDec(sprite, role);
        AddZhongDuStatus(sprite, role);
        if (!Global.IsUniformShapeMap())
            foreach (var fashion in fashions)
                if (fashion is { Effect: > 0 }) UIGlobal.TaoZhuangLoadEffect(sprite, fashion.Effect, add: true);
        if (Global.GetBufferDataByID(HiddenBodyBuff, role) is { } hidden) AddHideBody(sprite, hidden.StartTime, hidden.BufferSecs);
        if (role.BufferDataList?.Exists(static buff => buff.BufferID is >= FirstTowerBuff and <= LastTowerBuff) == true)
            PlayHuYueTaBufferEffect(role.RoleID, sprite, sprite == Leader);
    }

    private void ProcessOtherDead(object? sender, EventArgs e)
    {
        var role = (GSprite)sender!;
        NotifyDead(role, SpriteNotifyEventArgs.EventType.Die);
        ClearPoison(role.RoleID);
        role.DestroyShouHuChong();
    }
}
