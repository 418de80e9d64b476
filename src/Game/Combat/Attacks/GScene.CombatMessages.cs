using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// What the server tells of fights.
public partial class GScene
{
    private const int SleepingTag = 0;
    private const int GoldHitEffect = 85;

    /// <summary>Centimetres between falling and rising.</summary>
    private const int InPlaceRange = 300;

    /// <summary>Somebody does something, there and towards that place.</summary>
    public void ServerRunAction(int roleID, int mapCode, double direction, int action, int x, int y, int targetX, int targetY, int yAngle,
        int enemyID)
    {
        if (!EnableChangMap || mapCode != MapCode)
            return;
        if (roleID == Leader?.RoleID)
        {
            TCPPing.RecordRecCmd((int)TCPGameServerCmds.CMD_SPR_ACTTION);
            return;
        }
        StoryBoard.RemoveStoryBoard(roleID);
        if (ObjectsManager.FindSprite(roleID) is not { VLife: > 0 } sprite)
            return;
        sprite.AttackingSprite = ObjectsManager.FindSprite(enemyID);
        sprite.LastAttackTicks = Global.GetCorrectLocalTime();
        if (sprite.SpriteType == GSpriteTypes.Monster && sprite.TagType == $"{SleepingTag}")
        {
            OBDebug.LogError($"沉睡苏醒怪，客户端在未苏醒前，服务器通知动作指令！Time:{Global.GetCorrectDateTime()}");
            sprite.Action = GActions.WakeUp;
            return;
        }
        var place = new Point(x, y);
        // Only the cell is told: whoever is seen in it stays where he stands.
        if (x > 0 && y > 0 && CellOf(place) != CellOf(sprite.Coordinate))
        {
            if (sprite.SpriteType != GSpriteTypes.Other) AnimationMoveSprite(sprite, place);
            else if (IsLanding(place)) sprite.FollowStep(place);
        }
        sprite.EnemyTarget = new Point(targetX, targetY);
        ChangeDirection(sprite, (int)direction, yAngle);
        // Who greets or only stands has no aim. Who heals himself or cries out to all around has his own cell, and stays as he looks.
        if ((GActions)action is GActions.Attack or GActions.Magic && CellOf(sprite.EnemyTarget) != CellOf(sprite.Coordinate))
            sprite.Rotation = Global.FromToRotation(sprite.Coordinate, sprite.EnemyTarget, sprite.Rotation);
        sprite.MonsterAttackEffect = sprite.Rotation;
        if (sprite.Action == (GActions)action) sprite.Action = GActions.Stand;
        sprite.Action = (GActions)action;
    }

    public void ServerChangeAngle(int roleID, double direction, int yAngle)
    {
        if (!EnableChangMap || roleID == Leader?.RoleID || ObjectsManager.FindSprite(roleID) is not { VLife: > 0 } sprite)
            return;
        ChangeDirection(sprite, (int)direction, yAngle);
    }

    /// <summary>A skill is cast: the leader's begins to rest, others show theirs with the action that follows.</summary>
    public void ServerMagicCode(int roleID, int mapCode, int magicCode)
    {
        if (!EnableChangMap)
            return;
        if (mapCode != MapCode)
            OBDebug.Log("ServerMagicCode()中mapCode与主角所在地图不一致");
        else if (roleID != Leader?.RoleID)
        {
            if (ObjectsManager.FindSprite(roleID) is not { VLife: > 0 } sprite)
                return;
            var isMonster = sprite.SpriteType == GSpriteTypes.Monster;
            if (isMonster && ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is { SkillAction.Length: 0 } skill)
                CastWarning.Show(this, sprite, skill);
            else sprite.CurrentMagic = magicCode;
        }
        else if (Global.CanAddCoolDown(magicCode)) CooldownManager.AddSkillCoolDown(magicCode);
        else OBDebug.Log($"ServerMagicCode()中magicCode:{magicCode}是盟主技能或变身技能");
    }

