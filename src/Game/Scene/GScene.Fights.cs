/*
 * Applies the server's fight messages to two copies of each fighter: the data in Global.Data,
 * which remains for those out of the scene, and the sprite found through ObjectsManager. Apart
 * from turning and frost, the handlers drop what arrives while EnableChangMap is false. Actions,
 * turns and skills of others are played as told, while the leader's own are not repeated, since he
 * has already shown them. A blow goes through ServerInjured, which writes the data, lets
 * OnLeaderInjured or OnOtherSpriteInjured set the sprite's life, and then chooses between
 * flinching and telling of the death.
 */
using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// What the server tells of fights.
public partial class GScene
{
    /// <summary>
    /// The value of TagType, compared as text, so "0", that marks a monster still asleep.
    /// </summary>
    private const int Sleeping = 0;

    /// <summary>Who has hurt the leader last, -1 for nobody.</summary>
    public int AttackingMeMonsterID { get; set; } = -1;

    /// <summary>Somebody does something, there and towards that place.</summary>
    public void ServerRunAction(int roleID, int mapCode, double direction, int action, int x, int y, int targetX, int targetY, int yAngle, int enemyID)
    {
        if (!EnableChangMap || mapCode != MapCode)
            return;
        // The leader's own action comes back as an echo: it only serves to measure the delay, and
        // playing it would disturb what he does by now.
        if (roleID == Leader?.RoleID)
        {
            TCPPing.RecordRecCmd((int)TCPGameServerCmds.CMD_SPR_ACTTION);
            return;
        }
        // The old route goes first, or it would pull the sprite away from the place the server
        // names here.
        StoryBoard.RemoveStoryBoard(roleID);
        if (ObjectsManager.FindSprite(roleID) is not { VLife: > 0 } sprite)
            return;
        // Set before the check for sleep, so that a monster that is woken already knows its enemy;
        // null if the enemy is not in the scene.
        sprite.AttackingSprite = ObjectsManager.FindSprite(enemyID);
        // A sleeper only wakes: the place, direction and action of this message are dropped.
        if (sprite.SpriteType == GSpriteTypes.Monster && sprite.TagType == $"{Sleeping}")
        {
            OBDebug.LogError($"沉睡苏醒怪，客户端在未苏醒前，服务器通知动作指令！Time:{Global.GetCorrectDateTime()}");
            sprite.Action = GActions.WakeUp;
            return;
        }
        var place = new Point(x, y);
        // A coordinate of zero or less means that no place was given, and the sprite stays where
        // it is.
        if (x > 0 && y > 0 && place != sprite.Coordinate) AnimationMoveSprite(sprite, place);
        (sprite.EnemyTarget, sprite.Direction) = (new Point(targetX, targetY), (int)direction);
        // Needs EnemyTarget from the line before; the old rotation is passed along as the third
        // argument.
        sprite.Rotation = sprite.MonsterAttackEffect = Global.FromToRotation(sprite.Coordinate, sprite.EnemyTarget, sprite.Rotation);
        sprite.Action = (GActions)action;
    }

