namespace ZaVidaRideva.GameEngine.Scene;

// While he fights by himself, whoever strikes from afar keeps his distance, and nobody stands in his friend.
public partial class GScene
{
    /// <summary>In centimetres: how far the plain blow of those reaches who need nobody near, who stands at their feet, how far they go from him, and who
    /// else might notice them there.</summary>
    private const int Afar = 500, AtFeet = 300, StepsBack = 500, Noticed = 700;

    /// <summary>In centimetres: two who stand nearer look like one.</summary>
    private const int Shoulders = 70;

    /// <summary>Seconds: nobody wins a fight by running.</summary>
    private const double StandingSpan = 8;

    private readonly List<Point> _near = [], _others = [];
    private double _nextStepBack;
    private int _hasLeft;
    private bool _isStepping;

    /// <summary>Of which great foe the player has been told since he last fell.</summary>
    private int _told;

    /// <summary>Nobody steps out of what great foes strike by himself: the player hears it before the first one, however he fights.</summary>
    public void LeaveStepsToPlayer(GSprite enemy)
    {
        if (!enemy.IsGreat || enemy.RoleID == _told)
            return;
        _told = enemy.RoleID;
        // Some only call others.
        if (HasTrick(enemy, AbilityKeyword.Strikes)) Super.HintMainText(Global.GetLang("这个敌人归你：地上一亮，就走开！"));
    }

    /// <summary>Whether one of its tricks is of this kind, by its words.</summary>
    private static bool HasTrick(GSprite enemy, Func<string, bool> kind) =>
        ConfigMonsters.GetMonsterXmlNodeByID(enemy.ExtensionID)?.SkillIDs?.Any(trick => ConfigMagicInfos.GetMaigcInfoVOByCode(trick) is { } row && kind(row.MagicScripts)) == true;

    /// <summary>True while he is on his way to a better place. He looks for none while the ground is about to be struck: to step aside is left to the player.</summary>
    public bool KeepDistance(GSprite leader, GSprite enemy) =>
        _isStepping = _isStepping && StoryBoard.ContainStoryBoard(leader.RoleID) || !Dangers.AreThere && (StepBack(leader, enemy) || StepAside(leader, enemy));

    /// <summary>Whoever stands behind a wall and finds no way round it will never come: the leader goes to him.</summary>
    private bool GoRound(GSprite enemy) => Leader is { } leader && !(FindLinearNoObsMaxPoint(leader, enemy.Coordinate, out var last) && last == CellOf(enemy.Coordinate))
        && (_isStepping = Dangers.Go(enemy.Coordinate));

    /// <summary>Lets an archer or a mage leave whoever stands at his feet, if that wakes nobody else: once for each enemy, who would give up and heal if
    /// he were led too far.</summary>
    private bool StepBack(GSprite leader, GSprite enemy)
    {
        if (GameTime.Time < _nextStepBack || enemy.RoleID == _hasLeft || GetSkillAttackRange(BaseSkill) < Afar)
            return false;
        LookAround(leader.Coordinate);
        if (_near.Count == 0)
            return false;
        _nextStepBack = GameTime.Time + StandingSpan;
        _hasLeft = enemy.RoleID;
        var best = leader.Coordinate;
        var most = (double)AtFeet;
        for (var angle = 0; angle < 360; angle += 45)
        {
            var place = CentreOf(CellOf(Global.GetExtensionPoint(leader.Coordinate, angle, StepsBack)));
            var room = Room(place, _near);
            if (room > most && WakesNobody(place) && CanGoStraight(place)) (best, most) = (place, room);
        }
        return best != leader.Coordinate && Dangers.Go(best);

        bool WakesNobody(Point place) => Room(place, _others) > Noticed && IsInFightRange(place);

        bool CanGoStraight(Point place) =>
            !IsOccupied(CellOf(place), leader) && FindLinearNoObsMaxPoint(leader, place, out var last) && last == CellOf(place);
    }

    /// <summary>Friends come to a stand on the same spot before an enemy: the one with the higher number makes room.</summary>
    private bool StepAside(GSprite leader, GSprite enemy)
    {
        if (!IsTaken(leader.Coordinate, leader.RoleID))
            return false;
        var here = CellOf(leader.Coordinate);
        var reach = GetSkillAttackRange(BaseSkill);
        var best = leader.Coordinate;
        var most = 0.0;
        for (var way = 0; way < 8; way++)
        {
            var step = Global.GetDirectionSubPoint(way);
            var cell = new Point(here.X + step.X, here.Y + step.Y);
            // His blow still gets there, and no farther.
            if (Global.GetTwoPointDistance(CentreOf(cell), enemy.Coordinate) is var far && far > most
                && far <= reach && IsOneStep(here, cell) && !IsTaken(CentreOf(cell), int.MaxValue))
                (best, most) = (CentreOf(cell), far);
        }
        return best != leader.Coordinate && Dangers.Go(best);
    }

    /// <summary>Whether another player stands there whose number is lower.</summary>
    private static bool IsTaken(Point place, int below)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Other, VLife: > 0 } && sprite.RoleID < below && Global.GetTwoPointDistance(place, sprite.Coordinate) < Shoulders) return true;
        return false;
    }

    private void LookAround(Point place)
    {
        _near.Clear();
        _others.Clear();
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Monster, IsDeath: false, VLife: > 0 } && IsFoe(sprite))
                (Global.GetTwoPointDistance(place, sprite.Coordinate) < AtFeet ? _near : _others).Add(sprite.Coordinate);
    }

    /// <summary>How far it is to the nearest of them.</summary>
    private static double Room(Point place, List<Point> foes)
    {
        var room = double.MaxValue;
        foreach (var foe in foes) room = Math.Min(room, Global.GetTwoPointDistance(place, foe));
        return room;
    }
}