    /// <summary>A blow has landed.</summary>
    public void ServerInjured(SpriteInjuredData hit)
    {
        if (!EnableChangMap)
            return;
        var attacker = ObjectsManager.FindSprite(hit.attackerRoleID);
        var victim = ObjectsManager.FindSprite(hit.injuredRoleID);
        var isLeader = hit.injuredRoleID == Leader?.RoleID;
        if (isLeader && hit.attackerRoleID > 0)
        {
            Global.Data.nAttackRoleID = hit.attackerRoleID;
            if (attacker != null) Global.Data.strAttackName = attacker.VSName ?? "";
        }
        if (isLeader) OnLeaderInjured(hit.burst, hit.injure, hit.injuredRoleLife, 0);
        else if (victim != null)
            OnOtherSpriteInjured(attacker, victim, hit.burst, hit.injure, hit.injuredRoleLife, hit.yuanInjure, hit.Boss_ExtraInjure,
                hit.SlicDamage);
        else SetLife(hit.injuredRoleID, hit.injuredRoleLife);
        attacker?.CheckAttackAction();
        if (isLeader && attacker != null) OnAttackedBy(attacker);
        if (victim != null)
        {
            // Whoever gathers neither fights nor scares away what he gathers.
            if (hit.injure > 0 && attacker is not { SpriteType: GSpriteTypes.Leader, Action: GActions.Collect })
            {
                attacker?.Fight();
                victim.Fight();
                victim.Wince();
            }
            if (victim.VLife <= 0)
            {
                if (victim.SpriteType == GSpriteTypes.Monster && ConfigBossYiLiu.GetBossYiLiuVOByBossID(victim.ExtensionID) != null)
                    victim.FakeRoleID = hit.enemyFakeRoleID;
                KillSpriteNotify?.Invoke(this, About(victim));
            }
            // Not before: with whoever falls ends what it showed last.
            if (hit.injure > 0 && attacker != null && (isLeader || attacker == Leader) && HitEffectOf(victim) is > 0 and var effect)
                victim.DoMagicDecoration(effect);
        }
        TunnelManager.Instance.UseSingle(Tunnels.Injured);
    }

