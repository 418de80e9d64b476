using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The last part of a cast: walks into range, turns to the target, tells the server and shows the skill.
public partial class GScene
{
    private const int CastActionType = 1;

    /// <summary>In seconds.</summary>
    private const float ChargeTime = 0.3f;

    /// <summary>Distance in cm at which a charge stops before its target.</summary>
    private const float ChargeStop = 160;

    /// <summary>For scripts: set when the leader begins to walk into range for a cast, or casts a skill that has an animation and does not
    /// move him.</summary>
    public bool DoAttackOK { get; set; }

    /// <summary>Performs a charge or a leap back. The leader moves at once, and the server's answer corrects his position if necessary.
    /// Returns false for other skills.</summary>
    public bool FakeZhanShiChongZhuang(GSprite magicer, GSprite? target, int magicCode)
    {
        var isCharge = UIGlobal.WeiYiSkill(magicCode);
        if (!isCharge && !UIGlobal.BackWeiYiSkill(magicCode) || ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return false;
        var end = isCharge ? FindChargeEnd(magicer, target?.Coordinate, skill.AttackDistance)
            : Global.GetPositionByLen(magicer, skill.AttackDistance, magicCode);
        LeaderInfo.InAction = true;
        Global.DoInjure(magicer, isCharge ? target : null, end, magicCode);
        magicer.Action = GActions.Magic;
        _predictedChargeEnd = null;
        CMD_SPR_BUMPRespond(magicer.RoleID, end.X, end.Y, magicer.Direction, ChargeState, magicCode, ChargeTime, 0);
        _predictedChargeEnd = end;
        return true;
    }

    /// <summary>Returns the end of a charge: straight to the enemy or ahead, up to the first obstacle. It uses the exact angle, because the
    /// nearest of the eight directions could end metres beside the enemy.</summary>
    private static Point FindChargeEnd(GSprite sprite, Point? enemy, int range)
    {
        var length = range;
        var rotation = sprite.Rotation;
        if (enemy is { } enemyPosition)
        {
            // Stop in front of the enemy instead of running through it.
            var distance = Global.GetTwoPointDistance(sprite.Coordinate, enemyPosition);
            length = Math.Clamp((int)(distance - ChargeStop), 0, range);
            rotation = Global.FromToRotation(sprite.Coordinate, enemyPosition, sprite.Rotation);
        }
        var offset = Vector3.Transform(Vector3.UnitZ, rotation) * length;
        var end = new Point(sprite.cx + (int)offset.X, sprite.cy + (int)offset.Z);
        if (FindLinearNoObsMaxPoint(sprite, end, out var lastFreeCell))
            return lastFreeCell == CellOf(end) ? end : CenterOf(lastFreeCell);
        return CellOf(end) == CellOf(sprite.Coordinate) ? end : sprite.Coordinate;
    }

    /// <summary>Drops the attacked enemy once it is too far away.</summary>
    public void ActiveTreatment(GSprite sprite)
    {
        var maxDistance = Global.Data.MaxUnWatchDistance;
        if (maxDistance <= 0 || AttackingSprite is not { } attacked)
            return;
        if (Global.GetTwoPointDistance(attacked.Coordinate, sprite.Coordinate) >= maxDistance) AttackingSprite = null;
    }

    /// <summary>Clears the waiting skill after it was cast.</summary>
    public static void ClearTempWaitingSkillID(int skillID)
    {
        if (skillID == Global.Data.TempWaitingSkillID && ConfigMagicInfos.GetSkillQueueTicks(skillID) > 0)
        {
            Global.Data.TempWaitingSkillID = -1;
            Global.Data.TempWaitingSkillIDTicks = 0;
        }
    }

    /// <summary>Casts a skill, or walks into range first.</summary>
    private void StartCast(GSprite leader, Cast cast)
    {
        var skill = cast.Skill;
        var target = cast.Target;
        var place = cast.TargetPositionFrom(leader.Coordinate);
        HideClickMarker();
        if (leader.Action is GActions.Collect or GActions.Magic) leader.Action = GActions.Stand;
        if (target != null)
        {
            Global.WatchSprite = target.Name;
            WarnOfBossAttacks(target);
        }
        if (skill.TargetType != Cast.ForFriends)
        {
            AttackingSprite = target;
            if (target != null && !cast.KeepsSelection) Targets.SetTarget(target);
        }
        leader.AttackingSprite = target;
        leader.EnemyTarget = place;
        leader.CurrentMagic = skill.ID;
        leader.TargetType = skill.TargetType;
        UIEventCenter.Instance.Execute(EventType.LeaderMagic, [skill.ID]);
        if (skill.ActionType != CastActionType)
            return;
        ClearTempWaitingSkillID(skill.ID);
        PauseRoute();
        var isInReach = target == null || target == leader || CanSpellCasting(skill.AttackDistance, skill.ID);
        if (!isInReach && !cast.HitsNearbyAttackers)
        {
            AttackController.SetApproach(cast);
            // While the player steers the leader, nothing else moves him.
            if (!MovementControl.IsSteering) MoveToCasting(skill.AttackDistance, skill.ID);
            DoAttackOK = true;
            return;
        }
        AttackController.SetApproach(null);
        PerformCast(leader, cast, place, isInReach);
    }

    private void PerformCast(GSprite leader, Cast cast, Point place, bool isInReach)
    {
        var skill = cast.Skill;
        var target = cast.Target;
        StopMoving(leader);
        leader.FindRoadType = AutoFindRoadType.None;
        CooldownManager.SetPublicCD(skill.ID);
        Face(leader, place);
        // A sector begins at the leader's feet.
        if (skill.DamageTime != null)
            DoSkill(skill.ID, skill.ScanType == ScanType.FRONT_SECTOR ? new Vector2(leader.cx, leader.cy) : new Vector2(place.X, place.Y));
        else if (target != null && isInReach) HitPrediction.Start(skill, target, default);
        if (FakeZhanShiChongZhuang(leader, target, skill.ID))
            return;
        UIEventCenter.Instance.Execute(EventType.UICtrlBar, [skill.ID]);
        if (skill.SkillAction.Length == 0)
        {
            if (skill.SkillType == FireAuraSkillType) leader.EnemyTarget = leader.Coordinate;
            SendCast(leader, skill, null);
            leader.Action = GActions.Stand;
            return;
        }
        LeaderInfo.InAction = true;
        if (skill.TargetType != Cast.ForFriends) AttackController.OnCastStarted(target, cast.IsAimed);
        // The server is told about some projectiles only when they arrive. An area skill around the leader has no target if the enemy is
        // out of reach.
        if (target == null || skill.DamageStyle == 0 || skill.DamageDelay > 0) SendCast(leader, skill, isInReach ? target : null);
        leader.Action = GActions.Magic;
        DoAttackOK = true;
    }

    private static void SendCast(GSprite leader, MagicInfoVO skill, GSprite? enemy)
    {
        var targetPosition = enemy?.Coordinate ?? leader.EnemyTarget;
        GameInstance.Game.SpriteAction(GActions.Magic, leader.Coordinate, targetPosition, leader.YAngle, skill.ID,
            enemy?.RoleID ?? -1, 1, leader.Direction, enemy?.cx ?? -1, enemy?.cy ?? -1);
    }

    private static void Face(GSprite leader, Point place)
    {
        if (place == leader.Coordinate)
            return;
        leader.Direction = CalcDirection(leader.Coordinate, place);
        leader.Rotation = Global.FromToRotation(leader.Coordinate, place, leader.Rotation);
    }
}
