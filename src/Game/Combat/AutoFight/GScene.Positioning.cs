namespace ZaVidaRideva.GameEngine.Scene;

// While he fights by himself, whoever strikes from afar keeps his distance, and nobody stands in his friend.
public partial class GScene
{
    /// <summary>In centimetres: how far the plain blow of those reaches who need nobody near, who stands at their feet, how far they go from him, and who
    /// else might notice them there.</summary>
    private const int RangedAttackRange = 500;

    private const int MeleeRange = 300;

    private const int RetreatDistance = 500;

    private const int AggroRange = 700;

    /// <summary>In centimetres: two who stand nearer look like one.</summary>
    private const int OverlapRange = 70;

    /// <summary>Seconds: nobody wins a fight by running.</summary>
    private const double RetreatCooldown = 8;

    private readonly List<Point> _closeEnemies = [];
    private readonly List<Point> _otherEnemies = [];
    private double _nextRetreat;
    private int _retreatedFrom;
    private bool _isRepositioning;

    /// <summary>Of which great foe the player has been told since he last fell.</summary>
    private int _warnedBossID;

    /// <summary>Nobody steps out of what great foes strike by himself: the player hears it before the first one, however he fights.</summary>
    public void WarnOfBossAttacks(GSprite enemy)
    {
        if (!enemy.IsGreat || enemy.RoleID == _warnedBossID)
            return;
        _warnedBossID = enemy.RoleID;
        // Some only call others.
        if (HasSkill(enemy, AbilityKeyword.Strikes)) Super.HintMainText(Global.GetLang("这个敌人归你：地上一亮，就走开！"));
    }

    /// <summary>Whether one of its tricks is of this kind, by its words.</summary>
    private static bool HasSkill(GSprite enemy, Func<string, bool> kind) =>
        ConfigMonsters.GetMonsterXmlNodeByID(enemy.ExtensionID)?.SkillIDs?.Any(skill =>
        ConfigMagicInfos.GetMaigcInfoVOByCode(skill) is { } row && kind(row.MagicScripts)) == true;

    /// <summary>True while he is on his way to a better place. He looks for none while the ground is about to be struck: to step aside is left to the player.</summary>
    public bool KeepDistance(GSprite leader, GSprite enemy) =>
        _isRepositioning = _isRepositioning && StoryBoard.ContainStoryBoard(leader.RoleID) || !Telegraphs.HasAny
        && (Retreat(leader, enemy) || StepAside(leader, enemy));

    /// <summary>Whoever stands behind a wall and finds no way round it will never come: the leader goes to him.</summary>
    private bool GoAround(GSprite enemy) =>
        Leader is { } leader && !(FindLinearNoObsMaxPoint(leader, enemy.Coordinate, out var last) && last == CellOf(enemy.Coordinate))
        && (_isRepositioning = Telegraphs.MoveTo(enemy.Coordinate));

    /// <summary>Lets an archer or a mage leave whoever stands at his feet, if that wakes nobody else: once for each enemy, who would give up and heal if
    /// he were led too far.</summary>
    private bool Retreat(GSprite leader, GSprite enemy)
    {
        if (GameTime.Time < _nextRetreat || enemy.RoleID == _retreatedFrom || GetSkillAttackRange(BasicAttackID) < RangedAttackRange)
            return false;
        SortEnemies(leader.Coordinate);
        if (_closeEnemies.Count == 0)
            return false;
        _nextRetreat = GameTime.Time + RetreatCooldown;
        _retreatedFrom = enemy.RoleID;
        var best = leader.Coordinate;
        var bestRoom = (double)MeleeRange;
        for (var angle = 0; angle < 360; angle += 45)
        {
            var place = CentreOf(CellOf(Global.GetExtensionPoint(leader.Coordinate, angle, RetreatDistance)));
            var distance = DistanceToNearest(place, _closeEnemies);
            if (distance > bestRoom && WakesNobody(place) && CanGoStraight(place))
            {
                best = place;
                bestRoom = distance;
            }
        }
        return best != leader.Coordinate && Telegraphs.MoveTo(best);

        bool WakesNobody(Point place) => DistanceToNearest(place, _otherEnemies) > AggroRange && IsInFightRange(place);

        bool CanGoStraight(Point place) =>
            !IsOccupied(CellOf(place), leader) && FindLinearNoObsMaxPoint(leader, place, out var last) && last == CellOf(place);
    }

    /// <summary>Friends come to a stand on the same spot before an enemy: the one with the higher number makes room.</summary>
    private bool StepAside(GSprite leader, GSprite enemy)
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
            // His blow still gets there, and no farther.
            if (Global.GetTwoPointDistance(CentreOf(cell), enemy.Coordinate) is var distance && distance > bestDistance
                && distance <= reach && IsOneStep(here, cell) && !IsOccupiedByPlayer(CentreOf(cell), int.MaxValue))
            {
                best = CentreOf(cell);
                bestDistance = distance;
            }
        }
        return best != leader.Coordinate && Telegraphs.MoveTo(best);
    }

    /// <summary>Whether another player stands there whose number is lower.</summary>
    private static bool IsOccupiedByPlayer(Point place, int below)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Other, VLife: > 0 } && sprite.RoleID < below
                && Global.GetTwoPointDistance(place, sprite.Coordinate) < OverlapRange) return true;
        return false;
    }

    private void SortEnemies(Point place)
    {
        _closeEnemies.Clear();
        _otherEnemies.Clear();
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Monster, IsDeath: false, VLife: > 0 } && IsFoe(sprite))
                (Global.GetTwoPointDistance(place, sprite.Coordinate) < MeleeRange ? _closeEnemies : _otherEnemies).Add(sprite.Coordinate);
    }

    /// <summary>How far it is to the nearest of them.</summary>
    private static double DistanceToNearest(Point place, List<Point> foes)
    {
        var distance = double.MaxValue;
        foreach (var foe in foes) distance = Math.Min(distance, Global.GetTwoPointDistance(place, foe));
        return distance;
    }
}