    /// <summary>Where a skill hits, its effect shows: on somebody, or with -1 on the ground.</summary>
    public void ServerHited(int attacker, int enemy, int enemyX, int enemyY, int magicCode)
    {
        if (!EnableChangMap || ObjectsManager.FindSprite(attacker) is not { } source
            || ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return;
        var victim = ObjectsManager.FindSprite(enemy);
        if (victim == null && enemy != -1 || source == Leader && HitPrediction.Confirm(victim, magicCode))
            return;
        if (victim == Leader && victim != null && AbilityKeyword.Drink.IsIn(skill.MagicScripts))
        {
            Global.Data.HealedRoleID = attacker;
            // Whoever drinks and heals himself well enough never falls, and nor does such a foe: he would not hear why.
            if (victim.VLife > 0) Super.HintMainText(Global.GetLang("它打中你就恢复生命：地上一亮，就走开！"), singleMax: 1);
        }
        // The leader has heard his own blessing at its moment.
        if (source != Leader || skill.TargetType != Cast.ForFriends) HitPrediction.PlayHitSound(source, skill);
        if (victim != null) ShowHit(source, victim, skill);
        else if (skill.MagicType is 1 or 2) AddPoolingHitDecoration(enemyX, enemyY, magicCode);
    }

    internal void ShowHit(GSprite source, GSprite victim, MagicInfoVO skill)
    {
        if (victim.SpriteType == GSpriteTypes.Monster) victim.InvokeBodyFlash();
        var rotation = Global.FromToRotation(source.Coordinate, victim.Coordinate, Quaternion.Identity);
        if (skill.MagicType is 1 or 2) AddPoolingHitDecoration(victim.RoleID, skill.ID, rotation, source.RoleID);
    }

    /// <summary>A move has come for somebody who is dead: he goes for good.</summary>
    public void DealSpecialMonsterDead(GSprite? sprite)
    {
        if (sprite is not { VLife: <= 0 })
            return;
        KillSpriteNotify?.Invoke(this, About(sprite));
        Global.RemoveObject(sprite, true);
    }

    /// <summary>Somebody lives again. He comes anew, since the dead do nothing.</summary>
    public void ServerRealive(int roleID, int x, int y, int direction, int toMapCode)
    {
        if (!EnableChangMap)
        {
            OBDebug.Log("复活时判断EnableChangMap");
            return;
        }
        var data = Global.Data;
        if (ObjectsManager.FindSprite(roleID) is { } before && before != Leader) RemoveOtherRole(before);
        if (roleID == data.roleData?.RoleID) ReviveLeader(data.roleData, x, y, direction, toMapCode);
        else if (data.OtherRoles.TryGetValue(roleID, out var other))
        {
            SetLife(roleID, other.MaxLifeV);
            other.MagicV = other.MaxMagicV;
            ToLoadOtherRole(other, x, y, direction, 0);
        }
        else if (data.SystemMonsters.TryGetValue(roleID, out var monster))
        {
            SetLife(roleID, monster.MaxLifeV);
            monster.PosX = x;
            monster.PosY = y;
            monster.RoleDirection = direction;
            ToLoadMonster(monster, x, y, direction);
        }
    }

    private void ReviveLeader(RoleData role, int x, int y, int direction, int toMapCode)
    {
        SetLife(role.RoleID, role.MaxLifeV);
        role.MagicV = role.MaxMagicV;
        role.DongJieStart = 0;
        role.DongJieMills = 0;
        role.DongJieSeconds = 0;
        // Sent back to the foe who has felled him he would stand there without a word.
        _warnedBossID = 0;
        if (toMapCode != MapCode)
            return;
        var isInPlace = Leader is { } leader && Global.GetTwoPointDistance(leader.Coordinate, new Point(x, y)) < InPlaceRange;
        LoadLeader(x, y, direction);
        HearOfPlace(new Point(x, y), direction);
        // At the gate he has another fight before him, and nobody has sent him into it. Whoever fell before a great foe would fall again:
        // he has to move by himself.
        if (isInPlace && ObjectsManager.FindSprite(Global.Data.nAttackRoleID) is not { IsGreat: true }) AutoFight.Resume();
        else AutoFight.Finish();
        if (!isInPlace) UIEventCenter.Instance.Execute(EventType.MapChangedSucceed);
    }

    /// <summary>Life and magic have changed without a blow.</summary>
    public void ServerRealife(int roleID, int x, int y, int direction, long lifeV, long magicV, int force)
    {
        if (!EnableChangMap)
            return;
        if (RecordOf(roleID) is { } record) record.MagicV = (int)magicV;
        var gain = lifeV - ObjectsManager.FindSprite(roleID)?.VLife;
        if (SetLife(roleID, lifeV, raises: force > 0) is not { } sprite)
            return;
        // In the middle of a fight some drink until they are whole: these are not left.
        var isFullyHealed = gain > 0 && lifeV >= sprite.VLifeMax;
        if (isFullyHealed && Global.IsAutoFighting() && sprite == AttackingSprite && sprite.Glows.Has(MonsterStates.Resting))
            OnEnemyReset(sprite);
        if (sprite.SpriteType == GSpriteTypes.Monster && gain > 0) Global.ShowDmgText(null, sprite, (int)gain, HealingKind, true);
        if (lifeV > 0 && sprite.Action == GActions.Death)
        {
            sprite.Rise();
            if (sprite == Leader) PlayZone.CloseFuhuo_Proxy();
        }
        if (sprite == Leader) sprite.Occupation = ViceOccUtils.GetRoleOcc();
        else if (Global.Data.OtherRoles.TryGetValue(roleID, out var role)) sprite.Occupation = ViceOccUtils.GetOtherRoleOcc(role);
    }

    /// <summary>Whoever has run home and is whole again would do so again: others come first. A great foe is followed there, for nobody leaves him
    /// for his neighbours, unless the settings spare him.</summary>
    private void OnEnemyReset(GSprite enemy)
    {
        if (GoAround(enemy))
            return;
        if (enemy.IsGreat && !IsSpared(enemy)) AutoFightTargetMonsterID = enemy.ExtensionID;
        else AttackQueue.GiveUp(enemy);
    }

    /// <summary>What shows on somebody who is hit.</summary>
    private static int HitEffectOf(GSprite victim) =>
        victim.ExtensionID == UIGlobal.GoldPigBossID ? GoldHitEffect : UIGlobal.IsShowInjuredEffect ? UIGlobal.InjuredEffectID : 0;

    /// <summary>The leader remembers who strikes him; in the automatic fight he turns to players who do, if the settings say so.</summary>
    private void OnAttackedBy(GSprite attacker)
    {
        Targets.LastAttacker = attacker;
        if (IsInReach(attacker)) AttackQueue.ClearUnreachable(attacker);
        if (attacker.SpriteType == GSpriteTypes.Other)
        {
            UIGlobal.OnHorseTimeTic(false, true);
            var isFree = SelectedSprite is not { SpriteType: GSpriteTypes.Other } && attacker.Action != GActions.Death;
            if (isFree && Global.IsAutoFighting() && Global.Data.AutoFightData!.AutoAntiAttack) Targets.SetTarget(attacker);
        }
        else if (attacker is { SpriteType: GSpriteTypes.Monster, MonsterType: not (MonsterTypes.SV_KuLou or MonsterTypes.SV_ShenShou) }
            && Leader != null)
            Leader.LastInjuredTicks = Global.GetCorrectLocalTime();
    }
}
