using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Combat messages from the server.
public partial class GScene
{
    private const int SleepingTag = 0;
    private const int GoldHitEffect = 85;

    /// <summary>In cm: a leader revived or moved closer than this counts as still in place.</summary>
    private const int InPlaceRange = 300;

    /// <summary>Called when a sprite starts an action, such as an attack. The message contains the sprite's position and target. For the
    /// leader it only measures the latency.</summary>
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
        // The server sends only the cell. A sprite that is already in that cell keeps its exact position.
        if (x > 0 && y > 0 && CellOf(place) != CellOf(sprite.Coordinate))
        {
            if (sprite.SpriteType != GSpriteTypes.Other) AnimationMoveSprite(sprite, place);
            else if (CanStandAt(place)) sprite.FollowStep(place);
        }
        sprite.EnemyTarget = new Point(targetX, targetY);
        ChangeDirection(sprite, (int)direction, yAngle);
        // Greetings have no target, and heals and area buffs have the sprite's own cell as their target. Then there is nothing to turn to.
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

    /// <summary>Called when a skill is cast. A skill of the leader goes on cooldown, and a monster announces a special attack. Other skills
    /// are shown with the action that follows.</summary>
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

    /// <summary>Applies a hit: life, numbers, effects and death.</summary>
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
        if (victim != null) ReactToHit(hit, attacker, victim, isLeader);
        TunnelManager.Instance.UseSingle(TunnelIds.Injured);
    }

    /// <summary>Begins combat, shows how the sprite reacts to a hit, and notifies the listeners if it has died.</summary>
    private void ReactToHit(SpriteInjuredData hit, GSprite? attacker, GSprite victim, bool isLeader)
    {
        // Gathering is no combat, and must not scare away what is gathered.
        if (hit.injure > 0 && attacker is not { SpriteType: GSpriteTypes.Leader, Action: GActions.Collect })
        {
            attacker?.EnterCombat();
            victim.EnterCombat();
            victim.PlayHitReaction();
        }
        if (victim.VLife <= 0)
        {
            if (victim.SpriteType == GSpriteTypes.Monster && ConfigBossYiLiu.GetBossYiLiuVOByBossID(victim.ExtensionID) != null)
                victim.FakeRoleID = hit.enemyFakeRoleID;
            KillSpriteNotify?.Invoke(this, ToNotifyArgs(victim));
        }
        // Show the effect of the hit last, or the sprite's death would end it.
        var concernsLeader = attacker != null && (isLeader || attacker == Leader);
        if (hit.injure > 0 && concernsLeader && HitEffectOf(victim) is > 0 and var effect) victim.DoMagicDecoration(effect);
    }

    /// <summary>Shows the effect of a skill where it hits: on a sprite, or on the ground if <paramref name="enemy"/> is -1.</summary>
    public void ServerHited(int attacker, int enemy, int enemyX, int enemyY, int magicCode)
    {
        if (!EnableChangMap || ObjectsManager.FindSprite(attacker) is not { } source
            || ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return;
        var victim = ObjectsManager.FindSprite(enemy);
        if (victim == null && enemy != -1 || source == Leader && HitPrediction.Confirm(victim, magicCode))
            return;
        if (victim == Leader && victim != null && AbilityKeyword.DrainLife.IsUsedBy(skill.MagicScripts))
        {
            Global.Data.LifeDrainerID = attacker;
            // Players who survive by potions and heals would otherwise never learn why this monster does not die.
            if (victim.VLife > 0) Super.HintMainText(Global.GetLang("它打中你就恢复生命：地上一亮，就走开！"), singleMax: 1);
        }
        // The leader's own buff was already heard when it was cast.
        if (source != Leader || skill.TargetType != Cast.ForFriends) HitPrediction.PlayHitSound(source, skill);
        if (victim != null) ShowHit(source, victim, skill);
        else if (HasHitEffect(skill)) ShowGroundHit(enemyX, enemyY, magicCode, isOwn: source == Leader);
    }

    /// <summary>Whether the skill is of a type whose effect is shown where it hits.</summary>
    internal static bool HasHitEffect(MagicInfoVO skill) => skill.MagicType is 1 or 2;

    internal void ShowHit(GSprite source, GSprite victim, MagicInfoVO skill)
    {
        if (victim.SpriteType == GSpriteTypes.Monster) victim.InvokeBodyFlash();
        var rotation = Global.FromToRotation(source.Coordinate, victim.Coordinate, Quaternion.Identity);
        if (HasHitEffect(skill)) AddPoolingHitDecoration(victim.RoleID, skill.ID, rotation, source.RoleID);
    }

    /// <summary>Removes a dead sprite for which the server has sent a move.</summary>
    public void DealSpecialMonsterDead(GSprite? sprite)
    {
        if (sprite is not { VLife: <= 0 })
            return;
        KillSpriteNotify?.Invoke(this, ToNotifyArgs(sprite));
        Global.RemoveObject(sprite, true);
    }

    /// <summary>Called when a sprite is revived. Sprites other than the leader are created anew, because dead ones ignore
    /// commands.</summary>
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
        // The warning about a boss appears again when the leader comes back to it.
        _bossWarning = default;
        if (toMapCode != MapCode)
            return;
        var isInPlace = Leader is { } leader && Global.GetTwoPointDistance(leader.Coordinate, new Point(x, y)) < InPlaceRange;
        LoadLeader(x, y, direction);
        ConfirmServerMove(new Point(x, y), direction);
        // The auto-fight resumes only where the leader died, because the player has not asked for a fight at the respawn point. After a
        // death by an elite or boss the player has to start it himself, or the leader would die again.
        if (isInPlace && ObjectsManager.FindSprite(Global.Data.nAttackRoleID) is not { IsEliteOrBoss: true }) AutoFight.Resume();
        else AutoFight.StopAfterLoot();
        if (!isInPlace) UIEventCenter.Instance.Execute(EventType.MapChangedSucceed);
    }

    /// <summary>Called when life and mana have changed without a hit.</summary>
    public void ServerRealife(int roleID, int x, int y, int direction, long lifeV, long magicV, int force)
    {
        if (!EnableChangMap)
            return;
        if (RoleDataOf(roleID) is { } record) record.MagicV = (int)magicV;
        var gain = lifeV - ObjectsManager.FindSprite(roleID)?.VLife;
        if (SetLife(roleID, lifeV, isRevival: force > 0) is not { } sprite)
            return;
        // A full heal alone is no reset. Some monsters heal themselves fully during a fight, and the leader goes on attacking them.
        var isFullyHealed = gain > 0 && lifeV >= sprite.VLifeMax;
        if (isFullyHealed && Global.IsAutoFighting() && sprite == AttackingSprite && sprite.StatusEffects.Has(MonsterBuffs.Resting))
            OnEnemyReset(sprite);
        if (sprite.SpriteType == GSpriteTypes.Monster && gain > 0) Global.ShowDmgText(null, sprite, (int)gain, HealingNumber, true);
        if (lifeV > 0 && sprite.Action == GActions.Death)
        {
            sprite.Revive();
            if (sprite == Leader) PlayZone.CloseFuhuo_Proxy();
        }
        if (sprite == Leader) sprite.Occupation = ViceOccUtils.GetRoleOcc();
        else if (Global.Data.OtherRoles.TryGetValue(roleID, out var role)) sprite.Occupation = ViceOccUtils.GetOtherRoleOcc(role);
    }

    /// <summary>Called when an enemy has reset and healed during the auto-fight. If a wall is in the way, the leader walks around it.
    /// Otherwise the auto-fight picks another enemy, because this one would reset again. Only elites and bosses are attacked again, unless
    /// the settings spare them.</summary>
    private void OnEnemyReset(GSprite enemy)
    {
        if (TryWalkAroundWall(enemy))
            return;
        if (enemy.IsEliteOrBoss && !IsSpared(enemy)) AutoFightTargetMonsterID = enemy.ExtensionID;
        else AttackController.GiveUp(enemy);
    }

    /// <summary>Returns the effect on a sprite that is hit; 0 for none.</summary>
    private static int HitEffectOf(GSprite victim)
    {
        if (victim.ExtensionID == UIGlobal.GoldPigBossID)
            return GoldHitEffect;
        return UIGlobal.IsShowInjuredEffect ? UIGlobal.InjuredEffectID : 0;
    }

    /// <summary>Remembers the attacker. The auto-fight attacks back at players if the settings say so.</summary>
    private void OnAttackedBy(GSprite attacker)
    {
        Targets.LastAttacker = attacker;
        if (IsInReach(attacker)) AttackController.ClearUnreachable(attacker);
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
