namespace ZaVidaRideva.GameEngine.Scene;

// Positioning in the auto-fight: ranged classes keep their distance, and players do not stand inside each other.
public partial class GScene
{
    /// <summary>Basic attack range in cm from which a class counts as ranged.</summary>
    private const int RangedAttackRange = 500;

    /// <summary>In cm: ranged classes retreat from an enemy this close.</summary>
    private const int MeleeRange = 300;

    /// <summary>In cm.</summary>
    private const int RetreatDistance = 500;

    /// <summary>In cm: other enemies this close to the new position might notice the leader.</summary>
    private const int AggroRange = 700;

    /// <summary>In cm: two players who stand closer look like one.</summary>
    private const int OverlapRange = 70;

    /// <summary>In seconds. A leader who retreats all the time wins no fight.</summary>
    private const double RetreatCooldown = 8;

    private readonly List<Point> _closeEnemies = [];
    private readonly List<Point> _otherEnemies = [];
    private double _nextRetreat;
    private int _retreatedFrom;
    private bool _isRepositioning;

    /// <summary>Role id of the boss or elite that the player was last warned about, and whether the auto-fight was on then.</summary>
    private (int RoleID, bool InAutoFight) _bossWarning;

    /// <summary>Warns the player once about a boss or elite that the leader fights, and again in the auto-fight, because the auto-fight
    /// never dodges.</summary>
    public void WarnOfBossAttacks(GSprite enemy)
    {
        var isAutoFight = AutoFight.PendingTargetKind != null;
        var isKnown = enemy.RoleID == _bossWarning.RoleID && (_bossWarning.InAutoFight || !isAutoFight);
        if (!enemy.IsEliteOrBoss || isKnown)
            return;
        _bossWarning = (enemy.RoleID, isAutoFight);
        // Not for special attacks that only summon helpers.
        if (HasSkill(enemy, AbilityKeyword.HasTelegraph))
            Super.HintMainText(Global.GetLang(isAutoFight ? "自动战斗从不躲闪：地上一亮，你来走开！" : "这个敌人归你：地上一亮，就走开！"));
    }

    /// <summary>Whether the script of one of the monster's skills passes a check.</summary>
    private static bool HasSkill(GSprite enemy, Func<string, bool> kind) =>
        ConfigMonsters.GetMonsterXmlNodeByID(enemy.ExtensionID)?.SkillIDs?.Any(skill =>
        ConfigMagicInfos.GetMaigcInfoVOByCode(skill) is { } row && kind(row.MagicScripts)) == true;

    /// <summary>Moves the leader to a better position. Returns true while he is on his way. During a telegraph he stays, because dodging is
    /// left to the player.</summary>
    public bool TryReposition(GSprite leader, GSprite enemy)
    {
        if (_isRepositioning && StoryBoard.ContainStoryBoard(leader.RoleID))
            return true;
        _isRepositioning = !Telegraphs.HasAny && (TryRetreat(leader, enemy) || TrySidestep(leader, enemy));
        return _isRepositioning;
    }

    /// <summary>
    /// Moves the leader around a wall to an enemy that has no path to him and will never come. Returns false if nothing is in the way.
    /// </summary>
    private bool TryWalkAroundWall(GSprite enemy)
    {
        if (Leader is not { } leader || CanWalkStraightTo(leader, enemy.Coordinate))
            return false;
        _isRepositioning = Telegraphs.MoveTo(enemy.Coordinate);
        return _isRepositioning;
    }

    private static bool CanWalkStraightTo(GSprite leader, Point place) =>
        FindLinearNoObsMaxPoint(leader, place, out var lastFreeCell) && lastFreeCell == CellOf(place);

    /// <summary>Moves a ranged class away from an enemy that is too close, if no other monster would notice the leader there. Not twice in
    /// a row from the same enemy, because an enemy that is led too far resets and heals.</summary>
    private bool TryRetreat(GSprite leader, GSprite enemy)
    {
        if (GameTime.Time < _nextRetreat || enemy.RoleID == _retreatedFrom || GetSkillAttackRange(BasicAttackID) < RangedAttackRange)
            return false;
        SortEnemies(leader.Coordinate);
        if (_closeEnemies.Count == 0)
            return false;
        _nextRetreat = GameTime.Time + RetreatCooldown;
        _retreatedFrom = enemy.RoleID;
        var best = leader.Coordinate;
        var bestDistance = (double)MeleeRange;
        for (var angle = 0; angle < 360; angle += 45)
        {
            var place = CenterOf(CellOf(Global.GetExtensionPoint(leader.Coordinate, angle, RetreatDistance)));
            var distance = DistanceToNearest(place, _closeEnemies);
            if (distance > bestDistance && AlertsNoEnemy(place) && !IsOccupied(CellOf(place), leader) && CanWalkStraightTo(leader, place))
            {
                best = place;
                bestDistance = distance;
            }
        }
        return best != leader.Coordinate && Telegraphs.MoveTo(best);

        bool AlertsNoEnemy(Point place) => DistanceToNearest(place, _otherEnemies) > AggroRange && IsInFightRange(place);
    }

    /// <summary>Moves the leader aside if another player stands at the same place. Of the two, the one with the higher role id makes
    /// room.</summary>
    private bool TrySidestep(GSprite leader, GSprite enemy)
    {
        if (!IsOccupiedByPlayer(leader.Coordinate, leader.RoleID))
            return false;
        var here = CellOf(leader.Coordinate);
        var reach = GetSkillAttackRange(BasicAttackID);
        var best = leader.Coordinate;
        var bestDistance = 0.0;
        for (var direction = 0; direction < 8; direction++)
        {
            var step = Global.GetDirectionSubPoint(direction);
            var cell = new Point(here.X + step.X, here.Y + step.Y);
            var distance = Global.GetTwoPointDistance(CenterOf(cell), enemy.Coordinate);
            // Choose the cell that is farthest from the enemy, but still in range of the basic attack.
            if (distance <= bestDistance || distance > reach)
                continue;
            if (!IsOneStep(here, cell) || IsOccupiedByPlayer(CenterOf(cell), int.MaxValue))
                continue;
            best = CenterOf(cell);
            bestDistance = distance;
        }
        return best != leader.Coordinate && Telegraphs.MoveTo(best);
    }

    /// <summary>Whether another player with a lower role id stands there.</summary>
    private static bool IsOccupiedByPlayer(Point place, int limit)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Other, VLife: > 0 } && sprite.RoleID < limit
                && Global.GetTwoPointDistance(place, sprite.Coordinate) < OverlapRange)
                return true;
        return false;
    }

    private void SortEnemies(Point place)
    {
        _closeEnemies.Clear();
        _otherEnemies.Clear();
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (sprite is not { SpriteType: GSpriteTypes.Monster, IsDeath: false, VLife: > 0 } || !IsEnemy(sprite))
                continue;
            var isClose = Global.GetTwoPointDistance(place, sprite.Coordinate) < MeleeRange;
            (isClose ? _closeEnemies : _otherEnemies).Add(sprite.Coordinate);
        }
    }

    private static double DistanceToNearest(Point place, List<Point> enemies)
    {
        var distance = double.MaxValue;
        foreach (var enemy in enemies) distance = Math.Min(distance, Global.GetTwoPointDistance(place, enemy));
        return distance;
    }
}
