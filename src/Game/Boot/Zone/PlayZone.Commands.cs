namespace Dawnmere.Game;

/// <remarks>The commands that come many times a second. All others go to the scripts.</remarks>
public partial class PlayZone
{
    private const int SoulTunnel = 10000006, NoAction = 107, OwnState = 12, UsualSpeed = 1000, FishingMonster = 998;

    private void InitNetCommandCallbacksFrequently()
    {
        On<SpriteNotifyOtherMoveData>(TCPGameServerCmds.CMD_SPR_MOVE, move => scene.ServerMove(move));
        On<SCMoveEnd>(TCPGameServerCmds.CMD_SPR_MOVEEND, end => scene.ServerMoveEnd(end));
        On<SpriteActionData>(TCPGameServerCmds.CMD_SPR_ACTTION, Act);
        On<SpriteInjuredData>(TCPGameServerCmds.CMD_SPR_INJURE, Injure);
        On<SpriteMagicCodeData>(TCPGameServerCmds.CMD_SPR_MAGICCODE, cast => scene.ServerMagicCode(cast.roleID, cast.mapCode, cast.magicCode));
        On<SpriteHitedData>(TCPGameServerCmds.CMD_SPR_HITED, hit => scene.ServerHited(hit.roleId, hit.enemy, hit.enemyX, hit.enemyY, hit.magicCode));
        On<SpriteHitedDataEx>(TCPGameServerCmds.CMD_SPR_HITEDEX, hits =>
        {
            foreach (var hit in hits.enemys ?? []) scene.ServerHited(hits.roleId, hit.enemy, hit.enemyX, hit.enemyY, hits.magicCode);
        });
        On<SpriteRelifeData>(TCPGameServerCmds.CMD_SPR_RELIFE, Heal);
        On<MonsterData>(TCPGameServerCmds.CMD_SYSTEM_MONSTER, monster =>
        {
            Global.Data.SystemMonsters[monster.RoleID] = monster;
            if (monster.LifeV > 0) scene.ToLoadMonster(monster, monster.PosX, monster.PosY, monster.RoleDirection);
        });
        On<SC_MonsterDataChg>(TCPGameServerCmds.CMD_SPR_UPDATE_MONSTER_DATA, place =>
        {
            if (Global.Data.SystemMonsters.TryGetValue(place.monsterRid, out var monster))
                MoveTo(place.monsterRid, monster.MoveData = $"{place.X},{place.Y}", monster.MoveSpeed);
        });
        On<SC_HerorDataMoveData>(TCPGameServerCmds.CMD_SPR_UPDATE_HERO_MOVEDATA, place =>
        {
            if (Global.Data.Heros.TryGetValue(place.HeroRid, out var hero))
                MoveTo(place.HeroRid, hero.MoveData = $"{place.X},{place.Y}", UsualSpeed);
        });
        On<SC_StatusData>(TCPGameServerCmds.CMD_SPR_ROLESTATUSCMD, ChangeState);
    }

    private void MoveTo(int id, string place, int speed)
    {
        if (ObjectsManager.FindSprite(id) is { } sprite)
            scene.LinearMove(sprite, place, speed);
    }

    private void Act(SpriteActionData act)
    {
        var skill = act.magicCode >= 1 ? ConfigMagicInfos.GetMaigcInfoVOByCode(act.magicCode) : null;
        if (act.magicCode >= 1) scene.ServerMagicCode(act.roleID, act.mapCode, act.magicCode);
        if (skill?.SkillType != NoAction)
            scene.ServerRunAction(act.roleID, act.mapCode, act.direction, act.action, Global.Grid2CentiMeter(act.toX), Global.Grid2CentiMeter(act.toY),
                Global.Grid2CentiMeter(act.targetX), Global.Grid2CentiMeter(act.targetY), act.yAngle, act.enemyID);
        if ((GActions)act.action is GActions.SoulTransmit or GActions.SoulTransmit1)
            TunnelManager.Instance.UseSingle(SoulTunnel, TunnelData.Make([act.roleID, (GActions)act.action == GActions.SoulTransmit]));
    }

    private void Injure(SpriteInjuredData hit)
    {
        if (Global.Data.roleData is not { } role)
            return;
        scene.ServerInjured(hit.attackerRoleID, hit.injuredRoleID, hit.burst, hit.injure, hit.injuredRoleLife, hit.attackerLevel, hit.hitToGridX, hit.hitToGridY,
            hit.yuanInjure, hit.enemyFakeRoleID, hit.Boss_ExtraInjure, hit.SlicDamage);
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

    private void Heal(SpriteRelifeData life)
    {
        scene.ServerRealife(life.roleID, life.x, life.y, life.direction, life.lifeV, life.magicV, life.force);
        if (Global.Data.roleData is not { } role)
            return;
        NotifyRoleFace_Proxy(life.roleID, -1, life.roleID == role.RoleID);
        if (life.roleID == role.RoleID) UIEventCenter.Instance.Execute(EventType.RefreshRoleAttributeUIData, []);
    }

    private void ChangeState(SC_StatusData state)
    {
        if (Global.Data.roleData is { } role && state.RoleID == role.RoleID && state is { StatusID: OwnState, StatusIcon: > 0 })
        {
            role.UpdateBufferData(new BufferData { BufferID = state.StatusIcon, BuffGoodsId = state.StatusIcon, BufferSecs = state.SlotSeconds / 1000, StartTime = state.StartTicks }, true);
            if (scene.Leader is { } leader) leader.JingMaiIDs = ConfigJingYuanXiaoGuoIcon.Instance.GetBufferXiaoGuoType(role);
        }
        else
            scene.ServerRoleStatusChanged(state.RoleID, state.StatusID, state.StartTicks, state.SlotSeconds, state.Tag / 1000.0);
    }

    private static void On<T>(TCPGameServerCmds command, Action<T> handler) where T : class => AddCallBack((int)command, e =>
    {
        var record = e.objectData as T ?? e.GetObject<T>();
        if (AssertNetworkException(record != null, e.CmdID)) handler(record!);
    });
}
