namespace ZaVidaRideva.GameEngine.Scene;

// Places the leader on the map.
public partial class GScene
{
    /// <summary>How long the leader has been attacked without doing anything, in ms. After a while he attacks back.</summary>
    public long SetAutoGuaJiTimes { get; set; }

    /// <summary>Places the leader on the map, in place of his previous sprite. His pet, his cart and his direction stay the same.</summary>
    public void LoadLeader(int x, int y, int direction)
    {
        var previous = Leader;
        Global.RemoveObject(previous, true);
        var role = Global.Data.roleData!;
        var leader = Leader = new GSprite
        {
            SpriteType = GSpriteTypes.Leader,
            BattleWhichSide = role.BattleWhichSide,
            Pet = previous?.Pet,
            BiaoChe = previous?.BiaoChe
        };
        LoadSprite(leader, role.RoleID, role.RoleSex, "Leader", GuildTitleOf(role), sname: role.RoleName,
            occupation: ViceOccUtils.GetRoleOcc(),
            snameColor: Global.Data.SnameBrushColor, life: role.LifeV, pkMode: PKModeOf(role), equipmentBody: role.BodyCode,
            equipmentWeapon: role.WeaponCode,
            coordinate: new Point(x, y), direction: previous?.Direction ?? direction, factionID: role.HangHuiID, zoneId: role.ZoneID);
        leader.MoveSpeed = leader.NormalMoveSpeed;
        leader.WornGoods = [.. (role.GoodsDataList ?? []).Where(static item => item.Using > 0).Select(static item => item.GoodsID)];
        leader.CoordinateChanged += UpdateLeaderEvent;
        leader.SpriteChangeAction += ProcessLeaderChangeAction;
        leader.SpriteInjureAction += (_, _) => ProccesInjureLeader(leader);
        leader.SpriteDead += ProcessLeaderDead;
        leader.MoveOnGrid();
        InitRoleInfo(leader, role);
        leader.Start();
        if (leader.The3DGameObject is { } root) root.AddComponent<LeaderInfo>().TriggerByCancel = Global.Data.TriggerByCancel;
        if (!JugeSafeRegion()) leader.ChangeWeaponsPosition(IsInSafeRegion);
        TunnelManager.Instance.UseSingle(TunnelIds.LeaderLoaded);
    }

    /// <summary>Called when the leader's body is loaded. Shows his active effects.</summary>
    public void InitLeaderDec()
    {
        if (Leader is not { } leader || Global.Data.roleData is not { } role)
            return;
        ContinueAutoFindRoadDeco(0, new Point(-1000, -1000), ExtActionTypes.EXTACTION_NONE, 0);
        AddAutoFightDeco();
        ShowActiveEffects(leader, role,
            [.. (role.FashionDataList ?? []).Where(static worn => worn.Using > 0)
                .Select(static worn => ConfigShiZhuang.GetFshionVOByID(worn.FashionID))]);
        if (Global.GetBufferDataByID(DrunkBuff, role) is { } drunkenness && Global.MapIsShowBuffer(drunkenness))
            AddPoolingDelayDeco(leader, DrunkSkill, drunkenness.StartTime, drunkenness.BufferSecs);
        UIEventCenter.Instance.Execute(EventType.Init_LeaderDec, leader, role);
    }

    /// <summary>Called when a monster has hit the leader. After some time without any action he attacks back. If no time is configured, he
    /// never does.</summary>
    public void ProccesInjureLeader(GSprite leader)
    {
        var idleTime = Global.GetCorrectLocalTime() - leader.LastInjuredTicks;
        var minIdleTime = ConfigSystemParam.GetSystemParamIntByName("AutoGuaJi");
        if (minIdleTime < 1 || Global.IsAutoFighting() || leader.LastAction is not (GActions.Stand or GActions.Injured)
            || idleTime > ConfigSystemParam.GetSystemParamIntByName("TurnZhanDou") * 1000)
        {
            SetAutoGuaJiTimes = 0;
            return;
        }
        SetAutoGuaJiTimes += idleTime;
        if (SetAutoGuaJiTimes < minIdleTime * 1000)
            return;
        SetAutoGuaJiTimes = 0;
        if (Targets.LastAttacker is { } attacker && IsEnemy(attacker)) AutoRetaliation.Start(attacker);
    }

    private const int DrunkBuff = 51;
}
