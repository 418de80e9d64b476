namespace ZaVidaRideva.GameEngine.Scene;

// The player's own role comes onto the map, and what it takes there.
public partial class GScene
{
    /// <summary>How long the leader has been struck without doing anything, in milliseconds; after a while he strikes back.</summary>
    public long SetAutoGuaJiTimes { get; set; }

    /// <summary>Puts the leader on the map, in place of the one that was there. Pet and cart go on with the new one, and he looks the same way.</summary>
    public void LoadLeader(int x, int y, int direction)
    {
        var before = Leader;
        Global.RemoveObject(before, true);
        var role = Global.Data.roleData!;
        var leader = Leader = new GSprite { SpriteType = GSpriteTypes.Leader, BattleWhichSide = role.BattleWhichSide, Pet = before?.Pet, BiaoChe = before?.BiaoChe };
        LoadSprite(leader, role.RoleID, role.RoleSex, "Leader", FactionOf(role), sname: role.RoleName, occupation: ViceOccUtils.GetRoleOcc(),
            snameColor: Global.Data.SnameBrushColor, life: role.LifeV, pkMode: PKModeOf(role), equipmentBody: role.BodyCode, equipmentWeapon: role.WeaponCode,
            coordinate: new Point(x, y), direction: before?.Direction ?? direction, factionID: role.HangHuiID, zoneId: role.ZoneID);
        leader.Wears = [.. (role.GoodsDataList ?? []).Where(static item => item.Using > 0).Select(static item => item.GoodsID)];
        leader.CoordinateChanged += UpdateLeaderEvent;
        leader.SpriteChangeAction += ProcessLeaderChangeAction;
        leader.SpriteInjureAction += (_, _) => ProccesInjureLeader(leader);
        leader.SpriteDead += ProcessLeaderDead;
        leader.MoveOnGrid();
        Introduce(leader, role);
        leader.Start();
        if (leader.The3DGameObject is { } root) root.AddComponent<LeaderInfo>().TriggerByCancel = Global.Data.TriggerByCancel;
        if (!JugeSafeRegion()) leader.ChangeWeaponsPosition(IsInSafeRegion);
        TunnelManager.Instance.UseSingle(Tunnels.LeaderLoaded);
    }

    /// <summary>Shows what already works on the leader, once his body is there.</summary>
    public void InitLeaderDec()
    {
        if (Leader is not { } leader || Global.Data.roleData is not { } role)
            return;
        ContinueAutoFindRoadDeco(0, new Point(-1000, -1000), ExtActionTypes.EXTACTION_NONE, 0);
        AddAutoFightDeco();
        ShowStates(leader, role, [.. (role.FashionDataList ?? []).Where(static worn => worn.Using > 0).Select(static worn => ConfigShiZhuang.GetFshionVOByID(worn.FashionID))]);
        if (Global.GetBufferDataByID(Dizzy, role) is { } spirits && Global.MapIsShowBuffer(spirits)) AddPoolingDelayDeco(leader, DrunkSkill, spirits.StartTime, spirits.BufferSecs);
        UIEventCenter.Instance.Execute(EventType.Init_LeaderDec, leader, role);
    }

    /// <summary>A monster strikes the leader: who only stands there for long enough defends himself. Without such a time nobody does.</summary>
    public void ProccesInjureLeader(GSprite leader)
    {
        var since = Global.GetCorrectLocalTime() - leader.LastInjuredTicks;
        var patience = ConfigSystemParam.GetSystemParamIntByName("AutoGuaJi");
        if (patience < 1 || Global.IsAutoFighting() || leader.LastAction is not (GActions.Stand or GActions.Injured)
            || since > ConfigSystemParam.GetSystemParamIntByName("TurnZhanDou") * 1000)
        {
            SetAutoGuaJiTimes = 0;
            return;
        }
        SetAutoGuaJiTimes += since;
        if (SetAutoGuaJiTimes < patience * 1000)
            return;
        SetAutoGuaJiTimes = 0;
        if (Targets.LastAttacker is { } attacker && IsEnemy(attacker)) AutoRetaliation.Start(attacker);
    }

    private const int Dizzy = 51;
}