    public void ServerChangeAngle(int roleID, double direction, int yAngle)
    {
        // The leader's direction is left to the player, and the dead do not turn.
        if (roleID != Leader?.RoleID && ObjectsManager.FindSprite(roleID) is { VLife: > 0 } sprite) sprite.Direction = (int)direction;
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
            if (ObjectsManager.FindSprite(roleID) is { VLife: > 0 } sprite) sprite.CurrentMagic = magicCode;
        }
        else
        {
            // Skills that CanAddCoolDown refuses get no rest of their own, but the common one
            // below starts for them too.
            if (Global.CanAddCoolDown(magicCode)) CooldownManager.AddSkillCoolDown(magicCode);
            else OBDebug.Log($"ServerMagicCode()中magicCode:{magicCode}是盟主技能或变身技能");
            CooldownManager.SetPublicCD(magicCode);
        }
    }

    /// <summary>A blow has landed.</summary>
    public void ServerInjured(int attackerRoleID, int injuredRoleID, long burst, int damage, long injuredRoleLife, int attackerLevel, int toHitGridX, int toHitGridY,
        int yuanInjure, int enemyFakeRoleID, int Boss_ExtraInjure, int sliceInjure)
    {
        if (!EnableChangMap)
            return;
        // Either may be null, because the server also tells of blows whose attacker or victim is
        // not in the scene.
        var (attacker, victim) = (ObjectsManager.FindSprite(attackerRoleID), ObjectsManager.FindSprite(injuredRoleID));
        var isLeader = injuredRoleID == Leader?.RoleID;
        if (isLeader)
        {
            Global.Data.roleData!.LifeV = (int)injuredRoleLife;
            if (attackerRoleID > 0)
            {
                Global.Data.nAttackRoleID = attackerRoleID;
                if (attacker != null) Global.Data.strAttackName = attacker.VSName ?? "";
            }
            OnLeaderInjured(burst, damage, injuredRoleLife, 0);
            // Any attacker in the scene counts here, players too; LastInjuredTicks below changes
            // only for monsters.
            if (attacker != null) AttackingMeMonsterID = attackerRoleID;
            if (attacker?.SpriteType == GSpriteTypes.Monster && Leader != null) Leader.LastInjuredTicks = Global.GetCorrectLocalTime();
        }
        else
        {
            // The data is written even without a sprite, so that one loaded later starts with the
            // right life.
            if (Global.Data.OtherRoles.TryGetValue(injuredRoleID, out var role)) role.LifeV = (int)injuredRoleLife;
            else if (Global.Data.SystemMonsters.TryGetValue(injuredRoleID, out var monster)) monster.LifeV = injuredRoleLife;
            if (victim != null) OnOtherSpriteInjured(attacker, victim, burst, damage, injuredRoleLife, yuanInjure, Boss_ExtraInjure, sliceInjure);
        }
        if (victim == null)
            return;
        if (attacker == Leader && UIGlobal.IsShowInjuredEffect && damage > 0) victim.DoMagicDecoration(UIGlobal.InjuredEffectID);
        // Comes after the life has been set: with a life of 0 the sprite already has the action
        // Death, and the check of VLife keeps Injured from replacing it.
        if (damage > 0 && GSprite.IsCanPlayInjure(victim.Action) && victim.VLife > 0) victim.Action = GActions.Injured;
        // Raised last, when the selection and the leader's lock on the dead have already been
        // cleared.
        if (victim.VLife <= 0) KillSpriteNotify?.Invoke(this, About(victim));
    }

    /// <summary>Where a skill hits, its effect shows.</summary>
    public void ServerHited(int attacker, int enemy, int enemyX, int enemyY, int magicCode)
    {
        if (!EnableChangMap || ObjectsManager.FindSprite(attacker) is not { } source || ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return;
        // The leader's own sound of the hit is left out here; the effect on the enemy below shows
        // for him as well.
        if (source != Leader && skill.TargetDecoration > 0) source.PlayAttackHitedSound(ConfigDecoration.GetDecorationVOByCode(skill.TargetDecoration));
        ObjectsManager.FindSprite(enemy)?.HitBySkill(skill);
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
        if (roleID == data.roleData?.RoleID)
        {
            // Full life and magic, and no frost left, go into the data before LoadLeader; on
            // another map only the data changes.
            var role = data.roleData;
            (role.LifeV, role.MagicV, role.DongJieStart, role.DongJieSeconds) = (role.MaxLifeV, role.MaxMagicV, 0, 0);
            if (toMapCode == MapCode) LoadLeader(x, y, direction);
        }
        else if (data.OtherRoles.TryGetValue(roleID, out var other))
        {
            (other.LifeV, other.MagicV) = (other.MaxLifeV, other.MaxMagicV);
            ToLoadOtherRole(other, x, y, direction);
        }
        else if (data.SystemMonsters.TryGetValue(roleID, out var monster))
        {
            (monster.LifeV, monster.PosX, monster.PosY, monster.RoleDirection) = (monster.MaxLifeV, x, y, direction);
            // ToLoadMonster gets no place of its own, so the place and direction must already
            // stand in the data.
            ToLoadMonster(monster);
        }
    }

    /// <summary>Life and magic have changed without a blow.</summary>
    public void ServerRealife(int roleID, int x, int y, int direction, long lifeV, long magicV, int force)
    {
        if (!EnableChangMap)
            return;
        var data = Global.Data;
        if (roleID == data.roleData?.RoleID) (data.roleData.LifeV, data.roleData.MagicV) = ((int)lifeV, (int)magicV);
        else if (data.OtherRoles.TryGetValue(roleID, out var role)) (role.LifeV, role.MagicV) = ((int)lifeV, (int)magicV);
        else if (data.SystemMonsters.TryGetValue(roleID, out var monster)) monster.LifeV = lifeV;
        // Without force a dead sprite stays dead: with VLife 0, lifeV 500 and force 0 the data
        // says 500 and the sprite keeps 0. Only force above 0 lifts it.
        if (ObjectsManager.FindSprite(roleID) is { } sprite && (force > 0 || sprite.VLife > 0)) sprite.VLife = lifeV;
    }

    /// <summary>Frost holds its victims where they are.</summary>
    public void ServerRoleStatusChanged(int roleID, int statusID, long startTicks, int slotSeconds, double tag)
    {
        if (statusID != Frozen || ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        // The start counts in milliseconds and the span in seconds: 10000 and 3 give 13000. The
        // long factor keeps a great span from overflowing.
        sprite.DingShenEndTime = startTicks + slotSeconds * 1000L;
        StopHere(sprite);
        sprite.DoMagicDecoration(FrostDecoration);
    }

    /// <summary>
    /// Other status ids than Frozen are ignored by ServerRoleStatusChanged.
    /// </summary>
    private const int Frozen = 2, FrostDecoration = 3;
}
