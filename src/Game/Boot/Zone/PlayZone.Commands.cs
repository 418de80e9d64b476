namespace Dawnmere.Game;

/// <remarks>Handles the most frequent commands of the server. The scripts handle the others.</remarks>
public partial class PlayZone
{
    private const int NoActionSkillType = 107;
    private const int DefaultHeroSpeed = 1000;
    private const int FishingMonster = 998;

    private void InitNetCommandCallbacksFrequently()
    {
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_MOVE, MOVERespond);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_MOVEEND, MOVEENDRespond);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_ACTTION, ACTTIONRespond);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_INJURE, INJURERespond);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_MAGICCODE, MAGICCODERespond);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_HITED, HITEDRespond);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_HITEDEX, HITEDEXRespond);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_RELIFE, RELIFERespond);
        AddCallBack((int)TCPGameServerCmds.CMD_SYSTEM_MONSTER, SYSTEM_MONSTERRespond);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_UPDATE_MONSTER_DATA, UPDATE_MONSTER_DATA);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_UPDATE_HERO_MOVEDATA, RecvMoveData);
        AddCallBack((int)TCPGameServerCmds.CMD_SPR_ROLESTATUSCMD, ROLESTATUSCMDRespond);
    }

    private void MOVERespond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SpriteNotifyOtherMoveData>(e) is { } move) scene.ServerMove(move);
    }

    private void MOVEENDRespond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SCMoveEnd>(e) is { } end)
            scene.ServerMoveEnd(end.RoleID, end.MapCode, end.Action, end.ToMapX, end.ToMapY, end.ToDiection, end.TryRun);
    }

    private void ACTTIONRespond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SpriteActionData>(e) is not { } act)
            return;
        var skill = act.magicCode >= 1 ? ConfigMagicInfos.GetMaigcInfoVOByCode(act.magicCode) : null;
        if (act.magicCode >= 1) scene.ServerMagicCode(act.roleID, act.mapCode, act.magicCode);
        if (skill?.SkillType != NoActionSkillType)
            scene.ServerRunAction(act.roleID, act.mapCode, act.direction, act.action,
                Global.Grid2CentiMeter(act.toX), Global.Grid2CentiMeter(act.toY),
                Global.Grid2CentiMeter(act.targetX), Global.Grid2CentiMeter(act.targetY), act.yAngle, act.enemyID);
        if ((GActions)act.action is GActions.SoulTransmit or GActions.SoulTransmit1)
            TunnelManager.Instance.UseSingle(TunnelIds.SoulTransmitStarted,
                TunnelData.Make([act.roleID, (GActions)act.action == GActions.SoulTransmit]));
    }

    private void INJURERespond(SVSocketConnectEventArgs e)
    {
        if (Global.Data.roleData is not { } role || ReadRecord<SpriteInjuredData>(e) is not { } hit)
            return;
        scene.ServerInjured(hit);
        NotifyRoleFace_Proxy(hit.injuredRoleID, hit.attackerRoleID, hit.injuredRoleID == role.RoleID);
        if (hit.injuredRoleID == role.RoleID && hit.stopCaiJi > 0)
            InjuredStopCaiJi();
        UIEventCenter.Instance.Execute(EventType.RoleInjured, [hit]);
    }

    private void InjuredStopCaiJi()
    {
        if (scene.Leader is { Action: GActions.Collect or GActions.CollectDig or GActions.CollectDead or GActions.CollectChuTou } leader)
        {
            StopCaiji_Proxy(true);
            leader.Action = GActions.Stand;
        }
        if (scene.Leader is { Action: GActions.Fishing })
            UIEventCenter.Instance.Execute(EventType.CaiJiEnd, -1, FishingMonster);
        scene.ShowPackUpHanderAraoundCaiJi();
        scene.ShowPackUpHander();
    }

    private void MAGICCODERespond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SpriteMagicCodeData>(e) is { } cast) scene.ServerMagicCode(cast.roleID, cast.mapCode, cast.magicCode);
    }

    private void HITEDRespond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SpriteHitedData>(e) is { } hit) scene.ServerHited(hit.roleId, hit.enemy, hit.enemyX, hit.enemyY, hit.magicCode);
    }

    private void HITEDEXRespond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SpriteHitedDataEx>(e) is not { } hits)
            return;
        foreach (var hit in hits.enemys ?? []) scene.ServerHited(hits.roleId, hit.enemy, hit.enemyX, hit.enemyY, hits.magicCode);
    }

    private void RELIFERespond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SpriteRelifeData>(e) is not { } life)
            return;
        scene.ServerRealife(life.roleID, life.x, life.y, life.direction, life.lifeV, life.magicV, life.force);
        if (Global.Data.roleData is not { } role)
            return;
        NotifyRoleFace_Proxy(life.roleID, -1, life.roleID == role.RoleID);
        if (life.roleID == role.RoleID) UIEventCenter.Instance.Execute(EventType.RefreshRoleAttributeUIData, []);
    }

    private void SYSTEM_MONSTERRespond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<MonsterData>(e) is not { } monster || !Global.Data.TryAddMonster(monster))
            return;
        if (monster.LifeV > 0) scene.ToLoadMonster(monster, monster.PosX, monster.PosY, monster.RoleDirection);
    }

    private void UPDATE_MONSTER_DATA(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SC_MonsterDataChg>(e) is { } place && Global.Data.SystemMonsters.TryGetValue(place.monsterRid, out var monster))
            MoveTo(place.monsterRid, monster.MoveData = $"{place.X},{place.Y}", monster.MoveSpeed);
    }

    private void RecvMoveData(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SC_HerorDataMoveData>(e) is { } place && Global.Data.Heros.TryGetValue(place.HeroRid, out var hero))
            MoveTo(place.HeroRid, hero.MoveData = $"{place.X},{place.Y}", DefaultHeroSpeed);
    }

    private void ROLESTATUSCMDRespond(SVSocketConnectEventArgs e)
    {
        if (ReadRecord<SC_StatusData>(e) is not { } state)
            return;
        if (Global.Data.roleData is { } role && state.RoleID == role.RoleID
            && state is { StatusID: (int)RoleStatusIDs.TempBuffer, StatusIcon: > 0 })
        {
            if (role.BufferDataList?.Count >= GData.MaxObjectsOfOneKind && Global.GetBufferDataByID(state.StatusIcon) == null)
                return;
            role.UpdateBufferData(new BufferData
            {
                BufferID = state.StatusIcon,
                BuffGoodsId = state.StatusIcon,
                BufferSecs = state.SlotSeconds / 1000,
                StartTime = state.StartTicks
            }, true);
            if (scene.Leader is { } leader) leader.JingMaiIDs = ConfigJingYuanXiaoGuoIcon.Instance.GetBufferXiaoGuoType(role);
        }
        else
            scene.ServerRoleStatusChanged(state.RoleID, state.StatusID, state.StartTicks, state.SlotSeconds, state.Tag / 1000.0);
    }

    private void MoveTo(int id, string place, int speed)
    {
        if (ObjectsManager.FindSprite(id) is { } sprite)
            scene.LinearMove(sprite, place, speed);
    }

    /// <summary>Reads the content of a command. Null, with an error in the log, if it is invalid.</summary>
    private static T? ReadRecord<T>(SVSocketConnectEventArgs e) where T : class
    {
        var record = e.objectData as T ?? e.GetObject<T>();
        return AssertNetworkException(record != null, e.CmdID) ? record : null;
    }
}
